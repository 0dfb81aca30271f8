// The player's name, guidance, background and other small things of his own.

#include "data/Filler.h"
#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "server/Game.h"

namespace {
constexpr int longestName = 9;

/// Until the first quest can be played, a player with a name has learnt enough.
void endTutorial(Player& player) {
    constexpr int last = 100;
    player.status.IS_TUTORIAL_DONE = 1;
    if (player.tutorial.find(&U_TUTORIAL::TUTORIAL_ID, last)) return;
    auto step = make<U_TUTORIAL>();
    step->USER_ID = player.id();
    step->TUTORIAL_ID = last;
    step->ENABLE = 1;
    player.tutorial.push_back(step);
}

enum NameResult { accepted = 0, forbiddenWord = 2, tooLong = 3 };

NameResult judge(const Text& name) {
    if (length16(name) > longestName) return tooLong;
    for (const char* word : {"運営", "公式", "admin", "死ね", "殺す"})
        if (lower(name).find(word) != name.npos) return forbiddenWord;
    return accepted;
}

void setUserName(Request& request) {
    U_STATUS& status = request.player.status;
    const Text name = trimmed(request.text("USER_NAME"));
    if (name.empty()) return request.reply.refuse(Code::parameter);
    const NameResult result = judge(name);
    if (result == accepted) {
        status.USER_NAME = name;
        endTutorial(request.player);
    }
    request.reply.set("ERR_CODE", int(result)).set(status);
}

void setGameCenterId(Request& request) {
    request.player.gameCenterId = request.text("GAMECENTER_ID");
    request.reply.set("GAMECENTER_ENABLE", int(!request.player.gameCenterId.empty())).set(request.player.status);
}

/// The account linked with such an id. Another player's comes without what would open it.
void getGameCenterId(Request& request) {
    const Text id = request.text("GAMECENTER_ID");
    for (auto& [number, player] : request.game.players()) {
        if (id.empty() || player.gameCenterId != id) continue;
        U_STATUS status = player.status;
        if (&player != &request.player) status.UUID = "";
        request.reply.set(status);
        return;
    }
}

void getTutorial(Request& request) { request.reply.set(request.player.tutorial); }

/// The rows come as texts, each holding a row's JSON.
void setTutorial(Request& request) {
    for (const JsonValue& text : request.parameters["U_TUTORIAL"]) {
        const Json row = Json::parse(text.view());
        auto step = make<U_TUTORIAL>();
        if (!row || !row.root().isObject()) return request.reply.refuse(Code::parameter);
        fillRecord(*step, row.root());
        step->USER_ID = request.player.id();
        std::erase_if(request.player.tutorial, [&step](auto& old) { return old->TUTORIAL_ID == step->TUTORIAL_ID; });
        request.player.tutorial.push_back(step);
    }
}

void getBackgrounds(Request& request) {
    request.reply.setRows("BG_LIST", request.player.backgrounds).set("SET_BG_ID", request.player.backgroundId);
}

void setBackground(Request& request) {
    const int id = request.whole("BG_ID");
    if (!request.player.backgrounds.find(&U_BACKGROUND::BG_ID, id)) return request.reply.refuse(Code::parameter);
    request.player.backgroundId = id;
    getBackgrounds(request);
}

void log(Request& request) { logInfo(request.text("API") + ": " + request.text("MESSAGE")); }

const Routes playerRoutes{
    {"user/SetUserNameAPI", setUserName, Routes::changes},
    {"user/SetUserGameCenterIdAPI", setGameCenterId, Routes::changes},
    {"user/GetUserGameCenterIdAPI", getGameCenterId},
    {"tutorial/GetUserTutorialAPI", getTutorial},
    {"tutorial/SetUserTutorialAPI", setTutorial, Routes::changes},
    {"tutorial/ChangeUserTutorialAPI", setTutorial, Routes::changes},
    {"background/GetBackgroundListAPI", getBackgrounds},
    {"background/SetUserBackgroundAPI", setBackground, Routes::changes},
    {"log/LogAPI", log},
};
}  // namespace
