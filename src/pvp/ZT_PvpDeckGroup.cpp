/*
 * Keeps the sums and hit points of a group, and shows its losses if it has a card on the screen.
 * join adds up the cards, damage takes hit points away, and setAtk prepares the step forward.
 */
#include "pvp/ZT_PvpDeckGroup.h"

#include <algorithm>
#include <climits>

#include "engine/base/Format.h"
#include "engine/object/Time.h"
#include "engine/ui/Graphic.h"

namespace {
/// Testers' cards may have any values.
void addUpTo(int& sum, int more) { sum = int(std::clamp<int64_t>(int64_t(sum) + more, 0, INT_MAX)); }
}  // namespace

// The ids are strung together in the order of the calls, so another order may give another grade.
void ZT_PvpDeckGroup::join(const L_TEMP_PVP_DECK& card) {
    addUpTo(nHpMax, card.HP);
    addUpTo(nDef, card.DEF);
    addUpTo(nCost, card.COST);
    sHashSrc += toText(card.CARD_ID);
}

Ref<L_TEMP_PVP_LOG> ZT_PvpDeckGroup::outputStatus() const {
    if (nLeaderIdx == 0) return {};
    return pvpLogEntry(ZT_PvPDef::E_LOG::GROUP_STATUS, logNumber(), nCost, nHp, Text(ZT_PvPDef::CRITICAL_RANK[int(eCri)]), nAtk, nDef);
}

void ZT_PvpDeckGroup::damage(int n) {
    if (nHp == 0) return;
    // 450 damage on 300 points leaves 0, not -150.
    nHp = n < nHp ? nHp - n : 0;
    // In a fight without a screen there is nothing to draw.
    if (!goCard) return;
    if (Ref<Object> bar = goCard->parent()->child("Hp_Bar/Mask/Bar")) bar->setScale({float(nHp) / nHpMax, 1, 1});
    if (Ref<Graphic> picture = goCard->get<Graphic>(); picture && nHp == 0) picture->setColor({0.5f, 0.5f, 0.5f, 1});
}

void ZT_PvpDeckGroup::setAtk() {
    fMoveStartTime = Time::now();
    eAct = ZT_PvPDef::E_ACT::ATTACK_SET;
    if (goCard) vecPosSt = vecPosEd = goCard->worldPosition();
    vecPosEd.x += sPlayerName == "Player" ? 0.5f : -0.5f;
    fScaleSt = 1;
    fScaleEd = 1.1f;
}
