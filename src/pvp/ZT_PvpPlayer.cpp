/*
 * Builds the groups of a match from copies of the stored rows, puts them in order and works out
 * one attack at a time. A turn starts with createActOrder; createDamageOrder then takes a place in
 * that order and lists the enemies for the player who acts there. setActGroup must come before
 * output_actGroup, which attacks only with a group marked ATTACK and sets it back to WAIT. The
 * orders name groups by player id and index, so the hit points are looked up afresh at each use.
 */
#include "pvp/ZT_PvpPlayer.h"

#include <algorithm>

#include "core/ZT_GameMaster.h"
#include "engine/base/Format.h"
#include "pvp/ZT_PvpMaster.h"

namespace {
template <class T>
Ref<T> copyOfRow(const T& row) {
    auto copy = make<T>();
    copy->copy(row);
    return copy;
}
}  // namespace

// --- players -----------------------------------------------------------------------------------------------------------------

int ZT_PvpPlayer::setupDeck(const L_TEMP_PVP_USER& user, const Ref<ListOf<L_TEMP_PVP_DECK>>& listDeck) {
    PlayerInfo& player = listPlayer.emplace_back();
    player.nId = _createId();
    player.cLPvpUser = copyOfRow(user);
    for (auto& card : listDeck)
        if (card->PLAYER_ID == user.PLAYER_ID) player.listPvpDeck.push_back(copyOfRow(*card));
    formGroups(player);
    return player.nId;
}

void ZT_PvpPlayer::formGroups(PlayerInfo& player) {
    using namespace ZT_PvPDef;
    for (int row = 0; row < int(player.listPvpDeck.size()); ++row) {
        const L_TEMP_PVP_DECK& card = *player.listPvpDeck[row];
        // Rows without a cost or with an order outside the deck join no group, though their copies
        // stay in listPvpDeck.
        if (card.COST < 1 || card.DECK_ORDER < 1 || card.DECK_ORDER > PVP_DECK_CARD_MAX) continue;
        // With three cards to a group, order 5 gives 4 / 3: index 1, place 1, the second card of
        // the second group.
        const auto [index, place] = std::div(card.DECK_ORDER - 1, PVP_DECK_GROUP_CARD_MAX);
        ZT_PvpDeckGroup& group = player.listGroup[index];
        if (place == 0) {
            // Unique over all players, since index stays below PVP_DECK_GROUP_MAX: with three
            // groups, player 1 has 3 to 5 and player 2 has 6 to 8.
            group.nId = player.nId * PVP_DECK_GROUP_MAX + index;
            // Counted from 1, so that 0 can mean a group without a leader.
            group.nLeaderIdx = row + 1;
            group.nAtk = card.ATT;
            group.nCardId = card.CARD_ID;
            group.nAttribute = card.CARD_ATTRIBUTE_TYPE;
        }
        group.join(card);
    }
    // Runs after all cards have joined, as the grade depends on the whole text of ids. A group
    // without a leader gets no hit points, so it neither acts nor is chosen as a target.
    for (ZT_PvpDeckGroup& group : player.listGroup) {
        group.eCri = ZT_PvpMaster::gradeOf(group.sHashSrc);
        group.nHp = group.nLeaderIdx == 0 ? 0 : group.nHpMax;
    }
}

void ZT_PvpPlayer::reset() {
    for (const PlayerInfo& player : listPlayer) _removeId(player.nId);
    listPlayer.clear();
    listActOrder.clear();
}

ZT_PvpPlayer::PlayerInfo& ZT_PvpPlayer::playerOf(int nPlayerId) {
    return listPlayer.at(indexOf(nPlayerId));
}

bool ZT_PvpPlayer::isAnnihilation(int nTeamId) const {
    for (const PlayerInfo& player : listPlayer)
        for (const ZT_PvpDeckGroup& group : player.listGroup)
            if (player.cLPvpUser->TEAM_ID == nTeamId && group.nHp > 0) return false;
    return true;
}

// --- orders ------------------------------------------------------------------------------------------------------------------

void ZT_PvpPlayer::sortBy(std::vector<ActOrderInfo>& order, int ZT_PvpDeckGroup::*value) {
    // Stable, so groups with equal values keep the order in which they were added: player by
    // player, then by index.
    std::stable_sort(order.begin(), order.end(), [&](auto& a, auto& b) { return group(a).*value < group(b).*value; });
}

int ZT_PvpPlayer::createActOrder() {
    listActOrder.clear();
    for (const PlayerInfo& player : listPlayer)
        for (int i = 0; i < ZT_PvPDef::PVP_DECK_GROUP_MAX; ++i)
            if (player.listGroup[i].nHp > 0) listActOrder.push_back({player.listGroup[i].nId, player.nId, i});
    sortBy(listActOrder, &ZT_PvpDeckGroup::nCost);
    return int(listActOrder.size());
}

void ZT_PvpPlayer::createDamageOrder(int index) {
    PlayerInfo& attacker = playerOf(listActOrder[index].nPlayerId);
    attacker.listDamageOrder.clear();
    // Fallen groups are listed too; getAtkTarget_Group passes over them when the attack comes.
    for (const PlayerInfo& other : listPlayer) {
        if (other.cLPvpUser->TEAM_ID == attacker.cLPvpUser->TEAM_ID) continue;
        for (int i = 0; i < ZT_PvPDef::PVP_DECK_GROUP_MAX; ++i) attacker.listDamageOrder.push_back({other.listGroup[i].nId, other.nId, i});
    }
    sortBy(attacker.listDamageOrder, &ZT_PvpDeckGroup::nHpMax);
}

// --- an attack ---------------------------------------------------------------------------------------------------------------

std::vector<std::optional<ZT_PvpPlayer::ActOrderInfo>> ZT_PvpPlayer::setActGroup(const ActOrderInfo& actor) {
    group(actor).eAct = ZT_PvPDef::E_ACT::ATTACK;
    return {getAtkTarget_Group(actor)};
}

std::optional<ZT_PvpPlayer::ActOrderInfo> ZT_PvpPlayer::getAtkTarget_Group(const ActOrderInfo& actor) {
    for (const ActOrderInfo& target : playerOf(actor.nPlayerId).listDamageOrder)
        if (isAlive_Group(target)) return target;
    return {};
}

Ref<L_TEMP_PVP_LOG> ZT_PvpPlayer::output_actGroup(const ActOrderInfo& actor, const ActOrderInfo& target) {
    using namespace ZT_PvPDef;
    ZT_PvpDeckGroup &from = group(actor), &to = group(target);
    // Leaves before the draw of chance, so an actor that was not made ready uses none up and harms
    // nobody.
    if (from.eAct != E_ACT::ATTACK) return make<L_TEMP_PVP_LOG>();
    const bool critical = ZT_PvpMaster::checkprobability(CRITICAL_RATE[int(from.eCri)]);
    const float attribute = ZT_GameMaster::getInstance().getAttribute_Ratio(from.nAttribute, to.nAttribute);
    const int damage = ZT_PvpMaster::calcDamage_normal(float(from.nAtk), float(to.nDef), attribute, critical ? PVP_CRITICAL_RATE : 1);
    to.damage(damage);
    from.eAct = E_ACT::WAIT;
    return pvpLogEntry(critical ? E_LOG::GROUP_ATK_CRI : E_LOG::GROUP_ATK, from.logNumber(), to.logNumber(), damage);
}
