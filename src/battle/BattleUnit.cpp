/*
 * Holds what cards and enemies have in common: their values, their blows and counters, the texts
 * above them, and their statuses. A new status passes takesHold, then goes into listL_CastStatus
 * and is counted in listCastStatusIcon; both lists must agree, so removals end in
 * _updateCastStatus, which recounts the icons from the rows. Derived classes supply the values
 * through stats and react through the on... hooks, while isEnemy_ and policy_ settle the
 * differences between the sides.
 */
#include "battle/BattleUnit.h"

#include "battle/BattleLook.h"
#include "core/ZT_CommonText.h"
#include "engine/ui/Canvas.h"
#include "ui/guidance/ZT_ShakeObject.h"
#include "ui/widgets/GX_wxUtility.h"

namespace {
/// For these the range of the row is the chance that they take hold, in percent.
bool isByChance(E_CAST_STATUS eStatus) {
    using enum E_CAST_STATUS;
    // The last test relies on the order of the enum: a status added behind NOMAL_ATK_INVALID is by
    // chance too.
    return eStatus == POIZON || eStatus == DEADLY_POIZON || eStatus == FREEZE || eStatus >= NOMAL_ATK_INVALID;
}

Text changeText(int nNow, int nPlain) {
    // A fall brings its own minus sign: 120 against a plain 100 gives "(+20)", 80 gives "(-20)",
    // and equal values give nothing.
    return nNow == nPlain ? Text() : format("({0}{1})", nNow > nPlain ? "+" : "", nNow - nPlain);
}
}  // namespace

int BattleUnit::_getBaseParamater(ZT_QuestDef::E_SKILL_PARAM_BASE_TYPE eBase) const {
    using enum ZT_QuestDef::E_SKILL_PARAM_BASE_TYPE;
    // Attack and defence are taken from stats here, not from attack() and defense(), whose
    // difference from them describe shows as the change.
    const Stats own = stats();
    switch (eBase) {
        case DEF:
            return own.defense;
        case ATK:
            return own.attack;
        case DAMAGE:
            return nDamageValue;
        case MAX_HP:
            return own.hpMax;
        case HP:
            return own.hp;
        case HP_GAP:
            return own.hpGap;
        case SKILL_TRIGGER:
            return own.skillTrigger;
        case SKILL_POINT:
            return own.skillPoint;
        case SKILL_POINT_GAP:
            // What is still missing until the skill triggers: a trigger of 5 with 3 points gives
            // 2.
            return own.skillTrigger - own.skillPoint;
        default:
            return 0;
    }
}

bool BattleUnit::isShake() const {
    const ZT_ShakeObject* shake = body() ? body()->peek<ZT_ShakeObject>() : nullptr;
    return shake && shake->running() && shake->isShake();
}

void BattleUnit::say(const Text& sMess, float fTime, int nFontSize, float fDistance, FloatingTexts::E_DRAW_PATTERN ePattern) {
    field.texts().create(sMess, worldPos(), ePattern, fTime, nFontSize, fDistance, FloatingTexts::E_FONT_COLOR::NORMAL);
}

Text BattleUnit::describe(int nCoolTime, const L_TEMP_SKILL* skill) const {
    const Stats own = stats();
    const int nAtk = attack(), nDef = defense();
    return ZT_CommonText::Get("Battle_CardDetail", nAtk, changeText(nAtk, own.attack), nDef, changeText(nDef, own.defense),
                              own.hp, nCoolTime, own.skillPoint, own.skillTrigger, skill ? skill->SKILL_NAME : Text(),
                              skill ? skill->SKILL_EXPLAIN : Text());
}

void BattleUnit::strike(int nTarget, const Ref<L_TEMP_SKILL>& skill, bool bCounter) {
    launch(isEnemy_ ? ZT_QuestDef::EFFECT_ENEMY_ATK : ZT_QuestDef::EFFECT_PLAYER_ATK,
           isEnemy_ ? E_CHARA_TYPE::CARD : E_CHARA_TYPE::ENEMY, nTarget, skill, bCounter, true, true);
}

void BattleUnit::attackCounter() {
    // Only the first counter in the list strikes, however many there are; without one nothing
    // happens.
    for (auto& row : listL_CastStatus)
        if (row->CAST_STATUS == E_CAST_STATUS::COUNTER) return attackCounter(nCounterIdx, *row);
}

void BattleUnit::attackCounter(int nTarget, const L_TEMP_CAST_STATUS& status) {
    strike(nTarget, field.getTempSkill(status.SKILL_GROWTH_ID, status.SKILL_LV), true);
}

void BattleUnit::plusCoolTime(int nTurns) {
    // Zero shows no text but still reaches onCoolTime. Only a rise needs a written plus, as a
    // negative number has its sign: 2 gives "+2", -1 gives "-1".
    if (nTurns != 0)
        say(format(nTurns > 0 ? "{0}+{1}" : "{0}{1}", ZT_QuestDef::FEY_MESS_COOLTIME, nTurns), 0.5f, policy_.noticeSize,
            isEnemy_ ? 0.4f : 0.5f);
    onCoolTime(nTurns);
}

void BattleUnit::plusSkillPoint(int nPoints) {
    if (nPoints > 0)
        say(ZT_QuestDef::FEY_MESS_SKILL_POINT_UP, 0.5f, policy_.noticeSize, 0.5f);
    else
        say(ZT_QuestDef::FEY_MESS_SKILL_POINT_DOWN, 0.5f, policy_.noticeSize, 0.5f, FloatingTexts::DOWN_MOVE);
    onSkillPoint(nPoints);
}

// --- statuses ---

bool BattleUnit::takesHold(const L_TEMP_CAST_STATUS& row) {
    using namespace ZT_BattleMaster;
    using enum E_CAST_STATUS;
    const auto eStatus = E_CAST_STATUS(row.CAST_STATUS);
    // For a row of 30 to 60 the chance is drawn between 30 and 60 percent; with leastChance both
    // bounds are 30.
    const float fMostChance = policy_.leastChance ? row.CAST_VALUE_MIN : row.CAST_VALUE_MAX;
    if (isByChance(eStatus) && !checkprobability(getRandom(row.CAST_VALUE_MIN, fMostChance) / 100)) {
        say(ZT_QuestDef::FRY_MESS_MISS, 0.5f, 32, 0.5f);
        return false;
    }
    // Asked after the chance, so a status that misses shows the miss and never the guard mark.
    if ((isBuffStatus(eStatus) && has(BUFF_INVALID)) || (isDebuffStatus(eStatus) && has(DEBUFF_INVALID)) ||
        (eStatus == FREEZE && has(FREEZE_INVALID))) {
        field.playEffectGuard(worldPos(), Text(ZT_QuestDef::CAST_STATUS_NAME[row.CAST_STATUS]) + "\n");
        return false;
    }
    // Ordinary poison does not join the deadly kind, and is turned away without a text.
    return eStatus != POIZON || !has(DEADLY_POIZON);
}

// Returns by how much this row alone changes the plain attack or defence, and 0 for other statuses
// or a refused one. With a plain 100, a row that leads to 120 and one that leads to 80 both give
// 20. isSet marks a restored status: it has already taken hold once, so chance, immunity and text
// are left out.
float BattleUnit::_addCastStatus(const Ref<L_TEMP_CAST_STATUS>& row, bool isSet) {
    using enum E_CAST_STATUS;
    const auto eStatus = E_CAST_STATUS(row->CAST_STATUS);
    if (eStatus < BUF_ATK || eStatus > ADD_COOLTIME_INVALID) return 0;
    if (!isSet && !takesHold(*row)) return 0;
    // Deadly poison replaces the ordinary one. This comes after takesHold, so that a miss leaves
    // the old poison in place.
    if (!isSet && eStatus == DEADLY_POIZON && has(POIZON)) endCastStatus(POIZON);
    listL_CastStatus.push_back(row);
    addIcon(row->CAST_STATUS);
    if (!isSet) say(ZT_QuestDef::CAST_STATUS_NAME[row->CAST_STATUS], 0.5f, policy_.noticeSize, isEnemy_ ? 0.5f : 0.4f);
    onCastStatusAdded(row);
    onCastStatusChanged();

    const Stats own = stats();
    if (eStatus == BUF_ATK || eStatus == DEB_ATK)
        return float(std::abs(own.attack - ZT_BattleMaster::getAttack(own.attack, {row})));
    if (eStatus == BUF_DEF || eStatus == DEB_DEF)
        return float(std::abs(own.defense - ZT_BattleMaster::getDefense(own.defense, {row})));
    return 0;
}

void BattleUnit::restoreCastStatus(const Ref<ListOf<L_TEMP_CAST_STATUS>>& saved, int nEncounterId) {
    for (auto& row : saved) {
        // The saved rows are those of all units. An enemy matches by encounter and place from 0, a
        // card by slot + 1, as 0 is the party: slot 2 takes the rows with 3.
        const bool isOwn = isEnemy_ ? row->CAST_ENEMY_ID == nEncounterId && row->CAST_CHARACTER_IDX == nIdx
                                    : row->CAST_CHARACTER_IDX == nIdx + 1;
        if (isOwn && row->CAST_CHARACTER == policy_.side) _addCastStatus(row, true);
    }
}

void BattleUnit::addIcon(int nType) {
    // One icon stands for all rows of a type. A repeated status raises its count and moves the
    // icon to the end.
    auto icon = std::ranges::find(listCastStatusIcon, nType, &ZT_BattleMaster::CastInfo::nType);
    if (icon != listCastStatusIcon.end()) {
        ++icon->nStock;
        if (icon->goIcon) icon->goIcon->setLast();
        return;
    }
    // Entered even without a place to draw icons, so that the count is kept all the same.
    listCastStatusIcon.push_back({nType, 1});
    if (!goCastStatus) return;
    const char* sName = ZT_QuestDef::ICON_CAST_STATUS[nType];
    const Ref<Object> goIcon = GX_wxUtility::createImage(sName, goCastStatus, BattleLook::sprite(sName));
    listCastStatusIcon.back().goIcon = goIcon;
    if (!isEnemy_) return;
    GX_wxUtility::addCanvas(*goIcon, true, 1);  // before the enemy's figure
    goIcon->get<Canvas>()->setLayerName("FG");
}

void BattleUnit::_updateCastStatus() {
    // Spent rows go first, because the icons are counted from what remains: of two poisons with
    // TURN 0 and 2 one is left, and the icon stays.
    std::erase_if(listL_CastStatus, [](auto& row) { return row->TURN < 1; });
    for (auto& icon : listCastStatusIcon) {
        icon.nStock = int(std::ranges::count_if(listL_CastStatus, [&](auto& row) { return row->CAST_STATUS == icon.nType; }));
        // The picture must be destroyed before its entry is erased below, as the entry holds the
        // reference to it.
        if (icon.nStock < 1 && icon.goIcon) icon.goIcon->destroy();
    }
    std::erase_if(listCastStatusIcon, [](auto& icon) { return icon.nStock < 1; });
    onCastStatusChanged();
}

void BattleUnit::courseCastStatus() {
    ZT_BattleMaster::courseCastStatus(listL_CastStatus);
    _updateCastStatus();
}

// Ends a status without a text, which _addCastStatus needs when one poison replaces the other;
// releaseCastStatus is the same with a text.
void BattleUnit::endCastStatus(E_CAST_STATUS eStatus) {
    ZT_BattleMaster::releaseCastStatus(listL_CastStatus, {eStatus});
    _updateCastStatus();
}

void BattleUnit::releaseCastStatus(E_CAST_STATUS eStatus) {
    say(ZT_QuestDef::FEY_MESS_EFFECT_RELEASE, 0.6f, policy_.noticeSize, 0.4f);
    endCastStatus(eStatus);
}
