// What the home screen asks before it opens.

#include "server/Game.h"

namespace {
void getItems(Request& request) {
    request.reply.set("NOW_DATE", request.game.now().text());
    request.reply.setRows("EVENT_POINT_LIST", request.player.eventPoints).setRows("ITEM_LIST", request.player.items);
}

/// Whether a quest or raid battle that was cut short can go on. None is kept here.
void checkResume(Request& request) { request.reply.set("IS_PLAYING", 0); }

void loseMatch(Request&) {}

void getExplorations(Request& request) { request.reply.set(request.game.tables().all<L_EXPLORE_LIST>()); }

void checkExploration(Request& request) {
    constexpr int stillUnderWay = 504;
    request.reply.set("ERR_CODE", stillUnderWay).set(request.player.explorations);
}

const Routes homeRoutes{
    {"item/GetEventPointListAPI", getItems},
    {"quest/CheckResumeQuestAPI", checkResume},
    {"guildraid/CheckResumeRaidAPI", checkResume},
    {"pvp/SetLoseForcePvpAPI", loseMatch, Routes::changes},
    {"explore/GetExploreMenuAPI", getExplorations},
    {"explore/CheckExploreAPI", checkExploration},
};
}  // namespace
