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

const Routes homeRoutes{{"item/GetEventPointListAPI", getItems}};
}  // namespace
