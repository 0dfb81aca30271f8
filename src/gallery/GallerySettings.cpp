/*
 * Hands volumes to the sound groups and a new name to the gallery, and puts the settings' controls
 * back to their defaults.
 */
#include "gallery/GallerySettings.h"

#include "engine/sound/SoundGroup.h"
#include "engine/ui/controls/Slider.h"
#include "engine/ui/controls/Toggle.h"
#include "gallery/Gallery.h"

REGISTER(GallerySettings)

void GallerySettings::setMusicVolume(float volume) { SoundGroup::named("BGM").setVolume(volume); }
void GallerySettings::setEffectVolume(float volume) { SoundGroup::named("SE").setVolume(volume); }

void GallerySettings::rename(const Text& name) {
    // An empty name is ignored, so the former one stays.
    if (!name.empty()) Gallery::current()->setPlayerName(name);
}

void GallerySettings::reset() {
    // This moves the controls and leaves the sound groups alone; the paths must match the objects
    // under Paper/Rows.
    Ref<Object> rows = child("Paper/Rows");
    rows->child("Music")->get<Slider>()->setValue(1);
    rows->child("Effects")->get<Slider>()->setValue(0.8f);
    rows->child("Notice")->get<Toggle>()->setOn(true);
    rows->child("Quality/Fine")->get<Toggle>()->setOn(true);
    rows->child("Skip")->get<Toggle>()->setOn(false);
}
