#pragma once
#include <mutex>

#include "engine/sound/Sound.h"

/// The channels of the sound device, for SoundGroup. Opens itself when first needed; where there is none, silence is played.
namespace SoundDevice {
/// Where a sound was begun. The number may serve another sound by now, which the turn then tells.
struct Channel {
    int number = -1;
    unsigned turn = 0;
};

void open();  // on any thread, as often as wanted
/// To be held by threads that decode sounds, which takes an open device.
std::mutex& decoding();
/// The system has taken it away, as when its sound server ends. Silence is played until there is one again, and then all begins anew.
void onLost();
Channel play(const Ref<Sound>& sound, bool loops, float volume);
bool hasEnded(Channel channel);  // what was begun there
void setVolume(Channel channel, float volume);
void stop(Channel channel);
void pause(Channel channel, bool paused);
/// In every frame: lets go of the sounds that have been played to their end, and looks for a device in place of a lost one.
void advance();
}  // namespace SoundDevice
