/*
 * Shows and hides banners that load() has built beforehand, each filed in dicTelop under its kind,
 * and a skill name that runs on a timer of its own. The owner calls setup() once, load() for the
 * kinds it needs, then setParent() to hang them on the canvas. update() has to run every frame,
 * because that is where finished clips and names are taken off. pouse() holds a banner by setting
 * its speed to 0, and a tap on the prompt or another play() sets it going again. A kind that
 * failed to load has no entry, so play() then shows only the name.
 */
#include "battle/Telops.h"

#include "battle/BattleLook.h"
#include "battle/ZT_QuestDef.h"
#include "core/AssetBundleMng.h"
#include "core/GX_Sprite.h"
#include "core/ZT_Master.h"
#include "core/ZT_Math.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/motion/Animator.h"
#include "engine/object/Time.h"
#include "ui/widgets/GX_wxUtility.h"

namespace {
constexpr char TOUCH_FILE_NAME[] = "touchmessage";
constexpr int telopLayer = 9;
// The order counts, since a kind is a position in TELOP_INFO and these rows follow the owner's.
// With three kinds of its own, cutin_battlestart is 4 and cutin_winLose_lose is 15. A row put in
// anywhere but at the end shifts the numbers behind it.
constexpr Telops::TelopInfo BATTLE_TELOPS[] = {
    {"battle_prefabs", "cutin_battlestart", false, false},
    {"battle_prefabs", "cutin_bossbattlestart", false, false},
    {"battle_prefabs", "deck_light_2", true, true},
    {"battle_prefabs", "cutin_carddeck_2", false, true},
    {"battle_prefabs", "cutinstartattack", false, false},
    {"battle_prefabs", "countdown_animation", false, false},
    {"battle_prefabs", "cutin_magicalskill", false, false},
    {"battle_prefabs", "cutin_friendskill", false, false},
    {"battle_prefabs", "skillcutin", false, false},
    {"battle_prefabs", "PERFECT", false, false},
    {"battle_prefabs", "cutin_winLose_win", false, false},
    {"battle_prefabs", "cutin_winLose_lose", true, false},
};

void bringToFront(Object& go) {
    for (auto& renderer : go.getAll<Painted>()) renderer->setLayerName("TELOP");
}
}  // namespace

Telops::Telops(std::span<const TelopInfo> ownKinds, Text sAnimEvent) : sAnimEvent_(std::move(sAnimEvent)) {
    // Fills position 0, so that a kind can index the list directly.
    TELOP_INFO.push_back({"", "", false, false});
    TELOP_INFO.insert(TELOP_INFO.end(), ownKinds.begin(), ownKinds.end());
    TELOP_INFO.insert(TELOP_INFO.end(), std::begin(BATTLE_TELOPS), std::end(BATTLE_TELOPS));
}

/// One that can't end by itself must not be waited for.
bool Telops::Telop::isOver() const { return !anim || anim->time() >= 1; }

void Telops::setup(Object* goParent) {
    goTouch = GX_wxUtility::createImage(TOUCH_FILE_NAME, nullptr, GX_Sprite::getSprite(ZT_Def::TEX_NAME_SYS, "_Blank_Black"));
    // With alpha 0 the image can't be seen and serves only as the area of the button.
    goTouch->get<Image>()->setColor({0, 0, 0, 0});
    // The call is virtual, so an override of _onClick() answers the tap.
    GX_wxUtility::addButton_None(*goTouch, bind(this, [this](const Ref<Object>&) { _onClick(); }));
    if (auto goMessage = AssetBundleMng::instantiate(ZT_QuestDef::ASSETBUNDLE_PATH_BATTLE_PREFABS, TOUCH_FILE_NAME, goTouch)) {
        goMessage->setScale({0.5f, 0.5f, 1});
        ZT_Master::setMaterial_Shader(goMessage, telopLayer, bringToFront);
    }
    goTouch->setActive(false);

    goSkillRibbon = GX_wxUtility::createGo("SkillRibbon", goParent);
    GX_wxUtility::addImage(*goSkillRibbon, GX_Sprite::getSprite(ZT_Def::TEX_NAME_SYS, "Title_Violet.png"), false, Image::Kind::sliced);
    goSkillRibbon->setRect({.position{0, -116}, .sizeDelta{800, 80}});
    goTextSkill = GX_wxUtility::createText("SkillName", goParent, "", {.nSize = 46});
    goTextSkill->setRect({.position{0, -112}, .sizeDelta{600, 80}});
    goTextSkill->get<Label>()->setBestFit(true, 30, 46);
    for (int i = 0; i < 2; ++i) GX_wxUtility::addOutline(*goTextSkill, {0, 0, 0, 1}, vec2(1));
    for (auto& go : {goSkillRibbon, goTextSkill}) go->setActive(false);
}

// Loading a kind twice is harmless: the second call returns early and the first object stays, with
// its first scale. eTelop must be a valid position in TELOP_INFO, as it is not checked. The object
// gets no parent here, so a kind loaded after setParent() needs that call again.
void Telops::load(int eTelop, vec3 vecScale) {
    if (eTelop == 0 || dicTelop.find(eTelop)) return;
    const TelopInfo& info = TELOP_INFO[eTelop];
    Telop telop{AssetBundleMng::instantiate(info.sFilePath, info.sFileName)};
    if (!telop.goTelop) return;
    telop.goTelop->setScale(vecScale);
    ZT_Master::setMaterial_Shader(telop.goTelop, telopLayer, bringToFront);
    telop.anim = telop.goTelop->getFirstBelow<Animator>(true);
    // The listener goes on the object that holds the animator, which may lie below the root of the
    // template.
    if (telop.anim && info.bAnimEvent) telop.anim->object().add(sAnimEvent_);
    telop.goTelop->setActive(false);
    dicTelop.set(eTelop, telop);
}

void Telops::setParent(Object* goParent) {
    for (auto& [eTelop, telop] : dicTelop) {
        telop.goTelop->setParent(goParent, true);
        if (telop.goTelop->hasRect()) telop.goTelop->setAnchoredPosition(vec2(0));
        if (TELOP_INFO[eTelop].bScaleOne)
            telop.goTelop->setScale(1);
        else
            BattleLook::keepGraphicScale(*telop.goTelop);
    }
    if (!goTouch) return;
    goTouch->setParent(goParent, true);  // its message keeps its size in the world
    // The scale that the prompt took on under its new parent is handed down to its children before
    // it is reset to 1. With a prompt at 2 and a message at 0.5, the message ends at 1 and looks
    // the same. Resetting first would lose the factor.
    const vec3 scale = goTouch->scale();
    for (Object* goMessage : goTouch->children()) goMessage->setScale(goMessage->scale() * scale);
    goTouch->setScale(1);
    // Stretched over the whole parent, so that a tap anywhere on it counts.
    goTouch->setRect({.anchorMin{0, 0}, .anchorMax{1, 1}});
    for (auto& go : {goSkillRibbon, goTextSkill}) go->setParent(goParent, false);
}

void Telops::update() {
    for (auto& [eTelop, telop] : dicTelop) {
        // A paused clip stands still before its end, so it stays on show however long that takes.
        // One without an animator is hidden at the first update after play().
        if (!telop.goTelop->active() || !telop.isOver()) continue;
        telop.goTelop->setActive(false);
        ePlayTelop = 0;
    }
    if (goTextSkill && goTextSkill->active() && ZT_Math::elapsed(fDrawStartTime, fSpd_TextDraw) >= 1) _drawSkillName("");
}

void Telops::release() {
    // The prompt, the ribbon and the name are not in the dictionary and survive this. With the
    // entries gone, load() builds the kinds afresh.
    for (auto& [eTelop, telop] : dicTelop)
        if (telop.goTelop) telop.goTelop->destroy();
    dicTelop.clear();
}

// fSpeed is a divisor and must not be 0. At speed 2 a name stays for 0.7 seconds instead of 1.4. A
// clip that is running keeps its pace until the next play(), while the time of a name is read at
// each update.
void Telops::switchBattleSpeed(float fSpeed) {
    fSpd_Play = fSpeed;
    fSpd_TextDraw = TIME_SKILL_TEXT_DRAW / fSpeed;
}

void Telops::play(int eTelop, const Text& sSkillName) {
    if (Telop* telop = dicTelop.find(eTelop)) {
        ePlayTelop = eTelop;
        telop->goTelop->setActive(true);
        // Also ends a pause, since it overwrites the 0 that pouse() left.
        if (telop->anim) telop->anim->speed = fSpd_Play;
    }
    _drawSkillName(sSkillName);
}

void Telops::play(int eTelop, std::string_view sSpPath, const Ref<Sprite>& sp, const Text& sSkillName) {
    // The picture is exchanged before the banner is shown. If the template has no child at that
    // path, it keeps its own picture.
    if (Telop* telop = dicTelop.find(eTelop))
        if (Ref<Object> goPicture = telop->goTelop->child(sSpPath)) goPicture->get<SpriteRenderer>()->setSprite(sp);
    play(eTelop, sSkillName);
}

void Telops::_drawSkillName(const Text& sSkillName) {
    if (!goTextSkill) return;
    goTextSkill->get<Label>()->setText(sSkillName);
    for (auto& go : {goSkillRibbon, goTextSkill}) go->setActive(!sSkillName.empty());
    // Restarts the time even if the same name is shown again.
    fDrawStartTime = Time::now();
}

void Telops::stop(int eTelop) {
    if (Telop* telop = dicTelop.find(eTelop)) telop->goTelop->setActive(false);
}

void Telops::pouse(int eTelop) {
    if (Telop* telop = dicTelop.find(eTelop); telop && telop->anim) telop->anim->speed = 0;
}

void Telops::setPos(int eTelop, vec3 vecPos) {
    if (Telop* telop = dicTelop.find(eTelop)) telop->goTelop->setPosition(vecPos);
}

// Since load() no longer finds the kind, a later call makes a second object beside the old one.
void Telops::deleteTelop(int eTelop) { dicTelop.remove(eTelop); }
void Telops::drawTouth() { goTouch->setActive(true); }
void Telops::hideTouth() { goTouch->setActive(false); }

/// Every paused one goes on, even if another has ended meanwhile.
void Telops::_onClick() {
    // A speed of 0 is the mark of a pause, so banners that are still running are left alone. The
    // empty name passed to play() also clears the ribbon.
    for (auto& [eTelop, telop] : dicTelop)
        if (isPlay(eTelop) && telop.anim && telop.anim->speed == 0) play(eTelop, "");
    hideTouth();
}

bool Telops::isPlay(int eTelop) const {
    const Telop* telop = dicTelop.find(eTelop);
    return telop && telop->goTelop->active();
}

// Paused banners still count as shown here. One that has ended counts too, until update() hides
// it, whereas the overload for a single kind reports it at once.
bool Telops::isAnimComplete() const {
    return std::ranges::none_of(dicTelop, [](auto& entry) { return entry.second.goTelop->active(); });
}

/// A hidden one has no time to tell.
bool Telops::isAnimComplete(int eTelop) const { return !isPlay(eTelop) || dicTelop.find(eTelop)->isOver(); }
