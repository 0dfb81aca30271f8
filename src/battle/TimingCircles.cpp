/*
 * Runs the turning circles whose symbols the player stops with cards, and turns the timing of each
 * stop into bonuses. setup() builds the circles, drawBattleCircle() starts a round with new
 * symbols and speeds, and update() moves those in state ROT by one step per call. stopRot() judges
 * the angle and stores the level in the circle, from which the bonus getters later work. The count
 * of perfect stops is shared by the whole round, so the bonus of one circle can depend on how the
 * others were stopped.
 */
#include "battle/TimingCircles.h"

#include <cmath>

#include "battle/BattleField.h"
#include "battle/BattleLook.h"
#include "core/AssetBundleMng.h"
#include "core/ZT_Master.h"
#include "engine/base/Format.h"
#include "engine/motion/Animator.h"
#include "engine/object/Time.h"
#include "engine/ui/Image.h"

namespace {
// Circle 1 lies at x = -200, circle 2 at 0 and circle 3 at 200.
constexpr vec3 BASE_POS_CIRCLE{-200, 0, 0}, OFFSET_POS_CIRCLE{200, 0, 0};
// Indexed by SYMBOL, and the next table by VOLUME, so both values must stay within 0 to 2. The
// words are also parts of sprite and effect names.
constexpr const char* JUST_BEAT_SYMBOL[] = {"Star", "Note", "Heart"};
constexpr const char* SP_NAME_SYMBOL_VOLUME[] = {"_N", "_S", "_SS"};
/// The word above the circle, and the size of the symbol's burst.
constexpr std::pair<const char*, const char*> JUST_BEAT_EFFECT[] = {
    {"", ""}, {"TrailGauge_OK", "_S"}, {"TrailGauge_NICE", "_M"}, {"TrailGauge_PERFECT", "_L"}};
}  // namespace

void TimingCircles::setup(const Ref<ListOf<L_TEMP_BATTLE_SYMBOL>>& listSymbol, const Ref<Object>& goArea) {
    // A list that is missing or too short is made up for: addCreate() gets null for the rest and
    // makes the data itself.
    for (size_t k = 0; k < ZT_QuestDef::CIRCLE_NUM; ++k)
        addCreate(listSymbol && k < listSymbol->size() ? (*listSymbol)[k] : nullptr, goArea);
    rules_ = CircleRules::fromSettings();
    // Degrees per update for one turn a second, cut to a whole number: 6 at 60 frames, but 7
    // rather than 7.2 at 50. The speeds rest on the frame rate at the time of setup().
    const int nStep = 360 / Time::frameRate();
    fRotSpeedMin = float(nStep) * ZT_QuestDef::SPEED_CIRCLE_ROT_MIN;
    fRotSpeedMax = float(nStep) * ZT_QuestDef::SPEED_CIRCLE_ROT_MAX;
    goArea->setAnchors({0.5f, 0.52f}, {0.5f, 0.52f});
    goArea->setAnchoredPosition({0, 0});
    goArea->setRotation(vec3(0));
}

void TimingCircles::addCreate(Ref<L_TEMP_BATTLE_SYMBOL> cLSymbol, Object* goArea) {
    const int nId = _createId();
    if (!cLSymbol) (cLSymbol = make<L_TEMP_BATTLE_SYMBOL>())->CIRCLE_ID = nId;
    const Ref<Object> go = AssetBundleMng::instantiate(ZT_QuestDef::ASSETBUNDLE_PATH_QUEST, "BattleCircle", goArea);
    go->setName(format("BattleCircle_{0}", nId));
    go->setPosition(BASE_POS_CIRCLE + OFFSET_POS_CIRCLE * float(nId - 1));
    BattleLook::setSprite(go->child("Base"), format("Battle_Circle_0{0}.png", nId));
    ZT_Master::setMaterial_Shader(go, BattleLook::CIRCLE_EFFECT.nObjectLayer);
    go->child("AnimEffect")->setActive(false);
    go->setActive(false);
    listCircle.push_back({.goCircle = go,
                          .goTrail = go->child("Trail"),
                          .goSymbol = go->child("Symbol"),
                          .goHitEffect = go->child("AnimEffect"),
                          .cLBattleSymbol = cLSymbol});
}

void TimingCircles::drawBattleCircle() {
    for (Circle& circle : listCircle) {
        // This is the entry that setup() was given, not a copy, so the draw of each round is also
        // seen by whoever holds that list.
        L_TEMP_BATTLE_SYMBOL& symbol = *circle.cLBattleSymbol;
        symbol.SYMBOL = field_.getBonusSymbol();
        symbol.VOLUME = field_.getBonusVolume();
        symbol.SPEED = ZT_BattleMaster::getRandom(fRotSpeedMin, fRotSpeedMax);
        BattleLook::setSprite(circle.goSymbol, format("Battle_CircleSymbol_Root_{0}{1}.png", JUST_BEAT_SYMBOL[symbol.SYMBOL],
                                                      SP_NAME_SYMBOL_VOLUME[symbol.VOLUME]));
        // Must follow the change of sprite, as the size is taken from the new one.
        circle.goSymbol->get<Image>()->setNativeSize();
        circle.eState = E_STATE::ROT;
        circle.goCircle->setActive(true);
        // Puts the symbol in place before the first update. The angle is not reset, so a circle
        // sets out from where it last stood.
        circle.place();
    }
    nPerfectCount = 0;
    fSetCardTime = 1;
    markNext();
}

/// The circle that the next card will stop stands out.
void TimingCircles::markNext() {
    // The first in list order that still turns. With the first stopped and two turning, the second
    // is marked; with none turning, next is the end and no circle is. Call this after every change
    // of state.
    const auto next = std::ranges::find(listCircle, E_STATE::ROT, &Circle::eState);
    for (auto circle = listCircle.begin(); circle != listCircle.end(); ++circle) {
        const Ref<Animator> look = circle->goCircle->get<Animator>();
        look->setBool("Next", circle == next);
        look->setBool("Stopped", circle->eState == E_STATE::STOP);
    }
}

void TimingCircles::update() {
    for (Circle& circle : listCircle)
        if (circle.eState == E_STATE::ROT) circle.spin();
}

void TimingCircles::Circle::place() {
    goTrail->setRotation(-fCircleAngle);
    // The symbol takes only the position of a marker on the trail, so it travels round without
    // being tilted. The trail has to be turned first, or the symbol would lag a step behind.
    goSymbol->setWorldPosition(goTrail->child("SymbolPos")->worldPosition());
}

void TimingCircles::Circle::spin() {
    // Wraps at a full turn: 357 plus a speed of 6 gives 3.
    fCircleAngle = std::fmod(fCircleAngle + cLBattleSymbol->SPEED, 360.f);
    place();
    // The effect comes on in the last 30 degrees before the top and may play on past 0. It goes
    // off when its clip ends, or at the latest between 270 and 330 of the next turn, so that it
    // can start anew.
    if (!goHitEffect->active())
        goHitEffect->setActive(fCircleAngle > 330);
    else if (goHitEffect->get<Animator>()->time() >= 1 || (fCircleAngle > 270 && fCircleAngle < 330))
        goHitEffect->setActive(false);
}

// Call it once per circle in a round, as a second call would be judged and counted again.
void TimingCircles::stopRot(int nIdx) {
    Circle& circle = listCircle[nIdx];
    circle.eState = E_STATE::STOP;
    markNext();
    const CircleRules::JUST_BEAT& beat = CircleRules::judge(circle.fCircleAngle);
    circle.nJustLv = beat.nLv;
    // The level is added to the first sound, so the sounds of the levels must follow one another
    // in the enum.
    field_.playBattleSE(E_BATTLE_SE(int(E_BATTLE_SE::S_ATTACKER_LV_0) + beat.nLv));
    if (beat.eJust != CircleRules::MISS) drawJudgement(circle, beat.eJust);
    // The count rises only for GREAT, because the left side ends the test for other results. The
    // telop therefore comes once, with the stop that completes the set.
    if (beat.eJust != CircleRules::GREAT || ++nPerfectCount != ZT_QuestDef::CIRCLE_NUM) return;
    playPerfectTelop();
    field_.playBattleSE(E_BATTLE_SE::S_PERFECT);
}

void TimingCircles::drawJudgement(const Circle& circle, CircleRules::E_JUST_BEAT eJust) const {
    auto draw = [&](const Text& sName, float y, float fSeconds) {
        const Ref<Object> go = BattleLook::makeOverlay(ZT_QuestDef::ASSETBUNDLE_PATH_BATTLE_PREFABS, sName, circle.goCircle,
                                                       BattleLook::graphicScale(), BattleLook::CIRCLE_EFFECT);
        if (!go) return;
        go->setPosition({0, y, 0});
        go->destroy(fSeconds);
    };
    // eJust is the index, so the rows must keep the order of the enum. The row for a miss is
    // empty, and stopRot() leaves that case out.
    const auto [sWord, sSize] = JUST_BEAT_EFFECT[eJust];
    draw(sWord, 150, 2);
    draw(Text(JUST_BEAT_SYMBOL[circle.cLBattleSymbol->SYMBOL]) + sSize, 0, 1);
}

void TimingCircles::stopBattleCircle() {
    // Nothing is judged here: levels and the perfect count stay as they were.
    for (Circle& circle : listCircle) circle.eState = E_STATE::STOP;
    markNext();
}

void TimingCircles::hideBattleCircle() {
    // Hides only. A circle in state ROT would go on turning unseen, so stopBattleCircle() is what
    // ends the movement.
    for (Circle& circle : listCircle) circle.goCircle->setActive(false);
}

int TimingCircles::turnBonus() const {
    // The two parts are independent and add up. A time equal to CIRCLE_QUICK_TIME earns nothing,
    // and the perfect part is missing until the last circle has been stopped.
    return (fSetCardTime < ZT_QuestDef::CIRCLE_QUICK_TIME ? ZT_QuestDef::CIRCLE_QUICK_BONUS : 0) +
           (nPerfectCount >= ZT_QuestDef::CIRCLE_NUM ? ZT_BattleMaster::settingInt("BATTLE_PERFECT_BONUS_VALUE") : 0);
}

int TimingCircles::getSkillBonus(int nIdx) const {
    return rules_.getSkillBonus(*getSymbolData(nIdx), listCircle[nIdx].nJustLv, turnBonus());
}

int TimingCircles::getAtkBonus(int nIdx, int nBase) const {
    return rules_.getAtkBonus(*getSymbolData(nIdx), listCircle[nIdx].nJustLv, turnBonus(), nBase);
}

int TimingCircles::getAtkBoost(int nIdx, int nAtk) const {
    return rules_.getAtkBoost(listCircle[nIdx].nJustLv, nAtk);
}

int TimingCircles::getRaisedAtk(int nIdx, int nAtk) const {
    const bool isNote = getSymbolData(nIdx)->SYMBOL == ZT_QuestDef::E_ATTACKER_SYMBOL::NOTE;
    // Boost and bonus are both worked out from the plain nAtk, so they add up and don't multiply.
    // With 1000, a boost of 100 and a bonus of 200, a note gives 1300 and another symbol 1100.
    // Adding as double keeps the sum from overflowing before cut().
    return ZT_BattleMaster::cut(double(nAtk) + getAtkBoost(nIdx, nAtk) + (isNote ? getAtkBonus(nIdx, nAtk) : 0));
}
