// What the home screen asks before it opens.

#include "data/records/Gains.h"
#include "server/Game.h"

namespace {
void getItems(Request& request) {
    request.reply.set("NOW_DATE", request.game.now().text());
    request.reply.setRows("EVENT_POINT_LIST", request.player.table<L_EVENT_POINT>());
    request.reply.setRows("ITEM_LIST", request.player.table<L_ITEM_LIST>());
}

/// Whether a raid battle that was cut short can go on. None is kept here.
void checkResume(Request& request) { request.reply.set("IS_PLAYING", 0); }

void loseMatch(Request&) {}

void getExplorations(Request& request) { request.reply.set(request.game.tables().all<L_EXPLORE_LIST>()); }

void checkExploration(Request& request) {
    constexpr int stillUnderWay = 504;
    request.reply.set("ERR_CODE", stillUnderWay).set(request.player.table<U_EXPLORE>());
}

const Routes homeRoutes{
    {"item/GetEventPointListAPI", getItems},
    {"guildraid/CheckResumeRaidAPI", checkResume},
    {"pvp/SetLoseForcePvpAPI", loseMatch, Routes::changes},
    {"explore/GetExploreMenuAPI", getExplorations},
    {"explore/CheckExploreAPI", checkExploration},
};
}  // namespace
