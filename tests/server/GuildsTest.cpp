/*
 * Plays guilds from the side of leaders, members, applicants and strangers, and lets the game's
 * own neighbours, who have guilds and voices without any device, answer them. Most steps go
 * through act(), found() or say(), which give the GUILD_CODE of the reply; requests that are
 * refused outright are checked by their result code of 400 instead. What one player does reaches
 * another as the code of a later request of his, so the order of the calls is the point of many
 * tests. Whatever neighbours do takes time, which pass() lets go by.
 */
#include "server/guild/Guilds.h"

#include "GameServer.h"
#include "server/friends/Friends.h"
#include "server/rules/Prepared.h"

namespace {
using enum ZT_GuildDef::E_CODE;

class GuildsServer : public GameServer {
protected:
    using Outcome = ZT_GuildDef::E_CODE;
    // SetUp() begins with an empty folder, so the first guild that a test founds has this id. Some
    // requests have it written out as 1001. The neighbours' guilds have lower ones, such as 101.
    static constexpr int firstFounded = 1001;

    void SetUp() override {
        GameServer::SetUp();
        // Set on the game and not in options_, from which restart() builds the next one. A test
        // that depends on the day after a restart sets the clock again.
        game_->clock.set(DateTime(2020, 5, 1, 10));
    }
    Outcome act(const Device& device, const char* name, const std::string& more = "") {
        return Outcome(ask(device, format("guild/{0}GuildAPI", name), more)["RESULT"]["GUILD_CODE"].whole());
    }
    Outcome act(const Device& device, const char* name, const char* key, int id) {
        return act(device, name, format("\"{0}\":{1}", key, id));
    }
    // The name goes into the JSON as it is. A backslash and an n in a test's text therefore reach
    // the server as a line break, and a quotation mark would break the request.
    Outcome found(const Device& device, const Text& name, int subscription = 0) {
        return act(device, "Create",
                   format(R"("GUILD_NAME":"{0}","POLICY":1,"CONDITION_TYPE":{1},"COMMENT":"c")", name, subscription));
    }
    Outcome say(const Device& device, const Text& words) {
        return Outcome(
            ask(device, "guild/SendGuildChatAPI", format(R"("COMMENT":"{0}","LAST_CHAT_ID":0)", words))["RESULT"]["GUILD_CODE"]
                .whole());
    }
    // Gives each line as "date name: words" with a line break at its end. Tests can so look for ":
    // 7\n" and find only a line that says nothing but 7. With an id in after, the lines up to that
    // one are left out.
    std::string chat(const Device& device, int after = 0) {
        std::string lines;
        for (auto [key, line] : ask(device, "guild/GetGuildChatAPI", format("\"LAST_CHAT_ID\":{0}", after))["L_GUILD_CHAT"])
            lines += format("{0} {1}: {2}\n", line["CHAT_DATE"].text(), line["USER_NAME"].text(), line["CHAT_DETAIL"].text());
        return lines;
    }
    bool reads(const Device& device, std::string_view words) { return chat(device).find(words) != std::string::npos; }
    // Asks the guilds directly, since neighbours have no device that could send a request. 0 means
    // that he is in none.
    int guildOf(int userId) {
        int id = 0;
        game_->change([&] { id = Guilds::idOf(*game_, userId); });
        return id;
    }
    void prepare(const Device& device, const char* step, const Text& value) {
        with(device, [&](Player& player) { Prepared::step(player, step, value); });
    }
    // The order matters, as there must be an application before the other side can accept it.
    // Leaders need this before they can scout somebody.
    void befriend(const Device& one, const Device& two) {
        with(one, [&](Player& player) { Friends::apply(player, two.userId); });
        with(two, [&](Player& player) { Friends::accept(player, one.userId); });
    }
    // The span must be one that TimeSpan can read, such as "61m" or "8d", since the result is used
    // without a check.
    void pass(const char* span) { game_->clock.pass(*TimeSpan::parse(span)); }
};

TEST_F(GuildsServer, OnlyThoseWhosePlaceAllowsItActAndOnlyMembersRead) {
    const Device leader = create(), member = create(), applicant = create(), stranger = create();
    found(leader, "g");
    for (const Device& one : {member, applicant}) act(one, "Apply", "GUILD_ID", firstFounded);
    // Only one of the two applications is accepted, so that a member and a mere applicant can be
    // told apart below. If this failed, the rest would test nothing.
    ASSERT_EQ(act(leader, "ApprovalApply", "APPLY_USER_ID", member.userId), SUCCESS);
    say(leader, "secret");

    // Holds what any of the seven scripts below asks for, with ids that exist. A refusal then
    // comes from the player's place in the guild and not from a missing parameter.
    const std::string about =
        format(R"("APPLY_USER_ID":{0},"SCOUT_USER_ID":{1},"DISMISSAL_USER_ID":{2},"POLICY":0,"CONDITION_TYPE":1,"COMMENT":"x")",
               applicant.userId, stranger.userId, leader.userId);
    for (const Device& one : {member, applicant, stranger})
        for (const char* name : {"Custom", "ApprovalApply", "RefuseApply", "Scout", "CancelScout", "Dismissal", "Dissolution"})
            EXPECT_EQ(code(ask(one, format("guild/{0}GuildAPI", name), about)), 400) << name << one.userId;
    EXPECT_EQ(code(ask(leader, "guild/DismissalGuildAPI", about)), 400) << "himself";
    EXPECT_EQ(code(ask(leader, "guild/WithdrawalGuildAPI", R"("GUILD_ID":1001)")), 400);
    EXPECT_EQ(code(ask(member, "guild/SendGuildChatAPI", R"("STAMP_ID":101,"LAST_CHAT_ID":0)")), 400) << "a stamp that he lacks";
    EXPECT_EQ(act(leader, "Scout", "SCOUT_USER_ID", stranger.userId), NOT_FRIEND);
    // There is no application to accept, which looks to the leader like one that was taken back.
    // The next line is the same with an invitation.
    EXPECT_EQ(act(leader, "ApprovalApply", "APPLY_USER_ID", stranger.userId), CANCEL_APPLYING);
    EXPECT_EQ(act(applicant, "ApprovalScout", "GUILD_ID", firstFounded), CANCEL_SCOUT);

    // The leader sees himself, the member and the applicant, who waits for his decision. The
    // others see the two members only.
    for (auto [one, seen] : {std::pair{leader, 3u}, {member, 2u}, {applicant, 2u}})
        EXPECT_EQ(ask(one, "guild/GetGuildAPI", R"("GUILD_ID":1001)")["L_GUILD_MEMBER"].size(), seen);
    for (const Device& one : {applicant, stranger}) {
        EXPECT_EQ(chat(one), "");
        EXPECT_EQ(say(one, "hello"), EXPULSION);
    }
    // What follows is read from the store, so the guild, its members and its chat must all have
    // been written there.
    restart();
    EXPECT_TRUE(reads(member, "secret"));
    EXPECT_EQ(act(leader, "Dismissal", "DISMISSAL_USER_ID", member.userId), SUCCESS);
    EXPECT_EQ(chat(member), "");
    // The dismissed member learns of it from his next look at the guild. Telling him uses the news
    // up, so the look after that is an ordinary one.
    EXPECT_EQ(act(member, "Get"), EXPULSION);
    EXPECT_EQ(act(member, "Get"), SUCCESS) << "he hears of it once";
}

TEST_F(GuildsServer, JudgesNamesAndLines) {
    const Device one = create(), two = create();
    // Each name is tried by the same player, so the order counts: the refused ones must leave him
    // without a guild, and "second" is only turned down because the one before it founded his. One
    // name is taken from the start by a guild that no player here has founded.
    for (auto [name, outcome] : {std::pair{"", SPACE_WORD},
                                 {" 　\\n", SPACE_WORD},
                                 {"12345678901", OVER_WORD},
                                 {"公式ギルド", NG_WORD},
                                 {"おやつ同盟", CONFLICT_GUILD_NAME},
                                 {"<b>'😀Abcd", SUCCESS},
                                 {"second", WELCOME_GUILD}})
        EXPECT_EQ(found(one, name), outcome) << name;
    // Differs from the founded name only in its capitals and a blank at the end, and neither makes
    // it another name.
    EXPECT_EQ(found(two, "<B>'😀ABCD "), CONFLICT_GUILD_NAME);

    // In UTF-16 an emoji takes two units, so 39 letters and one emoji make 41, which is too long,
    // while 38 make 40 and fit. The last line has braces, which must not be taken for a place to
    // fill in.
    for (auto [words, outcome] : {std::pair<Text, Outcome>{"\\n", SPACE_WORD},
                                  {std::string(39, 'a') + "😀", OVER_WORD},
                                  {"ADMIN", NG_WORD},
                                  {std::string(38, 'a') + "😀", SUCCESS},
                                  {"<b>{0}\\r\\nb", SUCCESS}})
        EXPECT_EQ(say(one, words), outcome) << words;
    // The carriage return and the line feed have each become a blank, so one message cannot pass
    // for two lines. The tag and the braces are kept as written.
    EXPECT_TRUE(reads(one, ": <b>{0}  b\n"));
    // Two lines got through above and these six make eight. The ninth comes too soon after them,
    // and 21 seconds later he may speak again.
    for (int line = 3; line <= 8; ++line) EXPECT_EQ(say(one, "a"), SUCCESS);
    EXPECT_EQ(say(one, "a"), CHAT_PENALTY_TIME);
    pass("21s");
    EXPECT_EQ(say(one, "a"), SUCCESS);
}

TEST_F(GuildsServer, TellsEachSideWhatTheOtherHasDoneMeanwhile) {
    const Device leader = create(), other = create();
    const int id = other.userId;
    found(leader, "g");
    // Without this, each Scout below would end in NOT_FRIEND.
    befriend(leader, other);

    act(other, "Apply", "GUILD_ID", firstFounded);
    // One application at a time: while the first waits, even a guild that takes in anybody is
    // closed to him.
    EXPECT_EQ(act(other, "Apply", "GUILD_ID", 101), APPLYING);
    act(leader, "RefuseApply", "APPLY_USER_ID", id);
    // The leader was quicker, so there is nothing left to take back, and the answer tells what
    // became of it.
    EXPECT_EQ(act(other, "CancelApply", "GUILD_ID", firstFounded), DESMISSAL);
    act(other, "Apply", "GUILD_ID", firstFounded);
    // Eight days are more than an application lasts. An invitation runs out in the same way
    // further down.
    pass("8d");
    EXPECT_EQ(act(leader, "ApprovalApply", "APPLY_USER_ID", id), REQUEST_TIMEOUT);

    act(leader, "Scout", "SCOUT_USER_ID", id);
    act(other, "RefuseScout", "GUILD_ID", firstFounded);
    EXPECT_EQ(act(leader, "CancelScout", "SCOUT_USER_ID", id), DESMISSAL_SCOUT);
    act(leader, "Scout", "SCOUT_USER_ID", id);
    pass("8d");
    EXPECT_EQ(act(other, "ApprovalScout", "GUILD_ID", firstFounded), SCOUT_TIMEOUT);
    act(leader, "Scout", "SCOUT_USER_ID", id);
    // Guild 101 lets him in at once, while the leader's invitation is still open. Joining ends it,
    // and the leader hears the reason when he tries to take it back.
    EXPECT_EQ(act(other, "Apply", "GUILD_ID", 101), WELCOME_GUILD);
    EXPECT_EQ(act(leader, "CancelScout", "SCOUT_USER_ID", id), OTHER_GUILD);

    act(other, "Withdrawal", "GUILD_ID", 101);
    // Having left of his own accord, he cannot be invited for a while. After 61 minutes it works.
    EXPECT_EQ(act(leader, "Scout", "SCOUT_USER_ID", id), PENALTY_TIME);
    pass("61m");
    act(leader, "Scout", "SCOUT_USER_ID", id);
    EXPECT_EQ(act(other, "ApprovalScout", "GUILD_ID", firstFounded), SUCCESS);
    EXPECT_EQ(act(leader, "Scout", "SCOUT_USER_ID", id), OTHER_GUILD);
    EXPECT_EQ(act(leader, "ApprovalApply", "APPLY_USER_ID", id), OTHER_GUILD);

    // For an hour the guild's members must stay as they are. Leaving, dismissing and dissolving
    // are all refused, by whoever asks.
    prepare(leader, "guildLocked", "1h");
    EXPECT_EQ(act(other, "Withdrawal", "GUILD_ID", firstFounded), EVENT_PERIOD);
    EXPECT_EQ(act(leader, "Dismissal", "DISMISSAL_USER_ID", id), EVENT_PERIOD);
    EXPECT_EQ(act(leader, "Dissolution"), EVENT_PERIOD);
    pass("61m");
    EXPECT_EQ(act(leader, "Dissolution"), SUCCESS);
    // He was in the guild when it ended and hears so at his next request, even one that has
    // nothing to do with membership.
    EXPECT_EQ(say(other, "hello"), DISSOLVED);
    EXPECT_EQ(found(other, "g"), SUCCESS) << "the name is free again, and he has not left of his own accord";
}

TEST_F(GuildsServer, WelcomesOnceWhoWasLetInWhileHeTookHisApplicationBack) {
    const Device leader = create(), other = create();
    found(leader, "g");
    act(other, "Apply", "GUILD_ID", firstFounded);
    act(leader, "ApprovalApply", "APPLY_USER_ID", other.userId);
    // The acceptance came first, so taking the application back changes nothing and he is welcomed
    // instead. That was his news, and the look after it brings no second welcome.
    EXPECT_EQ(act(other, "CancelApply", "GUILD_ID", firstFounded), WELCOME_GUILD);
    EXPECT_EQ(act(other, "Get"), SUCCESS);
}

TEST_F(GuildsServer, FindsByAWholeNameOrByAPartAmongThoseOfThatKind) {
    const Device leader = create(), seeker = create();
    found(leader, "Stars");
    const auto finds = [&](const char* name, int policy) {
        const std::string wish = format(R"("GUILD_ID":0,"GUILD_NAME":"{0}","POLICY":{1},"CONDITION_TYPE":0)", name, policy);
        return ask(seeker, "guild/SearchGuildAPI", wish)["L_GUILD_SEARCH"].size();
    };
    // The guild was founded with policy 1. Its whole name finds it in any case of letters and
    // under another policy too, while a part of it needs the right policy. The percent sign and
    // the quotation mark are plain letters and no pattern, and an empty name finds nothing.
    for (auto [name, policy, count] : {std::tuple{"stars", 0, 1u}, {"tar", 1, 1u}, {"tar", 0, 0u}, {"%'", 1, 0u}, {"", 1, 0u}})
        EXPECT_EQ(finds(name, policy), count) << name << policy;
    act(leader, "Dissolution");
    EXPECT_EQ(finds("Stars", 1), 0u);
}

TEST_F(GuildsServer, HasRoomForTwenty) {
    // Guild 101 begins with five members, so fifteen newcomers fill it to twenty and the next one
    // finds no room. Each is a new account, as nobody can join twice.
    for (int members = 5; members < 20; ++members) ASSERT_EQ(act(create(), "Apply", "GUILD_ID", 101), WELCOME_GUILD);
    EXPECT_EQ(act(create(), "Apply", "GUILD_ID", 101), OVER_MEMBER);
}

TEST_F(GuildsServer, NeighboursDecideGreetAndAnswerAfterAWhile) {
    const Device one = create();
    prepare(one, "name", "なまえ");
    act(one, "Apply", "GUILD_ID", 108);
    pass("11m");
    EXPECT_EQ(act(one, "Get"), DESMISSAL) << "a beginner among champions";
    act(one, "Apply", "GUILD_ID", 102);
    // The application is still waiting, which is no news, and he belongs to no guild yet.
    EXPECT_EQ(act(one, "Get"), SUCCESS);
    EXPECT_EQ(guildOf(one.userId), 0);
    pass("15m");
    EXPECT_EQ(ask(one, "setting/GetUserTableAPI")["RESULT"]["GUILD_CODE"].whole(), int(WELCOME_GUILD))
        << "for the footer's badge";
    // The welcome is still there, although the request before has carried it too. Only a look at
    // the guild itself uses it up.
    EXPECT_EQ(act(one, "Get"), WELCOME_GUILD);
    const std::string greeted = chat(one);
    // The greeting is searched for from the line about his joining onwards, so it must come after
    // it. If that line is missing, the search starts past the end and fails as well.
    EXPECT_NE(greeted.find("なまえさん", greeted.find("加入しました")), std::string::npos) << greeted;

    const int last =
        int(ask(one, "guild/SendGuildChatAPI", R"("COMMENT":"ありがとう","LAST_CHAT_ID":0)")["LAST_CHAT_ID"].whole());
    // His own line is the newest, and that is nothing new to him. The flag rises only when a
    // neighbour has answered three minutes later.
    EXPECT_EQ(ask(one, "guild/GetGuildAPI")["IS_UPDATE_CHAT"].whole(), 0);
    pass("3m");
    EXPECT_EQ(ask(one, "guild/GetGuildAPI")["IS_UPDATE_CHAT"].whole(), 1);
    const std::string answer = chat(one, last);
    EXPECT_TRUE(answer.ends_with("どういたしまして！\n") || answer.ends_with("おたがいさまですよ♪\n")) << answer;
}

TEST_F(GuildsServer, NeighboursAnswerVictoriesDefeatsAndTiredness) {
    const Device one = create();
    act(one, "Apply", "GUILD_ID", 102);
    pass("15m");
    ASSERT_EQ(act(one, "Get"), WELCOME_GUILD);
    // Two possible answers for each mood, since the neighbours may choose either: words, or a line
    // that is only a number.
    constexpr const char *praise[] = {"おめでとう！", ": 7\n"}, *comfort[] = {"どんまい！", "サポートを借りる"},
                         *thanks[] = {"おつかれさま！", ": 4\n"}, *cheer[] = {"きっとできるよ！", ": 5\n"};
    for (auto [words, answers] : {std::pair{"勝てない…", comfort}, {"ボスに勝てなかった", comfort}, {"負けた", comfort},
                                  {"3-4がクリアできない", comfort}, {"ボスに勝った！", praise}, {"難しかったけど、勝てた", praise}, {"ボスを倒したい", cheer},
                                  {"疲れた", thanks}}) {
        const JsonValue sent = ask(one, "guild/SendGuildChatAPI", format(R"("COMMENT":"{0}","LAST_CHAT_ID":0)", words));
        // Only lines after his own are examined, so neither his words nor the answer to the
        // previous round can satisfy the check.
        const int last = int(sent["LAST_CHAT_ID"].whole());
        pass("3m");
        const std::string heard = chat(one, last);
        EXPECT_TRUE(heard.find(answers[0]) != std::string::npos || heard.find(answers[1]) != std::string::npos) << words << "\n" << heard;
    }
}

TEST_F(GuildsServer, NeighboursComeToAnAccountsGuildAndScoutWhoHasNone) {
    const Device leader = create(), loner = create();
    prepare(loner, "tutorial", "");
    prepare(leader, "friends", "900014 900015 900007");
    found(leader, "g");
    // The first two neighbours are free and can be invited. The third is a friend too, but has a
    // guild already.
    for (auto [id, outcome] : {std::pair{900014, SUCCESS}, {900015, SUCCESS}, {900007, OTHER_GUILD}})
        EXPECT_EQ(act(leader, "Scout", "SCOUT_USER_ID", id), outcome) << id;
    pass("21m");
    std::string states;
    for (auto [key, row] : ask(leader, "guild/GetGuildAPI")["L_GUILD_MEMBER"]) states += toText(row["SUBSCRIBE_STATE"].whole());
    // The order of the rows does not matter, only how many there are in each state, so the digits
    // are sorted before they are compared.
    std::ranges::sort(states);
    EXPECT_EQ(states, "112") << "one has followed, the shy one has not, and another applies";
    EXPECT_EQ(guildOf(900015), firstFounded);

    size_t offers = 0;
    // The number is overwritten each day, so what counts is the last look, after six days have
    // passed. Invitations must still be open then.
    for (int day = 0; day < 7; ++day, pass("1d")) offers = ask(loner, "guild/GetGuildAPI")["L_GUILD"].size();
    EXPECT_GT(offers, 0u);
    act(leader, "Dissolution");
    // A neighbour is set free by the end of a guild just as a player is.
    EXPECT_EQ(guildOf(900015), 0);
}

TEST_F(GuildsServer, WhatNeighboursSayDoesNotDependOnHowOftenAnybodyLooks) {
    // Runs the same two days in a new game, looking in at equal steps: at the start and the end
    // for 1, every 10800 seconds for 16. Both end at the same moment, or their lines could not be
    // compared.
    const auto talkOfTwoDays = [this](int looks) {
        options_.state = "";
        restart();
        const DateTime start(2020, 5, 1, 10);
        for (int look = 0; look <= looks; ++look) {
            game_->clock.set(start + TimeSpan::ofSeconds(48 * 3600 / looks * look));
            game_->change([&] { Guilds::find(*game_, 106); });
        }
        std::string lines;
        game_->change([&] {
            // Whole rows are joined as JSON, so that the times and speakers have to agree as well
            // as the words.
            for (auto& line : Guilds::find(*game_, 106)->tables.rows<W_GUILD_LINE>()) lines += line->toJson();
        });
        return lines;
    };
    const std::string once = talkOfTwoDays(1);
    // Makes sure that something was said on the second day, since two empty talks would be equal
    // too.
    EXPECT_NE(once.find("2020-05-02"), std::string::npos);
    EXPECT_EQ(talkOfTwoDays(16), once);
}
}  // namespace
