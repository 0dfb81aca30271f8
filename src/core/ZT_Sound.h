#pragma once
#include "engine/base/Dict.h"
#include "engine/object/Ref.h"

struct M_SOUND;

/// Plays music, effects and voices by name. What is not in memory is fetched with its asset bundle first. Names that no table
/// knows play nothing.
namespace ZT_Sound {
void init();
/// Reads the table of sounds anew: which bundle holds which.
void setup();
const Dict<Text, Ref<M_SOUND>>& getSoundList();
void releaseAsset();  // all but the sounds of the system

// With the bundle that holds the sound, or by the table.
void loadPlayBGM(const Text& name, std::string_view bundle, float fade);
void loadPlayBGM(const Text& name, float fade);
void stopBGM(float fade);
void loadPlaySE(const Text& name, std::string_view bundle);
void loadPlaySE(const Text& name);
void stopSE();
void playClick(bool isOk = true);  // of a button, or of one that declines or goes back

// By the key of a character's sound, in the voice of the player's character.
void loadPlayCharaBGM(const Text& key, float fade);
void loadPlayCharaSE(const Text& key);
/// The n-th voice whose key begins so.
void loadPlayGachaSE(std::string_view key, int n);

// Without playing it yet. The bundle stays in memory, or goes again.
void loadAudioClip_notUnload(const Text& name, std::string_view bundle);
void loadAudioClip_notUnload(const Text& name);
void loadAudioClip(const Text& name, std::string_view bundle);
}  // namespace ZT_Sound
