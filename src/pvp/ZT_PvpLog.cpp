/*
 * Runs a match from its decks to a winner or a draw. setup logs the starting state, and updateTurn
 * is then called until it returns true; each call fixes the order, lets the groups act and checks
 * which teams still stand.
 */
#include "pvp/ZT_PvpLog.h"

#include <algorithm>

#include "pvp/ZT_PvpMaster.h"

void ZT_PvpLog::setup(const Ref<ListOf<L_TEMP_PVP_DECK>>& listDeck, const Ref<ListOf<L_TEMP_PVP_USER>>& listUser) {
    listLog->clear();
    forgetSides();
    for (auto& user : listUser) {
        listPlayerId.push_back(player.setupDeck(*user, listDeck));
        // A team is listed once, however many players it has; otherwise isFinish would count it
        // twice.
        if (std::count(listTeamId.begin(), listTeamId.end(), user->TEAM_ID) == 0) listTeamId.push_back(user->TEAM_ID);
    }
    for (int id : listPlayerId)
        for (int i = 0; i < ZT_PvPDef::PVP_DECK_GROUP_MAX; ++i)
            if (auto status = player.output_groupStatus(id, i)) listLog->push_back(status);
}

bool ZT_PvpLog::updateTurn() {
    using enum ZT_PvPDef::E_LOG;
    const int count = player.createActOrder();
    for (int i = 0; i < count; ++i) player.createDamageOrder(i);
    listLog->push_back(pvpLogEntry(TURN_NUM, ++nTurn));
    bool hurt = false;
    // The |= calls act for each actor; with || the first hit would end the turn for the others.
    for (int i = 0; i < count; ++i) hurt |= act(player.getActOrder(i));

    listAliveTeamId = listTeamId;
    std::erase_if(listAliveTeamId, [this](int team) { return player.isAnnihilation(team); });
    // Emptying the list makes isFinish true and getWinner 0, which turns the standstill into a
    // draw below.
    if (!isFinish() && !hurt) listAliveTeamId.clear();
    if (!isFinish()) return false;
    listLog->push_back(listAliveTeamId.empty() ? pvpLogEntry(DRAW, nTurn) : pvpLogEntry(WINNER, getWinner(), nTurn));
    return true;
}

bool ZT_PvpLog::act(const ZT_PvpPlayer::ActOrderInfo& actor) {
    if (!player.isAction_Group(actor)) return false;
    const auto target = player.setActGroup(actor).front();
    if (!target) return false;
    // A reference, so after the act it shows the new hit points to compare with the old.
    const ZT_PvpDeckGroup& hit = player.group(*target);
    const int before = hit.nHp;
    listLog->push_back(player.output_actGroup(actor, *target));
    if (hit.nHp == 0) listLog->push_back(pvpLogEntry(ZT_PvPDef::E_LOG::GROUP_DEAD, hit.logNumber()));
    return hit.nHp < before;
}

std::vector<Text> ZT_PvpLog::toString() const { return ZT_PvpMaster::toString_logData(listLog); }

void ZT_PvpLog::reset() {
    player.reset();
    forgetSides();
}

void ZT_PvpLog::forgetSides() {
    listPlayerId.clear();
    listTeamId.clear();
    listAliveTeamId.clear();
    nTurn = 0;
}
