/*
 * Hands its title and question to the current gallery's dialog.
 */
#include "gallery/GalleryQuestion.h"

#include "gallery/Gallery.h"

REGISTER(GalleryQuestion)

void GalleryQuestion::ask() { Gallery::current()->ask(title, question); }
