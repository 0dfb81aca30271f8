#pragma once
#include "data/records/Avatar.h"
#include "data/records/Cards.h"
#include "data/records/Gains.h"
#include "data/records/Player.h"
#include "data/records/Quests.h"
#include "data/records/Social.h"
#include "engine/base/Json.h"

/// A player and all that is his.
struct Player {
    U_STATUS status;
    U_QUEST quest;
    Text gameCenterId;
    int backgroundId = 1;  // on his home screen
    int lastId = 0;        // of a card, costume or anything else of his

    ListOf<L_USER_AVATAR> avatars;
    ListOf<L_USER_AVATAR_BOOK> avatarBook;
    ListOf<L_USER_AVATAR_ITEM> avatarItems;
    ListOf<L_USER_AVATAR_MATERIAL> avatarMaterials;
    ListOf<L_BOOK> book;
    ListOf<L_CARD> cards;
    ListOf<L_CARD_POWER> cardPowers;
    ListOf<L_MISSION> missions;
    ListOf<L_REWARD> rewards;
    ListOf<L_PRESENT> presents;
    ListOf<U_DECK> deck;
    ListOf<U_DECK_STATUS> deckStatus;
    ListOf<U_PVP_DECK> pvpDeck;
    ListOf<U_PVP_DECK_STATUS> pvpDeckStatus;
    ListOf<U_GUILD_RAID_DECK> raidDeck;
    ListOf<U_GUILD_RAID_DECK_STATUS> raidDeckStatus;
    ListOf<U_MATERIAL> materials;
    ListOf<U_QUEST_DETAIL> questDetails;
    ListOf<L_AREA_STATUS> areaStatus;
    ListOf<L_AREA_BGM> areaMusic;
    ListOf<L_FRIEND> friends;
    ListOf<U_EVENT> events;
    ListOf<U_EVENT_DETAIL> eventDetails;
    ListOf<U_EXPLORE> explorations;
    ListOf<U_TUTORIAL> tutorial;
    ListOf<U_TALK> talks;
    ListOf<U_BACKGROUND> backgrounds;
    ListOf<L_ITEM_LIST> items;
    ListOf<L_EVENT_POINT> eventPoints;

    /// Calls `use` with each of these tables: they are stored and sent without being named again.
    template <class F>
    void eachTable(F use) {
        auto each = [&use](auto&... tables) { (use(tables), ...); };
        each(avatars, avatarBook, avatarItems, avatarMaterials, book, cards, cardPowers, missions, rewards, presents, deck,
             deckStatus, pvpDeck, pvpDeckStatus, raidDeck, raidDeckStatus, materials, questDetails, areaStatus, areaMusic, friends,
             events, eventDetails, explorations, tutorial, talks, backgrounds, items, eventPoints);
    }

    int id() const { return status.USER_ID; }
    int newId() { return ++lastId; }

    void write(JsonWriter& json);
    void read(const JsonValue& json);
};
