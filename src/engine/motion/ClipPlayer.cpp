/*
 * Picks a clip by name and begins it; a name not found plays the default.
 */
#include "engine/motion/ClipPlayer.h"

REGISTER(ClipPlayer)

void ClipPlayer::onShow() {
    if (automatic) play();
}

void ClipPlayer::play(Text name) {
    Ref<Clip> wanted = clip;
    for (const Ref<Clip>& other : clips)
        if (!name.empty() && other->name() == name) wanted = other;
    playback_.begin(object(), wanted);
}
