#include "server/rules/Talks.h"

#include "data/records/Player.h"
#include "server/Request.h"

namespace {
void setUserTalk(Request& request) { require(Talks::watch(request.player, request.whole("TALK_ID"))); }

/// Those of all areas, since they take the place of the client's table.
void getUserTalkList(Request& request) { request.send<U_TALK>(); }

void checkUserTalk(Request& request) {
    if (int next = Talks::next(request.player, request.whole("SCENE_TYPE"), request.whole("AREA_ID"))) request.reply.set("NEXT_TALK_ID", next);
}

const Routes talkRoutes{
    {"talk/SetUserTalkAPI", setUserTalk, Routes::changes},
    {"talk/GetUserTalkListAPI", getUserTalkList},
    {"talk/CheckUserTalkAPI", checkUserTalk},
};
}  // namespace
