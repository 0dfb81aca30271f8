#pragma once
#include "engine/object/Component.h"

/// The gallery's settings: volumes and the player's name act at once.
class GallerySettings : public Component {
    COMPONENT(GallerySettings)
public:
    void setMusicVolume(float volume);
    OPERATION(setMusicVolume);
    void setEffectVolume(float volume);
    OPERATION(setEffectVolume);
    void rename(const Text& name);
    OPERATION(rename);
    void reset();
    OPERATION(reset);
};
