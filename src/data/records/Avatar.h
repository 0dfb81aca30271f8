#pragma once
#include "data/Record.h"

// Characters, their avatars and costumes, the costume book, and the ranks of both.

/// A playable character.
struct M_CHARACTER : Record<M_CHARACTER> {
    INT(CHARACTER_ID, -1);
    TXT(CHARACTER_NAME, "");
    TXT(FULL_NAME_JP, "");
    TXT(FULL_NAME_EN, "");
    INT(ATTRIBUTE_ID, -1);
    INT(GENDER, -1);
    TXT(DESCRIPTION, "");
};

/// A target and its attribute.
struct M_TARGET : Record<M_TARGET> {
    INT(TARGET_ID, -1);
    INT(ATTRIBUTE_ID, -1);
};

/// A member of a character set; sets say who may wear a costume, play a motion or sing a song.
struct M_TARGET_SET : Record<M_TARGET_SET> {
    INT(TARGET_SET_ID, -1);
    INT(TARGET_ID, -1);
    TXT(TARGET_SET_DESCRIPTION, "");
};

/// A member of a character set, joined with the character's data.
struct M_TARGET_CHARACTER : Record<M_TARGET_CHARACTER> {
    INT(TARGET_SET_ID, -1);
    INT(TARGET_ID, -1);
    TXT(TARGET_SET_DESCRIPTION, "");
    INT(ATTRIBUTE_ID, -1);
    TXT(ATTRIBUTE_NAME, "");
    INT(CHARACTER_ID, -1);
    TXT(CHARACTER_NAME, "");
    TXT(FULL_NAME_JP, "");
    TXT(FULL_NAME_EN, "");
    INT(GENDER, -1);
};

/// A preset avatar.
struct M_AVATAR : Record<M_AVATAR> {
    INT(AVATAR_ID, -1);
    INT(CHARACTER_ID, -1);
    INT(GENDER, -1);
    INT(HAIR_ID, -1);
    INT(CLOTHE_ID, -1);
    TXT(ASSET_NAME, "");
    TXT(ASSET_PATH, "");
    INT(SERIES_ID, -1);
};

/// A motion that a home avatar may play, with the conditions for it.
struct M_AVATAR_ANIMATION : Record<M_AVATAR_ANIMATION> {
    INT(ID, 0);
    TXT(SCENE, "");
    TXT(MOTION_NAME, "");
    INT(TARGET_SET_ID, 0);
    TXT(HEAD_ID, "");    // "0" for any, else costume items of which one must be worn, parted by commas
    TXT(HEAD_RANK, "");  // a rank for each of them
    TXT(BODY_ID, "");
    TXT(BODY_RANK, "");
    TXT(ITEM_L_ID, "");
    TXT(ITEM_L_RANK, "");
    TXT(ITEM_R_ID, "");
    TXT(ITEM_R_RANK, "");
    INT(RATE, 0);  // weight; below 1 it is never chosen
    TXT(SP_ASSET_PATH, "");
    TXT(SP_ASSET_NAME, "");
    TXT(START_DATE, none);
    TXT(END_DATE, none);
};

/// A costume item as the game defines it.
struct M_AVATAR_ITEM : Record<M_AVATAR_ITEM> {
    INT(AVATAR_ITEM_ID, -1);
    INT(BOOK_ID, -1);
    INT(TARGET_SET_ID, -1);
    INT(GENDER, -1);
    TXT(ASSET_NAME, "");
    TXT(ASSET_PATH, "");
    TXT(MAX_RANK_ASSET_NAME, "");
    TXT(MAX_RANK_ASSET_PATH, "");
    INT(SERIES_ID, -1);
    TXT(SERIES_TYPE, "");
    TXT(ITEM_NAME, "");
    TXT(RARE, "");
    INT(MAX_RANK, -1);
    INT(ITEM_COST, -1);
    INT(AVATAR_ITEM_TYPE, -1);  // 1 head, 2 clothes, 3 left hand, 4 right hand
    INT(SP_TYPE, -1);
    TXT(CATEGORY, "");
    TXT(ICON_ASSET_PATH, "");
    INT(VERSION, 0);  // ZT_Def::E_AVATAR_VERTION
};

/// A material for raising a costume item to its next rank.
struct M_AVATAR_ITEM_RANK_UP_MATERIAL_ITEM : Record<M_AVATAR_ITEM_RANK_UP_MATERIAL_ITEM> {
    INT(AVATAR_ITEM_ID, -1);
    INT(RANK, -1);
    INT(RANK_UP_TYPE, -1);  // 0 gold, 1 material, 2 cost, 3 costume item, 4 recycled costume
    INT(MATERIAL_ID, -1);
    INT(MATERIAL_NUM, -1);
    INT(MATERIAL_RANK, -1);
    TXT(MATERIAL_NAME, none);
    INT(MATERIAL_TYPE, -1);
    TXT(DESCRIPTION, none);
    TXT(MATERIAL_ASSET_NAME, none);
    TXT(MATERIAL_ASSET_PATH, none);
    INT(TARGET_SET_ID, -1);
    INT(GENDER, -1);
    TXT(ITEM_ASSET_NAME, none);
    TXT(ITEM_ASSET_PATH, none);
    TXT(ITEM_MAX_RANK_ASSET_NAME, none);
    TXT(ITEM_MAX_RANK_ASSET_PATH, none);
    INT(SERIES_ID, -1);
    TXT(SERIES_TYPE, none);
    TXT(ITEM_NAME, none);
    TXT(RARE, "");
    INT(MAX_RANK, -1);
    INT(ITEM_COST, -1);
    INT(AVATAR_ITEM_TYPE, -1);
    TXT(CATEGORY, none);
    TXT(ICON_ASSET_PATH, none);
};

/// An item needed for one kind of a character's rank-up.
struct M_AVATAR_CHARACTER_RANK_UP : Record<M_AVATAR_CHARACTER_RANK_UP> {
    INT(CHARACTER_ID, 0);
    INT(RANK, 0);
    INT(TYPE, 0);  // 1 to 5
    INT(ITEM_ID, 0);
    INT(ITEM_NUM, 0);
};

/// The bonuses that a character's rank gives.
struct M_AVATAR_CHARACTER_RANK_UP_EFFECT : Record<M_AVATAR_CHARACTER_RANK_UP_EFFECT> {
    INT(CHARACTER_ID, 0);
    INT(RANK, 0);
    INT(HP, 0);
    INT(ATK, 0);
    INT(DEF, 0);
    INT(GP, 0);
    INT(EXP, 0);
};

/// An avatar as requests send it.
struct U_AVATAR : Record<U_AVATAR> {
    INT(ID, -1);
    INT(USER_ID, -1);
    INT(AVATAR_ID, -1);
    INT(HAIR_ID, -1);  // the owned costume item worn there; 0 or less: none
    INT(CLOTHE_ID, -1);
    INT(LEFT_ID, -1);
    INT(RIGHT_ID, -1);
    INT(IS_ACTIVE, -1);
    INT(AVATAR_COSTS, -1);  // of all it wears
    INT(ENABLE, -1);
    TXT(INS_DATE, "");
    TXT(UPD_DATE, "");
};

/// A costume item as requests send it.
struct U_AVATAR_ITEM : Record<U_AVATAR_ITEM> {
    INT(ID, -1);
    INT(USER_ID, -1);
    INT(AVATAR_ITEM_ID, -1);
    INT(TARGET_SET_ID, -1);
    INT(STATUS, -1);  // 0 lost, 1 owned, 2 worn, 3 sold
    INT(RANK, -1);
    INT(FAVORITE, -1);
    INT(ITEM_COST, -1);
    INT(ENABLE, -1);
    TXT(INS_DATE, "");
    TXT(UPD_DATE, "");
};

/// An entry of the costume book as requests send it.
struct U_AVATAR_BOOK : Record<U_AVATAR_BOOK> {
    INT(ID, -1);
    INT(USER_ID, -1);
    INT(AVATAR_ITEM_ID, -1);
    INT(IS_MAX_RANK, -1);  // 1: the player has had it at its highest rank
    INT(ENABLE, -1);
    TXT(INS_DATE, "");
    TXT(UPD_DATE, "");
};

/// A costume material as requests send it.
struct U_AVATAR_MATERIAL : Record<U_AVATAR_MATERIAL> {
    INT(ID, -1);
    INT(USER_ID, -1);
    INT(MATERIAL_ID, -1);
    INT(MATERIAL_CNT, -1);
    INT(ENABLE, -1);
    TXT(INS_DATE, "");
    TXT(UPD_DATE, "");
};

/// The player's avatar of one character, with what it wears.
struct L_USER_AVATAR : Record<L_USER_AVATAR, U_AVATAR> {
    INT(CHARACTER_ID, -1);
    INT(GENDER, -1);
    TXT(ASSET_NAME, "");
    TXT(ASSET_PATH, "");
    INT(SERIES_ID, -1);
    INT(IS_NEW, -1);
};

/// A costume item that the player owns or owned, joined with its master data and its two skills.
struct L_USER_AVATAR_ITEM : Record<L_USER_AVATAR_ITEM> {
    INT(ID, -1);  // of the owned item
    INT(USER_ID, -1);
    INT(AVATAR_ITEM_ID, -1);  // of the game's item
    INT(BOOK_ID, -1);
    INT(TARGET_SET_ID, -1);
    INT(STATUS, -1);  // 0 lost, 1 owned, 2 worn, 3 sold
    INT(RANK, -1);
    INT(FAVORITE, -1);
    INT(ITEM_COST, -1);
    INT(ENABLE, -1);
    TXT(INS_DATE, "");
    TXT(UPD_DATE, "");
    INT(GENDER, -1);
    TXT(ASSET_NAME, "");
    TXT(ASSET_PATH, "");
    TXT(MAX_RANK_ASSET_NAME, "");
    TXT(MAX_RANK_ASSET_PATH, "");
    INT(SERIES_ID, -1);
    TXT(SERIES_TYPE, "");
    TXT(ITEM_NAME, "");
    TXT(RARE, "");
    INT(MAX_RANK, -1);
    INT(AVATAR_ITEM_TYPE, -1);  // 1 head, 2 clothes, 3 left hand, 4 right hand
    INT(SP_TYPE, -1);           // 1: drawn apart from the others
    TXT(CATEGORY, "");
    TXT(ICON_ASSET_PATH, "");
    INT(PRIMARY_SKILL_ID, -1);
    INT(PRIMARY_SKILL_LV, -1);
    INT(PRIMARY_SKILL_USAGE_CNT, -1);
    TXT(PRIMARY_SKILL_NAME, "");
    TXT(PRIMARY_SKILL_EXPLAIN, "");
    INT(SECONDARY_SKILL_ID, -1);
    INT(SECONDARY_SKILL_LV, -1);
    INT(SECONDARY_SKILL_USAGE_CNT, -1);
    TXT(SECONDARY_SKILL_NAME, "");
    TXT(SECONDARY_SKILL_EXPLAIN, "");
    INT(IS_NEW, -1);
};

/// An entry of the costume book, with cost and skills at the lowest and at the highest rank.
struct L_USER_AVATAR_BOOK : Record<L_USER_AVATAR_BOOK, U_AVATAR_BOOK> {
    INT(TARGET_SET_ID, -1);
    INT(GENDER, -1);
    TXT(ASSET_NAME, "");
    TXT(ASSET_PATH, "");
    TXT(MAX_RANK_ASSET_NAME, "");
    TXT(MAX_RANK_ASSET_PATH, "");
    INT(SERIES_ID, -1);
    TXT(SERIES_TYPE, "");
    TXT(ITEM_NAME, "");
    TXT(RARE, "");
    INT(MAX_RANK, -1);
    INT(AVATAR_ITEM_TYPE, -1);
    INT(SP_TYPE, -1);
    TXT(CATEGORY, "");
    TXT(ICON_ASSET_PATH, "");
    INT(MIN_ITEM_COST, -1);
    INT(MIN_PRIMARY_SKILL_ID, -1);
    INT(MIN_PRIMARY_SKILL_LV, -1);
    INT(MIN_PRIMARY_SKILL_USAGE_CNT, -1);
    TXT(MIN_PRIMARY_SKILL_NAME, "");
    TXT(MIN_PRIMARY_SKILL_EXPLAIN, "");
    INT(MIN_SECONDARY_SKILL_ID, -1);
    INT(MIN_SECONDARY_SKILL_LV, -1);
    INT(MIN_SECONDARY_SKILL_USAGE_CNT, -1);
    TXT(MIN_SECONDARY_SKILL_NAME, "");
    TXT(MIN_SECONDARY_SKILL_EXPLAIN, "");
    INT(MAX_ITEM_COST, -1);
    INT(MAX_PRIMARY_SKILL_ID, -1);
    INT(MAX_PRIMARY_SKILL_LV, -1);
    INT(MAX_PRIMARY_SKILL_USAGE_CNT, -1);
    TXT(MAX_PRIMARY_SKILL_NAME, "");
    TXT(MAX_PRIMARY_SKILL_EXPLAIN, "");
    INT(MAX_SECONDARY_SKILL_ID, -1);
    INT(MAX_SECONDARY_SKILL_LV, -1);
    INT(MAX_SECONDARY_SKILL_USAGE_CNT, -1);
    TXT(MAX_SECONDARY_SKILL_NAME, "");
    TXT(MAX_SECONDARY_SKILL_EXPLAIN, "");
    INT(IS_NEW, -1);
};

/// The player's stock of a costume material.
struct L_USER_AVATAR_MATERIAL : Record<L_USER_AVATAR_MATERIAL, U_AVATAR_MATERIAL> {
    TXT(MATERIAL_NAME, "");
    INT(MATERIAL_TYPE, -1);
    TXT(DESCRIPTION, "");
    INT(RANK, -1);
    TXT(ASSET_NAME, "");
    TXT(ASSET_PATH, "");
    INT(IS_NEW, -1);
};

/// The present rank of one of the player's characters.
struct L_USER_AVATAR_CHARACTER_RANK : Record<L_USER_AVATAR_CHARACTER_RANK> {
    INT(CHARACTER_ID, 0);
    INT(RANK, 0);
};

/// The rank of one of the player's characters and what it brings.
struct L_USER_AVATAR_CHARACTER_RANK_UP : Record<L_USER_AVATAR_CHARACTER_RANK_UP, M_AVATAR_CHARACTER_RANK_UP_EFFECT> {};

/// Which of its two looks the player chose for a costume item of the highest rank. Only the client writes it.
struct L_USER_AVATAR_CHANGE : Record<L_USER_AVATAR_CHANGE> {
    INT(ID, -1);         // the owned costume item
    INT(AVATAR_ID, -1);  // the game's costume item
    INT(IS_CHANGE, -1);  // 1: its normal look, 0: that of the highest rank
};

/// A character placed on the home screen. Only the client writes it.
struct L_USER_AVATAR_HOME : Record<L_USER_AVATAR_HOME> {
    INT(CHARACTER_ID, -1);
    TXT(CHARACTER_NAME, "");
    FLT(POS_X, -1);
    FLT(POS_Y, -1);
    FLT(POS_Z, -1);
    INT(DIR, -1);  // 0 up, 1 down, 2 left, 3 right
    INT(ANIM_ID, -1);
    INT(IS_ACTIVE, -1);
};
