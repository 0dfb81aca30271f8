#include "gallery/GallerySettings.h"

#include "engine/sound/SoundGroup.h"
#include "gallery/Gallery.h"

REGISTER(GallerySettings)

void GallerySettings::setMusicVolume(float volume) { SoundGroup::named("BGM").setVolume(volume); }
void GallerySettings::setEffectVolume(float volume) { SoundGroup::named("SE").setVolume(volume); }

void GallerySettings::rename(const Text& name) {
    if (!name.empty()) Gallery::current()->setPlayerName(name);
}
