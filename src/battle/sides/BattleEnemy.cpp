/*
 * Keeps one enemy's saved row, its figure and the displays around it in step. createObjects builds
 * the parts and place then puts them on the canvas; after that, changes go into cL_TempEnemyDetail
 * first and an update method shows them. Turns run through goNextTurn. Death starts with
 * startDying, and updateDying has to be called repeatedly until the figure is gone. The row
 * outlives the figure, so several methods check goBattleEnemy before they touch anything on
 * screen.
 */
#include "battle/sides/BattleEnemy.h"

#include <glm/geometric.hpp>

#include "battle/BattleLook.h"
#include "core/AssetBundleMng.h"
#include "core/ZT_Master.h"
#include "core/ZT_Math.h"
#include "data/ZT_GameData.h"
#include "engine/base/Format.h"
#include "engine/motion/Animator.h"
#include "engine/object/Time.h"
#include "ui/guidance/ZT_ShakeObject.h"
#include "ui/widgets/CanvasFit.h"
#include "ui/widgets/GX_wxUtility.h"

namespace {
constexpr char FIGURE_NAME[] = "PositionSizeChange";
constexpr int MOST_PIPS = 32;
}  // namespace

BattleEnemy::BattleEnemy(BattleField& field, const SkillPolicy& policy, int nIdx, int& nActCount,
                         const Ref<L_TEMP_ENEMY_DETAIL>& detail)
    : BattleUnit(field, policy, nIdx, nActCount),
      cL_TempEnemyDetail(detail),
      skill(field.tables().skills, detail->SKILL_ID, detail->SKILL_LV),
      firstSkill(field.tables().skills, detail->FIRST_SKILL_ID, detail->FIRST_SKILL_LV) {}

BattleUnit::Stats BattleEnemy::stats() const {
    // The third value is the damage taken so far: with 70 of 100 hit points it is 30. The order
    // has to match the fields of Stats.
    const L_TEMP_ENEMY_DETAIL& row = *cL_TempEnemyDetail;
    return {row.HP, row.HP_MAX, row.HP_MAX - row.HP, row.ATT, row.DEF, row.SKILL_POINT, row.SKILL_TRIGGER, row.ATTRIBUTE_TYPE};
}

// --- its objects ---

void BattleEnemy::createObjects(Object* goBuffer, Object* goLayout) {
    _createModel(goBuffer);
    _createDisplays(goLayout);
    if (cL_TempEnemyDetail->SKILL_ID > 0) _createSkillBar(goLayout);
    // Displays can be missing: the skill bar is made only for an enemy with a skill, and the
    // loaded ones may not have been found.
    for (auto& go : {goHPBar, goSkillBar, goAngry, goCoolTime, goCastStatus})
        if (go) GX_wxUtility::addCanvas(*go, true, 1);
}

void BattleEnemy::_createModel(Object* goBuffer) {
    goBattleEnemy = AssetBundleMng::instantiate(cL_TempEnemyDetail->ASSET_PATH, cL_TempEnemyDetail->ASSET_NAME, goBuffer);
    if (!goBattleEnemy)
        goBattleEnemy = AssetBundleMng::instantiate(ZT_QuestDef::ASSETBUNDLE_PATH_QUEST, "Enemy_Unknown", goBuffer);
    goBattleEnemy->setName(format("BattleEnemy_{0}", nIdx));
    goBattleEnemy->setScale(ZT_QuestDef::SCALE_ENEMY);
    goFigure_ = goBattleEnemy->child(FIGURE_NAME);
    if (goFigure_) goFigure_->setScale({1, 1, 0.01f});
    ZT_Master::setMaterial_Shader(goBattleEnemy, BattleLook::EFFECT.nObjectLayer, [this](Object& go) {
        if (Animator* found = go.peek<Animator>()) anim = found;
    });
    // Only a figure whose animator has a "Death" parameter dies by its own motion; the others keep
    // NORMAL and spin away.
    if (anim && std::ranges::count(anim->parameters(), "Death", &AnimatorGraph::Parameter::name)) eDeathType = E_DEATH_TYPE::ANIM;
}

void BattleEnemy::_createDisplays(Object* goLayout) {
    using namespace GX_wxUtility;
    goHPBar = AssetBundleMng::instantiate(ZT_QuestDef::ASSETBUNDLE_PATH_QUEST, "Enemy_HPBar", goLayout);
    if (goHPBar) ZT_Master::createAttributeIcon(cL_TempEnemyDetail->ATTRIBUTE_TYPE, "s", *goHPBar, Align::middleCenter, {-80, 0}, 26);
    goAngry = AssetBundleMng::instantiate(ZT_QuestDef::ASSETBUNDLE_PATH_QUEST, "Angry_Enemy", goLayout);

    goCoolTime = createText("CoolTime", goLayout, "あと０", {.nSize = 32, .color = {1, 0.278431f, 0.278431f}});
    addOutline(*goCoolTime, {0, 0, 0}, {1, 1});
    addContentSizeFitter(*goCoolTime);

    goCastStatus = createGo("CastStatus", goLayout);
    goCastStatus->setSizeDelta({128, 128});
    const Ref<GridLayout> grid = goCastStatus->add<GridLayout>();
    grid->setCellSize({32, 32});
    grid->setStart(GridLayout::Corner::lowerLeft);
    grid->setAlign(Align::lowerLeft);
}

void BattleEnemy::_createSkillBar(Object* goLayout) {
    goSkillBar = GX_wxUtility::createGo("Enemy_SkillBar", goLayout);
    const int nTrigger = cL_TempEnemyDetail->SKILL_TRIGGER;
    // There is at least one pip and at most 32: a trigger of 0 gives a single "SkillPointMax" pip,
    // a trigger of 5 gives five, 16.5 apart, and a trigger of 40 gives 32.
    for (int i = 0; i < std::clamp(nTrigger, 1, MOST_PIPS); ++i) {
        const Ref<Object> goPip =
            GX_wxUtility::createImage(nTrigger > 0 ? format("SkillPoint{0}", i) : "SkillPointMax", goSkillBar, {});
        goPip->setRect({.pivot = {0, 0.5f}, .position = {16.5f * float(i), 0}, .sizeDelta = {24, 20}});
        listSkillPoint.push_back(goPip);
    }
}

void BattleEnemy::place(Object* goParent, float x) {
    Object& go = *goBattleEnemy;
    go.setPosition({x, 0, 0});
    go.setParent(goParent, true);
    // The x is read under the new parent and set again once the object has its rect, while y and z
    // go to 0.
    const float fCanvasX = go.position().x;
    go.makeRect();
    go.setSizeDelta({1.6f, 1.6f});
    go.setPosition({fCanvasX, 0, 0});
    go.add<ZT_ShakeObject>()->setup(ZT_QuestDef::DAMAGE_SHAKE_TIME, ZT_QuestDef::DAMAGE_SHAKE_WIDTH);
    GX_wxUtility::addImage(go, {})->setColor({0, 0, 0, 0});  // for touches

    const std::pair<Ref<Object>, vec2> displays[] = {{goHPBar, {0, -1.3f}},
                                                     {goSkillBar, {-0.77f, -1.547f}},
                                                     {goCastStatus, {0, 0}},
                                                     {goCoolTime, {0, -1}},
                                                     {goAngry, {0.5f, 1}}};
    for (auto& [goDisplay, vecPos] : displays) {
        if (!goDisplay) continue;
        goDisplay->setParent(&go, true);
        goDisplay->setPosition({vecPos, 0});
    }
    // The figure keeps its size in the world, and its displays keep theirs on the canvas.
    go.add<CanvasFit>()->setup(bind(this, [this](const Object&) {
        // If the canvas shrinks the model to half of SCALE_ENEMY, fGrowth is 2: the model is
        // doubled and its displays are halved, which cancels out for them. Once the size is right
        // fGrowth is 1, so running this again changes nothing.
        const float fGrowth = ZT_QuestDef::SCALE_ENEMY / glm::length(vec3(goBattleEnemy->world()[0]));
        goBattleEnemy->setScale(goBattleEnemy->scale() * fGrowth);
        for (auto& goDisplay : {goHPBar, goSkillBar, goCastStatus, goCoolTime, goAngry})
            if (goDisplay) goDisplay->setScale(goDisplay->scale() / fGrowth);
    }));
    updateHp();
    countCoolTime();
}

void BattleEnemy::animate(const Text& sTrigger) {
    if (anim) anim->setTrigger(sTrigger);
}

void BattleEnemy::updateHp() {
    if (!goHPBar) return;
    const L_TEMP_ENEMY_DETAIL& row = *cL_TempEnemyDetail;
    const float fShare = row.HP_MAX > 0 ? float(row.HP) / float(row.HP_MAX) : 0;
    goHPBar->child("Mask/Bar")->setScale({fShare, 1, 1});
    Tween::scale(goHPBar->child("Mask/Loss"), {fShare, 1, 1}, {.time = 0.35f, .delay = 0.3f});  // shows how much a hit took
    if (anim) anim->setFloat("Hp", fShare);
}

void BattleEnemy::countCoolTime() {
    // TEMP_COOL_TIME counts up towards COOL_TIME: at 1 of 3 the enemy acts in 2 turns. It may be
    // negative, which makes the wait longer than COOL_TIME.
    nCoolTime = cL_TempEnemyDetail->COOL_TIME - cL_TempEnemyDetail->TEMP_COOL_TIME;
    updateCoolTime();
}

void BattleEnemy::updateCoolTime() {
    // The count is clamped before the check for the figure, so it is right even when there is
    // nothing to show it on.
    nCoolTime = std::max(nCoolTime, 0);
    if (!goBattleEnemy) return;
    if (goAngry) goAngry->setActive(isAlive() && nCoolTime == 0);
    goCoolTime->setActive(isAlive() && nCoolTime > 0);
    goCoolTime->get<Label>()->setText(format("あと{0}", nCoolTime));
}

void BattleEnemy::updateSkillPoint() {
    const L_TEMP_ENEMY_DETAIL& row = *cL_TempEnemyDetail;
    // The charge is worked out with or without a figure; only the pips need one. With a trigger of
    // 0, no points are needed.
    bUseSkill = row.SKILL_ID >= 1 && !skill.empty() && row.SKILL_POINT >= row.SKILL_TRIGGER;
    for (int i = 0; goBattleEnemy && i < int(listSkillPoint.size()); ++i) {
        const bool isLit = row.SKILL_TRIGGER < 1 || i < row.SKILL_POINT;
        BattleLook::setSprite(listSkillPoint[i], isLit ? "Enemy_skill_icon_on.png" : "Enemy_skill_icon_off.png");
    }
}

// --- what happens to it ---

void BattleEnemy::heal(int nHeal) {
    if (!isAlive()) return;  // it fell while the heal was on its way
    L_TEMP_ENEMY_DETAIL& row = *cL_TempEnemyDetail;
    // Only the missing hit points are added, though the text shows the full heal: at 90 of 100, a
    // heal of 30 adds 10 and shows 30. A negative heal adds nothing.
    row.HP += std::clamp(nHeal, 0, std::max(row.HP_MAX - row.HP, 0));
    updateHp();
    field.texts().create(format(ZT_QuestDef::FRY_MESS_HEART, toText(nHeal)), worldPos(), FloatingTexts::UP_MOVE, 0.5f, 32, 0.5f,
                         FloatingTexts::E_FONT_COLOR::HEAL);
}

void BattleEnemy::onCoolTime(int nTurns) {
    L_TEMP_ENEMY_DETAIL& row = *cL_TempEnemyDetail;
    // Positive turns lengthen the wait: at 1 of 3, adding 2 gives -1 and so a wait of 4. Negative
    // turns shorten it, and the cap at COOL_TIME keeps surplus from being saved up for later.
    row.TEMP_COOL_TIME = std::min(row.TEMP_COOL_TIME - nTurns, row.COOL_TIME);
    countCoolTime();
}

void BattleEnemy::onSkillPoint(int nPoints) {
    cL_TempEnemyDetail->SKILL_POINT += nPoints;
    updateSkillPoint();
}

void BattleEnemy::onCastStatusAdded(const Ref<L_TEMP_CAST_STATUS>& row) {
    gameData().listL_TempCastStatus->push_back(row);
}

void BattleEnemy::goNextTurn(bool bPartyAlive) {
    L_TEMP_ENEMY_DETAIL& row = *cL_TempEnemyDetail;
    if (std::exchange(bAttacked, false)) {
        // An attack at 3 of 3 leaves 0, a full wait of 3. An opening attack at 1 of 3 leaves -2,
        // so the wait is 5.
        row.TEMP_COOL_TIME = std::min(row.TEMP_COOL_TIME - row.COOL_TIME, 0);  // an opening attack is paid for with waiting
        // bUseSkill still holds the charge from before this attack, so it must be read before
        // updateSkillPoint works it out anew. A charged enemy starts again from 0, another gains
        // one point.
        if (!skill.empty()) row.SKILL_POINT = bUseSkill ? 0 : row.SKILL_POINT + 1;
        updateSkillPoint();
    } else if (!has(E_CAST_STATUS::FREEZE)) {
        ++row.TEMP_COOL_TIME;
    }
    if (bPartyAlive) courseCastStatus();
    countCoolTime();
}

// --- its end ---

void BattleEnemy::startDying() {
    // With HP at 0 isAlive turns false, so the updates below empty the bar and hide both the
    // countdown and the angry mark.
    cL_TempEnemyDetail->HP = 0;
    cL_TempEnemyDetail->IS_DEFEAT = 1;
    eBattleState = eDeathType == E_DEATH_TYPE::ANIM ? E_BATTLE_STATE::DEAD_ANIM : E_BATTLE_STATE::DEAD;
    fMoveStartTime = Time::now();
    updateHp();
    countCoolTime();
}

void BattleEnemy::updateDying(float fDuration) {
    if (!goBattleEnemy) return;
    // startDying must have run first: states other than DEAD and DEAD_ANIM end up reading anim,
    // which may be null. DEAD_ANIM lets the shaking from the last hit finish before the motion
    // starts.
    if (eBattleState == E_BATTLE_STATE::DEAD_ANIM) {
        if (isShake()) return;
        anim->setTrigger("Death");
        anim->evaluate();
        eBattleState = E_BATTLE_STATE::DEAD_ANIM_WAIT;
        return;
    }
    if (eBattleState == E_BATTLE_STATE::DEAD ? !_spinAway(float(Time::now() - fMoveStartTime) / fDuration) : anim->time() < 1)
        return;
    // The position is kept before the figure goes, because worldPos falls back on it afterwards,
    // for instance for texts. The member is emptied before destroy, so body() no longer hands out
    // the old object.
    vecLastPos_ = worldPos();
    std::exchange(goBattleEnemy, nullptr)->destroy();
}

bool BattleEnemy::_spinAway(float t) {
    // Without a figure part there is nothing to spin, so the enemy is removed at once. Otherwise
    // it makes three turns while shrinking: at t = 0.5 it has turned 540 degrees and is half its
    // size.
    if (t >= 1 || !goFigure_) return true;
    goFigure_->setPosition({0, ZT_Math::getBezPoint(0, 3, 1, t), 0});
    goFigure_->setRotation(1080 * t);
    goFigure_->setScale({1 - t, 1 - t, 1});
    return false;
}
