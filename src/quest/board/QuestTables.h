#pragma once
#include "data/records/Battle.h"

struct L_USER_AVATAR;

/// The tables of one run of a quest. They are its live state: play changes their rows in place, and the saves write them out.
struct QuestTables {
    template <class T>
    using List = Ref<ListOf<T>>;

    /// From the registry after a prepare request, from their files when a quest is resumed. Afterwards no list is none. False if
    /// stage, status or enemies can't be read.
    bool loadTables();

    Ref<L_TEMP_STAGE> cLTempStage;
    Ref<L_TEMP_STATUS> cL_TempStatus;

    List<L_TEMP_AVATAR_SKILL> cLTempAvatarSkill;
    List<L_TEMP_BATTLE_DAMAGED> cLTempBattleDamaged;
    List<L_TEMP_BATTLE_SKILL> cLTempBattleSkill;
    List<L_TEMP_BATTLE_SYMBOL> cLTempBattleSymbol;
    List<L_TEMP_BONUS_CHARACTER> cLTempBonusCharacter;
    List<L_TEMP_BONUS_SYMBOL> cLTempBonusSymbol;
    List<L_TEMP_BONUS_VOLUME> cLTempBonusVolume;
    List<L_TEMP_BREAK_TILE> cLTempBreakTile;
    List<L_TEMP_CAST_STATUS> cLTempCastStatus;
    List<L_TEMP_GP> cLTempGp;
    List<L_TEMP_DECK> cLTempDeck;
    List<L_TEMP_DAMAGE_EFFECT> cLTempDamageEffect;
    List<L_TEMP_DOOR> cLTempDoor;
    List<L_TEMP_EFFECT_TILE> cLTempEffectTile;
    List<L_TEMP_ENEMY> cLTempEnemy;
    List<L_TEMP_ENEMY_DETAIL> cLTempEnemyDetail;
    List<L_TEMP_ENEMY_DROP> cLTempEnemyDrop;
    List<L_TEMP_EVENT_POINT> cLTempEventPoint;
    List<L_TEMP_FRIEND> cLTempFriend;
    List<L_TEMP_GET_ITEM> cLTempGetItem;
    List<L_TEMP_NOTE> cLTempNote;
    List<L_TEMP_NPC> cLTempNpc;
    List<L_TEMP_GOAL> cLTempGoal;
    List<L_TEMP_RECOVERY> cLTempRecovery;
    List<L_TEMP_SIGNBOARD> cLTempSignBoard;
    List<L_TEMP_SKILL> cLTempSkill;
    List<L_TEMP_SKILL_UPPER> cLTempSkillUpper;
    List<L_TEMP_SKILL_FLOOR> cLTempSkillFloor;
    List<L_TEMP_SWITCH> cLTempSwitch;
    List<L_TEMP_TALK> cLTempTalk;
    List<L_TEMP_TREASURE> cLTempTreasure;
    List<L_TEMP_UNLOCK_KEY> cLTempUnlockKey;
    List<L_TEMP_UNLOCK> cLTempUnlock;
    List<L_TEMP_WARP> cLTempWarp;
    List<L_USER_AVATAR> cUserAvatar;
};
