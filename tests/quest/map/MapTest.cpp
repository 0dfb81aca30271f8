/*
 * Checks the rules behind the world map and the camera that moves over it. One fixture pins the
 * time and works on stored tables: dates, event lists, area progress, and replies that must be
 * merged into what is stored or refused whole. The other builds a bare camera with its handler and
 * moves it, either by calling the pan directly or by feeding touches and stepping frames. Many
 * tests run through a table of cases and print the failing one.
 */
#include "../../data/Tables.h"
#include "../../engine/Headless.h"
#include "core/UserSelectQuestInfo.h"
#include "core/ZT_Clock.h"
#include "core/ZT_CommonText.h"
#include "data/Filler.h"
#include "engine/input/InputFeed.h"
#include "quest/AreaInfo.h"
#include "quest/QuestDates.h"
#include "quest/map/AreaRules.h"
#include "quest/map/ZT_BackgroundHandler.h"
#include "quest/map/ZT_CameraHandler.h"
#include "quest/requests/MapRequests.h"

namespace {
// Both time sources are fixed before a test body runs, so the expected texts and weekdays depend
// only on the dates written in the cases.
class MapTables : public Tables {
protected:
    void SetUp() override {
        Tables::SetUp();
        // The function gives the same moment at each call, so time read through it doesn't advance
        // while a test runs.
        DateTime::replaceNow([] { return int64_t(1'600'000'000'000); });
        ZT_Clock::setClock(DateTime(2020, 1, 1, 12));  // a Wednesday
    }
    void TearDown() override {
        // The replacement is global and would outlive the fixture, so it is taken back before the
        // base class cleans up.
        DateTime::replaceNow({});
        Tables::TearDown();
    }

    /// A letter for each area from the first: cleared, open, locked, announced, hidden.
    static ListOf<L_AREA_STATUS> areas(std::string_view states) {
        ListOf<L_AREA_STATUS> rows;
        for (char state : states) {
            L_AREA_STATUS& row = *rows.emplace_back(make<L_AREA_STATUS>());
            row.AREA_ID = int(rows.size());
            row.AREA_IS_CLEAR = state == 'c';
            // A set LOCK_FLAG means that the area is open here: cleared and open areas have it,
            // and the other three kinds don't.
            row.LOCK_FLAG = state == 'c' || state == 'o';
            row.COMMING_SOON_FLAG = state == 'a';
            row.DISP_FLAG = state != 'h';
        }
        return rows;
    }
};

class MapCamera : public Headless {
protected:
    void SetUp() override {
        Headless::SetUp();
        UserSelectQuestInfo::QuestType = UserSelectQuestInfo::NormalQuest;
        camera = Object::make("Quest_Camera");
        camera->add<Camera>();
        handler = camera->add<ZT_CameraHandler>();
        handler->isEnabled = true;
        // The arrows start switched off, so arrows() reports only what the handler has shown.
        for (auto* arrow : {&handler->LeftObj, &handler->RightObj, &handler->UpObj, &handler->DownObj}) (*arrow = Object::make("Arrow"))->setActive(false);
    }
    /// The finger goes against the camera, by so many screens.
    void pan(vec2 screens) {
        // The pan is measured from the last position to the new one. Putting the last one at the
        // wanted share of a 640 by 1136 screen and panning to zero gives a move of that share,
        // with a positive sign for right and up.
        handler->gesture.lastPanPosition = screens * vec2(640, 1136);
        handler->PanCamera(vec2(0));
    }
    std::string arrows() const {
        std::string shown;
        for (auto& [arrow, letter] : {std::pair{handler->LeftObj, 'L'}, {handler->RightObj, 'R'}, {handler->UpObj, 'U'}, {handler->DownObj, 'D'}})
            if (arrow->active()) shown += letter;
        return shown;
    }

    Ref<Object> camera;
    Ref<ZT_CameraHandler> handler;
};
}  // namespace

TEST_F(MapTables, TheTimeLeftIsToldInItsLargestUnit) {
    ZT_CommonText::setTextDic(ZT_Master::convartClass_fromDics<M_TEXT>(json(R"([{"TEXT_ID":"LeftDay","MESSAGE":"{0}d"},
        {"TEXT_ID":"LeftHour","MESSAGE":"{0}h"},{"TEXT_ID":"LeftMinute","MESSAGE":"{0}m"},{"TEXT_ID":"EndEvent","MESSAGE":"over"}])")));
    // It is noon on 1 January 2020. Units are rounded down: 59 days and 23 hours give 59d, and 5
    // hours and 40 minutes give 5h. Less than a whole minute, a day that doesn't exist or a date
    // without its time counts as over.
    for (auto [end, text] : {std::pair{"2020-03-01 12:00:30", ""}, {"2020-03-01 11:00:00", "59d"}, {"2020-01-01 17:40:00", "5h"},
                             {"2020-01-01 12:30:30", "30m"}, {"2020-01-01 12:00:40", "over"}, {"2019-12-30 10:30:00", "over"},
                             {"2020-02-30 00:00:00", "over"}, {"2020-01-05", "over"}, {"", "over"}})
        EXPECT_EQ(QuestDates::CalDate(end), text) << end;
}

TEST_F(MapTables, EventsAreListedByTheirKind) {
    constexpr char before[] = "2020-01-01 11:00:00", now[] = "2020-01-01 12:00:00", later[] = "2020-01-02 00:00:00";
    struct Case {
        int type, day;
        const char *start, *end;
        bool isListed;
    };
    // Type 1 goes by weekday, with Wednesday as 3, but still ends with its date. Type 2 must have
    // begun, the end itself is already outside for type 6, and type 7 stays listed after its end.
    for (auto [type, day, start, end, isListed] : {Case{1, 3, "", later, true}, {1, 4, before, later, false}, {1, 3, before, before, false},
                                                   {2, 0, before, later, true}, {2, 0, later, later, false}, {6, 0, before, now, false},
                                                   {7, 0, before, before, true}}) {
        AreaInfo event;
        event.TypeOfEvent = type, event.DayOfWeek = day, event.EventStart = start, event.EventEnd = end;
        EXPECT_EQ(AreaRules::isListed(event), isListed) << type << " " << day << " " << start << " " << end;
    }
}

TEST_F(MapTables, TheMarkerStandsOnTheLastOpenArea) {
    // The three numbers are the open area that is not yet cleared, or 0 if there is none, the last
    // one that is cleared or open, and the last one that is displayed. For "cola" these are 2, 2
    // and 4; in "olh" the hidden third area doesn't count, so the top is 2.
    for (auto [states, next, talk, top] : {std::tuple{"olh", 1, 1, 2}, {"cola", 2, 2, 4}, {"cca", 0, 2, 3}}) {
        const AreaRules::Front front = AreaRules::frontOf(areas(states));
        EXPECT_EQ(std::tuple(front.nNextNum, front.nTalkNum, front.nTopArea), std::tuple(next, talk, top)) << states;
    }
}

TEST_F(MapTables, AnAreaIsBornOnceAndOnANewDeviceOnlyTheNewest) {
    // The order of the calls matters, since each one remembers how far it got. The first knows of
    // no area and reports only 4, not 1 to 3; the second has nothing new; the third goes on from
    // there with 5 and 6.
    EXPECT_EQ(AreaRules::takeUnborn(areas("cccola")), std::vector{4});
    EXPECT_EQ(AreaRules::takeUnborn(areas("cccola")), std::vector<int>());
    EXPECT_EQ(AreaRules::takeUnborn(areas("cccccoa")), (std::vector{5, 6}));
}

TEST_F(MapTables, TheScheduleJoinsTheStoredProgressWholeOrNotAtAll) {
    const auto schedule = make<GetEventScheduleAPI>(ZT_ApiBase::OnSuccess());
    schedule->onReply(json(R"({"M_EVENT":[{"EVENT_ID":1}],"U_EVENT_DETAIL":[{"EVENT_ID":1,"ENEMY_NAME":"a"},{"EVENT_ID":2,"CLEAR_COUNT":4}]})"));
    schedule->onReply(json(R"({"U_EVENT_DETAIL":[{"EVENT_ID":3},{"EVENT_ID":1,"ENEMY_NAME":""}]})"));
    // The empty M_EVENT in this reply is valid by itself, but the unreadable EVENT_ID after it
    // must keep the whole reply out, so the one event stored before is still there below.
    EXPECT_THROW(schedule->onReply(json(R"({"M_EVENT":[],"U_EVENT_DETAIL":[{"EVENT_ID":"x"}]})")), ConversionError);

    EXPECT_EQ(ZT_LocalData::loadData<M_EVENT>()->size(), 1u);
    // The stored table and the copy in memory must agree: event 1 was replaced in its place, event
    // 2 was kept although the second reply lacks it, and event 3 was added.
    for (const ListOf<U_EVENT_DETAIL>& rows : {*ZT_LocalData::loadData<U_EVENT_DETAIL>(), *data.listU_EventDetail}) {
        ASSERT_EQ(rows.size(), 3u);
        EXPECT_EQ(rows[0]->ENEMY_NAME, "");
        EXPECT_EQ(rows[1]->CLEAR_COUNT, 4);
    }
}

TEST_F(MapTables, AStatusReplyKeepsWhatItLacksAndChangesNothingIfItIsBroken) {
    const auto status = make<GetAreaStageQuestAPI>(ZT_ApiBase::OnSuccess());
    status->onReply(json(R"({"L_AREA_STATUS":{"0":{"AREA_ID":1}},"L_AREA_TALK":{"0":{"AREA_ID":1}},"L_DOUBLE":{"0":{"AREA_ID":1}}})"));
    status->onReply(json(R"({"L_AREA_TALK":{}})"));
    // L_AREA_STATUS would be emptied by this reply, but L_DOUBLE fails to convert, so neither
    // changes. An empty table in a sound reply, as with L_AREA_TALK before, does clear the stored
    // one.
    EXPECT_THROW(status->onReply(json(R"({"L_AREA_STATUS":{},"L_DOUBLE":{"0":{"AREA_ID":"x"}}})")), ConversionError);
    EXPECT_EQ(ZT_LocalData::loadData<L_AREA_STATUS>()->size(), 1u);
    EXPECT_EQ(ZT_LocalData::loadData<L_DOUBLE>()->size(), 1u);
    EXPECT_EQ(ZT_LocalData::loadData<L_AREA_TALK>()->size(), 0u);
}

TEST_F(MapCamera, GoesAsFarAsTheWorldIsOpen) {
    using Handler = ZT_CameraHandler;
    struct Case {
        Handler::E_QUEST_OPEN open;
        bool isFirst;
        vec2 from, screens, to;
        const char* arrows;
    };
    // A full screen of width is 5 units, so half a screen moves the camera by 2.5. Longer moves
    // stop at the bounds, such as 1 on the first visit or 6 when going right from 5. With Right
    // open, the camera climbs only at the right end, and from (6, 5) it can't go back left while
    // it is up.
    for (const Case& c : {Case{Handler::Horizontal, true, {0, 0}, {1, 1}, {1, 0}, ""},
                          {Handler::Horizontal, false, {0, 0}, {0.5f, 1}, {2.5f, 0}, "LR"},
                          {Handler::Horizontal, false, {5, 0}, {1, 0}, {6, 0}, "L"},
                          {Handler::Right, false, {0, 0}, {1, 1}, {5, 0}, "LR"},
                          {Handler::Right, false, {6, 0}, {0.04f, 1}, {6, 5}, "UD"},
                          {Handler::Right, false, {6, 5}, {-1, 0.2f}, {6, 5}, "UD"},
                          {Handler::All, false, {0, 0}, {-1, 3}, {-0.3f, 9.3f}, "RD"}}) {
        handler->eQuestOpen = c.open;
        handler->isFirst = c.isFirst;
        handler->isRightUp = c.open == Handler::Right;
        handler->isLeftUp = c.open == Handler::All;
        camera->setPosition(vec3(c.from, -10));
        pan(c.screens);
        EXPECT_LT(glm::distance(camera->position(), vec3(c.to, -10)), 1e-4f) << c.to.x << " " << c.to.y;
        EXPECT_EQ(arrows(), c.arrows) << c.to.x << " " << c.to.y;
    }
}

TEST_F(MapCamera, ALayerFollowsLessFarAndOnlyMovingCountsAsADrag) {
    handler->eQuestOpen = ZT_CameraHandler::Horizontal;
    const Ref<Object> layer = Object::make("Layer");
    layer->add<ZT_BackgroundHandler>();
    InputFeed::press({600, 500});
    // Holding still for half a second must not turn a press into a drag.
    for (int i = 0; i < 5; ++i) Frame::step(0.1);
    EXPECT_FALSE(handler->isDrag);
    for (float x : {500.f, 400.f, 280.f}) InputFeed::move({x, 700}), Frame::step(0.1);
    EXPECT_TRUE(handler->isDrag);
    // From 600 to 280 the finger moves 320 pixels, half the width of the screen, which makes 2.5
    // units. Its way from 500 to 700 upward is ignored, because only the horizontal direction is
    // open. The layer goes 1 unit, two fifths of that.
    EXPECT_NEAR(camera->position().x, 2.5f, 1e-4f);
    EXPECT_LT(glm::distance(layer->position(), vec3(1, 0, 0)), 1e-4f);
    InputFeed::release({280, 700}), Frame::step(0.1);
    EXPECT_FALSE(handler->isDrag);
}

TEST_F(MapCamera, APinchZoomsFromItsSecondFrameWithinBounds) {
    InputFeed::press({300, 500}, 1), InputFeed::press({400, 500}, 2);
    // The fingers start 100 pixels apart, and the first frame only records that distance. Five
    // pixels more take 0.5 off the size; the wide and the narrow spread after that stop at 4 and
    // 6.
    for (auto [x, size] : {std::pair{400.f, 5.f}, {405, 4.5f}, {500, 4}, {310, 6}}) {
        InputFeed::move({x, 500}, 2);
        Frame::step(0.03), Frame::step(0.03);
        EXPECT_NEAR(camera->get<Camera>()->size, size, 1e-4f) << x;
    }
    // The feed is shared by all tests, so the two fingers are lifted before the next one starts.
    InputFeed::cancel(), Frame::step(0.03);
}
