#pragma once
#include "engine/sound/Sound.h"

/// The channels of the sound device, for SoundGroup. Opens itself when first needed; where there is none, silence is played.
namespace SoundDevice {
/// Where a sound was begun. The number may serve another sound by now, which the turn then tells.
struct Channel {
    int number = -1;
    unsigned turn = 0;
};

void open();  // on any thread, as often as wanted
Channel play(const Ref<Sound>& sound, bool loops, float volume);
void setVolume(Channel channel, float volume);
void stop(Channel channel);
void pause(Channel channel, bool paused);
/// Lets go of the sounds that have been played to their end.
void release();
}  // namespace SoundDevice
