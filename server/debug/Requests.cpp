// The requests of testers.
#include "cards/CardLevels.h"
#include "data/records/System.h"
#include "server/Game.h"
#include "server/quest/Progress.h"
#include "server/rules/Cards.h"
#include "server/rules/Costumes.h"
#include "server/rules/Decks.h"
#include "server/rules/Goods.h"
#include "server/rules/Talks.h"

namespace {
/// As "DEV_ID" counts them.
enum class DebugChange {
    // The numbers run on from 1, so noGold is 2 and noEventTalks is 17. A new change belongs at
    // the end, or the numbers behind it shift for the testers' client.
    fullGold = 1, noGold, noYell, fullStamina, noStamina, fullMaterials, noMaterials, grownCards, noCards, grownCostumes, fullZuri,
    fullScores, noPresents, noChests, noEventChests, noTalks, noEventTalks,
};

// The count that materials and the two ranges of items are filled up to.
constexpr int fullStock = 9999;
constexpr int firstScore = 401, lastScore = 499;  // the melodies and harmonies that raise a character's rank

// Every handler below calls this before it reads or changes anything, so without the testers
// option a request ends in Code::logic.
void requireTester(Request& request) { require(request.game.options.testers, Code::logic); }

// Pays away all that is owned and then gives the wanted count, so the result doesn't depend on the
// stock before. With 120 owned and 9999 wanted, it pays 120 and gives 9999. The good is a copy, so
// its count can serve for both steps. A payment that is refused ends the request with
// Code::server.
void setStock(Player& player, Good good, int count) {
    good.count = Goods::owned(player, good.type, good.id);
    require(Goods::pay(player, good), Code::server);
    good.count = count;
    Goods::give(player, good);
}

// Goes through the table of items and not through what the player owns, so materials he never had
// are set as well.
void setMaterials(Request& request, int count) {
    for (auto& item : request.game.tables().all(&S_ITEM::KIND, "material")) setStock(request.player, {Good::material, 0, item->ITEM_ID}, count);
    request.send<L_USER_AVATAR_MATERIAL>();
}

// Both bounds belong to the range, and items of another kind are passed over even if their id lies
// within it.
void fillItems(Request& request, int firstId, int lastId) {
    for (auto& item : request.game.tables().all(&S_ITEM::KIND, "item"))
        if (item->ITEM_ID >= firstId && item->ITEM_ID <= lastId) setStock(request.player, Good::item(item->ITEM_ID, 0), fullStock);
    request.send<L_ITEM_LIST>();
}

// The highest level depends on how often the card has broken its limit, so two copies of one card
// may end at different levels. Cards without a row in M_CARD stay as they are. The deck totals are
// sent too, because they change with the cards.
void growCards(Request& request) {
    for (auto& card : request.player.rows<P_CARD>())
        if (const auto kind = request.game.tables().find(&M_CARD::CARD_ID, card->CARD_ID)) {
            card->LV = Cards::highestLevel(*kind, card->LIMIT_BREAK_COUNT);
            card->EXP = 0;
        }
    request.send<L_CARD, U_DECK_STATUS>();
}

/// Those in decks stay: nobody can play without a leader.
void removeCards(Request& request) {
    Player& player = request.player;
    std::erase_if(player.rows<P_CARD>(), [&player](auto& card) { return !Decks::holdsAnywhere(player, card->ID); });
    request.send<L_CARD>();
}

void growCostumes(Request& request) {
    // The rank is set through Costumes::setRank and not written into the row; a costume that its
    // table doesn't know is left out.
    for (auto& item : request.player.rows<U_AVATAR_ITEM>())
        if (const auto kind = request.game.tables().find(&M_AVATAR_ITEM::AVATAR_ITEM_ID, item->AVATAR_ITEM_ID))
            Costumes::setRank(request.player, *item, kind->MAX_RANK);
    request.send<L_USER_AVATAR_ITEM>();
}

// Quest is the table to go through and Detail the one to send afterwards, so that one body serves
// both ordinary and event quests.
template <class Quest, class Detail>
void closeChests(Request& request) {
    for (auto& quest : request.game.tables().all<Quest>())
        if (const QuestId id = Progress::idOf(*quest); Progress::of(request.player, id).TREASURE_COUNT > 0)
            Progress::change(request.player, id).TREASURE_COUNT = 0;
    request.send<Detail>();
}

void forgetTalks(Request& request, bool ofEvents) {
    for (auto& talk : request.game.tables().all<M_TALK>())
        if ((talk->SCENE_TYPE >= Talks::eventArea) == ofEvents) Talks::forget(request.player, talk->TALK_ID);
    request.send<U_TALK>();
}

// Each case returns from the function, so the end is reached only by a number that names no
// change, and there the request fails.
void doDebugChange(Request& request, DebugChange change) {
    using enum DebugChange;
    Player& player = request.player;
    switch (change) {
        // The largest int is fine as a count, as setStock empties the stock first and nothing
        // comes on top of it.
        case fullGold: return setStock(player, {Good::gold}, INT32_MAX);
        case noGold: return setStock(player, {Good::gold}, 0);
        case noYell: return setStock(player, {Good::yell}, 0);
        // Stamina above the maximum is kept: with 130 of 100 it stays 130, and with 40 of 100 it
        // becomes 100.
        case fullStamina: return setStock(player, {Good::stamina}, std::max(player.status.STM, player.status.STM_MAX));
        case noStamina: player.status.STM_HEAL_DATE = int(request.game.timeStamp()); return setStock(player, {Good::stamina}, 0);
        case fullMaterials: return setMaterials(request, fullStock);
        case noMaterials: return setMaterials(request, 0);
        case grownCards: return growCards(request);
        case noCards: return removeCards(request);
        case grownCostumes: return growCostumes(request);
        case fullZuri: return fillItems(request, int(ReinforcedMaterialItem::MetalZuri), int(ReinforcedMaterialItem::SsrPlusQueenAngelZuri));
        case fullScores: return fillItems(request, firstScore, lastScore);
        case noPresents: return player.rows<P_PRESENT>().clear();
        case noChests: return closeChests<M_QUEST, U_QUEST_DETAIL>(request);
        case noEventChests: return closeChests<M_EVENT_QUEST, U_EVENT_DETAIL>(request);
        case noTalks: return forgetTalks(request, false);
        case noEventTalks: return forgetTalks(request, true);
    }
    require(false);
}

void debugAccount(Request& request) {
    requireTester(request);
    doDebugChange(request, DebugChange(request.whole("DEV_ID")));
    request.sendStatus();
    // Read after the change, so the reply holds the new values.
    const U_STATUS& status = request.player.status;
    request.reply.set("GOLD", status.GOLD).set("YELL", status.YELL_POINT).set("STM", status.STM).set("PRESENT_COUNT", status.PRESENT_COUNT);
}

// Both ways of naming a quest end here. The progress is moved first, so that the row and the
// details that are sent already tell the new place.
void moveToQuest(Request& request, const M_QUEST& quest) {
    Progress::moveTo(request.player, Progress::idOf(quest));
    request.reply.set(request.player.one<U_QUEST>());
    request.send<U_QUEST_DETAIL>();
}

void debugQuestByPlace(Request& request) {
    requireTester(request);
    const ListOf<M_QUEST> quests = request.game.tables().all<M_QUEST>();
    // A place in the order of the table, counted from 0: with 200 quests, 0 to 199 are accepted.
    const int place = request.whole("KEY_ID");
    require(place >= 0 && place < std::ssize(quests));
    moveToQuest(request, *quests[place]);
}

void debugQuestByIds(Request& request) {
    requireTester(request);
    // Narrows the table by area and then compares stage and quest. The first match ends the
    // request, and without one it fails.
    for (auto& quest : request.game.tables().all(&M_QUEST::AREA_ID, request.whole("AREA_ID")))
        if (quest->STAGE_ID == request.whole("STAGE_ID") && quest->QUEST_ID == request.whole("QUEST_ID")) return moveToQuest(request, *quest);
    require(false);
}

const Routes debugRoutes{
    {"dev/DebugAPI", debugAccount, Routes::changes},
    {"quest/DebugUserRenewalQuestAPI", debugQuestByPlace, Routes::changes},
    {"quest/DebugUserQuestAPI", debugQuestByIds, Routes::changes},
};
}  // namespace
