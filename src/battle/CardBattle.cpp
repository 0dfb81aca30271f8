/*
 * Carries hits, healing and questions about targets between the deck, the enemy side and the gauge
 * on screen. A hit on a card is reported to the deck first and then, unless it is guarded, drains
 * the party's one pool through `_loseHp`; a hit on an enemy goes straight to the enemy side.
 * Whatever changes the pool redraws the gauge afterwards. Cards are numbered from 1 in the calls
 * that come from skills, but their slots in the deck count from 0. The save functions gather the
 * present rows and write them to local storage.
 */
#include "battle/CardBattle.h"

#include <cmath>

#include "battle/BattleHud.h"
#include "battle/TimingCircles.h"
#include "battle/sides/BattleDeck.h"
#include "battle/sides/EnemySide.h"
#include "data/ZT_LocalData.h"
#include "engine/base/Numbers.h"

// --- hit points ---

void CardBattle::damagePlayer(int nAttackIdx, int nTargetIdx, int nDamage, E_ATK_TYPE eAtkType, float fAttrRatio, bool bCounter,
                              bool bAlive) {
    // Target 3 is slot 2. If no card is found, the hit still reaches the pool.
    if (const Ref<BattleCard> card = deck().getCard(nTargetIdx - 1)) {
        // The deck hears of the hit before the guard is asked, so a guarded card gets this call
        // too and only the pool is spared.
        deck().damageCard(card->nIdx, nAttackIdx, nDamage, eAtkType, fAttrRatio, bCounter);
        if (guardHit(*card, eAtkType)) return;
    }
    // The hit of a tile gets its number in `SkillUser::deal`; drawing it here as well would show
    // it twice.
    if (eAtkType != E_ATK_TYPE::GIMMICK) drawDamage(getEnemyAttackPoint(nTargetIdx), nDamage, fAttrRatio);
    if (isBattlePhase() && nDamage > 0) hud().drawHurt();
    _loseHp(nDamage, bAlive);
}

void CardBattle::damagePlayer_rate(int, int, float fRate, bool, bool bAlive) {
    // With 101 hit points left and a rate of 0.5 the loss is 50, not 50.5.
    _loseHp(ZT_BattleMaster::cut(std::floor(float(partyHp().now) * fRate)), bAlive);
}

void CardBattle::_loseHp(int nDamage, bool bAlive) {
    // `now` is a reference, so writing through this const copy changes the derived class's own
    // counter.
    const PartyHp hp = partyHp();
    const int nHpBefore = hp.now;
    // Subtracting as double keeps a huge `nDamage` from overflowing int.
    if (!isCheat(Cheat::PARTY_UNHURT)) hp.now = ZT_BattleMaster::cut(double(hp.now) - nDamage);
    // The pool ends at exactly 1 or 0 and not below. Endurance is judged by the hit points before
    // the hit, because `now` has already been lowered.
    if (hp.now < 1) hp.now = bAlive || ZT_BattleMaster::isEndure(nHpBefore, hp.total, tables().avatarSkills) ? 1 : 0;
    updateHpBar();
}

void CardBattle::updateHpBar() {
    const PartyHp hp = partyHp();
    hud().updateHpBar(hp.total > 0 ? float(hp.now) / float(hp.total) : 0);
}

void CardBattle::damageEnemy(int nAttackIdx, int nTargetIdx, int nDamage, E_ATK_TYPE eAtkType, float fAttrRatio, bool bCounter,
                             bool bScore) {
    enemies().damageEnemy(nTargetIdx, nAttackIdx, nDamage, eAtkType, fAttrRatio, bCounter, bScore);
}

void CardBattle::hitRecoveryTile(float fHeal, int nHealType) {
    const PartyHp hp = partyHp();
    // The sum is kept in 64 bits so that it cannot overflow before it is capped. With a total of
    // 2000 and 1700 left, a 30 percent share of the total adds 600, and the resulting 2300 is cut
    // to 2000. An unknown type adds nothing.
    int64_t nHp = hp.now;
    if (nHealType == HEAL_POINTS) nHp += toInt(fHeal);
    if (nHealType == HEAL_SHARE_OF_TOTAL) nHp += toInt(fHeal / 100 * float(hp.total));
    if (nHealType == HEAL_SHARE_OF_PRESENT) nHp += toInt(fHeal / 100 * float(hp.now));
    hp.now = int(std::min<int64_t>(nHp, hp.total));
    updateHpBar();
}

void CardBattle::hitRecoveryTile(const L_TEMP_RECOVERY& cLRecovery) {
    using namespace ZT_QuestDef;
    const float fValue = float(cLRecovery.RECOVERY_VALUE);
    float fBonus = 0;
    for (auto& skill : tables().avatarSkills) {
        const bool isBuff = skill->SKILL_TYPE == E_SKILL::PASSIVE_SKILL_BUFF;
        // Costume skills for battle alone are passed over, as is whatever is neither buff nor
        // debuff.
        if (skill->SCENE == E_SCENE::BATTLE || !(isBuff || skill->SKILL_TYPE == E_SKILL::PASSIVE_SKILL_DEBUFF)) continue;
        for (E_TARGET_RANGE eRange : {E_TARGET_RANGE::ONE, E_TARGET_RANGE::ALL}) {
            // Each share is worked out from the unchanged `fValue`, so the order of the skills
            // does not matter. A looked-up 2000 counts as 20 more, or 20 less for a debuff.
            const float fShare = ZT_BattleMaster::getAvatarSkillParamater(fValue, int(eRange), E_SKILL::HEAL, E_SCENE::ALL, *skill) / 100;
            fBonus += isBuff ? fShare : -fShare;
        }
    }
    hitRecoveryTile(std::max(fBonus + fValue, 0.f), cLRecovery.RECOVERY_VALUE_TYPE);  // no costume turns it into damage
}

int CardBattle::getEnemyAliveCount() const {
    return enemies().getEnemyAliveCount();
}

// --- who is where ---

Ref<BattleUnit> CardBattle::getUnit(E_CHARA_TYPE eKind, int nIdx) const {
    if (eKind == E_CHARA_TYPE::ENEMY) return enemies().getBattleEnemy(nIdx);
    return deck().getCard(nIdx - 1);
}

vec3 CardBattle::getEnemyAttackPoint(int nIdx) const {
    return nIdx < 1 ? hud().goBattleUI->child("PlayerArea/PlayerPoint")->worldPosition()
                    : deck().getBattleCardWorldPos(nIdx - 1);
}

Ref<Object> CardBattle::getEnemyAttack_toPlayerObj(int nIdx) const {
    return nIdx < 1 ? hud().goBattleUI->child("PlayerArea") : deck().getBattleCardObj(nIdx - 1);
}

std::vector<int> CardBattle::getTargetPlayer(E_TARGET_TYPE eType, E_TARGET_RANGE eRange) {
    return deck().getTargetCardIdx(eType, eRange);
}

std::vector<int> CardBattle::getTargetEnemy(E_TARGET_TYPE eType, E_TARGET_RANGE eRange, E_TARGET_SEARCH_TYPE eSearch) {
    using enum E_TARGET_TYPE;
    const bool canHitEnemies =
        eType == ACTIVE || eType == NON_ACTIVE || eType == CHARACTER_ALL || eType == ENEMY || eType == SET_1260;
    if (!canHitEnemies || getEnemyAliveCount() == 0) return {};  // a skill floor meets none
    // A weighted search yields a single enemy; a skill that hits all ignores the weights.
    if (eSearch == E_TARGET_SEARCH_TYPE::WEIGHT && eRange != E_TARGET_RANGE::ALL) return {enemies().getEnemyTarget()};
    return enemies().getTargetEenmyIdx(eType, eRange);
}

// --- for resuming ---

void CardBattle::_saveSymbols(const Ref<ListOf<L_TEMP_BATTLE_SYMBOL>>& listSymbol) const {
    listSymbol->resize(ZT_QuestDef::CIRCLE_NUM);
    for (int i = 0; i < ZT_QuestDef::CIRCLE_NUM; ++i) (*listSymbol)[i] = circles().getSymbolData(i);
    ZT_LocalData::saveData(listSymbol);
}

void CardBattle::_saveCastStatus() const {
    const auto statuses = make<ListOf<L_TEMP_CAST_STATUS>>();
    const auto add = [&](const ZT_BattleMaster::CastList& rows) { statuses->insert(statuses->end(), rows.begin(), rows.end()); };
    // Statuses of cards and enemies share one list, so each unit has to pick out its own rows on
    // resuming.
    for (int nSlot = 0; nSlot < ZT_QuestDef::DECK_CARD_NUM_MAX; ++nSlot) add(deck().getCardCastStatus(nSlot));
    add(enemies().getAllCastStatus());
    ZT_LocalData::saveData(statuses);
}

void CardBattle::_saveDeck() const {
    const auto rows = make<ListOf<L_TEMP_DECK>>();
    // Empty slots are skipped, so a row's place in the saved list is not its slot.
    for (int nSlot = 0; nSlot < ZT_QuestDef::DECK_CARD_NUM_MAX; ++nSlot)
        if (const Ref<L_TEMP_DECK> row = deck().getCardData(nSlot)) rows->push_back(row);
    ZT_LocalData::saveData(rows);
}
