#include "core/ZT_Sound.h"

#include "core/AssetBundleMng.h"
#include "core/AudioMng.h"
#include "core/Debug.h"
#include "core/ZT_Def.h"
#include "data/ZT_GameData.h"
#include "data/ZT_LocalData.h"
#include "data/ZT_User.h"
#include "data/records/System.h"
#include "engine/base/Format.h"
#include "net/ZT_ApiAssetMng.h"

namespace ZT_Sound {
namespace {
Dict<Text, Ref<M_SOUND>> dicSound;
Dict<Text, int> dicSoundKey;  // how often a sound was taken out of a bundle since the last release
Dict<Text, Text> dicSongBundle;  // where each song in memory is from: the islands' songs share their names
Text sNextBGM;                // the latest music, which may still be on its way
float fFadeTimeBGM = 0;       // of it
Tracked player;               // hears of the bundles

/// Fetches the bundle and goes on with `take`. False if there is no such bundle.
bool fetchBundle(const Text& name, std::string_view bundle, std::function<void(const Ref<Bundle>&)> take) {
    return ZT_ApiAssetMng::load(bundle, bind(&player, [name, key = lower(bundle), take](const Ref<Bundle>& asset) {
        if (!asset) return Debug::Log("no bundle " + key + " for the sound " + name);
        ++dicSoundKey[name];
        take(asset);
    }));
}

/// The sound is decoded beside the frames, then it goes on with `next`.
void fetch(const Text& name, std::string_view bundle, void (*next)(const Text& name, const Text& bundle)) {
    fetchBundle(name, bundle, [name, key = lower(bundle), next](const Ref<Bundle>& asset) {
        asset->loadLater<Sound>(name, bind(&player, [name, key, next](Ref<Sound> clip) {
            AudioMng::setAudioClip(name, clip, AudioMng::GAME);
            next(name, key);
        }));
    });
}

void startMusic(const Text& name) {
    if (name != sNextBGM) return;  // other music, or silence, was wanted meanwhile
    AudioMng::stopBGM(0);
    AudioMng::playBGM(name, fFadeTimeBGM);
}

Text bundleOf(std::string_view name) {
    Ref<M_SOUND> row = dicSound.get(name);
    return row ? row->ASSET_PATH : Text();
}

/// With the player's own character in the place of {0}.
Text voiceOf(const Text& name) { return replaceAll(name, "{0}", lower(ZT_Def::CHARA_NAME[ZT_User::GetCharaId()])); }

Text charaSound(const Text& key) {
    Ref<M_CHARA_SOUND> row = ZT_GameData::getInstance().dicM_CharaSound->get(key);
    return voiceOf(row ? row->SE_NAME : key);
}
}  // namespace

void init() {
    dicSound.clear();
    dicSoundKey.clear();
    dicSongBundle.clear();
}

void setup() {
    fFadeTimeBGM = 0;
    dicSound.clear();
    for (auto& row : ZT_LocalData::loadData<M_SOUND>()) dicSound.set(row->ASSET_NAME, row);
}

const Dict<Text, Ref<M_SOUND>>& getSoundList() { return dicSound; }

void releaseAsset() {
    sNextBGM = "";
    AudioMng::unloadAudioClip(false);
    dicSoundKey.clear();
}

void loadPlayBGM(const Text& name, std::string_view bundle, float fade) {
    const Text waiting = std::exchange(sNextBGM, name);
    fFadeTimeBGM = fade;
    const bool isNamesake = !bundle.empty() && dicSongBundle.has(name) && dicSongBundle.get(name) != lower(bundle);
    if (AudioMng::isLoadAudioClip(name) && !isNamesake) return startMusic(name);
    const bool isComing = fetchBundle(name, bundle, [name, key = lower(bundle)](const Ref<Bundle>& asset) {
        dicSongBundle.set(name, key);
        AudioMng::setAudioClip(name, asset->load<Sound>(name), AudioMng::GAME);  // songs are decoded while they play
        startMusic(name);
    });
    if (!isComing) sNextBGM = waiting;
}

void loadPlayBGM(const Text& name, float fade) {
    if (dicSound.has(name)) loadPlayBGM(name, bundleOf(name), fade);
}

void stopBGM(float fade) {
    sNextBGM = "";
    AudioMng::stopBGM(fade);
}

void loadPlaySE(const Text& name, std::string_view bundle) {
    if (name.empty()) return;
    if (AudioMng::isLoadAudioClip(name)) return AudioMng::playSE(name);
    fetch(name, bundle, [](const Text& name, const Text&) { AudioMng::playSE(name); });
}

void loadPlaySE(const Text& name) {
    if (dicSound.has(name)) loadPlaySE(name, bundleOf(name));
}

void stopSE() { AudioMng::stopSE(); }
void playClick(bool isOk) { AudioMng::playSE(isOk ? ZT_Def::SE_CLICK_OK : ZT_Def::SE_CLICK_CANCEL); }
void loadPlayCharaBGM(const Text& key, float fade) { loadPlayBGM(charaSound(key), fade); }
void loadPlayCharaSE(const Text& key) { loadPlaySE(charaSound(key)); }

void loadPlayGachaSE(std::string_view key, int n) {
    std::vector<Text> names;
    for (auto& [name, row] : ZT_GameData::getInstance().dicM_CharaSound)
        if (row->SE_KEY_NAME.starts_with(key)) names.push_back(row->SE_NAME);
    if (names.size() == 1) n = 0;
    if (n >= 0 && n < int(names.size())) loadPlaySE(voiceOf(names[n]));
}

void loadAudioClip_notUnload(const Text& name, std::string_view bundle) {
    if (name.empty() || bundle.empty() || (AudioMng::isLoadAudioClip(name) && dicSoundKey.get(name) > 0)) return;
    fetch(name, bundle, [](const Text&, const Text&) {});
}

void loadAudioClip_notUnload(const Text& name) { loadAudioClip_notUnload(name, bundleOf(name)); }

void loadAudioClip(const Text& name, std::string_view bundle) {
    if (AudioMng::isLoadAudioClip(name) && dicSoundKey.get(name) > 0) return;
    fetch(name, bundle, [](const Text&, const Text& key) { AssetBundleMng::unload(key); });
}
}  // namespace ZT_Sound
