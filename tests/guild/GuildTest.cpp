/*
 * Checks the guild's state, requests and windows by handing finished replies to the request
 * objects instead of asking a server. answer wraps a guild code and further keys into a reply, the
 * request writes it into the one shared ZT_Guild, and the test reads it there. join gives the
 * usual starting point of a member with a short chat. To act out a restart, a test replaces the
 * shared state with an empty one and loads it from storage.
 */
#include "../ui/Client.h"
#include "core/ZT_Master.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/controls/ScrollView.h"
#include "guild/GuildRequests.h"
#include "guild/GuildViews.h"
#include "guild/own/GuildChatLog.h"
#include "guild/windows/GuildWindows.h"

namespace {
class GuildClient : public Client {
protected:
    template <class Api, class... Args>
    void answer(int code, const Text& more, const Args&... args) {
        // The further keys must be empty or begin with a comma. The nullptr stands in the last
        // place of each request's arguments.
        make<Api>(args..., nullptr)->onReply(json("{\"RESULT\":{\"GUILD_CODE\":" + toText(code) + "}" + more + "}"));
    }
    /// A member who holds a date and two lines, of which the last is number 7.
    void join() {
        // The order counts: the membership has to exist before the chat is taken in.
        answer<GetGuildAPI>(200, standing);
        answer<GetGuildChatAPI>(
            200,
            R"(,"LAST_CHAT_ID":"7","L_GUILD_CHAT":{"1":{"CHAT_DATE":"2020-05-01 10:00:00"},"2":{"CHAT_DATE":"2020-05-01 11:00:00"}})",
            0);
    }
    Ref<Object> made(const char* name) { return instantiate(Text(GuildViews::PREFAB_PATH) + name, canvas); }
    static Text textOf(const Ref<Object>& label) { return label->get<Label>()->text(); }

    // A reference to the shared object, so assigning a new ZT_Guild to it resets the state for the
    // whole program.
    ZT_Guild& state = ZT_Guild::getInstance();
    // Its LAST_CHAT_ID of 57 is not the number of a line held here; after join the number comes
    // from the chat's own reply.
    const Text standing = R"(,"U_GUILD":{"1":{"ID":5}},"U_GUILD_MEMBER":{"1":{"SUBSCRIBE_STATE":1,"LAST_CHAT_ID":57}})";
};

TEST_F(GuildClient, TheChatGrowsByDaysAndIsForgottenOnlyWhenLeavingSucceeds) {
    join();
    answer<SendGuildChatAPI>(
        200,
        R"(,"LAST_CHAT_ID":9,"L_GUILD_CHAT":{"1":{"CHAT_DATE":"2020-05-01 12:00:00"},"2":{"CHAT_DATE":"2020-05-02 00:00:00"}})",
        "a", 7);
    // Neither request succeeds with 577, so both must leave the chat alone, although their replies
    // carry guild data.
    answer<DissolutionGuildAPI>(577, standing);
    answer<WithdrawalGuildAPI>(577, standing, 5);
    state = ZT_Guild();
    state.load();
    Text types;
    for (auto& line : state.Chat()) types += toText(line->CHAT_TYPE);
    // Type 3 is a date and 0 a line. The line at 12:00 joins the day already there, while the one
    // at midnight opens a new day with its own date.
    EXPECT_EQ(types, "300030");
    EXPECT_EQ(state.User()->LAST_CHAT_ID, 9);

    // With the lines gone but the number kept, only newer lines would be asked for and the old
    // ones would stay missing.
    ZT_LocalData::removeData<L_GUILD_CHAT>();
    state.load();
    EXPECT_EQ(state.User()->LAST_CHAT_ID, 0) << "a lost log is fetched anew";

    join();
    answer<GetGuildAPI>(200, R"(,"U_GUILD_MEMBER":{"1":{"GUILD_ID":6}})");
    EXPECT_EQ(state.User()->LAST_CHAT_ID, 0) << "another guild's log";
    EXPECT_TRUE(state.Chat()->empty());

    join();
    answer<WithdrawalGuildAPI>(200, "", 5);
    EXPECT_TRUE(state.Chat()->empty());
    EXPECT_FALSE(state.isMember());
}

TEST_F(GuildClient, NoLineIsMissingHoweverTheGameEnds) {
    join();
    const auto say = [this](int id) {
        // Each call adds one line to the day that join began, so no further date is added.
        answer<SendGuildChatAPI>(200, format(R"(,"LAST_CHAT_ID":{0},"L_GUILD_CHAT":{"1":{"CHAT_DATE":"2020-05-01 12:00:00"}})", id), "a", id - 1);
    };
    killDuring([say](int i) { say(8 + i); },
               [this] {
                   state.load();
                   const int last = state.User()->LAST_CHAT_ID;  // the first 7 are two lines and a date
                   // After join, 7 stands for 3 entries, and each further line raises both by one,
                   // so the difference stays 4. A number of 0 is allowed because everything is
                   // then fetched again.
                   EXPECT_TRUE(last == 0 || int(state.Chat()->size()) == last - 4) << last;
                   state = ZT_Guild();
                   // Starts the next try from the same three entries.
                   join();
               });
}

TEST_F(GuildClient, ARequestTakesOnlyItsOwnPartsOfAReply) {
    join();
    // A reply without GUILD_CODE is an error and not a silent success.
    EXPECT_THROW(make<GetGuildAPI>(nullptr)->onReply(json(R"({"RESULT":{"CODE":200}})")), ConversionError);
    // Asked about guild 8, the request fills the shown guild and leaves the player's own
    // membership as it was.
    answer<GetGuildAPI>(200, R"(,"L_GUILD":{"1":{"ID":8}},"L_GUILD_MEMBER":{})", 8);
    // A failed fetch keeps the three entries.
    answer<GetGuildChatAPI>(566, "", 7);
    EXPECT_TRUE(state.isMember() && state.Chat()->size() == 3);
    EXPECT_TRUE(state.GuildInfo()->ID == 8 && !state.GuildInfoMember() && !state.GuildList());

    // The flag is in the reply, but refusing an invitation does not take it.
    answer<RefuseScoutGuildAPI>(200, standing + R"(,"IS_UPDATE_CHAT":"1")", 8);
    EXPECT_FALSE(state.isHomeBatch());
    // Without U_GUILD in the reply the guild is dropped, while the member stays.
    answer<CustomGuildAPI>(200, R"(,"IS_UPDATE_CHAT":1)", 0, 0, "");
    EXPECT_TRUE(state.IsChatUpdate && state.User() && !state.Guild());
    join();
    // Here it is the other way round: the member is given as null and cleared, while the guild is
    // kept.
    answer<CreateGuildAPI>(554, R"(,"U_GUILD_MEMBER":null)", "", 0, 0, "");
    EXPECT_TRUE(state.Guild() && !state.User());
}

TEST_F(GuildClient, ALongChatHasObjectsOnlyNearTheViewAndEachShowsItsOwnLine) {
    const auto chat = make<ListOf<L_GUILD_CHAT>>();
    for (int i = 0; i < 1000; ++i) {
        L_GUILD_CHAT& line = *chat->emplace_back(make<L_GUILD_CHAT>());
        line.CHAT_TYPE = i % 5, line.USER_ID = i % 3, line.USER_NAME = "<b>",
        line.CHAT_DETAIL = toText(i);  // no dates, unknown stamps and types
    }
    const auto detail = Resources::load<Template>(Text(GuildViews::PREFAB_PATH) + "GuildDetail");
    const Ref<Object> view = detail->instantiateChild("Content/Field_Guild/Frame/Field_Chat/Scroll_Chat", canvas),
                      grid = view->child("Grid");
    view->get<GuildChatLog>()->draw(chat, 1);
    EXPECT_TRUE(grid->child("chat_998"));
    // Empties the list that was handed over. The view must go on with what it took, while the test
    // keeps the lines to compare.
    const ListOf<L_GUILD_CHAT> drawn = std::exchange(*chat, {});  // the log may be forgotten meanwhile

    // Small steps reuse rows that are still in view, and long jumps replace them all.
    for (float position : {0.f, 0.003f, 0.5f, 0.497f, 1.f, 0.f}) {
        view->get<ScrollView>()->setVerticalPosition(position);
        step();
        const float top = grid->anchoredPosition().y;
        for (int i = 0; i < 1000; ++i) {
            // Rows are demanded within the view and 200 above its top, so that one reaching in
            // from above is there too.
            if (drawn[i]->CHAT_TYPE == 4 || drawn[i]->POS_Y < top - 200 || drawn[i]->POS_Y > top + view->size().y) continue;
            const Ref<Object> row = grid->child(format("chat_{0}", i));
            ASSERT_TRUE(row && row->active()) << i;
            EXPECT_EQ(row->anchoredPosition().y, -drawn[i]->POS_Y);
            if (drawn[i]->CHAT_TYPE != 2) continue;
            EXPECT_EQ(textOf(row->child("Message/Text")), toText(i));
            EXPECT_EQ(row->child("Message")->rect().anchorMin.x, i % 3 == 1) << "own lines stand on the right";
        }
    }
    // Of 1000 lines fewer than 70 have objects, even after all the jumps.
    EXPECT_LT(grid->childCount(), 70);
}

TEST_F(GuildClient, AStampsPlaceKeepsNothingOfTheStampBefore) {
    const Ref<Object> place = made("Unit_ChatStampMy")->child("Stamp");
    Object::make("Sparkle", Object::make("stamp", place));  // as a moving one leaves it
    // There is no stamp 999, so nothing new hides what the old one left behind.
    GuildChatLog::showStamp(*place, "999");
    step();
    ASSERT_EQ(place->childCount(), 1);
    EXPECT_FALSE(place->child("stamp/Sparkle"));
}

TEST_F(GuildClient, WindowsHoldWhatTheyWereOpenedWith) {
    const auto open = [](const char* name, const WinParams& params) {
        return ZT_WindowMng::getWindow(ZT_WindowMng::addLoadPrefab(ZT_WindowMng::ADD, name, GuildViews::PREFAB_PATH, params));
    };
    // The 39 letters are kept and the emoji is dropped whole, not cut in half. Subscription 7 is
    // no valid choice and becomes 1.
    const auto edit = open("Win_GuildEdit", {{"Comment", std::string(39, 'a') + "😀"}, {"Policy", "2"}, {"Subscription", "7"}})
                          ->get<Win_GuildEdit>();
    EXPECT_EQ(edit->sInputComment, std::string(39, 'a'));
    EXPECT_EQ(std::pair(int(edit->ePolicy), int(edit->eSubscription)), std::pair(2, 1));
    // A choice outside the known orders falls back to 0.
    for (auto [given, chosen] : {std::pair{"2", 2}, {"4", 0}, {"-1", 0}})
        EXPECT_EQ(open("Win_GuildMemberSort", {{"SelectSort", given}})->get<Win_GuildMemberSort>()->nToggle, chosen);
    EXPECT_EQ(textOf(open("Win_GuildDetail", {{"Power", "12"}})->child("Content/Field_Member_Power/Frame_Power/Text")), "12");
}

TEST_F(GuildClient, AMembersWindowIsClosedOnlyWhileItIsInFront) {
    int closed = 0;
    ZT_WindowMng::Buttons buttons;
    buttons.close = ZT_WindowMng::OnButtonClick(canvas.get(), [&](const Ref<Object>&, ZT_WindowMng::E_BTN_TYPE) { ++closed; });
    const auto open = [&](const char* name) {
        const int id = ZT_WindowMng::addLoadPrefab(ZT_WindowMng::ADD, name, GuildViews::PREFAB_PATH, {}, buttons);
        wait();
        return ZT_WindowMng::getWindow(id)->get<GuildMemberWindow>();
    };
    const auto behind = open("Win_GuildMemberSort"), front = open("Win_GuildMemberKick");
    // A tap that still reaches the window behind must not run its close handler.
    behind->onCloseButtonClick();
    EXPECT_EQ(closed, 0);
    front->onCloseButtonClick();
    EXPECT_EQ(closed, 1);
}

TEST_F(GuildClient, RowsAreSortedAndShownWithoutWhatTheTablesLack) {
    const auto members = ZT_Master::convartClass_fromDics<L_GUILD_MEMBER>(json(
        R"([{"ID":2,"SUBSCRIBE_STATE":1,"FIGHTING_POWER":9},{"ID":4,"SUBSCRIBE_STATE":2},{"ID":3,"SUBSCRIBE_STATE":1,"FIGHTING_POWER":1},)"
        R"({"ID":1,"SUBSCRIBE_STATE":1,"FIGHTING_POWER":5,"LEADER_CARD_ID":999}])"));
    // Orders 0 and 1 go by ID, up and down, and 2 and 3 by FIGHTING_POWER, up and down: powers 1,
    // 5 and 9 give "312". Member 4 is in another state and is left out.
    for (auto [order, wanted] : {std::pair{0, "123"}, {1, "321"}, {2, "312"}, {3, "213"}}) {
        Text ids;
        for (auto& member : GuildViews::sorted(members, ZT_GuildDef::E_SUBSCRIPTION_STATE::SUBSCRIDE, order))
            ids += toText(member->ID);
        EXPECT_EQ(ids, wanted);
    }
    EXPECT_FALSE(
        GuildViews::addMemberRow("Unit_GuildUser", *canvas, *members->back())->child("CardUnit")->get<Image>()->sprite());

    L_GUILD odd;
    // None of these values has an entry: the emblem is hidden and both texts stay empty, but the
    // row is still filled.
    odd.ICON_ID = 999, odd.POLICY = 3, odd.SUBSCRIPTION = -1;
    const Ref<Object> row = made("Unit_GuildSeatch");
    GuildViews::showSummary(*row, odd);
    EXPECT_FALSE(row->child("Field_StatusEmblem/Emblem")->active());
    EXPECT_EQ(textOf(row->child("Field_StatusPolicy/Text")) + textOf(row->child("Field_StatusSubscription/Text")), "");
}
}  // namespace
