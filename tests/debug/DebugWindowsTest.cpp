/*
 * Opens the windows made for debugging, with parameters as a caller would pass them, and checks
 * the controls inside. The windows are built over the following frames, hence a wait before each
 * look. The last test needs no window and runs on the plain Tables fixture, where it hands replies
 * to a request directly.
 */
#include "data/records/Quests.h"
#include "debug/ingame/DebugRequests.h"
#include "debug/match/ZT_WinPvpGroupEdit.h"
#include "engine/ui/Image.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/InputField.h"
#include "engine/ui/controls/Toggle.h"
#include "tests/ui/Client.h"

using DebugWindows = Client;

TEST_F(DebugWindows, ListKeepsRowsOnThatMayNotGoBack) {
    // Row 0 is on and, because of NotGoBackToNo, can no longer be touched. Row 1 is off and may
    // still be switched on.
    const WinParams params{{"DebugMess_count", "2"}, {"DebugMode_0", "1"}, {"DebugMode_1", "0"}, {"NotGoBackToNo", "1"}};
    const Ref<Object> window = ZT_WindowMng::getWindow(ZT_WindowMng::addLoadPrefab(ZT_WindowMng::CHANGE, "Win_QuestDebug", "Graphics/Battle/Prefab/", params));
    wait();
    const auto rows = window->getBelow<Toggle>();
    ASSERT_EQ(rows.size(), 2);
    EXPECT_TRUE(rows[0]->isOn() && !rows[0]->interactable());
    EXPECT_TRUE(!rows[1]->isOn() && rows[1]->interactable());
}

TEST_F(DebugWindows, GroupEditTakesOnlyNumbersThatFit) {
    // Count makes three slots, but only slot 0 gets values here. The others must have entries too.
    const WinParams params{{"Title", "4"}, {"Count", "3"}, {"DeckOrder_0", "4"}, {"Cost_0", "15"}};
    const Ref<Object> window = ZT_WindowMng::getWindow(ZT_WindowMng::addLoadPrefab(ZT_WindowMng::CHANGE, "Win_PvpGroupEdit", "Graphics/PvP/Prefab/", params));
    wait();
    const Dict<Text, int>& values = window->get<ZT_WinPvpGroupEdit>()->dicGroupParam;
    EXPECT_EQ(values.get("GroupId"), 4);
    EXPECT_TRUE(values.has("Hp_2"));  // a slot without a card
    const Ref<InputField> field = window->child("0/Cost/InputField")->get<InputField>();
    // The inputs follow each other in one field. "x" has no digit, so 15 stays stored, while
    // "12a3" loses its letter and becomes 123. 2147483648 is one more than an int holds, so the
    // field goes back to 123, and an empty field stays empty without changing the number.
    for (auto [typed, shown, stored] : {std::tuple{"x", "x", 15}, {"12a3", "123", 123}, {"2147483648", "123", 123}, {"", "", 123}}) {
        field->edit();
        field->setText(typed);
        field->endEdit();
        EXPECT_EQ(field->text(), shown);
        EXPECT_EQ(values.get("Cost_0"), stored) << typed;
    }
}

TEST_F(DebugWindows, TimeMachineFitsAPictureAndHidesAnEmptyOne) {
    const Ref<Object> window =
        ZT_WindowMng::getWindow(ZT_WindowMng::addLoadPrefab(ZT_WindowMng::CHANGE, "Win_DebugTimeMachine", ZT_WindowMng::COMMON_PREFAB_PATH, {}));
    const Ref<Object> picture = Object::make("Image", window);
    picture->add<Image>()->setSprite(GX_Sprite::getSprite(ZT_Def::TEX_NAME_SYS, "Plate_White.png"));
    // A width of 1036 is halved to 518, and the height shrinks by the same factor.
    picture->setSize({1036, 100});
    // The picture joined the window after it was opened, so the parameters are set once more to
    // have it fitted.
    window->get<ZT_WinBase>()->setParam({});
    EXPECT_TRUE(picture->active() && picture->scale().x == 0.5f && picture->scale().y == 0.5f);
    picture->get<Image>()->setSprite({});
    window->get<ZT_WinBase>()->setParam({});
    EXPECT_FALSE(picture->active());
}

TEST_F(DebugWindows, TestWindowMakesWayOnceAndThenCloses) {
    ZT_WindowMng::addLoadPrefab(ZT_WindowMng::CHANGE, "Win_Test", ZT_WindowMng::COMMON_PREFAB_PATH, {});
    // The click in window 1 brings up window 2, but the click there opens no third one. The id is
    // asserted before the click, since there would be no window to click otherwise.
    for (const int id : {1, 2}) {
        wait();
        ASSERT_EQ(ZT_WindowMng::getCurrentWindowId(), id);
        ZT_WindowMng::getWindow(id)->getFirstBelow<Button>()->click();
    }
    wait(2);
    EXPECT_FALSE(ZT_WindowMng::isDrawWindow());
}

using DebugReplies = Tables;

TEST_F(DebugReplies, ProgressIsStoredUnlessItIsEmpty) {
    const auto request = make<DebugUserQuestAPI>(2, 1, 3, nullptr);
    // The first reply stores one quest and two details. The others hold empty objects, empty lists
    // or nothing, and must not wipe those rows.
    for (const char* reply : {R"({"U_QUEST":{"AREA_ID":2,"STAGE_ID":1,"QUEST_ID":3},"U_QUEST_DETAIL":{"0":{"AREA_ID":1},"1":{"AREA_ID":2}}})",
                              R"({"U_QUEST":{},"U_QUEST_DETAIL":{}})", R"({"U_QUEST":[],"U_QUEST_DETAIL":[]})", "{}"}) {
        request->onReply(json(reply));
        EXPECT_EQ(ZT_LocalData::loadFirst<U_QUEST>()->QUEST_ID, 3) << reply;
        EXPECT_EQ(ZT_LocalData::loadData<U_QUEST_DETAIL>()->size(), 2u) << reply;
    }
}
