/*
 * Starts the managers, steps them frame by frame and carries out changes of scene. init has to run
 * before update, since it sets up what update steps; it loads the shared sprites and sounds last,
 * through managers that are ready by then. changeScene clears away what belongs to the present
 * scene before SceneMng gets the new name, and keeps the scene just left for getPrevScene.
 */
#include "core/ZT_GameMain.h"

#include "core/AssetBundleMng.h"
#include "core/AudioMng.h"
#include "core/GX_Sprite.h"
#include "core/ResourceMng.h"
#include "core/SceneMng.h"
#include "core/ZT_CommonText.h"
#include "core/ZT_Def.h"
#include "core/ZT_Loading.h"
#include "core/ZT_Sound.h"
#include "data/ZT_GameData.h"
#include "data/ZT_PlayerPrefs.h"
#include "engine/base/Http.h"
#include "engine/draw/Painted.h"
#include "engine/input/Input.h"
#include "engine/motion/AnimatorGraph.h"
#include "engine/object/Time.h"
#include "engine/ui/Font.h"
#include "net/ZT_ApiAssetMng.h"
#include "net/ZT_ApiMng.h"
#include "story/ZT_TalvekMng.h"
#include "ui/guidance/ZT_Navigation.h"
#include "ui/guidance/ZT_TipsMng.h"
#include "ui/windows/ZT_IconConnect.h"
#include "ui/windows/ZT_TouchEffect.h"
#include "ui/windows/ZT_WebView.h"
#include "ui/windows/ZT_WindowMng.h"

namespace ZT_GameMain {
namespace {
/// Names with a folder are templates that are put into the scene "Empty".
constexpr const char* sSceneName[] = {
    "Title",          "Home",          "Quest",           "QuestResult",        "Scene/PvpMain",   "Scene/RaidMain",
    "Scene/MiniScratch", "Scene/MiniAmidaLottery", "Scene/Opening", "ServiceEnd", "ServiceEnd2",   "Scene/DebugMenu",
    "Scene/DebugSound", "Scene/DebugTempo", "Scene/DebugLocalData", "Scene/DebugAvatar", "Scene/DebugTelop", "Scene/DebugEffect",
};

constexpr size_t largestReply = 64 << 20;  // far more than any table page or bundle has

E_SCENE nSceneNum = TITLE, nSceneNumPrev = TITLE;
// Stays set across changeScene, so a scene that wants another answer to the back key has to set
// its own.
Callback<void()> onClickEscape;

/// Every setting exists from the first start on.
void writeDefaults() {
    using namespace ZT_PlayerPrefs;
    // Reading with the default and writing the result back keeps a stored value and fills in only
    // a missing one.
    for (auto [key, value] : {std::pair{CONFIG_BGM_VOLUME, 1.f}, {CONFIG_SE_VOLUME, 1.f}, {CONFIG_STAMINA_NOTICE, 1.f},
                              {CONFIG_HOME_QUALITY, 2.f}, {CONFIG_QUEST_QUALITY, 2.f}})
        setData(key, getData(key, value));
}

void loadSharedAssets() {
    GX_Sprite::loadSprite(ZT_Def::TEX_NAME_SYS, "Graphics/Common/Texture/", GX_Sprite::SYS);
    // Without a ResourceMng the font, materials and button animation are left out; the sprites
    // before and the sounds after are still asked for.
    if (Ref<ResourceMng> resources = ResourceMng::getInstance()) {
        resources->add("Font", Font::standard());
        for (const char* name : {"SpriteDefault", "ShaderMesh", "ShaderParticle"}) resources->add(name, make<NamedMaterial>(name));
        resources->load<AnimatorGraph>(ZT_Def::RES_ANIM_COMMON_BTN, "Graphics/Common/Animation/Button_Animation");
    }
    for (const char* name : {ZT_Def::SE_CLICK_OK, ZT_Def::SE_CLICK_CANCEL, ZT_Def::SE_CLICK_TIPS, ZT_Def::GACHA_POP_CARD})
        AudioMng::loadAudioClip(name, "Sound/", AudioMng::SYS);
}
}  // namespace

void init() {
    nSceneNum = nSceneNumPrev = TITLE;
    Time::setFrameRate(ZT_Def::FPS_DEFAULT);
    Http::setMaximumBody(largestReply);
    AudioMng::init();
    AssetBundleMng::init();
    GX_Sprite::init();
    ZT_GameData::getInstance().init();
    ZT_ApiMng::init();
    ZT_ApiAssetMng::init();
    ZT_Loading::init();
    ZT_Loading::setFadeColor(Color());
    ZT_TouchEffect::init();
    ZT_IconConnect::init();
    ZT_WindowMng::init();
    ZT_WebView::replaceMissingBrowser();
    ZT_TipsMng::init();
    ZT_Navigation::init();
    ZT_CommonText::init();
    ZT_CommonSetting::init();
    ZT_Sound::init();
    writeDefaults();
    ZT_TalvekMng::init();
    loadSharedAssets();
}

void update() {
    ZT_ApiMng::update();
    ZT_ApiAssetMng::update();
    ZT_Loading::update();
    ZT_IconConnect::update();
    ZT_Navigation::update();
    ZT_WindowMng::update();
    ZT_TipsMng::update();
    ZT_TalvekMng::update();
    if (Input::pressed()) ZT_TouchEffect::playEffect();
    if (!Input::backPressed()) return;
    // One press has one receiver: an open window comes first, then the backlog, and the scene's
    // own handler runs only if closeBacklog returns false.
    if (ZT_WindowMng::isDrawWindow())
        ZT_WindowMng::onClickEscape();
    else if (!ZT_TalvekMng::closeBacklog())
        onClickEscape();
}

void remove() { GX_Sprite::unload(ZT_Def::TEX_NAME_SYS, true); }

void changeScene(E_SCENE eScene) {
    // exchange hands back the old value while storing the new: going from HOME to QUEST leaves
    // nSceneNumPrev at HOME and nSceneNum at QUEST.
    nSceneNumPrev = std::exchange(nSceneNum, eScene);
    AudioMng::stopBGM(0);
    ZT_Sound::releaseAsset();
    ZT_ApiAssetMng::disponeAllConnect();
    ZT_Navigation::releaseForced();
    ZT_TalvekMng::releaseForced();
    // The enumeration value is the index, so sSceneName and E_SCENE must keep the same order;
    // QUEST is 2 and gives "Quest".
    SceneMng::getInstance()->changeScene(sSceneName[eScene]);
}

void changeScene(const Text& sName) {
    const auto known = std::find(std::begin(sSceneName), std::end(sSceneName), sName);
    // The position in the table becomes the enumeration value, so "Scene/PvpMain" at 4 is
    // PVP_CARD_BATTLE and gets the full change. Any other name goes straight to SceneMng and
    // leaves both scene numbers as they are.
    if (known != std::end(sSceneName)) return changeScene(E_SCENE(known - std::begin(sSceneName)));
    SceneMng::getInstance()->changeScene(sName);
}

E_SCENE getPrevScene() { return nSceneNumPrev; }
std::span<const char* const> getSceneNames() { return sSceneName; }
void setOnClickEscape(Callback<void()> act) { onClickEscape = std::move(act); }
}  // namespace ZT_GameMain
