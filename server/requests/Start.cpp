// What a client asks when it starts.

#include "data/records/System.h"
#include "engine/base/Format.h"
#include "server/Cards.h"
#include "server/Game.h"

namespace {
constexpr int openingTalk = 1;
constexpr int firstCards[] = {101, 201, 301, 401, 501, 601, 102, 202, 302};
constexpr int firstSeries = 1;  // of costumes
constexpr const char* today = "yyyy-MM-dd HH:mm:ss";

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

/// An avatar for each character, dressed in the first clothes made for it.
void dress(Request& request, Player& player) {
    const Text date = request.game.now().text(today);
    for (auto& item : request.game.tables().all<M_AVATAR_ITEM>()) {
        if (item->SERIES_ID != firstSeries) continue;
        auto entry = make<L_USER_AVATAR_BOOK>();
        auto owned = make<L_USER_AVATAR_ITEM>();
        auto describe = [&](auto& row) {
            row.ID = player.newId();
            row.USER_ID = player.id();
            row.AVATAR_ITEM_ID = item->AVATAR_ITEM_ID;
            row.TARGET_SET_ID = item->TARGET_SET_ID;
            row.GENDER = item->GENDER;
            row.ASSET_NAME = item->ASSET_NAME;
            row.ASSET_PATH = item->ASSET_PATH;
            row.MAX_RANK_ASSET_NAME = item->MAX_RANK_ASSET_NAME;
            row.MAX_RANK_ASSET_PATH = item->MAX_RANK_ASSET_PATH;
            row.SERIES_ID = item->SERIES_ID;
            row.SERIES_TYPE = item->SERIES_TYPE;
            row.ITEM_NAME = item->ITEM_NAME;
            row.RARE = item->RARE;
            row.MAX_RANK = item->MAX_RANK;
            row.AVATAR_ITEM_TYPE = item->AVATAR_ITEM_TYPE;
            row.SP_TYPE = item->SP_TYPE;
            row.CATEGORY = item->CATEGORY;
            row.ICON_ASSET_PATH = item->ICON_ASSET_PATH;
            row.INS_DATE = row.UPD_DATE = date;
            row.IS_NEW = 0;
        };
        describe(*owned);
        owned->BOOK_ID = item->BOOK_ID;
        owned->STATUS = 2;
        owned->RANK = 1;
        owned->FAVORITE = 0;
        owned->ITEM_COST = item->ITEM_COST;
        owned->ENABLE = 1;
        player.avatarItems.push_back(owned);
        describe(*entry);
        entry->IS_MAX_RANK = 0;
        entry->ENABLE = 1;
        entry->MIN_ITEM_COST = entry->MAX_ITEM_COST = item->ITEM_COST;
        player.avatarBook.push_back(entry);
    }
    for (auto& character : request.game.tables().all<M_CHARACTER>()) {
        auto avatar = make<L_USER_AVATAR>();
        avatar->ID = player.newId();
        avatar->USER_ID = player.id();
        avatar->AVATAR_ID = avatar->CHARACTER_ID = character->CHARACTER_ID;
        avatar->HAIR_ID = avatar->CLOTHE_ID = avatar->LEFT_ID = avatar->RIGHT_ID = 0;
        avatar->AVATAR_COSTS = 0;
        for (auto& item : player.avatarItems) {
            if (item->TARGET_SET_ID != character->CHARACTER_ID) continue;
            int L_USER_AVATAR::*const places[] = {&L_USER_AVATAR::HAIR_ID, &L_USER_AVATAR::CLOTHE_ID, &L_USER_AVATAR::LEFT_ID,
                                                  &L_USER_AVATAR::RIGHT_ID};
            avatar.get()->*places[std::clamp(item->AVATAR_ITEM_TYPE, 1, 4) - 1] = item->ID;
            avatar->AVATAR_COSTS += item->ITEM_COST;
        }
        avatar->IS_ACTIVE = character->CHARACTER_ID == 1;
        avatar->ENABLE = 1;
        avatar->INS_DATE = avatar->UPD_DATE = date;
        avatar->GENDER = character->GENDER;
        avatar->ASSET_NAME = character->CHARACTER_NAME;
        avatar->ASSET_PATH = "common";
        avatar->SERIES_ID = firstSeries;
        avatar->IS_NEW = 0;
        player.avatars.push_back(avatar);
    }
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
    status.NEWS_DISPLAY_DATE = game.now().text(today);

    player.quest.AREA_ID = player.quest.STAGE_ID = 1;
    player.quest.QUEST_ID = 0;
    player.book = Cards::emptyBook(game);
    std::vector<int> ids;
    for (int card : firstCards)
        if (auto given = Cards::give(game, player, card)) ids.push_back(given->ID);
    Cards::setDeck(player, 1, ids);
    status.TOTAL_POWER = player.deckStatus[0]->ATT_TOTAL + player.deckStatus[0]->DEF_TOTAL;
    dress(request, player);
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

const Routes routes{
    {"GetDomainServerAPI", getDomainServer, Routes::asksAnyone},
    {"StartAppAPI", startApp, Routes::changesAnyone},
    {"user/CreateUserAPI", createUser, Routes::changesAnyone},
};
}  // namespace
