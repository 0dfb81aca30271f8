#include "gallery/GalleryQuestion.h"

#include "gallery/Gallery.h"

void GalleryQuestion::ask() { Gallery::current()->ask(title, question); }
