/*
 * Sums up the tables of a finished run, reports the clear to the server and leaves the gains for
 * the result scene. `send` works out the totals once and hands the same figures to the request and
 * to `ZT_GameMaster`, so both agree. Which request goes out depends on `nEventFlag`, set when the
 * quest was prepared. The tutorial steps are gathered after step 100 has been marked, so the
 * report carries the mark.
 */
#include "quest/requests/QuestReport.h"

#include <algorithm>

#include "battle/ZT_QuestDef.h"
#include "core/ZT_Config.h"
#include "core/ZT_GameMaster.h"
#include "data/ZT_GameData.h"
#include "data/ZT_LocalData.h"
#include "data/ZT_User.h"
#include "data/records/Player.h"
#include "engine/base/Format.h"
#include "net/ZT_ApiMng.h"
#include "quest/requests/ClearRequests.h"

namespace {
using ZT_QuestDef::E_ITEM;

// Both ends belong to the range: an item whose TYPE is 1001 or 10000 still counts as event points.
constexpr int FIRST_EVENT_POINT = 1001, LAST_EVENT_POINT = 10000;
constexpr int FIRST_QUEST = 100;

// Adds in 64 bits and stops at the limits of int: 2147483600 + 100 gives 2147483647 instead of
// wrapping to a negative sum.
void addClamped(int& total, int value) { total = int(std::clamp<int64_t>(int64_t(total) + value, INT32_MIN, INT32_MAX)); }

/// Until then the home scene leads the player by the hand.
void noteFirstQuest() {
    auto& steps = ZT_GameData::getInstance().dicU_Tutorial;
    Ref<U_TUTORIAL> step = steps->get(toText(FIRST_QUEST));
    // A missing step is created under the key "100"; an existing one is merely switched on, so
    // repeated calls do no harm.
    if (!step) {
        step = make<U_TUTORIAL>();
        step->USER_ID = readInt(ZT_Config::getInstance().sUserId).value_or(0);
        step->TUTORIAL_ID = FIRST_QUEST;
        steps->set(toText(FIRST_QUEST), step);
    }
    step->ENABLE = 1;
    ZT_LocalData::saveData(steps);
}

// The list shares its rows with the stored table; they are not copies.
Ref<ListOf<U_TUTORIAL>> tutorialSteps() {
    auto rows = make<ListOf<U_TUTORIAL>>();
    for (auto& [id, step] : ZT_GameData::getInstance().dicU_Tutorial) rows->push_back(step);
    return rows;
}
}  // namespace

// The first matching branch takes the item. GP of a rank other than 0 therefore isn't added to nGp
// but goes into `items`, while treasures and notes are left out of both.
QuestReport::Totals QuestReport::totals() const {
    Totals sum;
    Dict<int, int> pointsByKind;
    for (auto& item : run.cLTempGetItem) {
        if (item->TYPE >= FIRST_EVENT_POINT && item->TYPE <= LAST_EVENT_POINT)
            addClamped(pointsByKind[item->TYPE], item->VALUE);
        else if (item->TYPE == E_ITEM::GP && item->ITEM_RANK == 0)
            addClamped(sum.nGp, item->VALUE);
        else if (item->TYPE == E_ITEM::YELL)
            addClamped(sum.nYell, item->VALUE);
        else if (item->TYPE == E_ITEM::EXP)
            addClamped(sum.nExp, item->VALUE);
        else if (item->TYPE != E_ITEM::TREASURE && item->TYPE != E_ITEM::NOTE)
            sum.items.push_back(item);
    }
    // Two items of TYPE 1001 worth 20 and 15 become the single entry "1001-35".
    for (auto& [kind, points] : pointsByKind) sum.eventPointsByKind.push_back(format("{0}-{1}", kind, points));
    // Position decides: the first row is the friend, the second the map's friend. A null or
    // shorter list leaves the id at 0.
    const auto& friends = run.cLTempFriend;
    if (friends && friends->size() > 0) sum.nFriendId = (*friends)[0]->FRIEND_ID;
    if (friends && friends->size() > 1) sum.nMapFriendId = (*friends)[1]->FRIEND_ID;
    for (auto& point : run.cLTempEventPoint)
        if (point->IS_GET == 1) sum.takenEventPoints.push_back(point);
    for (auto& hit : run.cLTempBattleDamaged) addClamped(sum.nTotalDamaged, hit->DAMAGE);
    for (auto& condition : run.cLTempUnlock) sum.nKeyValue += condition->IS_GET == 1;
    return sum;
}

void QuestReport::send(Callback<void(bool)> onSuccess) const {
    const Totals sum = totals();
    if (ZT_User::Status()->IS_TUTORIAL_DONE != 0) noteFirstQuest();
    const auto tutorial = tutorialSteps();
    if (ZT_Config::getInstance().nEventFlag != 0)
        ZT_ApiMng::send(make<ClearUserEventQuestAPI>(*this, sum, tutorial, std::move(onSuccess)));
    else
        ZT_ApiMng::send(make<ClearUserQuestAPI>(*this, sum, tutorial, std::move(onSuccess)));

    // Written whether or not the clear request succeeds; `onSuccess` alone learns of that.
    ZT_GameMaster& master = ZT_GameMaster::getInstance();
    master.nUserEventQuestGetGp = sum.nGp;
    master.nUserEventQuestGetExp = sum.nExp;
    master.nUserEventQuestGetYell = sum.nYell;
    master.nUserEventQuestGetNoteLv = run.cLTempStage->NOTE_LV;
}
