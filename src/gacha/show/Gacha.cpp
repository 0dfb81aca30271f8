/*
 * Runs the show between a draw and its result page. `open` loads the template; `onPageStart` takes
 * the drawn cards from `ZT_GameMaster` and finds their highest rarity, on which the sky, the voice
 * and the vibration depend. One routine then prepares pictures and comets, and a second starts the
 * animation and waits for the flags of `ZT_GachaAnimEvent`. At the end the object destroys itself
 * and puts `GachaResult` in its place, which takes over the same list of cards.
 */
#include "gacha/show/Gacha.h"

#include <numeric>

#include "core/AssetBundleMng.h"
#include "core/ZT_CommonText.h"
#include "core/ZT_Def.h"
#include "core/ZT_GameMaster.h"
#include "core/ZT_Master.h"
#include "core/ZT_Sound.h"
#include "data/records/Cards.h"
#include "data/records/System.h"
#include "engine/app/Device.h"
#include "engine/assets/Template.h"
#include "engine/base/Random.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/controls/Button.h"
#include "gacha/show/GachaResult.h"
#include "gacha/show/ZT_GachaAnimEvent.h"
#include "home/HomePages.h"
#include "ui/footer/Footer.h"
#include "ui/windows/ZT_IconConnect.h"

REGISTER(Gacha)

namespace {
constexpr int ssRare = 7, ssRarePlus = 8;
constexpr int mostComets = 11;

// A setting that is no number counts as 0, which gives its option no weight or its event no
// chance.
int numberSetting(std::string_view key) { return readInt(ZT_CommonSetting::Get(key)).value_or(0); }
// The draw starts at 1, so 0 never comes true.
bool comesTrue(int chancesIn99) { return Random::range(1, 100) <= chancesIn99; }

struct SkyOption {
    const char* weight;
    Gacha::Scenery scenery;
};

// A rarity below 5 has no options, and `chooseScenery` then falls back to the default scenery with
// all its numbers at 1.
std::vector<SkyOption> skyOptions(int maxRarity) {
    switch (maxRarity) {
        case 5:
        case 6: return {{"GACHA_SR_NORMAL", {1, 1, 1}}, {"GACHA_SR_EVENING", {2, 1, 1}}};
        case ssRare: return {{"GACHA_SSR_NORMAL", {1, 1, 1}}, {"GACHA_SSR_EVENING", {2, 1, 1}}, {"GACHA_SSR_NIGHT", {3, 2, 2}}};
        case ssRarePlus:
            return {{"GACHA_SSR_PLUS_EVENING", {1, 1, 1}}, {"GACHA_SSR_PLUS_NIGHT", {3, 2, 2}}, {"GACHA_SSR_PLUS_NIGHT_RUROVO", {4, 2, 2}}};
        default: return {};
    }
}

/// Or the first of each would come late.
void decodeShowSounds() {
    for (auto& [name, row] : ZT_Sound::getSoundList())
        if (row->ASSET_PATH == "gacha" && name.find("SE-") != name.npos) ZT_Sound::loadAudioClip_notUnload(name);
}
}  // namespace

void Gacha::open() {
    // `open` is static and has no component to bind the callback to, so this object, which
    // outlives the call, stands in for one.
    static Tracked opener;
    ZT_IconConnect::draw();
    Resources::loadLater<Template>("Graphics/Home/Prefab/Gacha", bind(&opener, [](Ref<Template> show) {
        ZT_IconConnect::hide();
        // The player may have left the home scene while the template was loading; then no show is
        // made.
        if (show && Object::findActive<Home>()) show->instantiate();
    }));
}

int Gacha::Choose(const std::vector<int>& probs) {
    const int total = std::accumulate(probs.begin(), probs.end(), 0);
    // With all weights at 0 the range would be empty without the `max`. No option matches then,
    // and the last index is returned.
    int drawn = Random::range(1, std::max(total, 1));
    for (int option = 0; option < int(probs.size()); ++option) {
        // With weights 70 and 30, a draw of 69 is below 70 and picks the first; a draw of 70
        // becomes 0 after the subtraction and picks the second.
        if (drawn < probs[option]) return option;
        drawn -= probs[option];
    }
    return int(probs.size()) - 1;
}

Gacha::Scenery Gacha::chooseScenery(int maxRarity) {
    const std::vector<SkyOption> options = skyOptions(maxRarity);
    std::vector<int> weights;
    for (const SkyOption& option : options) weights.push_back(numberSetting(option.weight));
    return options.empty() ? Scenery() : options[Choose(weights)].scenery;
}

void Gacha::onPageStart() {
    cHome = Object::findActive<Home>();
    lCardDataStrage = ZT_GameMaster::getInstance().lCard2;
    // A link can lead here as to any page, without a draw.
    if (!lCardDataStrage || lCardDataStrage->empty() || object().getAbove<Home>()) return cHome->changePage(Home::GACHA_MENU);

    child("Content")->setActive(true);
    receiver_ = child("Content/Scene")->get<ZT_GachaAnimEvent>();
    fitCamera();
    // Has to be known before `setGachaAnimation`, which chooses the scenery and the voice by it.
    for (auto& card : lCardDataStrage) maxRarity = std::max(maxRarity, card->RARE);
    cHome->object().getFirstBelow<Footer>(true)->setButtonEnable(false);
    ZT_Sound::loadPlayBGM("BGM_Gacha", 0.3f);
    decodeShowSounds();
    setGachaAnimation();
}

// Puts a new list in place instead of clearing the old one, because `GachaResult` still holds the
// old one. With the empty list, a later visit without a draw is sent to the menu.
void Gacha::onDestroy() { ZT_GameMaster::getInstance().lCard2 = make<ListOf<L_CARD>>(); }

/// Like a canvas it sees the whole reference screen, and more on any other.
void Gacha::fitCamera() {
    const Ref<Camera> camera = receiver_->child("_Main Camera")->get<Camera>();
    ZT_Master::resizeCam(*camera);
    const vec2 half = Canvas::referenceSize / (2 * pixelsOfUnit);
    // `size` is half the visible height. For example, if half the reference screen were 3.2 by 4.8
    // units, an aspect of 0.5 would need 3.2 / 0.5 = 6.4 to fit the width, while at 0.75 the
    // height of 4.8 would decide.
    camera->size = std::max(half.y, half.x / camera->aspect());
}

void Gacha::chooseVoice() {
    isPlaySound = maxRarity == ssRarePlus && comesTrue(numberSetting("GACHA_SSR_PLUS_VOICE"));
    // The number only matters when a voice is due; otherwise it stays 0.
    nNum = isPlaySound && !comesTrue(50) ? 1 : 0;
}

void Gacha::playSound() {
    if (std::exchange(isPlaySound, false)) ZT_Sound::loadPlayGachaSE(ZT_Def::GACHA_SUCCESS, nNum);
}

void Gacha::vibrate() const {
    if (maxRarity != ssRarePlus || !comesTrue(numberSetting("GACHA_VIBRATION_RATE"))) return;
    if (const int length = numberSetting("GACHA_VIBRATION_MILLISECONDS"); length > 0) Device::vibration->run(length);
}

/// The curtain stays shut until the sky is decoded and the comets are there.
Routine Gacha::setGachaAnimation() {
    const Scenery scenery = chooseScenery(maxRarity);
    chooseVoice();
    const auto show = [this](const char* part, const Text& picture) {
        const Ref<Bundle> bundle = AssetBundleMng::getAssetBundle("gacha");
        if (!bundle) return;
        // Counted before the load starts, and only if there is a bundle, so that
        // `setGachaAnimation` neither goes on too early nor waits for a picture nobody loads.
        ++missingPictures_;
        bundle->loadLater<Sprite>(picture, bind(this, [this, part](Ref<Sprite> sprite) {
            receiver_->child(part)->get<SpriteRenderer>()->setSprite(sprite);
            --missingPictures_;
        }));
    };
    show("Sky/GachaBackground", format("Gacha_Background_{0}.png", scenery.background));
    show("Town/NightView", format("Gacha_NightView_{0}.png", scenery.nightView));
    show("Shore/Glass_Background", format("Gacha_Background_Glass_{0}.png", scenery.glass));
    // The comets must all hang in the scene before `startGachaAnimation` hands the cards to the
    // receiver.
    co_await addComets();
    co_await until([this] { return missingPictures_ == 0; });
    // Asked for only after the sky is complete. The member holds the template until the end of the
    // show, where the page is made from the same path.
    Resources::loadLater<Template>(GachaResult::templatePath, bind(this, [this](Ref<Template> page) { resultTemplate_ = page; }));
    startGachaAnimation();
}

/// One in each frame, which then stays short.
Routine Gacha::addComets() {
    // Ten cards take "Comet0" to "Comet9"; the eleventh takes "Comet10", and further cards get
    // none.
    for (int i = 0; i < std::min(int(lCardDataStrage->size()), mostComets); ++i) {
        co_await nextFrame();
        instantiate("Graphics/Gacha/Prefab/Comet" + toText(i), receiver_->child("Gacha_Animation_01x10/Comet_Gold"));
    }
}

Routine Gacha::startGachaAnimation() {
    receiver_->ManupilateAnimation(*lCardDataStrage);
    object().getFirstBelow<Button>()->setInteractable(true);
    co_await until([this] { return receiver_->GachaAnimationBackground; });
    vibrate();
    // Both flags are needed: the call for the result and the end of the animation.
    co_await until([this] { return receiver_->ShowResultSceneTrigger && receiver_->AnimationIsDone; });
    // No wait may come between these two lines: `onDestroy` empties `lCard2`, and the result page
    // has to take the list in its `wake` before that.
    object().destroy();
    instantiate(GachaResult::templatePath, cHome->goCanvasUI);
}
