/*
 * Pays a mission's coins into the gallery's purse, after disabling the button that asks for them.
 */
#include "gallery/GalleryMission.h"

#include "engine/ui/Label.h"
#include "engine/ui/controls/Button.h"
#include "gallery/Gallery.h"

REGISTER(GalleryMission)

void GalleryMission::take() {
    child("Take")->get<Button>()->setInteractable(false);
    child("Take/Text")->get<Label>()->setText("受取済み");
    Gallery::current()->earn(coins);
}
