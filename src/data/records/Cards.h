#pragma once
#include "data/Record.h"

// Cards, the card book, skills and attributes, and the decks for quests, PvP and guild raids.

/// A card as the game defines it, whoever owns it.
struct M_CARD : Record<M_CARD> {
    INT(CARD_ID, -1);
    INT(BOOK_ID, -1);
    INT(TYPE, -1);           // character
    INT(CARD_CATEGORY, -1);  // ZT_Def::CardCategory
    TXT(CARD_NAME, "");
    INT(LV_GROW_TYPE, -1);
    INT(LV_MAX, -1);
    INT(LIMIT_BREAK_MAX_CNT, -1);
    INT(COST, -1);
    INT(RARE, -1);           // ZT_Def::CardRarity
    INT(ATTRIBUTE_TYPE, 0);  // 0 none, 1 red, 2 blue, 3 green, 4 yellow, 5 black
    INT(SELL_PRICE, -1);
    INT(SELL_CARD_MEDAL, -1);
    INT(HP_INIT, -1);
    INT(HP_INIT_MAX, -1);
    INT(ATT_INIT, -1);
    INT(ATT_INIT_MAX, -1);
    INT(DEF_INIT, -1);
    INT(DEF_INIT_MAX, -1);
    INT(LIMIT_BREAK_MAX_LV, -1);
    INT(LIMIT_BREAK_MAX_HP, -1);
    INT(LIMIT_BREAK_MAX_ATT, -1);
    INT(LIMIT_BREAK_MAX_DEF, -1);
    INT(SKILL_ID, -1);
    INT(SKILL_INIT_MAX_LV, -1);
    INT(SKILL_TRIGGER, -1);  // skill points it takes
    INT(COOL_TIME, -1);
    TXT(CARD_COMMENT, "");
    TXT(ILLUSTRATOR, "");
    TXT(SKILL_SE, "");
    TXT(ASSET_NAME, "");
    TXT(ASSET_PATH, "");
    INT(SP_EFFECT_TYPE, 0);
    TXT(LEADER_SP_EFFECT_TEXT, "");
    TXT(NORMAL_SP_EFFECT_TEXT, "");
};

/// A card that the player owns, joined with its master values and the values of its level.
struct L_CARD : Record<L_CARD> {
    INT(ID, -1);       // of the owned card
    INT(CARD_ID, -1);  // of the game's card
    TXT(CARD_NAME, "");
    INT(BOOK_ID, -1);
    INT(TYPE, -1);           // character
    INT(CARD_CATEGORY, -1);  // ZT_Def::CardCategory
    INT(LV, -1);
    INT(LV_MAX, -1);
    INT(SKILL_ID, -1);
    INT(SKILL_LV, -1);
    INT(LIMIT_BREAK_COUNT, -1);
    INT(LIMIT_BREAK_MAX_CNT, -1);
    INT(EXP, -1);
    INT(MIX_GET_EXP, -1);  // given as material of a mix
    INT(MIX_GET_GOLD, -1);
    INT(LV_BEGIN_EXP, -1);
    INT(LV_END_EXP, -1);
    INT(HP_INIT, -1);
    INT(ATT_INIT, -1);
    INT(DEF_INIT, -1);
    INT(HP, -1);
    INT(ATT, -1);
    INT(DEF, -1);
    INT(COST, -1);
    INT(RARE, -1);  // ZT_Def::CardRarity
    INT(ATTRIBUTE_TYPE, 0);
    INT(SELL_PRICE, -1);
    INT(SELL_CARD_MEDAL, -1);
    INT(FAVORITE, -1);
    INT(IS_NEW, -1);  // 1: not yet looked at
    TXT(SKILL_NAME, "");
    TXT(SKILL_EXPLAIN, "");
    TXT(ILLUSTRATOR, "");
    TXT(ASSET_NAME, "");
    TXT(ASSET_PATH, "");         // of the small picture; the large one's ends in "_m"
    INT(PVP_SP_EFFECT_TYPE, 0);  // as in L_PVP_DECK_SPECIAL_CARD
};

/// The boosts that power-up materials gave to an owned card.
struct L_CARD_POWER : Record<L_CARD_POWER> {
    INT(ID, 0);
    INT(USER_ID, 0);
    INT(ID_CARD_ID, 0);  // the owned card
    INT(ATT_ADD, 0);     // in tenths, 1000 at the most
    INT(DEF_ADD, 0);
    INT(HP_ADD, 0);
};

/// An entry of the card book: a card and whether the player has owned it.
struct L_BOOK : Record<L_BOOK> {
    INT(CARD_ID, -1);
    TXT(CARD_NAME, "");
    INT(BOOK_ID, -1);  // place in the book
    INT(TYPE, -1);
    INT(OWN_TYPE, -1);  // ZT_Def::CardOwnType
    INT(HP_INIT, -1);
    INT(ATT_INIT, -1);
    INT(DEF_INIT, -1);
    INT(COST, -1);
    INT(RARE, -1);
    INT(IS_NEW, -1);  // 1: not yet looked at
    TXT(SKILL_NAME, "");
    TXT(SKILL_EXPLAIN, "");
    TXT(ILLUSTRATOR, "");
    TXT(ASSET_NAME, "");
    TXT(ASSET_PATH, "");
};

/// A card attribute.
struct M_ATTRIBUTE : Record<M_ATTRIBUTE> {
    INT(ATTRIBUTE_ID, -1);
    TXT(ATTRIBUTE_NAME, "");
};

/// How strongly an attacker of one attribute hits a defender of another; a missing pair counts 1.
struct M_ATTRIBUTE_EFFECTIVE : Record<M_ATTRIBUTE_EFFECTIVE> {
    INT(FORMER_ID, 0);  // of the attacker
    INT(AHEAD_ID, 0);   // of the defender
    FLT(VALUE, 1);
};

/// A skill of the first skill tables.
struct M_SKILL : Record<M_SKILL> {
    INT(SKILL_ID, -1);
    INT(SKILL_CATEGORY, -1);
    INT(SCENE, -1);
    INT(SKILL_DETAIL_ID, -1);
    TXT(SKILL_NAME, "");
    TXT(SKILL_EXPLAIN, "");
    INT(SKILL_LV_MAX, -1);
    TXT(EFFECT_ID, "");
};

/// A step of such a skill.
struct M_SKILL_DETAIL : Record<M_SKILL_DETAIL> {
    INT(SKILL_DETAIL_ID, -1);
    INT(SKILL_TYPE, -1);
    INT(TARGET_SET_ID, -1);
    INT(TARGET_AMOUNT_TYPE, -1);
    INT(TARGET_PARAMATER, -1);
    INT(IS_CONTINUOUS, -1);
    INT(BASE_PARAMATER, -1);
    INT(IS_IGNORE_DEFENCE, -1);
    INT(IS_FIXED_VALUE, -1);
    INT(IS_PERCENTAGE, -1);
    INT(SKILL_ORDER, -1);
    INT(SKILL_GROWTH_ID, -1);
};

/// The values of such a skill at one level.
struct M_SKILL_GROWTH : Record<M_SKILL_GROWTH> {
    INT(SKILL_GROWTH_ID, -1);
    INT(SKILL_LV, -1);
    FLT(VALUE_RANGE_MIN, 0);
    FLT(VALUE_RANGE_MAX, 0);
    INT(DURATION, -1);
    INT(FREQUENCY, -1);
    INT(NORMALIZE_PROBABILITY, -1);
};

/// A member of such a skill's target group.
struct M_SKILL_TARGET : Record<M_SKILL_TARGET> {
    INT(SKILL_TARGET_ID, -1);
    INT(TARGET_ID, -1);
};

/// A card slot of a quest deck.
struct U_DECK : Record<U_DECK> {
    INT(DECK_ID, -1);
    INT(DECK_ORDER, -1);  // from 1
    INT(IS_LEADER, -1);
    INT(ID_CARD_ID, -1);  // the owned card; -1 for an empty slot
};

/// A card slot of a PvP deck.
struct U_PVP_DECK : Record<U_PVP_DECK, U_DECK> {
    INT(ATTRIBUTE_TYPE, 0);  // of the slot's card
};

/// A card slot of a guild-raid deck.
struct U_GUILD_RAID_DECK : Record<U_GUILD_RAID_DECK, U_DECK> {};

/// The totals of a quest deck.
struct U_DECK_STATUS : Record<U_DECK_STATUS> {
    INT(USER_ID, -1);
    INT(DECK_ID, -1);
    INT(ATT_TOTAL, -1);
    INT(DEF_TOTAL, -1);
    INT(HP_TOTAL, -1);
    INT(COST_TOTAL, -1);
    INT(ATT_BONUS, -1);
    INT(DEF_BONUS, -1);
    INT(HP_BONUS, -1);
};

/// The totals of a guild-raid deck.
struct U_GUILD_RAID_DECK_STATUS : Record<U_GUILD_RAID_DECK_STATUS, U_DECK_STATUS> {};

/// The totals of one group of a PvP deck.
struct U_PVP_DECK_STATUS : Record<U_PVP_DECK_STATUS> {
    INT(USER_ID, -1);
    INT(DECK_ID, -1);
    INT(GROUP_ID, -1);
    INT(ATT_TOTAL, -1);
    INT(DEF_TOTAL, -1);
    INT(HP_TOTAL, -1);
    INT(COST_TOTAL, -1);
    INT(ATT_BONUS, -1);
    INT(DEF_BONUS, -1);
    INT(HP_BONUS, -1);
};

/// The totals of a deck as the deck screens show them.
struct L_DECK_STATUS : Record<L_DECK_STATUS> {
    INT(DECK_ID, -1);
    INT(ATT_TOTAL, -1);
    INT(DEF_TOTAL, -1);
    INT(HP_TOTAL, -1);
    INT(COST_TOTAL, -1);
    INT(ATT_BONUS, -1);
    INT(DEF_BONUS, -1);
    INT(HP_BONUS, -1);
};

/// The same of a guild-raid deck.
struct L_GUILD_RAID_DECK_STATUS : Record<L_GUILD_RAID_DECK_STATUS, L_DECK_STATUS> {};

/// The same of a group of a PvP deck.
struct L_PVP_DECK_STATUS : Record<L_PVP_DECK_STATUS> {
    INT(DECK_ID, -1);
    INT(GROUP_ID, -1);
    INT(ATT_TOTAL, -1);
    INT(DEF_TOTAL, -1);
    INT(HP_TOTAL, -1);
    INT(COST_TOTAL, -1);
    INT(ATT_BONUS, -1);
    INT(DEF_BONUS, -1);
    INT(HP_BONUS, -1);
};

/// Marks the card at a place of a deck as special for the current quests.
struct L_DECK_SPECIAL_CARD : Record<L_DECK_SPECIAL_CARD> {
    INT(DECK_ID, -1);
    INT(DECK_ORDER, -1);
};

/// The same for an event.
struct L_DECK_EVENT_SPECIAL_CARD : Record<L_DECK_EVENT_SPECIAL_CARD, L_DECK_SPECIAL_CARD> {};

/// The same as leader.
struct L_DECK_LEADER_SPECIAL_CARD : Record<L_DECK_LEADER_SPECIAL_CARD, L_DECK_SPECIAL_CARD> {};

/// The same for the running guild raid.
struct L_GUILD_RAID_DECK_SPECIAL_CARD : Record<L_GUILD_RAID_DECK_SPECIAL_CARD, L_DECK_SPECIAL_CARD> {};

/// The same as leader in the running guild raid.
struct L_GUILD_RAID_DECK_LEADER_SPECIAL_CARD : Record<L_GUILD_RAID_DECK_LEADER_SPECIAL_CARD, L_DECK_SPECIAL_CARD> {};

/// Marks the card at a place of a PvP deck as special, with what it brings.
struct L_PVP_DECK_SPECIAL_CARD : Record<L_PVP_DECK_SPECIAL_CARD> {
    INT(DECK_ID, 0);
    INT(DECK_ORDER, 0);
    INT(PVP_SP_EFFECT_TYPE, 0);  // 1 event points, 2 tickets, 3 exchange points, 4 is 1 + 2, 5 is 1 + 3, 6 is 2 + 3, 7 all
};
