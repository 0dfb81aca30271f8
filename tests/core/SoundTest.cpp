/*
 * Checks which sounds stay loaded, how volumes combine and which asset bundle a character's voice
 * is fetched from. SetUp() loads one click sound as a system sound, and the tests register it
 * again under other names in place of real music. The voice test fills the tables first, then
 * calls ZT_Sound::setup() and watches which bundles ZT_ApiAssetMng has been asked for.
 */
#include "core/ZT_Sound.h"

#include "../ui/Client.h"
#include "core/AudioMng.h"
#include "data/ZT_User.h"
#include "data/records/Player.h"
#include "data/records/System.h"
#include "engine/sound/SoundGroup.h"
#include "net/ZT_ApiAssetMng.h"

namespace {
class GameSound : public Client {
protected:
    void SetUp() override {
        Client::SetUp();
        AudioMng::init();
        AudioMng::loadAudioClip("ClickSound_OK", "Sound/", AudioMng::SYS);
        click = Resources::load<Sound>("Sound/ClickSound_OK");
    }
    void TearDown() override {
        AudioMng::stop();
        // AudioMng keeps its clips in static state, so it is reset for the next test, and open
        // requests are cancelled before the client goes.
        AudioMng::init();
        ZT_ApiAssetMng::cancelConnect_all();
        Client::TearDown();
    }
    Ref<Sound> click;
};
}  // namespace

TEST_F(GameSound, SystemSoundsOutliveScenes) {
    // Registering a system sound again as GAME must not make it go with the scene.
    AudioMng::setAudioClip("ClickSound_OK", click, AudioMng::GAME);
    AudioMng::setAudioClip("tune", click, AudioMng::GAME);
    AudioMng::loadAudioClip("missing", "Sound/", AudioMng::GAME);
    EXPECT_FALSE(AudioMng::isLoadAudioClip("missing"));
    AudioMng::playBGM("tune", 0);
    // A missing tune leaves the current one playing.
    AudioMng::playBGM("missing", 0);
    EXPECT_TRUE(AudioMng::isPlayBgm());
    ZT_Sound::releaseAsset();
    EXPECT_TRUE(AudioMng::isLoadAudioClip("ClickSound_OK"));
    EXPECT_FALSE(AudioMng::isLoadAudioClip("tune"));
}

TEST_F(GameSound, MasterVolumeCountsForBothChannels) {
    AudioMng::setVolumeBgm(0.5f);
    AudioMng::setVolumeMaster(0.5f);
    // The channel's own volume is multiplied by the master's, 0.5 × 0.5. SE still has its full
    // volume and gets 0.5.
    EXPECT_EQ(SoundGroup::named("BGM").volume(), 0.25f);
    EXPECT_EQ(SoundGroup::named("SE").volume(), 0.5f);
}

TEST_F(GameSound, CharactersSpeakWithTheirOwnVoice) {
    data.setParamDic<M_ASSET_BUNDLE_LIST_2>(json(R"({"0": {"ASSET_BUNDLE_NAME": "voice_vyx"}, "1": {"ASSET_BUNDLE_NAME": "voice"}})"),
                                            "ASSET_BUNDLE_NAME");
    data.setParamDic<M_CHARA_SOUND>(json(R"({"0": {"SE_KEY_NAME": "hello", "SE_NAME": "{0}_hello"}})"), "SE_KEY_NAME");
    data.setParams<M_SOUND>(json(R"({"0": {"ASSET_NAME": "vyx_hello", "ASSET_PATH": "Voice_Vyx"},
                                     "1": {"ASSET_NAME": "none_hello", "ASSET_PATH": "voice"}, "2": {"ASSET_NAME": "lost", "ASSET_PATH": "x"}})"));
    ZT_LocalData::saveData(data.listM_Sound);
    ZT_Sound::setup();
    // The end of the icon's name fills {0}: Vyx turns "{0}_hello" into "vyx_hello". Its path
    // Voice_Vyx matches the bundle voice_vyx regardless of case.
    ZT_User::Status()->AVATAR_IMG = "_UI_Header_AvatarIcon_Vyx";
    // An empty name, a sound whose bundle isn't listed and an unknown sound must not start a
    // download.
    for (const char* name : {"", "lost", "unknown"}) ZT_Sound::loadPlaySE(name);
    EXPECT_FALSE(ZT_ApiAssetMng::isConnect());
    ZT_Sound::loadPlayCharaSE("hello");
    EXPECT_TRUE(ZT_ApiAssetMng::isContainsKey("voice_vyx"));
    // Without an icon the name becomes "none", and "none_hello" lies in the bundle "voice".
    ZT_User::Status()->AVATAR_IMG = "";
    ZT_Sound::loadPlayGachaSE("hel", 3);
    EXPECT_TRUE(ZT_ApiAssetMng::isContainsKey("voice"));
}
