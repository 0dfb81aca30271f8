/*
 * Maps keys to sounds and plays them through two sound groups, one for music and one for effects.
 * `loadAudioClip` registers a key at once and lets the sound arrive later; whoever needs it
 * earlier gets it through `find`, which loads it on the spot. The three volumes are kept here and
 * multiplied into the groups whenever one changes.
 */
#include "core/AudioMng.h"

#include "engine/assets/Resources.h"
#include "engine/base/Dict.h"
#include "engine/sound/SoundGroup.h"

namespace AudioMng {
namespace {
struct AudioClipInfo {
    Ref<Sound> clip;  // none as long as it is being decoded
    E_LOAD_TYPE eLoadType;
    Text path;
};
Dict<Text, AudioClipInfo> audioClips;
float fVolumeMaster = 1, fVolumeBGM = 1, fVolumeSE = 1;

SoundGroup& music() { return SoundGroup::named("BGM"); }
SoundGroup& effects() { return SoundGroup::named("SE"); }

Ref<Sound> find(std::string_view key) {
    AudioClipInfo* info = audioClips.find(key);
    // Still being decoded, so it is loaded now. Sounds from `setAudioClip` have no path and can't
    // be fetched this way.
    if (info && !info->clip && !info->path.empty()) info->clip = Resources::load<Sound>(info->path);
    return info ? info->clip : nullptr;
}

void applyVolumes() {
    // A music volume of 0.5 under a master of 0.5 gives 0.25.
    music().setVolume(fVolumeBGM * fVolumeMaster);
    effects().setVolume(fVolumeSE * fVolumeMaster);
}
}  // namespace

void init() {
    audioClips.clear();
    fVolumeMaster = fVolumeBGM = fVolumeSE = 1;
    applyVolumes();
}

void loadAudioClip(const Text& name, const Text& folder, E_LOAD_TYPE type) {
    if (audioClips.has(name)) return;
    const Text path = folder + name;
    // Registered before the loading starts, since the callback fills only an entry that it finds.
    audioClips.set(name, {{}, type, path});
    // Music takes a while, and is seldom heard at once.
    Resources::loadLater<Sound>(path, {&Resources::source(), [name, path](Ref<Sound> clip) {
        // By now the key may have been dropped, registered anew with another path, or filled by
        // `find` or `setAudioClip`; a late sound must not overwrite those.
        if (AudioClipInfo* info = audioClips.find(name); info && !info->clip && info->path == path) info->clip = clip;
    }});
}

void setAudioClip(std::string_view key, const Ref<Sound>& clip, E_LOAD_TYPE type) {
    if (AudioClipInfo* info = audioClips.find(key))
        info->clip = clip;
    else
        audioClips.set(key, {clip, type, ""});
}

void unloadAudioClip(bool forcing) {
    std::vector<Text> keys;
    for (auto& [key, info] : audioClips)
        if (forcing || info.eLoadType == GAME) keys.push_back(key);
    for (auto& key : keys) audioClips.remove(key);
}

void unloadAudioClip(std::string_view key, bool forcing) {
    const AudioClipInfo* info = audioClips.find(key);
    if (info && (forcing || info->eLoadType == GAME)) audioClips.remove(key);
}

// Not a mere query: `find` loads a sound that is still pending.
bool isLoadAudioClip(std::string_view key) { return bool(find(key)); }

void playBGM(std::string_view key, float fade) { playBGM_deley(key, fade, 0); }

void playBGM_deley(std::string_view key, float fade, float delay) {
    const Ref<Sound> clip = find(key);
    if (!clip) return;
    // Set only once a sound is found, so a missing key leaves both the value and the current music
    // alone.
    nBgmSaples = Sound::rate;
    music().loop(clip, {.fade = fade, .delay = delay});
}

void stopBGM(float fade) {
    nBeat = 0;
    music().stop(fade);
}

void pauseBGM() { music().pause(true); }
bool isPlayBgm() { return music().playing(); }
// Multiplied as double, because a float holds every whole number only up to 16,777,216.
int getBgmPosition() { return int(double(music().position()) * Sound::rate); }
void playSE(std::string_view key) { effects().play(find(key)); }
bool isPlaySe() { return effects().playing(); }
void stopSE() { effects().stop(); }

void stop() {
    stopBGM(0);
    stopSE();
}

void setVolumeMaster(float volume) { fVolumeMaster = volume, applyVolumes(); }
void setVolumeBgm(float volume) { fVolumeBGM = volume, applyVolumes(); }
void setVolumeSe(float volume) { fVolumeSE = volume, applyVolumes(); }
}  // namespace AudioMng
