/*
 * Turns the stored missions and event groups into the rows and banners of the page. The two show
 * functions query the tables for the current tab, and the create functions hand a fill function to
 * the shared rows, which calls it with an index to set up one object. When nothing is left to
 * show, a message takes the place of the list. After filling, both kinds of list scroll to the
 * place kept on the blackboard for the tab.
 */
#include "activities/missions/MissionBannerComponent.h"
#include "activities/missions/MissionList.h"
#include "activities/missions/MissionTryItemInfoComponent.h"
#include "cards/CardScreens.h"
#include "cards/rewards/RewardIcon.h"
#include "core/ZT_Clock.h"
#include "core/ZT_CommonText.h"
#include "core/ZT_GameMaster.h"
#include "engine/ui/controls/Button.h"
#include "home/presents/ReceiveItemInfoComponent.h"

namespace {
Text progressOf(const L_MISSION& mission) {
    using ZT_CommonText::Get;
    // The two score types show just the score to reach. Other missions show the required count
    // together with the count achieved so far.
    switch (mission.MISSION_TYPE_ID) {
        case MissionList::nScoreOverMissionType: return Get("Mission_ScoreOver") + " " + toText(mission.CHALLENGE_COUNT);
        case MissionList::nScoreLessMissionType: return Get("Mission_ScoreLess") + " " + toText(mission.CHALLENGE_COUNT);
        default: return Get("Mission_ChallengeStatus", mission.CHALLENGE_COUNT, mission.CONDITION_CLEAR_COUNT);
    }
}

/// The template's parts are hidden until they have something to say.
void showRowText(Object& row, const Text& part, const Text& text) {
    row.child(part)->setActive(true);
    CardScreens::setText(&row, part + "/Text", text);
}
}  // namespace

void MissionList::showMissionList() {
    ZT_LocalData::Conditions wanted{{"IS_EVENT", int(nMissionEventType)}, {"IS_RECEIVED", int(isLog() ? Received : NotReceived)}};
    // The group narrows the query only while one event's open missions are shown. Without a
    // positive id the whole tab is listed.
    if (const int group = ZT_GameMaster::getInstance().nMissionBannerId; showsGroup() && group > 0)
        wanted.push_back({"MISSION_EVENT_GROUP_ID", group});
    const auto missions = sortLocalMissionList(GetLocalMissionList(wanted), nMissionDisplayStatusCode);
    // The cut must follow the sorting: of 25 received missions the 20 cleared last remain. A
    // negative maximum is taken as zero.
    if (missions && isLog() && int(missions->size()) > displayLogListMax) missions->resize(std::max(displayLogListMax, 0));
    createMissionObjectList(missions, GetLocalMissionRewardList());
}

void MissionList::createMissionObjectList(const Ref<ListOf<L_MISSION>>& missions, const Ref<ListOf<L_REWARD>>& rewards) {
    struct Line {
        int number;
        Ref<L_MISSION> mission;
        Ref<L_REWARD> reward;
    };
    std::vector<Line> lines;
    int number = 0;
    for (auto& mission : missions) {
        // The number is given before the filter below, so object names keep the sorted position:
        // if the second mission is skipped, the names start with 0001 and 0003.
        const Line line{++number, mission, GetRewardInfo(mission->REWARD_ID, rewards)};
        // An open mission whose reward is not stored is left out, except a daily one. Received
        // missions must pass without a reward, because ReceiveLocalMissionReward may have dropped
        // its record.
        if (line.reward || mission->IS_RECEIVED == Received || mission->IS_EVENT == int(MissionEventType::Daily)) lines.push_back(line);
    }
    if (lines.empty()) return showNothingMessage();
    // The lines are captured by value, so the fill function does not depend on the locals of this
    // call.
    const auto fill = [this, lines](Object& row, int index) {
        const auto& [number, mission, reward] = lines[index];
        row.setName(format("{0:0000}_{1}_receiveItemObj", number, mission->MISSION_ID));
        InitReceiveItemObject(row, *mission, reward);
    };
    rows().spacing = 14;
    rows().show(rowPath, int(lines.size()), fill);
    setBannerScrollValue();
}

void MissionList::InitReceiveItemObject(Object& row, const L_MISSION& mission, const Ref<L_REWARD>& reward) {
    using ZT_CommonText::Get;
    const auto toReceive = row.child("ReceiveBtn")->get<ReceiveItemInfoComponent>();
    const auto toTry = row.child("DetailBtn")->get<MissionTryItemInfoComponent>();
    // The ids are kept on the row's own components, and the click handler below reads them from
    // there when the button is pressed.
    toReceive->presentId = toTry->missionId = mission.MISSION_ID;
    toTry->missionTypeId = mission.MISSION_TYPE_ID;
    showRowText(row, "Title", mission.MISSION_TITLE);
    const bool isCleared = !mission.CLEARED_DATE.empty();
    row.child("ClearIcon")->setActive(isCleared || mission.IS_RECEIVED == Received);
    // A received mission shows its title and the clear icon and nothing else, so the title is
    // moved and the rest of the row stays hidden.
    if (mission.IS_RECEIVED == Received) return row.child("Title")->setAnchoredPosition({230, 25});

    if (reward && !reward->ASSET_PATH.isNone() && !reward->ASSET_NAME.isNone()) {
        for (const char* name : {"Frame", "ItemImg"}) row.child(name)->setActive(true);
        RewardIcon::show(row.child("ItemImg"), *reward);
        showRowText(row, "Quantity", format("× {0}", reward->ITEM_COUNT));
    }
    // A cleared mission counts down to the end of receiving, an uncleared one to the end of
    // trying. On the daily tab a missing date is replaced by the next daily change; on other tabs
    // the term stays hidden.
    Text deadline = isCleared ? mission.RECEIVE_END_DATE : mission.TRY_END_DATE;
    if (deadline.empty() && nMissionEventType == MissionEventType::Daily) deadline = dailyDeadline(ZT_GameMaster::getInstance().sMissionNowDate);
    if (!deadline.empty()) showRowText(row, "Term", isCleared ? Text(Get("ReceiveLimit") + " " + CalDate(deadline)) : CalDate(deadline));
    if (!isCleared) showRowText(row, "Challenge", progressOf(mission));

    const char* button = isCleared ? "ReceiveBtn" : "DetailBtn";
    showRowText(row, button, Get(isCleared ? "Receive" : "Mission_DetailBtn"));
    // Which action the button takes is fixed when the row is filled, so a mission cleared later
    // needs its row filled again to offer the reward.
    row.child(button)->get<Button>()->onClick.add(
        bind(this, [=, this] { isCleared ? OnClickReceiveButton(toReceive->presentId) : OnClickTryButton(toTry->missionId); }));
}

Text MissionList::CalDate(const Text& deadline) {
    using ZT_CommonText::Get;
    // A text with a slash, or one that does not parse, leaves a span of zero and ends as EndEvent
    // below.
    const auto end = deadline.find('/') == Text::npos ? DateTime::parse(deadline) : std::nullopt;
    const TimeSpan left = end ? *end - ZT_Clock::getServerTime() : TimeSpan();
    // Larger units are tested first and the remainder is dropped: 2 days and 5 hours reads as 2
    // days. A deadline already past fails all the tests.
    if (left.days() > 0) return Get("LeftDay", left.days());
    if (left.hours() > 0) return Get("LeftHour", left.hours());
    return left.minutes() > 0 || left.seconds() > 0 ? Get("LeftMinute", left.minutes()) : Get("EndEvent");
}

Text MissionList::dailyDeadline(const Text& nowDate) {
    // At 02:00 the deadline is 03:59:59 of the same day, at 05:00 that of the next day. An
    // unreadable date falls back to the server's time.
    const DateTime now = getDateTimeObj(nowDate), today(now.year(), now.month(), now.day(), 3, 59, 59);
    return (now > today ? today.addDays(1) : today).text();
}

void MissionList::showMissionEventGroupList() {
    createMissionBannerList(ZT_LocalData::loadData<L_MISSION_EVENT_GROUP>({{"EVENT_TYPE", int(nMissionEventType)}}));
}

void MissionList::createMissionBannerList(const Ref<ListOf<L_MISSION_EVENT_GROUP>>& groups) {
    if (!groups || groups->empty()) return showNothingMessage();
    const auto fill = [groups](Object& banner, int index) {
        banner.setName("MissionBanner" + toText(index));
        banner.get<MissionBannerComponent>()->Init((*groups)[index]);
    };
    // Banners and missions go through the same rows(), so each list sets its own spacing before
    // showing.
    rows().spacing = 0;
    rows().show(bannerPath, int(groups->size()), fill);
    setBannerScrollValue();
}

/// It goes with the rows when the list is emptied.
void MissionList::showNothingMessage() {
    rows().clear();
    InitNothingMessageObj(instantiate("Graphics/Home/Prefab/MissionNothingNode", &rows().object()).get());
}

void MissionList::InitNothingMessageObj(Object* message) const {
    // Indexed by the value of MissionEventType, so the order must match that enumeration, as must
    // the scroll values in setBannerScrollValue. The history of the daily tab gives
    // Message_Mission_Daily_Log_Nothing.
    constexpr const char* tabs[] = {"Normal", "Event", "Daily"};
    if (!message) return;
    CardScreens::setText(message, "Text", ZT_CommonText::Get(format("Message_Mission_{0}{1}_Nothing", tabs[int(nMissionEventType)], isLog() ? "_Log" : "")));
}

void MissionList::setBannerScrollValue() {
    const ZT_GameMaster& master = ZT_GameMaster::getInstance();
    scrollTo(std::array{master.fMissionNormalScrollValue, master.fMissionEventScrollValue, master.fMissionDailyScrollValue}[int(nMissionEventType)]);
}

Routine MissionList::WaitResetPosition() { co_await endOfFrame(); }
