/*
 * Works out how each mission stands for a player and pays its reward. A Standing is built from the
 * mission's row, the player's stored row and a moment; it works on a copy, which reaches the
 * player when it is stored. Deeds come in through notice and clearMission, lists and receipts
 * through the routes. A stored row holds one round only, so rewards still owed from the former
 * round must be paid before anything is stored for the new one.
 */
#include "server/activities/Missions.h"

#include "data/records/Gains.h"
#include "server/Game.h"
#include "server/rules/Deeds.h"
#include "server/rules/Goods.h"

struct S_MISSION : Record<S_MISSION> {
    INT(MISSION_ID, 0);
    // Holds a MissionTab, not just yes or no: 2 is a daily mission.
    INT(IS_EVENT, 0);
    // Names the S_MISSION_GROUP whose period an event mission follows.
    INT(MISSION_EVENT_GROUP_ID, 0);
    INT(MISSION_TYPE_ID, 0);
    TXT(MISSION_TITLE, "");
    TXT(MISSION_DESCRIPTION, "");
    INT(CONDITION_CLEAR_COUNT, 1);
    INT(TRY_MOVE_TYPE, 0);
    TXT(TRY_LABEL, "");
    TXT(TRY_MOVE_VALUE, "");
    TXT(MEASURE, "");  // as `Deeds::measure` takes it; "visit": his coming is enough; nothing: the device reports it
    TXT(REWARD, "");   // one good
    INT(AFTER, 0);     // it is shown once this mission's reward is received
};

/// An event with missions of its own.
struct S_MISSION_GROUP : Record<S_MISSION_GROUP> {
    INT(ID, 0);
    TXT(PERIOD, "");
    TXT(ASSET_NAME, "");
};

// One row for each mission, whatever the round: storing a new round overwrites the former one. A
// mission without a period has round 0.
struct P_MISSION : Record<P_MISSION> {
    INT(MISSION_ID, 0);
    INT(ROUND, 0);  // of its period, to which the rest belongs
    INT(COUNT, 0);
    TXT(CLEARED_DATE, "");
    INT(IS_RECEIVED, 0);
};

// The date tells giveLateRewards which round the player last saw.
struct P_MISSION_LIST : Record<P_MISSION_LIST> {
    TXT(DATE, "");  // when he last got a list of missions
};

namespace {
// The values are those of IS_EVENT in the table and of EVENT_TYPE in a request.
enum MissionTab { normalTab, eventTab, dailyTab };
// Sent as STATUS in the reply to a receipt.
enum ReceiptStatus { allReceived = 0, notReceived = 1, eventOver = 10, dayOver = 20 };
constexpr int openStatus = 100, logStatus = 200;

/// None for a mission that is there for good.
std::optional<Period> roundOf(Definitions& tables, const S_MISSION& mission, const DateTime& moment) {
    if (mission.IS_EVENT == dailyTab) return tables.period("missionDay", moment);
    // An event mission whose group isn't found has no period either, and is then treated like one
    // that is there for good.
    const auto group = mission.IS_EVENT == eventTab ? tables.find(&S_MISSION_GROUP::ID, mission.MISSION_EVENT_GROUP_ID) : nullptr;
    return group ? std::optional(tables.period(group->PERIOD, moment)) : std::nullopt;
}

/// A mission as it stands for a player now, or as it stood in the round of an earlier moment.
class Standing {
public:
    Standing(Player& player, const S_MISSION& mission) : Standing(player, mission, player.game.now()) {}
    Standing(Player& player, const S_MISSION& mission, const DateTime& moment)
        : mission(mission), player_(player), moment_(moment), round_(roundOf(player.tables(), mission, moment)) {
        // With round 7 stored, a look at round 8 starts afresh from 0, round 7 itself takes the
        // stored state, and a look back at round 6 finds it received, so that nothing is paid
        // twice.
        const auto stored = player.rows<P_MISSION>().find(&P_MISSION::MISSION_ID, mission.MISSION_ID);
        const int number = round_ ? round_->number : 0;
        if (stored && stored->ROUND == number) state_ = *stored;
        else if (stored && round_ && stored->ROUND > number)
            state_.IS_RECEIVED = 1;  // all of it was paid before the new round took its place
        state_.MISSION_ID = mission.MISSION_ID;
        state_.ROUND = number;
        // A visit needs no counting: merely looking at the mission fulfils a condition of 1.
        if (mission.MEASURE == "visit") state_.COUNT = 1;
        else if (isMeasured()) state_.COUNT = Deeds::measure(player, mission.MEASURE);
    }

    const S_MISSION& mission;

    // Asks about the moment of this Standing, not about now: one built for an earlier moment can
    // be running although its round is over.
    bool isRunning() const { return !round_ || round_->holds(moment_); }
    // Unlike isRunning this compares with the present. A round that ended at 5:00 can still be
    // paid until just before 6:00; after that its reward is lost.
    bool hasJustEnded() const {
        constexpr TimeSpan hour{60 * 60 * 1000};
        const DateTime now = player_.game.now();
        return round_ && !round_->holds(now) && now < round_->end + hour;
    }
    // The mission before is looked at for the same moment, so a late reward is judged by what was
    // visible then. An AFTER that names no known mission hides nothing.
    bool isShown() const {
        const auto before = mission.AFTER > 0 ? player_.tables().find(&S_MISSION::MISSION_ID, mission.AFTER) : nullptr;
        return isRunning() && (!before || Standing(player_, *before, moment_).state_.IS_RECEIVED);
    }
    bool isCleared() const { return state_.COUNT >= mission.CONDITION_CLEAR_COUNT; }
    // Fulfilled, visible and not yet paid: the condition for every payment here.
    bool waits() const { return isCleared() && !state_.IS_RECEIVED && isShown(); }

    // Once a cleared date is stored, nothing counts any more. The count stops at its goal: with 3
    // of 5 done, 4 more times add 2. A measured mission takes its count from Deeds::measure, so it
    // is stored only when cleared, to keep the date.
    void advance(int times) {
        if (!isRunning() || !state_.CLEARED_DATE.empty()) return;
        if (!isMeasured()) state_.COUNT += std::min(times, mission.CONDITION_CLEAR_COUNT - state_.COUNT);
        if (!isMeasured() || isCleared()) store();
    }
    void markReceived() {
        state_.IS_RECEIVED = 1;
        store();
    }

    Ref<L_MISSION> row() const {
        const auto row = joined<L_MISSION>(mission);
        row->REWARD_ID = row->VIEW_ORDER = mission.MISSION_ID;
        if (!isCleared()) row->VIEW_ORDER += 1'000'000;  // what can be received stands first
        row->LIST_STATUS = state_.IS_RECEIVED ? logStatus : openStatus;
        row->IS_RECEIVED = state_.IS_RECEIVED;
        row->IS_NEW = 0;
        // A measured count can run past the goal: 130 of 100 is shown as 100.
        row->CHALLENGE_COUNT = std::min(state_.COUNT, mission.CONDITION_CLEAR_COUNT);
        row->CLEARED_DATE = clearedDate();
        if (mission.IS_EVENT == eventTab && round_) row->TRY_END_DATE = row->RECEIVE_END_DATE = round_->end.text();
        return row;
    }

private:
    // A mission with a period counts for itself even if it has a MEASURE, because its count must
    // start anew in each round.
    bool isMeasured() const { return !round_ && !mission.MEASURE.empty(); }
    // A cleared mission without a stored date shows the moment of this Standing, until store keeps
    // one. While it isn't cleared the text is empty.
    Text clearedDate() const { return isCleared() && state_.CLEARED_DATE.empty() ? moment_.text() : state_.CLEARED_DATE; }
    // The date is filled in first, so a cleared mission is stored with one and advance leaves it
    // alone from then on.
    void store() {
        state_.CLEARED_DATE = clearedDate();
        join(player_.row(&P_MISSION::MISSION_ID, mission.MISSION_ID), state_);
    }

    Player& player_;
    DateTime moment_;
    std::optional<Period> round_;
    P_MISSION state_;
};

/// Those of the tab and group that a request names. Clients send their last group on every tab.
std::vector<Standing> missionsAskedFor(Request& request) {
    // On the other tabs the group counts as 0, which lets every group pass.
    const int tab = request.whole("EVENT_TYPE"), group = tab == eventTab ? request.whole("EVENT_GROUP") : 0;
    std::vector<Standing> shown;
    for (auto& mission : request.game.tables().all(&S_MISSION::IS_EVENT, tab))
        if (const Standing standing(request.player, *mission); (group <= 0 || mission->MISSION_EVENT_GROUP_ID == group) && standing.isShown())
            shown.push_back(standing);
    return shown;
}

/// The reply to a receipt has no room for cards, costumes and their materials: these come by way of the present box.
void giveMissionReward(Player& player, Standing& standing, bool asPresent = false) {
    for (const Good& good : Goods::parse(standing.mission.REWARD)) {
        if (asPresent || good.type == Good::card || good.type == Good::costume || good.type == Good::material)
            Goods::givePresent(player, good, "ミッション「" + standing.mission.MISSION_TITLE + "」の報酬です");
        else
            Goods::give(player, good);
    }
    // Comes before the deed is counted: that leads back into notice, which may go through the
    // missions again, and this one must then stand as received.
    standing.markReceived();
    // A late reward is left out, since it would count for the new day although it was earned on
    // the former one.
    if (standing.mission.IS_EVENT == dailyTab && !standing.hasJustEnded()) Deeds::count(player, "mission.daily");
}

/// What his last list offered is paid, though its day or event has ended since. Comes before anything counts for a new round,
/// which takes the former one's place. Gives the missions' ids.
std::vector<int> giveLateRewards(Player& player, bool asPresents) {
    std::vector<int> ids;
    // A player who has had no list yet has no date that can be read, and so is owed nothing.
    const auto listed = DateTime::parse(player.one<P_MISSION_LIST>().DATE);
    for (auto& mission : listed ? player.tables().all<S_MISSION>() : ListOf<S_MISSION>())
        if (Standing standing(player, *mission, *listed); standing.hasJustEnded() && standing.waits()) {
            giveMissionReward(player, standing, asPresents);
            ids.push_back(mission->MISSION_ID);
        }
    return ids;
}

void getMissionGroups(Request& request) {
    ListOf<L_MISSION_EVENT_GROUP> rows;
    for (auto& group : request.game.tables().all<S_MISSION_GROUP>()) {
        const Period round = request.game.tables().period(group->PERIOD);
        // Other tabs have no groups and get an empty table.
        if (request.whole("EVENT_TYPE") != eventTab || !round.holds(request.game.now())) continue;
        L_MISSION_EVENT_GROUP& row = *rows.emplace_back(joined<L_MISSION_EVENT_GROUP>(*group));
        row.EVENT_TYPE = eventTab;
        row.START_DATE = round.start.text();
        row.END_DATE = round.end.text();
    }
    request.reply.set(rows);
    request.sendStatus();
}

void getMissions(Request& request) {
    ListOf<L_MISSION> missions;
    ListOf<L_REWARD> rewards;
    int waiting = 0;
    // Has to come before the date is renewed, which is what tells the former round. The reply has
    // no place for these goods, so they go to the presents.
    giveLateRewards(request.player, true);
    request.player.one<P_MISSION_LIST>().DATE = request.game.now().text();
    for (const Standing& standing : missionsAskedFor(request)) {
        missions.push_back(standing.row());
        waiting += standing.waits();
        // Rows of rewards are tied to their mission by REWARD_ID, which Standing::row sets to the
        // mission's id too.
        for (const Good& good : Goods::parse(standing.mission.REWARD))
            rewards.emplace_back(Goods::describe(request.game.tables(), good))->REWARD_ID = standing.mission.MISSION_ID;
    }
    request.reply.set("NOW_DATE", request.game.now().text()).set("BATCH_RECEIVE_COUNT", waiting).set(missions).set(rewards);
    request.sendStatus();
}

void clearMission(Request& request) {
    const auto mission = request.game.tables().find(&S_MISSION::MISSION_ID, request.whole("MISSION_ID"));
    require(bool(mission));
    giveLateRewards(request.player, true);
    Standing standing(request.player, *mission);
    // A device may report only missions without a MEASURE; for the others IS_CLEAR is 0 and
    // nothing changes.
    const bool counts = mission->MEASURE.empty() && standing.isShown();
    // One report fulfils the whole condition, whatever its count.
    if (counts) standing.advance(mission->CONDITION_CLEAR_COUNT);
    request.reply.set("MISSION_ID", mission->MISSION_ID).set("IS_CLEAR", int(counts));
    request.sendStatus();
}

/// Why there is nothing to receive. `mission` is none for a batch.
ReceiptStatus reasonAgainst(Player& player, const Ref<S_MISSION>& mission) {
    // For a batch there is no round, hence no stored row, and the answer is notReceived before
    // `mission` is touched.
    const auto round = mission ? roundOf(player.tables(), *mission, player.game.now()) : std::nullopt;
    const auto stored = round ? player.rows<P_MISSION>().find(&P_MISSION::MISSION_ID, mission->MISSION_ID) : nullptr;
    // Without a stored row he did nothing for the mission, so it is merely not received, even if
    // its event is over.
    const bool isOver = stored && (stored->ROUND != round->number || !round->holds(player.game.now()));
    return !isOver ? notReceived : mission->IS_EVENT == dailyTab ? dayOver : eventOver;
}

void receiveMissionRewards(Request& request) {
    Player& player = request.player;
    const bool isBatch = request.whole("IS_BATCH") == 1;
    const auto named = isBatch ? nullptr : player.tables().find(&S_MISSION::MISSION_ID, request.whole("MISSION_ID"));
    require(isBatch || named);
    // Given directly here, as the reply sends the changed items. Cards, costumes and materials
    // still become presents.
    std::vector<int> ids = giveLateRewards(player, false);
    // Chosen beforehand: a mission that a receipt brings to light is to be seen before it goes.
    std::vector<Standing> due;
    for (const Standing& standing : isBatch ? missionsAskedFor(request) : std::vector{Standing(player, *named)})
        if (std::ranges::count(ids, standing.mission.MISSION_ID) == 0 && standing.waits()) due.push_back(standing);
    for (Standing& standing : due) {
        giveMissionReward(player, standing);
        ids.push_back(standing.mission.MISSION_ID);
    }
    // Late rewards count as success too, so a reason is looked for only when nothing at all was
    // paid.
    request.reply.set("IS_SUCCESS", !ids.empty()).set("STATUS", int(ids.empty() ? reasonAgainst(player, named) : allReceived));
    request.reply.set("IS_BATCH", isBatch).set("MISSION_ID", request.whole("MISSION_ID")).setNumbers("MISSION_ID_LIST", ids);
    request.sendStatus();
    request.sendChanged<L_ITEM_LIST>();
}

const Routes missionRoutes{
    {"mission/GetMissionEventGroupListAPI", getMissionGroups},
    {"mission/GetMissionListAPI", getMissions},
    {"mission/ClearMissionAPI", clearMission, Routes::changes},
    {"mission/ReceiveMissionRewardAPI", receiveMissionRewards, Routes::changes},
};
}  // namespace

void Missions::notice(Player& player, std::string_view deed, int times) {
    const ListOf<S_MISSION> missions = player.tables().all(&S_MISSION::MEASURE, Text(deed));
    // Counting stores the new round over the former one, so what is owed from that is paid first.
    // Without a mission for this deed nothing is stored, and the search is spared.
    if (!missions.empty()) giveLateRewards(player, true);
    // Visibility isn't asked for: a mission still hidden behind another one counts already.
    for (auto& mission : missions) Standing(player, *mission).advance(times);
}

// Goes through all tabs as they stand now; late rewards of an ended round are not among them.
int Missions::waiting(Player& player) {
    int count = 0;
    for (auto& mission : player.tables().all<S_MISSION>()) count += Standing(player, *mission).waits();
    return count;
}
