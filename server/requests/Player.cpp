// The player's name, guidance, background and other small things of his own.

#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "server/Game.h"
#include "server/quest/Progress.h"
#include "server/rules/Goods.h"
#include "server/rules/Guidance.h"
#include "server/rules/Transfers.h"
#include "server/rules/Words.h"
#include "social/NameVerdict.h"

namespace {
constexpr int longestName = 9;

/// The game lets a name of blanks through, so it is refused as a name and not as a faulty request.
NameVerdict::Verdict judge(const Text& name) {
    if (length16(name) > longestName) return NameVerdict::tooLong;
    const bool isOneLine = !name.empty() && name.find_first_of("\r\n") == name.npos;
    return !isOneLine || Words::isForbidden(name) ? NameVerdict::forbiddenWord : NameVerdict::accepted;
}

void setUserName(Request& request) {
    U_STATUS& status = request.player.status;
    const Text name = trimmed(request.text("USER_NAME"));
    const NameVerdict::Verdict result = judge(name);
    if (result == NameVerdict::accepted) {
        status.USER_NAME = name;
        // The opening asks for it too, but the tutorial ends with the name that follows the lesson.
        if (Progress::of(request.player, {1, 1, Progress::lesson, 0}).CLEAR_COUNT > 0) status.IS_TUTORIAL_DONE = 1;
    }
    request.reply.set("ERR_CODE", int(result)).set(status);
}

Holdings& gameCenter(Game& game, const Text& id) { return game.shared("gameCenter/" + id); }

/// None if no account has this id.
Player* linkedPlayer(Game& game, const Text& id) {
    const auto& links = gameCenter(game, id).rows<W_GAME_CENTER>();
    Player* linked = links.empty() ? nullptr : game.player(links[0]->USER_ID);
    return linked && linked->account.GAMECENTER_ID == id ? linked : nullptr;
}

/// One that another account has stays there.
void setGameCenterId(Request& request) {
    Player& player = request.player;
    Text& own = player.account.GAMECENTER_ID;
    const Text id = request.text("GAMECENTER_ID");
    if (Player* linked = linkedPlayer(request.game, id); linked && linked != &player) return request.decline("GAMECENTER_ENABLE", 0);
    if (linkedPlayer(request.game, own) == &player) gameCenter(request.game, own).rows<W_GAME_CENTER>().clear();
    own = id;
    if (!id.empty()) gameCenter(request.game, id).one<W_GAME_CENTER>().USER_ID = player.id();
    request.reply.set("GAMECENTER_ENABLE", int(!id.empty())).set(player.status);
}

/// The account linked with such an id. Another player's comes without what would open it.
void getGameCenterId(Request& request) {
    const Player* linked = linkedPlayer(request.game, request.text("GAMECENTER_ID"));
    if (!linked) return;
    U_STATUS status = linked->status;
    if (linked != &request.player) status.UUID = "";
    request.reply.set(status);
}

void getTutorial(Request& request) { request.send<U_TUTORIAL>(); }

void getBackgrounds(Request& request) {
    request.reply.setRows("BG_LIST", request.player.table<U_BACKGROUND>()).set("SET_BG_ID", request.player.account.BACKGROUND_ID);
}

void setBackground(Request& request) {
    const int id = request.whole("BG_ID");
    require(Goods::owned(request.player, Good::background, id) > 0);
    request.player.account.BACKGROUND_ID = id;
    getBackgrounds(request);
}

void logMessage(Request& request) { logInfo(request.text("API") + ": " + request.text("MESSAGE")); }

const Routes playerRoutes{
    {"user/SetUserNameAPI", setUserName, Routes::changes},
    {"user/SetUserGameCenterIdAPI", setGameCenterId, Routes::changes},
    {"user/GetUserGameCenterIdAPI", getGameCenterId},
    {"tutorial/GetUserTutorialAPI", getTutorial},
    {"tutorial/SetUserTutorialAPI", Guidance::noteSeen, Routes::changes},
    {"tutorial/ChangeUserTutorialAPI", Guidance::noteSeen, Routes::changes},
    {"background/GetBackgroundListAPI", getBackgrounds},
    {"background/SetUserBackgroundAPI", setBackground, Routes::changes},
    {"log/LogAPI", logMessage},
};
}  // namespace
