// What a client asks when it starts.

#include "data/records/Avatar.h"
#include "data/records/Cards.h"
#include "data/records/Quests.h"
#include "data/records/System.h"
#include "engine/base/Format.h"
#include "server/Game.h"
#include "server/friends/Friends.h"
#include "server/rules/Prepared.h"

namespace {
constexpr int openingTalk = 1;

void getDomainServer(Request& request) {
    request.reply.set("API_URL", request.game.address);
    request.reply.set("ASSET_BUNDLE_URL", request.game.address + "/asset");
    request.reply.set("WEB_URL", request.game.webAddress);
}

/// Whether a version like 1.10.0 comes before another.
bool older(const Text& version, const Text& other) {
    const auto a = split(version, "."), b = split(other, ".");
    // The first part that differs decides, and parts compare as numbers: 1.9.0 is older than
    // 1.10.0 because 9 - 10 is negative, though as text it would come later. A part that is no
    // number counts as 0.
    for (size_t i = 0; i < std::min(a.size(), b.size()); ++i)
        if (int step = readInt(a[i]).value_or(0) - readInt(b[i]).value_or(0)) return step < 0;
    // Equal as far as both go, so 1.10 and 1.10.0 count as the same version, whichever is asked
    // about.
    return false;
}

/// A game that has just started goes by the time service, one that returns to the title by the server's clock.
ListOf<M_TITLE_BACKGROUND> titleBackgrounds(Game& game) {
    ListOf<M_TITLE_BACKGROUND> rows;
    auto addAt = [&](const DateTime& time) {
        game.tables().setNow(time);
        for (auto& row : game.tables().all<M_TITLE_BACKGROUND>()) rows.push_back(joined<M_TITLE_BACKGROUND>(*row));
    };
    // Within the same year one pass is enough. Otherwise the rows for both times go out, those of
    // the time service first.
    if (const DateTime told = game.clock.told(); told.year() != game.now().year()) addAt(told);
    // This pass has to be the last: addAt leaves the tables set to the time it was given, and the
    // rest of the request needs them at the server's own.
    addAt(game.now());
    return rows;
}

void startApp(Request& request) {
    Player& player = request.player;
    Reply& reply = request.reply;
    // A client that names a user but is not recognised as one gets no session. With a USER_ID of 0
    // it may go on, as it has no account yet.
    if (request.whole("USER_ID") > 0 && player.id() <= 0) return reply.refuse(Code::authentication);

    const Text version = request.text("APP_VERSION"), before = player.status.APP_VERSION;
    const bool isOutdated = older(version, request.game.newestVersion);
    reply.set("EXIST_NEW_VERSION", int(isOutdated));
    const Text& reset = request.game.shared("world").one<W_ORDER>().RESET_VERSION;
    // Set only when an update crosses the reset version. With a reset at 1.5.0, going from 1.4.0
    // to 1.6.0 gives 1; from 1.5.0 to 1.6.0, or from 1.4.0 to 1.4.1, gives 0. Without an earlier
    // version it is 0 too.
    reply.set("IS_INIT_DATA", int(!before.empty() && older(before, reset) && !older(version, reset)));
    if (player.id() > 0) player.account.SESSION_ID = secretText(16);  // a game that still runs elsewhere is refused from now on
    reply.set("SESSION_ID", player.account.SESSION_ID);
    reply.set("GAMECENTER_ENABLE", int(!player.account.GAMECENTER_ID.empty())).set("GAMECENTER_FLAG", 0);
    reply.set("TALK_ID", openingTalk).set("PREV_APP_VERSION", before).set("IS_DEBUG", int(request.game.options.testers));
    reply.set(titleBackgrounds(request.game));
    player.account.STARTED_VERSION = isOutdated ? Text("") : version;  // who is sent for an update empties nothing yet
}

void createUser(Request& request) {
    Player& player = request.game.addPlayer();
    Prepared::make(player, request.game.options.player);
    require(request.transaction.size() <= Request::longestText);
    player.account.CREATION = request.transaction;
    U_STATUS& status = player.status;
    status.UUID = secretText(16);
    status.INVITE_CODE = Friends::newInviteCode(player);
    status.PLATFORM_TYPE = request.whole("PLATFORM_TYPE");
    status.APP_VERSION = request.text("APP_VERSION");

    // The request that came in is not bound to the new player. This second one is, and it shares
    // the parameters and the reply, so what it sends lands in the same answer.
    Request created{request.game, player, request.parameters, request.reply};
    created.sendStatus();
    created.reply.set(player.one<U_QUEST>());
    created.send<U_QUEST_DETAIL, L_USER_AVATAR, L_USER_AVATAR_BOOK, L_USER_AVATAR_ITEM, L_BOOK, L_CARD, U_DECK, U_DECK_STATUS>();
}

const Routes startRoutes{
    {"GetDomainServerAPI", getDomainServer, Routes::asksAnyone},
    {"StartAppAPI", startApp, Routes::changesAnyone},
    {"user/CreateUserAPI", createUser, Routes::changesAnyone},
};
}  // namespace
