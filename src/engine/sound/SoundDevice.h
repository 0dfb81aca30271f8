#pragma once
#include "engine/sound/Sound.h"

/// The channels of the sound device, for SoundGroup. While there is none, silence is played.
namespace SoundDevice {
/// Where a sound was begun. The number may serve another sound by now, which the turn then tells.
struct Channel {
    int number = -1;
    unsigned turn = 0;
};

/// In every frame of a game that somebody may listen to: looks for a device beside the frames, as long as there is none. With it
/// all tunes begin anew. Where nobody searches, sounds are mixed and not heard.
void search();
void onLost();  // the system has taken the device away, as when its sound server ends
Channel play(const Ref<Sound>& sound, bool loops, float volume);
bool hasEnded(Channel channel);  // what was begun there
void setVolume(Channel channel, float volume);
void stop(Channel channel);
void pause(Channel channel, bool paused);
/// In every frame: lets go of the sounds that have been played to their end.
void advance();
}  // namespace SoundDevice
