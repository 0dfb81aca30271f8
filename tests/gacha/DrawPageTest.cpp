/*
 * Runs the page of a draw inside a real home scene and checks what it shows and stores for given
 * replies, balances and times. SetUp builds the scene, halts its own Home and hangs a host that
 * does nothing under the same canvas; open then puts a fresh page on that host. A test that needs
 * a certain reply forges it before the step that sends the request, then lets the page settle
 * before it looks. Rules that need no page, such as prices and spans of time, are checked by
 * calling the static functions directly.
 */
#include "../avatar/Wardrobe.h"
#include "core/AudioMng.h"
#include "core/ZT_Loading.h"
#include "data/records/Cards.h"
#include "engine/base/Preferences.h"
#include "engine/ui/Image.h"
#include "gacha/detail/GachaDetail.h"
#include "gacha/detail/GachaQuestion.h"
#include "gacha/menu/GachaReport.h"
#include "home/Home.h"

/// The scene itself is on its way to my page until it has loaded, and a page that is being left does nothing.
class DrawPageHost : public Home {
    // The page looks for a Home above it, so the host has to be one, but with wake and update
    // empty it starts nothing by itself.
    COMPONENT(DrawPageHost)
public:
    void wake() override {}
    void update() override {}
};
REGISTER(DrawPageHost)

namespace {
/// The page of a draw in a home scene that stands still. Every text is its own id.
class DrawPage : public Wardrobe {
protected:
    void SetUp() override {
        Wardrobe::SetUp();
        AudioMng::init();
        ZT_Loading::init();
        // The cameras are made before the scene, which is instantiated without them.
        for (const char* name : {"Back_Camera", "UI_Camera"}) Object::make(name);
        Resources::load<Template>("Scenes/Home")->instantiate();
        Object::find("UI_Canvas")->setSizeDelta({640, 1136});
        const Ref<Home> home = Object::findActive<Home>();
        // Disabling Home does not end what it has already begun, so its routines are stopped and
        // its open requests cancelled too. Otherwise they could change the scene in the middle of
        // a test.
        home->setEnabled(false);
        Routine::stopAll(home.get());
        ZT_ApiMng::cancelConnect_all();
        host = Object::make("Host", home->goCanvasUI);
        host->add<DrawPageHost>()->goCanvasUI = home->goCanvasUI;
        for (const char* name : {"uiparts", "uiparts02", "gacha", "gacha_banner", "gacha_animation"}) hold(name);

        const auto texts = make<ListOf<M_TEXT>>();
        for (auto& row : game->tables().all<M_TEXT>()) {
            M_TEXT& text = *texts->emplace_back(make<M_TEXT>());
            text.TEXT_ID = row->TEXT_ID;
            // The placeholders stay in the text, so a test sees the values filled in: a message
            // with {0} under the id YellPoint reads "YellPoint(50)". One without placeholders ends
            // in a space, which parts it from what is appended, as in "GachaTicketTitle 4".
            text.MESSAGE = row->TEXT_ID + (row->MESSAGE.find("{1}") != Text::npos ? "({0},{1})" : row->MESSAGE.find("{0}") != Text::npos ? "({0})" : " ");
        }
        ZT_CommonText::setTextDic(texts);
    }

    static ZT_GameMaster& master() { return ZT_GameMaster::getInstance(); }
    void open(int gachaId, int specialType = 0) {
        // The old page goes first, so that a search by path does not find its parts. The ids are
        // set before the new page is made because it is drawn from them.
        if (page) page->object().destroy();
        master().gachaId = gachaId, master().specialType = specialType;
        page = instantiate("Graphics/Home/Prefab/GachaDetail", host)->get<GachaDetail>();
        page->drawParts();
        // A failed ASSERT leaves only this helper, and the calling test goes on.
        ASSERT_TRUE(until([&] { return page->isDraw(); }));
    }
    void settle() {
        ASSERT_TRUE(until([] { return !ZT_ApiMng::isConnect(); }));
        // The end of the request is not the end of the page's work: windows and animations that
        // follow the reply get this time to finish.
        wait(0.6);
    }
    // Hands the object straight to the page's handler, so the path may also name something without
    // a Button, such as the body of a window.
    void press(std::string_view path) { page->_onClick(Object::find(path).get()); }
    /// Draws eleven cards, and the server says this.
    void drawWithReply(const Text& keys) {
        press("RareButton/10TimeRareGachaButton");
        settle();
        // The reply is forged after the question has settled and cleared once the draw is over, so
        // that it is in place for the draw alone.
        forge(keys);
        Object::find("RareGachaElevenTimes")->get<Button>()->click();
        settle();
        forgedReply.clear();
    }
    // The keys are appended inside the outer object, so they must be empty or begin with a comma.
    void forge(const Text& keys) { forgedReply = R"({"RESULT":{"CODE":200})" + keys + "}"; }
    static Text textOf(std::string_view path) { return Object::find(path)->getFirstBelow<Label>(true)->text(); }
    static int storedCards() { return int(ZT_LocalData::countRows(recordClass<L_CARD>())); }

    Ref<Object> host;
    Ref<GachaDetail> page;
};

TEST_F(DrawPage, AReplyWithoutTablesAddsNothingAndShowsNothingOld) {
    open(110);
    data.listL_Card = ZT_Master::convartClass_fromDics<L_CARD>(json(R"([{"ID":1},{"ID":2}])"));
    ZT_LocalData::saveData(data.listL_Card);
    // Gives every table of the reply the same value, to try null, an empty list and an empty
    // object on all of them at once.
    const auto all = [](const Text& value) {
        Text keys;
        for (const char* key : {"U_STATUS", "L_CARD", "L_CARD2", "ID_LIST", "L_SPECIAL_GACHA", "L_BONUS_REWARD", "U_EVENT_POINT", "L_ITEM_LIST",
                                "L_MUSIC_VOLTAGE_REWARD", "L_GACHA_LIST", "MUSIC_VOLTAGE_ID_LIST"})
            keys += Text(",\"") + key + "\":" + value;
        return keys;
    };
    for (const Text& keys : std::vector<Text>{"", all("null") + R"(,"ERR_CODE":null,"SPECIAL_GACHA_RESULT_MESSAGE":null)", all("[]"), all("{}")}) {
        SCOPED_TRACE(keys);
        // Leaves old results behind before each draw: the two stored cards as if just drawn, and
        // one bonus reward. A page that kept them would show them again instead of the error.
        master().lCard2 = ZT_LocalData::loadData<L_CARD>();
        data.listL_BonusReward->push_back(make<L_BONUS_REWARD>());
        drawWithReply(keys);
        ASSERT_TRUE(isShown("Gacha_SystemErr"));
        EXPECT_EQ(storedCards(), 2);
        EXPECT_TRUE(data.listL_BonusReward->empty());
        ZT_WindowMng::closeWindow(0);
        settle();
    }
}

TEST_F(DrawPage, PaidCardsAreShownAlsoWithoutTheirBundleAndDespiteACode) {
    open(110);
    // The path leads to no bundle, and the same card stands in both tables. It must still be
    // shown, and be stored as one row.
    const Text cards = R"({"0":{"ID":90000,"CARD_ID":101,"RARE":3,"ASSET_PATH":"nowhere"}})";
    drawWithReply(R"(,"ERR_CODE":500,"L_CARD":)" + cards + R"(,"L_CARD2":)" + cards);
    EXPECT_TRUE(until([&] { return isShown("CardThumbnail0"); }));
    EXPECT_EQ(storedCards(), 1);
}

TEST_F(DrawPage, TheQuestionTellsWhatIsPaidAndOffersWhatCanBeDone) {
    using enum GachaDetail::DialogType;
    struct Case {
        GachaDetail::DialogType type;
        const char *gacha, *status, *words, *buttons;
        int times = 0, tickets = 0;
    };
    open(110);
    // A single draw costs 50. With 399 points seven draws are offered, 7 * 50 = 350. Free coins
    // are spent first: 30 free and 100 paid leave 80 paid and 0 free. With PURCHASE_TYPE 1 the
    // paid ones alone are charged, so 70 free and 100 paid leave 50 paid and 70 free.
    for (const Case& it : {
             Case{NormalGachaEnough, "{}", R"({"YELL_POINT":99})", "YellPoint(50)", "Cancel NormalGachaTimesARow", 1},
             {NormalGachaEnough, "{}", R"({"YELL_POINT":1250})", "YellPoint(1250)", "Cancel NormalGachaSingle NormalGachaTimesARow", 10},
             {TenTimeYellGachaEnough, "{}", R"({"YELL_POINT":399})", "YellPoint(350)", "Cancel NormalGachaTimesARow", 7},
             {TenTimeYellGachaPointShort, "{}", "{}", "YellPoint(500)", "Cancel"},
             {NormalGachaPointShort, "{}", "{}", "YellPoint(50)", "Cancel"},
             {RareGachaEnough, "{}", R"({"FREE_STONE":30,"PURCHASE_STONE":100})", "AfterText(80)\nGachaNozaCoinPurchaseText(80,0)", "Cancel RareGachaSingle", 1},
             {RareGachaEnough, "{}", R"({"FREE_STONE":70,"PURCHASE_STONE":100})", "AfterText(120)\nGachaNozaCoinPurchaseText(100,20)", "Cancel RareGachaSingle", 1},
             {RareGachaEnough, R"({"PURCHASE_TYPE":1})", R"({"FREE_STONE":70,"PURCHASE_STONE":100})", "PurchaseText(50,70)", "Cancel RareGachaSingle", 1, 4},
             {RareGachaCoinShort, "{}", "{}", "GachaTicketTitle 4", "Cancel RareGachaSingle", 1, 4},
             {RareGachaCoinShort, R"({"TICKET_ITEM_ID":702})", "{}", "EnoughTicket", "Cancel", 0, 4},
             {RareGachaCoinShort, "{}", "{}", "EnoughNozCoin", "Cancel wannaBuySomeStones"},
             {VoltageGachaEnough, "{}", "{}", "：120", "Cancel VoltageGachaSingle", 1},
             {TenTimeVoltageGachaEnough, "{}", "{}", "：120", "Cancel VoltageGachaTimesARow"},
             {VoltageGachaCoinShort, "{}", "{}", "：300", "Cancel"},
             {ShowProbability, "{}", "{}", "Gacha_Probability", "Cancel"},
             {YourCardsLimitIsOver, "{}", "{}", "MessageOver", "ExpandCardBox CardSell CardStrengthen"}}) {
        SCOPED_TRACE(int(it.type));
        const auto gacha = ZT_Master::convartClass_fromDic<L_GACHA_LIST>(json(it.gacha));
        // A negative value in these columns becomes 0, while one that the case gives, such as
        // ticket 702, is kept.
        for (int32_t* column : {&gacha->TICKET_ITEM_ID, &gacha->PURCHASE_TYPE, &gacha->RANK_MAX_TYPE, &gacha->USE_EVENT_POINT_ID})
            *column = std::max(*column, 0);
        gacha->SINGLE_PAY_VALUE = 50, gacha->N_TIMES_PAY_VALUE = 500;
        const auto status = ZT_Master::convartClass_fromDic<U_STATUS>(json(it.status));
        master().nGachaTicketCount = it.tickets, master().nNowVoltagePoint = 120;
        // The rule is asked first without a window, then the window built from the same data is
        // read.
        EXPECT_EQ(GachaQuestion::about(it.type, {*gacha, *status, {}}).times.value_or(0), it.times);

        page->ShowGachaDetailWindow(it.type, gacha, status, {});
        settle();
        EXPECT_NE(textOf("Win_Gacha/Body").find(it.words), Text::npos) << textOf("Win_Gacha/Body");
        std::vector<Text> buttons;
        for (auto& button : Object::find("Win_Gacha")->getBelow<Button>(false)) buttons.push_back(button->object().name());
        EXPECT_EQ(join(buttons, " "), it.buttons);
        // A tap on the body closes the window. It must be gone before the next case, whose texts
        // and buttons would otherwise be looked up in the old one.
        press("Win_Gacha/Body");
        settle();
        ASSERT_FALSE(ZT_WindowMng::isDrawWindow());
    }
}

TEST_F(DrawPage, OnlyPaidCoinsCountForADrawThatTakesNoOthers) {
    const auto gacha = ZT_Master::convartClass_fromDic<L_GACHA_LIST>(json(R"({"GACHA_TYPE":1,"SINGLE_PAY_VALUE":30,"PURCHASE_TYPE":1})"));
    // The price is 30. The 100 free coins do not help, so 29 paid ones fall short and 30 are just
    // enough.
    for (auto [paid, isEnough] : {std::pair{29, false}, {30, true}}) {
        const auto status = ZT_Master::convartClass_fromDic<U_STATUS>(json(format(R"({"FREE_STONE":100,"PURCHASE_STONE":{0}})", paid)));
        EXPECT_EQ(GachaQuestion::isItEnoughForGacha({*gacha, *status, {}}, "01TimeRareGachaButton"), isEnough) << paid;
    }
}

TEST_F(DrawPage, ASheetIsNumberedAndStampedByItsMode) {
    struct Case {
        int count, mode;
        Text digits;
        bool isStamped;
    };
    // With three sheets at most, count 5 stays 5 in mode 1 but becomes 4 with a stamp in mode 2,
    // where count 2 stays as it is. In mode 3 a count of 5 shows no digit and 12 shows both.
    for (const Case& it : {Case{5, 1, "5", false}, {5, 2, "4", true}, {2, 2, "2", false}, {5, 3, "", true}, {12, 3, "12", true}}) {
        SCOPED_TRACE(format("{0} in mode {1}", it.count, it.mode));
        // Forged before the page is opened, because the page asks for its list while opening. Some
        // numbers are sent as text, which has to be read just the same.
        forge(R"(,"L_GACHA_LIST":{"0":{"GACHA_ID":190,"GACHA_TYPE":1,"SPECIAL_GACHA_ID":"7"}},"SPECIAL_GACHA_ID":"7","GACHA_TIMES_TYPE":"1",
                 "L_SPECIAL_GACHA":{"0":{"GET_STATUS":0,"REWARD_ICON_PATH":"gacha","REWARD_ICON_NAME":"any"}},"ROULETTE_SHEET_MAX":"3")" +
              format(R"(,"COUNT":{0},"ROULETTE_FLAG":"{1}")", it.count, it.mode));
        open(190, 1);
        settle();
        Text digits;
        // The number is made of pictures, so each place is compared with the ten digit sprites.
        // Num1 is the left digit, and a hidden place adds nothing.
        for (const char* path : {"SheetText/Num1", "SheetText/Num0"})
            for (int digit = 0; digit < 10 && isShown(path); ++digit)
                if (Object::find(path)->get<Image>()->sprite() == AssetBundleMng::load<Sprite>("gacha", format("sheetNo_{0}.png", digit)))
                    digits += toText(digit);
        EXPECT_EQ(digits, it.digits);
        EXPECT_EQ(isShown("specialGachaItem/Stamp"), it.isStamped);
        EXPECT_EQ(isShown("SpecialGachaSheet/SheetDetailButton"), it.mode != 3);
    }
}

TEST_F(DrawPage, AGroupOfStepsOffersItsLast) {
    // Both entries belong to group 7 and differ in LIMIT_TYPE, so the button that appears tells
    // which was chosen. The one for ten draws belongs to 902, the later in VIEW_ORDER.
    forge(R"(,"L_GACHA_LIST":{"0":{"GACHA_ID":901,"GACHA_TYPE":3,"STEP_UP_FLAG":1,"GROUP_ID":7,"LIMIT_TYPE":1,"VIEW_ORDER":1},
                              "1":{"GACHA_ID":902,"GACHA_TYPE":3,"STEP_UP_FLAG":1,"GROUP_ID":7,"LIMIT_TYPE":2,"VIEW_ORDER":2}})");
    open(190);
    settle();
    EXPECT_FALSE(isShown("StepButton/01TimeRareGachaButton"));
    EXPECT_TRUE(isShown("StepButton/10TimeRareGachaButton"));
}

TEST_F(DrawPage, AWindowThatIsOpenedAgainListsEverySheetOnce) {
    open(190, 1);
    settle();
    press("SheetButton/SheetDetailButton");
    ASSERT_TRUE(until([&] { return isShown("SpecialGachaSheet1"); }));
    ZT_WindowMng::removeAll();
    // The old window must have vanished first, or the next wait would be satisfied by its sheet.
    ASSERT_TRUE(until([&] { return !isShown("SpecialGachaSheet1"); }));
    press("SheetButton/SheetDetailButton");
    ASSERT_TRUE(until([&] { return isShown("SpecialGachaSheet1"); }));
    settle();
    const Ref<Object> content = Object::find("Win_GachaSheet/Scroll View/Content");
    const int sheets = *readInt(ZT_Config::getInstance().ROULETTE_SHEET_MAX);
    // One child for each sheet and one for the closing text. Sheets left from the first opening
    // would raise the count.
    ASSERT_EQ(content->childCount(), sheets + 1);
    EXPECT_EQ(content->child(0)->name(), "SpecialGachaSheet1");
    EXPECT_EQ(content->child(sheets)->name(), "GachaSheetRoopText");
}

TEST_F(DrawPage, TheGaugeShowsASecondFillingAndLeavesNoVeil) {
    // The gauge holds 300. From 250 it fills up with the first 50 points, starts again and ends at
    // 380 - 300 = 80.
    master().nBeforeVoltagePoint = 250, master().nAfterVoltagePoint = 380;
    master().nIsVoltageCount = 1, master().nIsVoltageOverCount = 2;
    // The same three rewards go into both lists.
    for (int i = 0; i < 3; ++i) master().listMusicVoltageReward->push_back(data.listL_MusicVoltageReward->emplace_back(make<L_MUSIC_VOLTAGE_REWARD>()));
    open(110);
    wait(1);
    // The waits follow the animation step by step, so each look falls within the step it names. A
    // change to those durations has to be made here too.
    for (auto [shown, lasts] : {std::pair{"Bar_Increase", 3.0}, {"ItemGet", 3.5}, {"Bar_Increase", 3.0}, {"ItemGet", 3.5}}) {
        EXPECT_TRUE(isShown(shown) && isShown("WindowFilter")) << shown;
        wait(lasts);
    }
    EXPECT_TRUE(isShown("RewardDialog_L"));
    EXPECT_EQ(textOf("VoltagePoint/Text"), "80/300");
    EXPECT_FALSE(isShown("WindowFilter"));

    master().nAfterVoltagePoint = 20;
    open(110);
    // The page is destroyed while the gauge is still to move. The veil must go with it, or it
    // would go on covering the scene.
    page->object().destroy();
    step();
    EXPECT_FALSE(isShown("WindowFilter") || isShown("Bar_Increase"));
}

TEST_F(DrawPage, SpansOfTimeAreToldInTheirLargestUnit) {
    ZT_Clock::setClock(DateTime(2020, 5, 10, 12, 0, 0));
    // The clock stands at noon on May 10. 3 days and 5 hours become 3 days, and half a minute or a
    // moment to come becomes 0 minutes. At 60 days and an hour, or for a text that is no date,
    // nothing is told.
    for (auto [moment, words] : {std::pair{"2020-05-07 07:00:00", "3日前"}, {"2020-05-10 06:48:00", "5時間前"}, {"2020-05-10 11:59:30", "0分前"},
                                 {"2020-05-11 00:00:00", "0分前"}, {"2020-03-11 11:00:00", ""}, {"soon", ""}})
        EXPECT_EQ(GachaReport::CalcDate(moment), words) << moment;
    // An end 59 days and 23 hours away still counts as 59 days, while one 60 days and an hour away
    // is not shown.
    for (auto [end, words] : {std::pair{"2020-07-09 11:00:00", "期間: 07/09 11:00まで(LeftDay(59))"}, {"2020-07-09 13:00:00", ""},
                              {"2020-05-10 17:30:00", "期間: 05/10 17:30まで(LeftHour(5))"}, {"", ""}})
        EXPECT_EQ(GachaDetail::setGachaTime(end), words) << end;
    // Recovery takes 900 seconds: after 100 there are 800 left, which is 13:20. At 900, or with a
    // negative time, there is no value.
    for (auto [elapsed, left] : {std::pair{0, "15:00"}, {100, "13:20"}, {899, "00:01"}, {900, "over"}, {-1, "over"}})
        EXPECT_EQ(GachaDetail::CalculateRecoveryTime(elapsed).value_or("over"), left) << elapsed;
}
}  // namespace
