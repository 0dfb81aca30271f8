// What a client asks when it starts.

#include "data/records/System.h"
#include "engine/base/Format.h"
#include "server/Cards.h"
#include "server/Costumes.h"
#include "server/Game.h"

namespace {
constexpr int openingTalk = 1;
constexpr int firstCards[] = {101, 201, 301, 401, 501, 601, 102, 202, 302};

void getDomainServer(Request& request) {
    request.reply.set("API_URL", request.game.address);
    request.reply.set("ASSET_BUNDLE_URL", request.game.address + "/asset");
    request.reply.set("WEB_URL", request.game.webAddress);
}

/// Whether a version like 1.10.0 comes before another.
bool older(const Text& version, const Text& other) {
    const auto a = split(version, "."), b = split(other, ".");
    for (size_t i = 0; i < std::min(a.size(), b.size()); ++i)
        if (int step = readInt(a[i]).value_or(0) - readInt(b[i]).value_or(0)) return step < 0;
    return false;
}

void startApp(Request& request) {
    Player& player = request.player;
    Reply& reply = request.reply;
    if (request.whole("USER_ID") > 0 && player.id() <= 0) return reply.refuse(Code::authentication);

    const Text version = request.text("APP_VERSION"), before = player.status.APP_VERSION;
    reply.set("EXIST_NEW_VERSION", int(older(version, request.game.newestVersion)));
    reply.set("IS_INIT_DATA", int(!before.empty() && before != version));
    reply.set("SESSION_ID", player.id() > 0 ? secretText(16) : Text());
    reply.set("GAMECENTER_ENABLE", int(!player.gameCenterId.empty())).set("GAMECENTER_FLAG", 0);
    reply.set("TALK_ID", openingTalk).set("PREV_APP_VERSION", before).set("IS_DEBUG", 0);
    reply.set(request.game.tables().all<M_TITLE_BACKGROUND>());
    player.status.APP_VERSION = version;
}

void createUser(Request& request) {
    Game& game = request.game;
    Player& player = game.addPlayer();
    U_STATUS& status = player.status;
    status.UUID = secretText(16);
    status.INVITE_CODE = upper(secretText(4));
    status.IS_INVITED = status.USER_TYPE = status.IS_TUTORIAL_DONE = status.IS_ROOKIE_BONUS_DONE = 0;
    status.COMMENT = "よろしくお願いします！";
    status.PLATFORM_TYPE = request.whole("PLATFORM_TYPE");
    status.APP_VERSION = request.text("APP_VERSION");
    status.LV = 1;
    status.AVATAR_IMG = "_UI_Header_AvatarIcon_Noza";
    status.CARD_MAX = 200;
    status.COSTUME_MAX = 100;
    status.EXP = status.BEGIN_EXP = 0;
    status.END_EXP = 100;
    status.YELL_POINT = 200;
    status.GOLD = 5000;
    status.PURCHASE_STONE = 0;
    status.FREE_STONE = 50;
    status.STM = status.STM_MAX = 20;
    status.STM_HEAL_DATE = game.timeStamp();
    status.MAIN_DECK_ID = 1;
    status.PAYMENT_LOGIN_BONUS_RESERVED_ID = status.APPLIED_FRIEND_COUNT = status.PRESENT_COUNT = status.MISSION_REWARD_COUNT = 0;
    status.FRIEND_MAX = 30;
    status.CARD_COST_MAX = 60;
    status.AVATAR_COST_MAX = 30;
    status.YELL_POINT_CNT = 0;
    status.NEWS_DISPLAY_DATE = game.now().text();

    player.quest.AREA_ID = player.quest.STAGE_ID = 1;
    player.quest.QUEST_ID = 0;
    player.book = Cards::emptyBook(game);
    std::vector<int> ids;
    for (int card : firstCards)
        if (auto given = Cards::give(game, player, card)) ids.push_back(given->ID);
    Cards::setDeck(player, 1, ids);
    status.TOTAL_POWER = player.deckStatus[0]->ATT_TOTAL + player.deckStatus[0]->DEF_TOTAL;
    Costumes::dressAll(game, player);
    for (auto& background : game.tables().all<M_BACKGROUND>()) {
        if (background->BG_ID > 3) continue;  // the others are to be won
        auto owned = make<U_BACKGROUND>();
        owned->BG_ID = background->BG_ID;
        owned->SORT_NO = background->SORT_NO;
        player.backgrounds.push_back(owned);
    }

    Reply& reply = request.reply;
    reply.set(status).set(player.quest).set(player.questDetails).set(player.avatars).set(player.avatarBook);
    reply.set(player.avatarItems).set(player.book).set(player.cards).set(player.deck).set(player.deckStatus);
}

const Routes startRoutes{
    {"GetDomainServerAPI", getDomainServer, Routes::asksAnyone},
    {"StartAppAPI", startApp, Routes::changesAnyone},
    {"user/CreateUserAPI", createUser, Routes::changesAnyone},
};
}  // namespace
