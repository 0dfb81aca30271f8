/*
 * Carries a skill or a plain hit from its user to the targets and works out what it does there.
 * `_useSkill` chooses the targets and sends an effect to each; when an effect arrives,
 * `_charaAction` checks for a miss and passes on to damage, healing, a status or another change.
 * `castAtOnce` takes the same path without effects. `fSkillEffectValue` holds the latest result,
 * on which a later row can build, while `fTotal_` adds up damage and the healing of cards.
 * `policy_` holds the differences between the kinds of user.
 */
#include "battle/SkillUser.h"

#include "battle/BattleUnit.h"
#include "battle/ZT_BattleEffect.h"
#include "core/Debug.h"
#include "engine/base/Format.h"

namespace {
bool isAttackSkill(const L_TEMP_SKILL& skill) {
    return skill.SKILL_TYPE == E_SKILL::ATK || skill.SKILL_TYPE == E_SKILL::REPEAT_ATTACK;
}

bool castsOrdinaryStatus(E_SKILL eSkill) {
    using enum E_SKILL;
    // The range relies on the order of `E_SKILL`: a kind put between POISON and DARKNESS would
    // count as a status too.
    return eSkill == BUFF || eSkill == DEBUFF || eSkill == COUNTER_ATTACK || (eSkill >= POISON && eSkill <= DARKNESS);
}

bool castsNullifyingStatus(E_SKILL eSkill) {
    return eSkill >= E_SKILL::ATK_ZERO && eSkill <= E_SKILL::ADD_COOLTIME_INVALID;
}

/// For a row whose range is a percentage of its value.
float percentOf(const L_TEMP_SKILL& skill, float fValue) {
    // A value of 200 with a range of 40 to 60 and 50 drawn becomes 100. Other rows keep their
    // value.
    if (skill.IS_PERCENTAGE != 1) return fValue;
    return fValue * ZT_BattleMaster::getRandom(skill.VALUE_RANGE_MIN, skill.VALUE_RANGE_MAX) / 100;
}
}  // namespace

// --- leaving ---

SkillUser::Targets SkillUser::findTargets(const L_TEMP_SKILL& skill) {
    using enum E_TARGET_TYPE;
    Targets targets;
    const std::vector<int>* types = field.dicTargetSetid.find(skill.TARGET_SET_ID);
    if (!types) return targets;
    const auto eRange = E_TARGET_RANGE(skill.TARGET_AMOUNT_TYPE);
    for (int nType : *types) {
        const auto eType = E_TARGET_TYPE(nType);
        const bool isOwnKind = eType == ACTIVE || eType == NON_ACTIVE;
        // ACTIVE and NON_ACTIVE mean the user's own kind, so they lead an enemy to enemies and
        // anybody else to cards. CHARACTER_ALL fills both lists, and ENEMY only that of the
        // enemies.
        const bool onlyEnemies = eType == ENEMY || (isOwnKind && policy_.side == E_CHARA_TYPE::ENEMY);
        if (onlyEnemies || eType == CHARACTER_ALL)
            for (int nEnemy : field.getTargetEnemy(eType, eRange, policy_.search)) targets.enemies.push_back(nEnemy);
        // The field answers with slots from 0, whereas targets are numbered from 1.
        if (!onlyEnemies)
            for (int nSlot : field.getTargetPlayer(eType, eRange)) targets.cards.push_back(nSlot + 1);
    }
    return targets;
}

/// Only the other side is hit again. When an enemy has fallen, all are chosen anew.
void SkillUser::keepTargets(const L_TEMP_SKILL& skill) {
    if (policy_.side == E_CHARA_TYPE::ENEMY) return targets_.enemies.clear();
    targets_.cards.clear();
    // A unit that can no longer be found counts as fallen. An empty list passes as all alive, so a
    // skill that met no enemy does not choose again.
    const bool allAlive = std::ranges::all_of(targets_.enemies, [this](int nEnemy) {
        const Ref<BattleUnit> enemy = field.getUnit(E_CHARA_TYPE::ENEMY, nEnemy);
        return enemy && enemy->stats().hp > 0;
    });
    if (!allAlive) targets_ = findTargets(skill);
}

void SkillUser::_useSkill(const Ref<L_TEMP_SKILL>& skill, bool bRepeat) {
    if (bRepeat)
        keepTargets(*skill);
    else
        targets_ = findTargets(*skill);
    auto launchAt = [&](E_CHARA_TYPE eTarget, const std::vector<int>& targets) {
        // ATK shakes whomever it hits; REPEAT_ATTACK shakes only the other side.
        const bool bShake = skill->SKILL_TYPE == E_SKILL::ATK || (isAttackSkill(*skill) && eTarget != policy_.side);
        // Only the first effect of each list plays its sound, or a skill that hits all would play
        // it many times over.
        for (size_t i = 0; i < targets.size(); ++i) launch(skill->EFFECT_ID, eTarget, targets[i], skill, false, i == 0, bShake);
    };
    launchAt(E_CHARA_TYPE::CARD, targets_.cards);
    launchAt(E_CHARA_TYPE::ENEMY, targets_.enemies);
}

// Sends no effects and leaves `nActCount` alone: everything has happened when it returns. The
// result is the damage dealt plus the healing of cards; other changes add nothing to it.
float SkillUser::castAtOnce(const L_TEMP_SKILL& skill) {
    fTotal_ = 0;
    const Targets targets = findTargets(skill);
    for (int nCard : targets.cards) _charaAction(E_CHARA_TYPE::CARD, nCard, &skill, false);
    for (int nEnemy : targets.enemies) _charaAction(E_CHARA_TYPE::ENEMY, nEnemy, &skill, false);
    return fTotal_;
}

void SkillUser::launch(const Text& sEffect, E_CHARA_TYPE eTarget, int nTarget, const Ref<L_TEMP_SKILL>& skill, bool bCounter,
                       bool bPlaySE, bool bShake) {
    // Counted before the effect is made, so that an arrival always finds its own count to take
    // back.
    ++nActCount;
    auto arrive = [this](int, E_CHARA_TYPE eTarget, int nTarget, const Ref<L_TEMP_SKILL>& skill, bool bCounter) {
        // Taken back before the skill acts, so whatever that launches is counted on top. The lower
        // limit keeps the count from turning negative.
        nActCount = std::max(nActCount - 1, 0);
        _charaAction(eTarget, nTarget, skill, bCounter);
    };
    field.effects().create(sEffect, origin(), field.getPoint(eTarget, nTarget), nIdx, eTarget, nTarget, skill, bCounter, bPlaySE,
                           bind(this, arrive), bShake ? field.getObject(eTarget, nTarget) : nullptr);
}

// --- how much ---

float SkillUser::getBaseParamater(const L_TEMP_SKILL& skill, int nEnd, E_CHARA_TYPE eTarget, int nTarget) {
    using enum ZT_QuestDef::E_SKILL_PARAM_BASE_TYPE;
    // `nEnd` picks the lower (0) or upper end of the row's range, and only SET_VALUE heeds it.
    const auto eBase = ZT_QuestDef::E_SKILL_PARAM_BASE_TYPE(skill.BASE_PARAMATER);
    if (eBase == SET_VALUE) return nEnd == 0 ? skill.VALUE_RANGE_MIN : skill.VALUE_RANGE_MAX;
    // The row builds on the result of the one before; a tile has none to build on.
    if (eBase == SKILL_VALUE) return policy_.isGimmick ? 0 : fSkillEffectValue;
    // A total from `totalAttack` takes the place of the attack of a single unit.
    if (eBase == ATK && isAttackSkill(skill))
        if (const std::optional<int> total = totalAttack()) return float(*total);
    // Attacks, and rows based on damage, read the user's own values, and all others those of the
    // target. A user without a unit can only read the target; if that is missing too, the base is
    // 0.
    const bool isOwn = self() && (isAttackSkill(skill) || eBase == DAMAGE);
    const Ref<BattleUnit> unit = isOwn ? Ref<BattleUnit>(self()) : field.getUnit(eTarget, nTarget);
    return unit ? float(unit->_getBaseParamater(eBase)) : 0;
}

float SkillUser::drawValue(const L_TEMP_SKILL& skill, E_CHARA_TYPE eTarget, int nTarget) {
    using namespace ZT_BattleMaster;
    fBaseParamMin = getBaseParamater(skill, 0, eTarget, nTarget);
    fBaseParamMax = getBaseParamater(skill, 1, eTarget, nTarget);
    // The ends become whole numbers before the draw, and the factor comes after it: 15 drawn with
    // an UPPER_VALUE of 2 gives 30.
    return float(getRandom(cut(fBaseParamMin), cut(fBaseParamMax))) * (policy_.upperValue ? skill.UPPER_VALUE : 1);
}

// Returns what is to be added to `fValue`, not the new value. Rows with a fixed value get nothing.
float SkillUser::_addAvatarSkillParamater(const L_TEMP_SKILL& skill, float fValue) const {
    using namespace ZT_QuestDef;
    if (policy_.costume == SkillPolicy::Costume::none || skill.IS_FIXED_VALUE) return 0;
    const bool isMagical = policy_.costume == SkillPolicy::Costume::magical;
    const auto lookUp = isMagical ? ZT_BattleMaster::getAvatarSkillParamater_magical : ZT_BattleMaster::getAvatarSkillParamater;
    // Rows whose parameter lies below this code are skipped, so the order of the codes matters.
    const int nFirstCode = int(isMagical ? E_SKILL_TARGET_PARAM_TYPE::BATTLE_S_ATK : E_SKILL_TARGET_PARAM_TYPE::CARD_S_ATK);
    float fBonus = 0;
    for (auto& row : field.tables().avatarSkills) {
        const int sign = row->SKILL_TYPE == E_SKILL::PASSIVE_SKILL_BUFF     ? 1
                         : row->SKILL_TYPE == E_SKILL::PASSIVE_SKILL_DEBUFF ? -1
                                                                            : 0;
        if (!sign || row->TARGET_PARAMATER < nFirstCode || !field.isTargetSetId(row->TARGET_SET_ID, characterType())) continue;
        // Each row is measured by the same `fValue`, so they add up without compounding. A buff
        // looked up as 2000 and a debuff as 500 make 20 - 5 = 15.
        fBonus += float(sign) * lookUp(fValue, skill.TARGET_AMOUNT_TYPE, E_SKILL(skill.SKILL_TYPE), E_SCENE::BATTLE, *row) / 100;
    }
    return fBonus;
}

int SkillUser::amountOf(float fValue) const {
    return policy_.roundsUp ? ZT_BattleMaster::roundUp(fValue) : ZT_BattleMaster::cut(fValue);
}

int SkillUser::ownAttribute() {
    return self() ? self()->stats().attribute : 0;
}

// --- arriving ---

void SkillUser::_charaAction(E_CHARA_TYPE eTarget, int nTarget, const L_TEMP_SKILL* skill, bool bCounter) {
    // A miss cancels the whole arrival, including any status the skill would have cast.
    if (misses(eTarget, nTarget)) return;
    // Without a row this is a plain hit with the user's attack.
    if (skill) return bCounter ? counter(*skill, eTarget, nTarget) : applySkill(*skill, eTarget, nTarget);
    // A counter whose row is lost must not be countered in turn.
    const E_ATK_TYPE eAtkType = bCounter ? E_ATK_TYPE::COUNTER : E_ATK_TYPE::NORMAL;
    if (self()) _attackHit_normal({eAtkType, eTarget, nTarget, ownAttribute(), false}, self()->stats().attack);
}

bool SkillUser::misses(E_CHARA_TYPE eTarget, int nTarget) {
    // Only a user with a unit can miss, and only against the other side. Its own statuses decide,
    // not those of the target.
    if (!self() || eTarget == policy_.side || ZT_BattleMaster::isHitAttack(self()->listL_CastStatus)) return false;
    field.texts().create(ZT_QuestDef::FRY_MESS_MISS, field.getPoint(eTarget, nTarget), FloatingTexts::RANDOM_MOVE, 0.5f, 32, 0.5f,
                         FloatingTexts::E_FONT_COLOR::NORMAL);
    return true;
}

void SkillUser::counter(const L_TEMP_SKILL& skill, E_CHARA_TYPE eTarget, int nTarget) {
    // A card's `nIdx` is its slot from 0, but units are looked up from 1, so slot 2 is asked for
    // as 3.
    const int nSelf = policy_.side == E_CHARA_TYPE::CARD ? nIdx + 1 : nIdx;
    const float fValue = policy_.counterReadsTarget ? drawValue(skill, eTarget, nTarget) : drawValue(skill, policy_.side, nSelf);
    // The costume adds nothing to a counter: the drawn value goes straight into the attack.
    attack(skill, fValue, {E_ATK_TYPE::COUNTER, eTarget, nTarget, ownAttribute(), skill.IS_IGNORE_DEFENCE != 0});
    Debug::Log(format("反撃 : {0} → {1}", fValue, fSkillEffectValue));
}

void SkillUser::applySkill(const L_TEMP_SKILL& skill, E_CHARA_TYPE eTarget, int nTarget) {
    float fValue = drawValue(skill, eTarget, nTarget);
    // Stored before the branches so that kinds which set no result of their own leave this value
    // for the next row.
    fSkillEffectValue = fValue += _addAvatarSkillParamater(skill, fValue);
    const auto eSkill = E_SKILL(skill.SKILL_TYPE);
    // Halved here for healing and changes only. `attack` and `castStatus` allow for a combo
    // themselves, and would halve it twice if given this.
    const float fHalf = isCombo() ? fValue * 0.5f : fValue;
    if (isAttackSkill(skill)) {
        const int nAttribute = skill.ATTRIBUTE_TYPE == ZT_QuestDef::E_ATTRIBUTE::MY_TYPE ? ownAttribute() : skill.ATTRIBUTE_TYPE;
        const E_ATK_TYPE eAtkType = policy_.isGimmick ? E_ATK_TYPE::GIMMICK : E_ATK_TYPE::SKILL;
        attack(skill, fValue, {eAtkType, eTarget, nTarget, nAttribute, skill.IS_IGNORE_DEFENCE != 0});
    } else if (eSkill == E_SKILL::HEAL) {
        heal(skill, fHalf, eTarget, nTarget);
    } else if (castsOrdinaryStatus(eSkill) || (castsNullifyingStatus(eSkill) && !policy_.isGimmick)) {
        // A nullifying status from a tile does not get here; it falls through to `change`, which
        // does nothing with it.
        castStatus(skill, fValue, eTarget, nTarget);
    } else if (const Ref<BattleUnit> target = field.getUnit(eTarget, nTarget)) {
        change(eSkill, fHalf, eTarget, *target);
    }
}

void SkillUser::attack(const L_TEMP_SKILL& skill, float fValue, const Hit& hit) {
    // The percentage comes before the cut to a whole number, and defence is taken off only after
    // that.
    const int nValue = ZT_BattleMaster::cut(percentOf(skill, fValue));
    fSkillEffectValue = float(skill.IS_FIXED_VALUE ? _attackHit_fixing(hit, nValue) : _attackHit_normal(hit, nValue));
    fTotal_ += fSkillEffectValue;
}

int SkillUser::healOf(const L_TEMP_SKILL& skill, float fValue) const {
    // Here the share is taken of the unrounded value and rounded once: 200 percent of 10.4 is 20.8
    // and gives 21. The other way rounds first, so with `roundsUp` 10.4 becomes 11 and the result
    // 22.
    if (policy_.sharesRoundUp && skill.IS_PERCENTAGE == 1) return ZT_BattleMaster::roundUp(percentOf(skill, fValue));
    return amountOf(percentOf(skill, float(amountOf(fValue))));
}

void SkillUser::heal(const L_TEMP_SKILL& skill, float fValue, E_CHARA_TYPE eTarget, int nTarget) {
    const bool isEnemy = eTarget == E_CHARA_TYPE::ENEMY;
    // Where the policy does not heal enemies, the party gets the healing instead, once for each
    // enemy aimed at. A percentage is then a share of the party's total: 30 restores 30 percent.
    if (isEnemy && !policy_.healsEnemies) return field.hitRecoveryTile(float(amountOf(fValue)), skill.IS_PERCENTAGE ? 2 : 1);
    const int nHeal = isEnemy && !policy_.healsEnemiesByShare ? amountOf(fValue) : healOf(skill, fValue);
    if (isEnemy) {
        if (const Ref<BattleUnit> enemy = field.getUnit(eTarget, nTarget)) enemy->heal(nHeal);
        return;
    }
    fTotal_ += float(nHeal);
    // Cards share the party's pool. Any percentage is already worked out, so the amount goes in as
    // plain points.
    field.hitRecoveryTile(float(nHeal), 1);
    field.texts().create(format(ZT_QuestDef::FRY_MESS_HEART, toText(nHeal)), field.getPoint(eTarget, nTarget), FloatingTexts::UP_MOVE,
                         policy_.healTime, 32, policy_.healDistance, FloatingTexts::E_FONT_COLOR::HEAL);
}

void SkillUser::castStatus(const L_TEMP_SKILL& skill, float fValue, E_CHARA_TYPE eTarget, int nTarget) {
    const Ref<BattleUnit> target = field.getUnit(eTarget, nTarget);
    if (!target) return;
    const float share = isCombo() ? 0.5f : 1;
    // The callback holds references to local variables, so it must not be kept beyond this call. A
    // duration or probability that cannot be read counts as 0.
    fSkillEffectValue = ZT_BattleMaster::addCastStatus(
        eTarget, field.getEncounterId(), nTarget, skill.SKILL_GROWTH_ID, ZT_BattleMaster::cut(skill.SKILL_LV), skill.SKILL_TYPE,
        skill.TARGET_PARAMATER, fValue, skill.VALUE_RANGE_MIN * share, skill.VALUE_RANGE_MAX * share,
        policy_.isGimmick ? 0 : fValue * share, skill.IS_PERCENTAGE, readInt(skill.DURATION).value_or(0),
        readInt(skill.NORMALIZE_PROBABILITY).value_or(0),
        [&](int, const Ref<L_TEMP_CAST_STATUS>& row, bool isSet) { return target->_addCastStatus(row, isSet); });
}

bool SkillUser::isCoolTimeWarded(E_CHARA_TYPE eTarget, const BattleUnit& target) {
    if (policy_.isGimmick || policy_.coolTimeWard == SkillPolicy::Ward::nobody) return false;
    // Under `casterOfCards` a card is protected by the caster's ward, and other targets by their
    // own. This reads `self()` unchecked, so the policy suits only users with a unit.
    const bool byCaster = policy_.coolTimeWard == SkillPolicy::Ward::casterOfCards && eTarget == E_CHARA_TYPE::CARD;
    return (byCaster ? *self() : target).has(E_CAST_STATUS::ADD_COOLTIME_INVALID);
}

/// Rest, skill points and releases. All other kinds of skill do nothing when they arrive.
void SkillUser::change(E_SKILL eSkill, float fValue, E_CHARA_TYPE eTarget, BattleUnit& target) {
    const int n = amountOf(fValue);
    switch (eSkill) {
        case E_SKILL::PLUS_COOLTIME:
            // A warded target shows the guard instead, yet the result is still set to `n` below.
            if (isCoolTimeWarded(eTarget, target))
                field.playEffectGuard(target.worldPos(), ZT_QuestDef::FEY_MESS_COOLTIME);
            else
                target.plusCoolTime(n);
            break;
        case E_SKILL::MINUS_COOLTIME:
            target.plusCoolTime(-n);
            if (policy_.side == E_CHARA_TYPE::PLAYER) return;  // a character's next step builds on the value before rounding
            break;
        case E_SKILL::PLUS_SKILLPOINT:
            target.plusSkillPoint(n);
            break;
        case E_SKILL::MINUS_SKILLPOINT:
            target.plusSkillPoint(-n);
            break;
        case E_SKILL::BUFF_RELEASE:
            // A release returns at once and leaves the drawn value as the result, since it has no
            // amount of its own.
            return target.releaseCastStatus(E_CAST_STATUS::BUFF);
        case E_SKILL::DEBUFF_RELEASE:
            return target.releaseCastStatus(E_CAST_STATUS::DEBUFF);
        default:
            return;
    }
    // The next step builds on the whole number that was applied, not on the drawn fraction.
    fSkillEffectValue = float(n);
}

// --- damage ---

int SkillUser::_attackHit_normal(const Hit& hit, int nAtk) {
    // Statuses come first, so the circle's bonus is reckoned from the attack they have already
    // changed.
    if (self() && hit.bBuffBonus) nAtk = ZT_BattleMaster::getAttack(nAtk, self()->listL_CastStatus);
    if (hit.bCircleBonus) nAtk = withCircleBonus(nAtk);
    const int nDef = hit.bIgnoreDefence ? 0 : field.getDefValue(hit.eTarget, hit.nTarget);
    // Tiles ignore attributes, so their ratio stays 1.
    const float fRatio =
        policy_.isGimmick ? 1 : field.getAttribute_Ratio(hit.nAttribute, field.getAttributeType(hit.eTarget, hit.nTarget));
    const int nDamage = rated(ZT_BattleMaster::mathDamageValue(nAtk, nDef, 0, isCombo(), fRatio));
    // The least damage is applied before the cap in `deal`, so the cap wins if the two conflict.
    return deal(hit, std::max(nDamage, policy_.leastComputed), fRatio);
}

int SkillUser::_attackHit_fixing(const Hit& hit, int nDamage) {
    // Fixed damage passes over statuses, circle and attributes; only defence, combo and the rate
    // in `rated` still change it.
    const int nDef = hit.bIgnoreDefence ? 0 : field.getDefValue(hit.eTarget, hit.nTarget);
    return deal(hit, std::max(rated(ZT_BattleMaster::mathDamageValue_fixing(nDamage, nDef, isCombo(), 1)), policy_.leastFixed), 1);
}

int SkillUser::rated(int nDamage) const {
    // The combo rate helps only the player's side: 101 at a rate of 1.5 is 151.5 and becomes 152,
    // while an enemy's 101 stays.
    return policy_.side == E_CHARA_TYPE::ENEMY ? nDamage : ZT_BattleMaster::roundUp(float(nDamage) * field.fComboRate);
}

int SkillUser::deal(const Hit& hit, int nDamage, float fAttrRatio) {
    // The cap holds for each single hit, after all bonuses, and the capped number is also what is
    // returned as the skill's result.
    nDamage = std::min(nDamage, field.nMaxDamage);
    // For the party, the last argument tells whether it must survive. A tile passes true, so in a
    // card battle it leaves at least 1 hit point.
    if (hit.eTarget == E_CHARA_TYPE::ENEMY)
        field.damageEnemy(nIdx, hit.nTarget, nDamage, hit.eAtkType, fAttrRatio, hit.bEnableCounter, policy_.scores);
    else
        field.damagePlayer(nIdx, hit.nTarget, nDamage, hit.eAtkType, fAttrRatio, hit.bEnableCounter, policy_.isGimmick);
    // The battle shows no number for the hit of a tile.
    if (policy_.isGimmick) field.drawDamage(field.getPoint(hit.eTarget, hit.nTarget), nDamage, 1);
    return nDamage;
}
