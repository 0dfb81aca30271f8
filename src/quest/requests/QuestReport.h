#pragma once
#include <vector>

#include "engine/object/Callback.h"
#include "quest/board/QuestTables.h"

/// What the server is told at the goal.
struct QuestReport {
    const QuestTables& run;
    int nGoalId = 0;

    /// What follows from the tables.
    struct Totals {
        int nExp = 0, nGp = 0, nYell = 0, nTotalDamaged = 0, nKeyValue = 0, nFriendId = 0, nMapFriendId = 0;
        std::vector<Ref<L_TEMP_GET_ITEM>> items;              // that no total stands for
        std::vector<Ref<L_TEMP_EVENT_POINT>> takenEventPoints;
        std::vector<Text> eventPointsByKind;                  // as "1001-35"
    };
    Totals totals() const;

    /// Sends the clear request of the prepared kind of quest and leaves the totals for the result scene. The first quest that the
    /// player has chosen himself ends the guidance of the home scene.
    void send(Callback<void(bool)> onSuccess) const;
};
