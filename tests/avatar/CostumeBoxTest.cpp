/*
 * Puts hand-made costume rows into the lists for looking, trying on, recycling and enhancing, and
 * compares what the screens then show. A test fills the user's item list with own(), open() saves
 * it and builds a fresh list, and settle() lets frames run until the requests have ended. Taps go
 * through the buttons of the screens, while reply() decides what the server is going to answer.
 * Results are read back as short strings, such as the ids in their order or a sign per cell, so
 * that one comparison covers both choice and order.
 */
#include "Wardrobe.h"
#include "avatar/box/AvatarList.h"
#include "avatar/box/AvatarRankupDetail.h"
#include "avatar/list/AvatarBoxSortMenu.h"
#include "avatar/list/CostumeScreens.h"
#include "core/AudioMng.h"
#include "core/ZT_Loading.h"
#include "engine/base/Preferences.h"
#include "engine/ui/controls/ScrollView.h"
#include "home/Home.h"

namespace {
using CostumeListType = ZT_AvatarList::AvatarListType;

/// The home scene, which stands still, and a box that the test fills. Every text is its own id.
class CostumeBox : public Wardrobe {
protected:
    void SetUp() override {
        Wardrobe::SetUp();
        AudioMng::init();
        ZT_Loading::init();
        hold("uiparts"), hold("material");
        auto texts = make<ListOf<M_TEXT>>();
        for (auto& row : game->tables().all<M_TEXT>())
            texts->push_back(make<M_TEXT>()), texts->back()->TEXT_ID = texts->back()->MESSAGE = row->TEXT_ID;
        ZT_CommonText::setTextDic(texts);
        for (const char* name : {"Back_Camera", "UI_Camera"}) Object::make(name);
        Resources::load<Template>("Scenes/Home")->instantiate();
        Object::find("UI_Canvas")->setSizeDelta({640, 1136});
        const Ref<Home> home = Object::findActive<Home>();
        // Home is switched off, its routines stopped and its requests cancelled, so that settle()
        // waits for the costume screens and not for Home.
        home->setEnabled(false);
        Routine::stopAll(home.get());
        ZT_ApiMng::cancelConnect_all();
        data.listL_UserAvatarItem = make<ListOf<L_USER_AVATAR_ITEM>>();
    }

    /// A further spare head of Noza's; the ids count from 1.
    L_USER_AVATAR_ITEM& own(int avatarItemId = 211) {
        // The list holds references to its rows, so the returned row stays valid when later calls
        // make the list grow.
        L_USER_AVATAR_ITEM& item = *data.listL_UserAvatarItem->emplace_back(make<L_USER_AVATAR_ITEM>());
        item.ID = int(data.listL_UserAvatarItem->size()), item.USER_ID = userId, item.AVATAR_ITEM_ID = avatarItemId;
        item.TARGET_SET_ID = item.AVATAR_ITEM_TYPE = item.STATUS = item.RANK = item.ENABLE = 1;
        item.MAX_RANK = 5, item.ITEM_COST = 2, item.FAVORITE = 0;
        return item;
    }
    void open(CostumeListType type) {
        // The rows are needed in the saved table as well as in memory: the detail of a tapped
        // costume depends on the saved row, as the test that empties the table shows.
        ZT_LocalData::saveData(data.listL_UserAvatarItem);
        // The former list has to go first, because its cells bear the same names as the new ones
        // and the helpers look cells up by name.
        if (list) list->object().destroy();
        list = AvatarList::open(type);
        settle();
    }
    void settle() {
        play();
        // An error ends the waiting too, so that the next check reports its text instead of a
        // timeout. A failed ASSERT in a helper leaves just the helper; the test goes on.
        ASSERT_TRUE(until([] { return isErrorShown() || (!ZT_ApiMng::isConnect() && !ZT_ApiAssetMng::isConnect()); }));
        ASSERT_EQ(errorText(), "");
        wait(0.6);
    }
    // The members follow a comma, so they must not be empty, and they come without the outer
    // braces.
    void reply(const Text& members) { forgedReply = R"({"RESULT":{"CODE":200},)" + members + "}"; }
    void press(const Text& path) {
        const Ref<Object> button = Object::find(path);
        ASSERT_TRUE(button) << path;
        button->get<Button>()->click();
        step();
    }
    void tapCell(int number) { press("AvatarSprite" + toText(number)); }
    // An object that isn't found gives "-", so a row that must be absent can take part in a
    // compared string.
    static Text textOf(const Text& path) { return Object::find(path) ? Object::find(path)->getFirstBelow<Label>()->text() : Text("-"); }
    // The ids stand without a separator, which is clear as long as they have one digit, as in the
    // tests that use this.
    std::string shownIds() const {
        std::string ids;
        for (auto& item : list->ShowAvatarList) ids += toText(item->Id);
        return ids;
    }
    /// A sign for each of the first cells: its number in the selection, "x" grey, or "-".
    static std::string cells(int count) {
        std::string signs;
        for (int number = 0; number < count; ++number) {
            // A chosen cell gives its number even if it is grey as well. The cells are used
            // unchecked, so count must not exceed those that exist.
            const Ref<Object> cell = Object::find("AvatarSprite" + toText(number)), checked = cell->child("Checked/Text");
            signs += checked ? checked->get<Label>()->text() : cell->get<ZT_AvatarIcon>()->isGrayout() ? "x" : "-";
        }
        return signs;
    }

    Ref<ZT_AvatarList> list;
};

/// Stands for the page on which costumes are tried on.
class FittingPage : public Component, public CostumeListPage {
    COMPONENT(FittingPage)
public:
    // The calls in the order in which they came; "first stored" thus also proves which came first.
    std::string heard;
    int characterInView() const override { return 1; }
    void SetCostumeBoxSort() override { heard += "first "; }
    void turnItemDisplay(const Ref<Object>& cell, bool isEnabled) override { cell->get<Button>()->setInteractable(isEnabled); }
    void SetLockData(int, bool) override {}
    // "stored" needs the preference to be written already, so it shows that the record is saved
    // before the page is told to close the menu.
    void SetSortMenuClose(bool isSort) override { heard += isSort && Preferences::getText("avatarChangeSort") != "" ? "stored" : "closed"; }
};
REGISTER(FittingPage)
}  // namespace

// The rows differ from what own() gives as follows: row 1 costs 9, row 2 has type 2, row 3 has set
// 2, row 4 has type 4 and rank 3, and row 5 is a favourite.
TEST_F(CostumeBox, FiltersAndOrdersAsTheRecordSays) {
    own(213).ITEM_COST = 9;
    own(212).AVATAR_ITEM_TYPE = 2;
    own(211).TARGET_SET_ID = 2;
    L_USER_AVATAR_ITEM& wand = own(9401);
    wand.AVATAR_ITEM_TYPE = 4, wand.RANK = 3;
    own(210).FAVORITE = 1;
    own().AVATAR_ITEM_TYPE = 7;  // no filter lets these two through
    own().TARGET_SET_ID = 77;
    // A text that can't be read as a record leaves the defaults, which put the highest id first.
    Preferences::setText("avatarBoxSort", "no record");
    open(CostumeListType::AvatarBox);
    EXPECT_EQ(shownIds(), "54321");

    // Column 1 sorts by cost: upwards, rows 5, 3, 2 and 4 tie at 2 and follow their item ids 210,
    // 211, 212 and 9401, then comes row 1 with 9. Column 2 sorts by rank: row 4 leads with 3 and
    // the ties run down from item 213 to 210. Column 3 puts the favourite, row 5, in front. The
    // item switches {0, 1, 1} let types 2 and 4 through, hence "42".
    const std::pair<void (*)(AvatarBoxSort&), const char*> cases[] = {
        {[](auto& sort) { sort.SortSetting = 0; }, "12345"},
        {[](auto& sort) { sort.SortColumn = 1, sort.SortSetting = 0; }, "53241"},
        {[](auto& sort) { sort.SortColumn = 2; }, "41235"},
        {[](auto& sort) { sort.SortColumn = 3; }, "54123"},
        {[](auto& sort) { sort.SortColumn = 4; }, "12345"},
        {[](auto& sort) { sort.SortCharacter = {0, 1}; }, "3"},
        {[](auto& sort) { sort.SortItme = {0, 1, 1}; }, "42"},
        {[](auto& sort) { sort.SortItme = {}; }, ""},
    };
    for (auto [change, expected] : cases) {
        // A fresh record per case keeps the changes from adding up and leaves the untouched fields
        // at their defaults.
        change(*(list->costumeBoxSort = make<AvatarBoxSort>()));
        list->setupSort();
        EXPECT_EQ(shownIds(), expected);
        // For an empty text, *expected is the closing zero, so the dialog must show exactly when
        // no row is left.
        EXPECT_EQ(isShown("NoAvatarDialog"), !*expected);
    }
}

TEST_F(CostumeBox, ThePageForTryingOnKeepsItsRecordAndHearsOfOK) {
    own().AVATAR_ITEM_TYPE = 3, own().AVATAR_ITEM_TYPE = 4;
    L_USER_AVATAR_ITEM& others = own();
    others.AVATAR_ITEM_TYPE = 4, others.TARGET_SET_ID = 2;
    // open() would settle at once, but the page and its record must be on the list's object before
    // the first frames run.
    list = AvatarList::open(CostumeListType::AvatarChange);
    FittingPage& page = *list->object().add<FittingPage>();
    const Ref<AvatarBoxSort> record = page.costumeBoxSort = make<AvatarBoxSort>();
    // The third switch lets type 4 through, so rows 3 and 2 are listed and row 1 of type 3 is not.
    record->SortType = {0, 0, 1, 0};
    settle();
    EXPECT_EQ(shownIds(), "32");
    // Row 3 has set 2 while character 1 is in view: its cell is listed but can't be pressed.
    EXPECT_FALSE(page.nowSetItemObjs.get(3)->get<Button>()->interactable());

    record->SortCharacter = {1};  // as long as the player has chosen nobody
    press("AvatarChange/NavigationBar/OptionButton");
    step();
    EXPECT_FALSE(isShown("01PartsButtonHair"));
    press("02JuvIcon"), press("02OKButton");
    EXPECT_EQ(page.heard, "first stored");
    EXPECT_EQ(shownIds(), "2");
    EXPECT_TRUE(page.costumeBoxSort == record && !record->isFirst);
    // The single switch has grown to seven, with Juv's turned off by the press. Row 3 of set 2
    // therefore fell out of the list.
    EXPECT_EQ(record->SortCharacter, (std::array{1, 0, 1, 1, 1, 1, 1}));
    EXPECT_EQ(page.nowSetItemObjs.size(), 1u);  // no cell stands for an item that it doesn't show
}

TEST_F(CostumeBox, TheSelectionIsNumberedLimitedAndOutlastsFiltersAndScrolling) {
    // With the highest id first, cell 0 is row 63 with status 2, cell 1 the favourite 62, cell 2
    // row 61 of type 2, and cells 3 onwards are rows 60, 59, 58 and so on.
    for (int i = 0; i < 60; ++i) own();
    own().AVATAR_ITEM_TYPE = 2, own().FAVORITE = 1, own().STATUS = 2;
    open(CostumeListType::AvatarRecycle);
    // The grey cells 0 and 1 ignore the tap. Cells 4, 2 and 3 get 1, 2 and 3; the second tap on 4
    // takes it out, and the others move up to 1 and 2.
    for (int number : {0, 1, 4, 2, 3, 4}) tapCell(number);
    EXPECT_EQ(cells(6), "xx12--");
    list->SelectedAvatarMaxCount = 3;
    // Cell 5 takes the third and last place, so the tap on cell 4 is refused and the unchosen
    // cells turn grey until a place is free again.
    tapCell(5), tapCell(4);
    EXPECT_EQ(cells(7), "xx12x3x");
    for (float position : {0, 1}) list->UiScrollView->setVerticalPosition(position), wait(0.2);
    EXPECT_EQ(cells(7), "xx12x3x");
    tapCell(3);
    EXPECT_EQ(cells(7), "xx1--2-");
    const Ref<Object> chosen = Object::find("AvatarSprite2");
    EXPECT_LT(chosen->child("Checked")->index(), chosen->child("New")->index()) << "the frame cuts the marks";

    // Of the rows, just 61 has type 2, yet row 58 stays listed because it is chosen.
    list->costumeBoxSort->SortItme = {0, 1, 0};
    list->setupSort();
    EXPECT_EQ(cells(2), "12");
    EXPECT_EQ(textOf("AvatarSelect/Value"), "2/20");

    // Row 61, the first chosen, becomes a favourite behind the list's back. The next setupSort()
    // must drop it from the selection, and row 58 moves up to 1.
    data.listL_UserAvatarItem->find(&L_USER_AVATAR_ITEM::ID, list->SelectedUserAvatarList.front()->Id)->FAVORITE = 1;
    list->setupSort();
    EXPECT_EQ(cells(2), "x1");
    EXPECT_EQ(textOf("AvatarSelect/Value"), "1/20");
}

TEST_F(CostumeBox, ACostumeWithoutPictureIsSeenAndOpens) {
    own(4711), own(211), own(311);
    data.dicM_AvatarItem->get("211")->ICON_ASSET_PATH = "nowhere";
    // "material" is the name of a whole bundle and not of a picture in it, unlike "nowhere", which
    // names nothing.
    data.dicM_AvatarItem->get("311")->ICON_ASSET_PATH = "material";
    open(CostumeListType::AvatarBox);
    for (int number = 0; number < 3; ++number) {
        EXPECT_TRUE(isShown(format("AvatarSprite{0}/Back", number))) << number;
        tapCell(number), settle();
        EXPECT_EQ(textOf("DiscriptionScroll/Description"), "CostumeDetaiil_NoSkill");
        press("AvatarDetail/NavigationBar/BackButton");
    }
    // The cells on the screen outlive the saved rows here, so the tap meets an id that can't be
    // found any more.
    ZT_LocalData::saveData(make<ListOf<L_USER_AVATAR_ITEM>>());
    tapCell(0), settle();
    EXPECT_FALSE(isShown("AvatarDetail"));  // of a row that is gone
}

TEST_F(CostumeBox, EnhancementCountsWhatCanBeUsedUp) {
    // Of costume 901 there are a free copy, one of rank 2 and a locked one; of 902 a worn and a
    // locked one. Row 6, the worn 903, has the highest id and so lies in cell 0.
    own(901), own(901).RANK = 2, own(901).FAVORITE = 1, own(902).STATUS = 2, own(902).FAVORITE = 1;
    own(903).STATUS = 2;  // the one that is enhanced
    auto avatars = ZT_LocalData::loadOrEmpty<L_USER_AVATAR>();
    // Row 6 costs 2 and is worn by an avatar one below the limit. A new cost of 3, asked for by
    // type 2, just fits (max - 1 - 2 + 3 = max), while 4 goes one over.
    avatars->front()->HAIR_ID = 6, avatars->front()->AVATAR_COSTS = ZT_User::Status()->AVATAR_COST_MAX - 1;
    ZT_LocalData::saveData(avatars);
    // Type 3 asks for copies of a costume in exactly the given rank. A copy that is worn or locked
    // turns the refusal into a message, with worn going before locked; the costume being enhanced
    // doesn't count as its own material. A count of 0 is met without a copy, and the unknown type
    // 9 is passed over.
    struct Line {
        int type, id, count, rank = 1;
    };
    // What the page asks for, and what a press of its button leads to: a dialog's message, a request, or nothing.
    const std::pair<std::vector<Line>, const char*> cases[] = {
        {{}, "disabled"},
        {{{3, 901, 1}}, "sent"},
        {{{3, 901, 2}}, "CostumeErrCodeRecycleIsLock"},
        {{{3, 902, 1}}, "CostumeErrCodeRecycleIsSetOn"},
        {{{3, 903, 1}}, "disabled"},
        {{{3, 901, 1}, {1, 1, 1}}, "disabled"},     // the locked copy is not the reason
        {{{3, 901, 1}, {3, 901, 1, 3}}, "disabled"},
        {{{3, 901, 1, 2}, {3, 901, 0, 3}, {9, 1, 1}}, "sent"},
        {{{2, 0, 3}}, "sent"},
        {{{2, 0, 4}}, "CostumeErrCodeOverCost"},
    };
    for (int index = 0; auto& [lines, expected] : cases) {
        Text rows = "";
        // A row begins with its comma, and substr(1) below cuts off the first one. No rows at all
        // become null.
        for (int i = 0; auto& line : lines)
            rows += ",\"" + toText(i++) + "\":{" +
                    format(R"("RANK_UP_TYPE":{0},"MATERIAL_ID":{1},"MATERIAL_NUM":{2},"MATERIAL_RANK":{3})", line.type, line.id, line.count, line.rank) + "}";
        reply(R"("ERRCODE":0,"M_AVATAR_ITEM_RANK_UP_MATERIAL_ITEM":)" + (rows.empty() ? Text("null") : Text("{" + rows.substr(1) + "}")));
        open(CostumeListType::AvatarRankup);
        tapCell(0);
        EXPECT_FALSE(Object::find("ButtonExecRankUp")->get<Button>()->interactable()) << "before the server has told";
        settle();
        if (isShown("ButtonExecRankUp")) press("ButtonExecRankUp");
        // The order matters: a running request counts as sent, a detail page still in view means
        // that the press led nowhere, and otherwise a dialog's message is read.
        const Text outcome = ZT_ApiMng::isConnect() ? Text("sent") : isShown("AvatarRankupDetail") ? Text("disabled") : textOf("RankUpError/Message");
        EXPECT_EQ(outcome, expected) << index;
        ++index;
        // The next case needs a clean start, so the request, the dialog and the page are cleared,
        // but not before the outcome has been read.
        ZT_ApiMng::cancelConnect_all();
        ZT_WindowMng::removeAll();
        if (isShown("AvatarRankupDetail")) press("AvatarRankupDetail/NavigationBar/BackButton");
        EXPECT_EQ(list->object().position().x, 0);
    }
}

TEST_F(CostumeBox, RecyclingTellsRefusalsAndListsWhatItBrought) {
    own();
    open(CostumeListType::AvatarRecycle);
    tapCell(0);
    const auto recycle = [&](int code) {
        // The same rich reply goes with each code, so a refusal must be told by ERR_CODE alone and
        // not by a lack of rows.
        reply(R"("INT_LIST":{"0":{"KEY":1},"1":{"KEY":500},"2":{"KEY":20}},"L_BOOK":null,"L_USER_AVATAR_BOOK":null,
                 "L_USER_AVATAR_ITEM":{"0":{"ID":8,"ENABLE":0,"ITEM_NAME":"gone"},"1":{"ID":9,"ENABLE":1,"ITEM_NAME":"hat"}},
                 "L_USER_AVATAR_MATERIAL":{"0":{"ID":5,"MATERIAL_ID":1,"ENABLE":1},"1":{"ID":6,"MATERIAL_ID":2,"MATERIAL_NAME":"thread"}},
                 "CNT_LIST":{"0":{"ID":5,"CNT":0},"1":{"ID":6,"CNT":3}},"ERR_CODE":)" + toText(code));
        press("AvatarSellFooter/OkButton"), press("Button02OK"), settle();
    };
    // 608 has a message of its own; 7 has none and gets the general one with the number added.
    for (auto [code, message] : {std::pair{608, "CostumeErrCodeRecycleIsSetOn"}, {7, "CostumeErrCodeRecycleNG ErrorCode : 7"}}) {
        recycle(code);
        EXPECT_EQ(textOf("RecycleError/Message"), message);
        // Both ways out, the button and the escape key, must free the screen and keep the
        // selection.
        code == 608 ? press("RecycleError/Button/CenterButton/Button") : ZT_WindowMng::onClickEscape();
        settle();
        EXPECT_FALSE(isShown("RecycleResultDialog") || isShown("TapGuard"));
        EXPECT_EQ(cells(1), "1");
    }
    recycle(100);
    EXPECT_FALSE(isShown("RecycleResultDialog"));
    press("RecycleResult/Button/CenterButton/Button"), settle();
    std::string rows;
    for (int n = 1; n <= 6; ++n) rows += textOf(format("RecycleInsentiveCluster{0:D3}/Label1MaterialName", n)) + " ";
    // "gone" is left out because its ENABLE is 0, and the sixth row doesn't exist.
    EXPECT_EQ(rows, "Stone hat thread YellP Gold - ");
    EXPECT_EQ(textOf("RecycleInsentiveCluster005/Label4Value"), "500GP");
}

TEST_F(CostumeBox, OnlyMaterialsThatHeHasCanBeTapped) {
    auto rows = make<ListOf<L_USER_AVATAR_MATERIAL>>();
    for (auto [id, count] : {std::pair{1, 0}, {8, 1}, {21, 4}}) {
        L_USER_AVATAR_MATERIAL& row = *rows->emplace_back(make<L_USER_AVATAR_MATERIAL>());
        row.USER_ID = userId, row.MATERIAL_ID = id, row.MATERIAL_CNT = count;
    }
    ZT_LocalData::saveData(rows);
    CostumeScreens::lay("AvatarMaterialBox", "AvatarMaterialBox");
    step();
    // Gathering the names makes the check fail on a button too many as well as on one too few; a
    // saved row with count 0 must not make its button usable.
    std::string usable;
    for (Object* button : Object::find("MaterialThumnailTable")->children())
        if (button->get<Button>()->interactable()) usable += button->name();
    EXPECT_EQ(usable, "MaterialButton11String");
    EXPECT_EQ(textOf("MaterialButton14Soul/MaterialQuantityText"), "0");
    EXPECT_TRUE(Object::find("MaterialButton11String")->get<Image>()->sprite() ==
                AssetBundleMng::getAssetBundle("material")->load<Sprite>("Icon_Material_04_2.png"));
}
