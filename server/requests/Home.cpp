// What the home screen asks before it opens.

#include "data/records/Gains.h"
#include "server/Game.h"

namespace {
/// The first tab gets both lists, since the home scene asks for that one.
void getItems(Request& request) {
    request.reply.set("NOW_DATE", request.game.now().text());
    request.reply.setRows("EVENT_POINT_LIST", request.player.table<L_EVENT_POINT>());
    if (request.whole("TAB_NO") == 0) request.reply.setRows("ITEM_LIST", request.player.table<L_ITEM_LIST>());
}

/// Whether a raid battle that was cut short can go on. None is kept here.
void checkResume(Request& request) { request.reply.set("IS_PLAYING", 0); }

void loseMatch(Request&) {}

const Routes homeRoutes{
    {"item/GetEventPointListAPI", getItems},
    {"guildraid/CheckResumeRaidAPI", checkResume},
    {"pvp/SetLoseForcePvpAPI", loseMatch, Routes::changes},
};
}  // namespace
