#pragma once
#include "engine/sound/Sound.h"

/// The game's sounds by key, and its two channels: one looping tune, and effects that play over each other.
namespace AudioMng {
enum E_LOAD_TYPE { SYS, GAME };  // GAME: dropped at every scene change

inline int nBeat = 0;       // for testers: 0 whenever the music stops
inline int nBgmSaples = 0;  // a second, of the latest music

void init();

// --- sounds ---
/// One that the program brings along.
void loadAudioClip(const Text& name, const Text& folder, E_LOAD_TYPE type);
/// In the place of the key's former sound, whose type stays.
void setAudioClip(std::string_view key, const Ref<Sound>& clip, E_LOAD_TYPE type);
void unloadAudioClip(bool forcing);
void unloadAudioClip(std::string_view key, bool forcing);
bool isLoadAudioClip(std::string_view key);

// --- playing; a key without a sound does nothing ---
void playBGM(std::string_view key, float fade);
void playBGM_deley(std::string_view key, float fade, float delay);
void stopBGM(float fade);
void pauseBGM();  // until other music takes its place
bool isPlayBgm();
int getBgmPosition();  // in samples from its start
void playSE(std::string_view key);
bool isPlaySe();
void stopSE();
void stop();

// --- volumes, 0 to 1; the master counts for both channels ---
void setVolumeMaster(float volume);
void setVolumeBgm(float volume);
void setVolumeSe(float volume);
}  // namespace AudioMng
