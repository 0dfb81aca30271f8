#pragma once
#include <vector>

#include "data/records/Battle.h"
#include "engine/object/Callback.h"

/// What the server is told at the goal. The scene hands over its tables as they are; a list may be none.
///
///     QuestReport{.stage = cLTempStage, .status = cL_TempStatus, .nGoalId = nGoalId, …}.send(bind(this, &Quest::_onClearUserQuestAPI));
struct QuestReport {
    Ref<L_TEMP_STAGE> stage;
    Ref<L_TEMP_STATUS> status;
    int nGoalId = 0;
    Ref<ListOf<L_TEMP_GET_ITEM>> gotItems = {};
    Ref<ListOf<L_TEMP_FRIEND>> friends = {};
    Ref<ListOf<L_TEMP_EVENT_POINT>> eventPoints = {};
    Ref<ListOf<L_TEMP_BATTLE_DAMAGED>> damages = {};
    Ref<ListOf<L_TEMP_UNLOCK>> unlocks = {};
    Ref<ListOf<L_TEMP_UNLOCK_KEY>> unlockKeys = {};
    Ref<ListOf<L_TEMP_TREASURE>> treasures = {};
    Ref<ListOf<L_TEMP_ENEMY_DETAIL>> enemyDetails = {};
    Ref<ListOf<L_TEMP_GP>> gps = {};
    Ref<ListOf<L_TEMP_NOTE>> notes = {};
    Ref<ListOf<L_TEMP_DOOR>> doors = {};
    Ref<ListOf<L_TEMP_SWITCH>> switches = {};
    Ref<ListOf<L_TEMP_NPC>> npcs = {};
    Ref<ListOf<L_TEMP_TALK>> talks = {};
    Ref<ListOf<L_TEMP_DECK>> deck = {};

    /// What follows from the tables.
    struct Totals {
        int nExp = 0, nGp = 0, nYell = 0, nTotalDamaged = 0, nKeyValue = 0, nFriendId = 0, nMapFriendId = 0;
        std::vector<Ref<L_TEMP_GET_ITEM>> items;              // that no total stands for
        std::vector<Ref<L_TEMP_EVENT_POINT>> takenEventPoints;
        std::vector<Text> eventPointsByKind;                  // as "1001-35"
    };
    Totals totals() const;

    /// Sends the clear request of the prepared kind of quest and leaves the totals for the result scene. The first lesson counts as
    /// learnt from here on.
    void send(Callback<void(bool)> onSuccess) const;
    /// After the request has succeeded: the quest is no longer offered for resuming.
    static void markReported(const Ref<L_TEMP_STATUS>& status);
};
