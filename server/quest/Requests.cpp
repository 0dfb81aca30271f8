// A quest from its laying out to its reward.

#include <algorithm>

#include "data/records/Avatar.h"
#include "data/records/Cards.h"
#include "quest/requests/PrepareStatus.h"
#include "server/Game.h"
#include "server/battle/Party.h"
#include "server/friends/Friends.h"
#include "server/quest/BoardLayout.h"
#include "server/quest/Bonuses.h"
#include "server/quest/Progress.h"
#include "server/rules/Decks.h"
#include "server/rules/Deeds.h"
#include "server/rules/Goods.h"
#include "server/rules/Guidance.h"
#include "server/rules/Neighbours.h"
#include "server/rules/Talks.h"

/// The quest that was laid out last, until it is cleared. Laying out another one gives it up.
struct P_QUEST_RUN : Record<P_QUEST_RUN> {
    // Start and clear look the run up by this name, so asking for a quest other than the one laid
    // out last finds nothing.
    TXT(QUEST, "");  // the name of its id
    // Set once the stamina is paid, or at once for a story. Without it neither continuing nor
    // clearing is allowed.
    INT(IS_STARTED, 0);
    INT(DENY_CONTINUE, 0);
    INT(IS_SCORE_RANKING, 0);
    INT(HELPERS, 0);  // other players who came along
    INT(SUPPORTER_ID, 0);
    // Worked out when the board is laid out, because the deck may have changed by the time the
    // quest is cleared.
    INT(POINT_PERCENT, 0);  // what his cards add to an event's points
    TXT(FIRST_REWARD, "");
    // What the island's campaign multiplied when he set out; 0 if an older version has laid the board out.
    INT(EXP_DOUBLE, 0);
    INT(GP_DOUBLE, 0);
    INT(DROP_DOUBLE, 0);
};

namespace {
// The presence of EVENT_ID decides, not the route, so one handler can serve islands and events.
// Event 101 with quest 2 and part 1 becomes {101, 2, 1, 0, true}, whose name is "101-2-1".
QuestId askedQuest(const Request& request) {
    if (request.parameters["EVENT_ID"].isNone())
        return {request.whole("AREA_ID"), request.whole("STAGE_ID"), request.whole("QUEST_ID"), request.whole("QUEST_SUB_ID")};
    return {request.whole("EVENT_ID"), request.whole("EVENT_QUEST_ID"), request.whole("EVENT_QUEST_SUB_ID"), 0, true};
}

bool isStory(const QuestId& id) { return !id.isEvent && id.quest == Progress::storyQuest; }
bool isLesson(const QuestId& id) { return !id.isEvent && id.quest == Progress::lesson; }

/// "1.1.2.1", as it ends the names of deeds.
Text dotted(const QuestId& id) { return replaceAll(id.name(), "-", "."); }

// An event's quest costs its stamina at every level. On the islands players up to and including
// the limit go free: with a limit of 10, level 10 pays nothing and level 11 pays STM_USE.
int staminaFor(Player& player, const QuestId& id) {
    if (id.isEvent) return Progress::findEventQuest(player.tables(), id)->STM_USE;
    return player.status.LV <= player.tables().setting("NO_STM_USER_LV_LIMIT", 0) ? 0 : Progress::findQuest(player.tables(), id)->STM_USE;
}

// --- laying out and starting ---

E_PREPARE_STATUS judgeDeparture(Player& player, const QuestId& id, bool keepsLimits) {
    // The first obstacle found is the one reported, so the order matters: the event's end, then
    // the deck, then the day's tries, and stamina last.
    if (id.isEvent) {
        if (!Progress::isRunning(player.game, id)) return E_PREPARE_STATUS::EVENT_ENDED;
        if (!keepsLimits) return E_PREPARE_STATUS::LIMIT_REACHED;
        const Ref<M_EVENT> event = player.tables().find(&M_EVENT::EVENT_ID, id.area);
        // A count of 0 means that the event has no daily limit, so triesLeft is asked only above
        // that.
        if (event->ONE_DAY_CHALLENGE_COUNT > 0 && Progress::triesLeft(player, *event) == 0) return E_PREPARE_STATUS::DAY_LIMIT_REACHED;
    }
    // Having exactly the cost is enough. Nothing is paid yet; startQuest does that.
    return player.status.STM < staminaFor(player, id) ? E_PREPARE_STATUS::NO_STAMINA : E_PREPARE_STATUS::READY;
}

/// Who names nobody, or himself as in the first lesson, is joined by a neighbour.
Party gatherParty(Request& request) {
    Player& player = request.player;
    const int deckId = request.whole("DECK_ID"), named = request.whole("FRIEND_ID");
    const std::vector<int> cards = Decks::cardIds<U_DECK>(player, deckId);
    // The first place of the deck must be filled; the others may be empty as far as this check
    // goes.
    require(cards.front() != Decks::empty);
    // The cost is checked on the player's own cards, before the supporter joins and before an
    // event's bonuses change the deck.
    require(Decks::total(player, cards).COST_TOTAL <= player.status.CARD_COST_MAX, Code::logic);
    const auto supporter = Neighbours::read(request.game, named == 0 || named == player.id() ? Neighbours::pickFor(player) : named);
    require(bool(supporter));
    Party party(player, deckId);
    party.addSupporter(*supporter);
    return party;
}

// Both tables are emptied together, so that prizes of an abandoned board can't be claimed in the
// new run. The campaign is noted now, and clearing uses these factors even if it has ended by
// then. The caller fills in the rest.
P_QUEST_RUN& beginRun(Player& player, const QuestId& id) {
    player.rows<P_QUEST_RUN>().clear();
    player.rows<P_QUEST_PRIZE>().clear();
    P_QUEST_RUN& run = player.one<P_QUEST_RUN>();
    run.QUEST = id.name();
    join(run, Bonuses::campaign(player, id));
    return run;
}

void layOutBoard(Request& request, const QuestId& id) {
    Player& player = request.player;
    const Board board = Board::read(request.game, id);
    Party party = gatherParty(request);
    // This has to come before the layout is built and the party is sent, since both take the deck
    // as it stands then.
    Bonuses::strengthen(player.tables(), id, party.deck);
    BoardLayout layout(player, id, board, party);
    // Null on an island, which is how the next lines choose between the two kinds of quest.
    const Ref<M_EVENT_QUEST> eventQuest = id.isEvent ? Progress::findEventQuest(player.tables(), id) : nullptr;
    layout.stage.NAME = eventQuest ? eventQuest->NAME : Progress::findQuest(player.tables(), id)->NAME;
    // A music setting of the board goes first. Otherwise an event's quest brings its own level,
    // and an island's follows from the player's progress there.
    layout.stage.NOTE_LV = board.setting("music", eventQuest ? eventQuest->MUSIC_LEVEL : Progress::musicLevel(player, id.area));
    layout.stage.TIMEZONE = request.whole("TIMEZONE");
    layout.stage.HIGH_SCORE = Progress::of(player, id).HIGH_SCORE;
    layout.send(request.reply);
    party.send(request.reply);

    // The old run is given up only here, once board, party and layout have all come about.
    P_QUEST_RUN& run = beginRun(player, id);
    // DENY_CONTINUE and IS_SCORE_RANKING come with the stage; no other line here sets them.
    join(run, layout.stage);
    run.HELPERS = int(party.friends.size());
    // The front needs at least one friend in the party, which is why gatherParty insists on a
    // supporter.
    run.SUPPORTER_ID = party.friends.front()->FRIEND_ID;
    run.POINT_PERCENT = Bonuses::pointPercent(player.tables(), id, party.deck);
    run.FIRST_REWARD = board.line("reward").text;
    // The server keeps its own list of what lies on the board. At the end the client's report can
    // only pick from it.
    player.rows<P_QUEST_PRIZE>().assign(layout.prizes.begin(), layout.prizes.end());
}

/// No start follows. The client throws the tables away, but expects them.
void layOutStory(Request& request, const QuestId& id) {
    const Ref<S_STORY_QUEST> story = request.game.tables().find(&S_STORY_QUEST::AREA_ID, id.area);
    require(bool(story), Code::server);
    P_QUEST_RUN& run = beginRun(request.player, id);
    // startQuest will not be called, so its work is done here: without the flag clearQuest would
    // refuse the story, and the challenge would go uncounted.
    run.IS_STARTED = 1;
    run.FIRST_REWARD = story->REWARD;
    ++Progress::change(request.player, id).CHALLENGE_COUNT;
    // Replaces the 0 that prepareQuest has put there for quests without a talk.
    request.reply.set("EX_TALK_ID", story->TALK_ID).set(L_TEMP_STATUS());
    for (const char* table : {"FRIEND", "DECK", "AVATAR_SKILL", "BATTLE_SKILL", "SKILL_UPPER", "SKILL", "ENEMY", "ENEMY_DETAIL", "ENEMY_DROP",
                              "GP", "TREASURE", "NOTE", "BONUS_CHARACTER", "BONUS_SYMBOL", "BONUS_VOLUME", "SIGNBOARD", "GOAL"})
        request.reply.setRows(Text("L_TEMP_") + table, Rows());
}

void prepareQuest(Request& request) {
    enum { noLimits, limitsKept, limitsBroken };
    Player& player = request.player;
    const QuestId id = askedQuest(request);
    // A quest that isn't open is an error, while the obstacles found by judgeDeparture are normal
    // answers, told in STATUS. With those nothing is laid out, and an earlier run stays as it was.
    require(Progress::isOpen(player, id), Code::logic);
    const bool keepsLimits = !id.isEvent || Progress::keepsLimits(player, id, request.whole("DECK_ID"));
    const E_PREPARE_STATUS status = judgeDeparture(player, id, keepsLimits);
    request.reply.set("STATUS", int(status)).set("EX_TALK_ID", 0);
    if (id.isEvent) {
        const auto limits = Progress::limitsOf(player.tables(), id);
        // The flag says limitsBroken only when the limits are what keeps him back. A quest without
        // limits sends noLimits and an empty table.
        const bool isTheReason = status == E_PREPARE_STATUS::LIMIT_REACHED;
        request.reply.setRows("QUEST_LIMIT_CHECK_DATA", limits).set("QUEST_LIMIT_FLAG", int(limits.empty() ? noLimits : isTheReason ? limitsBroken : limitsKept));
    }
    if (status == E_PREPARE_STATUS::READY) isStory(id) ? layOutStory(request, id) : layOutBoard(request, id);
    request.sendStatus();
}

// Null if this quest was never laid out, has been cleared, or has given way to another one.
Ref<P_QUEST_RUN> runOf(Player& player, const QuestId& id) { return player.rows<P_QUEST_RUN>().find(&P_QUEST_RUN::QUEST, id.name()); }

/// A second start of the same run costs nothing.
void startQuest(Request& request) {
    Player& player = request.player;
    const QuestId id = askedQuest(request);
    const Ref<P_QUEST_RUN> run = runOf(player, id);
    require(bool(run), Code::logic);
    if (!run->IS_STARTED) {
        // Stamina may have been spent since the board was laid out, so paying can still fail here.
        // The flag is set only after it has succeeded.
        require(Goods::pay(player, Good{Good::stamina, staminaFor(player, id)}), Code::logic);
        run->IS_STARTED = 1;
        ++Progress::change(player, id).CHALLENGE_COUNT;
        // Counted under a name of its own for each board, such as "quest.start.1.1.2.1" or
        // "event.start.101.2.1".
        Deeds::count(player, format(id.isEvent ? "event.start.{0}" : "quest.start.{0}", dotted(id)));
    }
    request.reply.set("IS_PLAYING", 1);
    request.sendStatus();
}

void checkResumeQuest(Request& request) {
    QuestId id = askedQuest(request);
    // Here the flag has the last word on the kind of quest, whether or not EVENT_ID was sent.
    // AREA_ID 101, STAGE_ID 2 and QUEST_ID 1 with the flag set are looked up as "101-2-1", without
    // the sub quest.
    id.isEvent = request.whole("EVENT_FLAG") != 0;
    const Ref<P_QUEST_RUN> run = runOf(request.player, id);
    // A board that was laid out but not started doesn't count as being played.
    request.reply.set("IS_PLAYING", int(run && run->IS_STARTED));
}

void continueBattle(Request& request) {
    constexpr int lacksCoins = 103;
    Player& player = request.player;
    // The request names no quest, but there is at most one run, so the started one is meant.
    const Ref<P_QUEST_RUN> run = player.rows<P_QUEST_RUN>().find(&P_QUEST_RUN::IS_STARTED, 1);
    require(run && !run->DENY_CONTINUE, Code::logic);
    require(request.whole("STONE_CNT") == 1);
    // Too few coins are declined with a code that the client can show, unlike the broken
    // conditions above, which are errors.
    if (!Goods::pay(player, Good{Good::coin})) return request.decline("ERR_CODE", lacksCoins);
    Deeds::count(player, "continue");
    request.reply.set("ERR_CODE", 0);
    request.sendStatus();
}

/// The client has shown how a key opens this quest of an event.
void noteUnlocking(Request& request) {
    bool isOpened = false;
    // An event's quest can have several parts. Each one that is open to him gets the flag, and if
    // none is, the request fails below.
    for (auto& quest : request.game.tables().all(&M_EVENT_QUEST::EVENT_ID, request.whole("EVENT_ID"))) {
        const QuestId id = Progress::idOf(*quest);
        if (id.stage != request.whole("EVENT_QUEST_ID") || !Progress::isOpen(request.player, id)) continue;
        Progress::change(request.player, id).UNLOCK_PRODUCTION_FLAG = isOpened = true;
    }
    require(isOpened, Code::logic);
}

// --- clearing ---

/// The prizes that the report says were taken. Its own totals and amounts count for nothing.
ListOf<P_QUEST_PRIZE> prizesTaken(Request& request) {
    using Prize = P_QUEST_PRIZE;
    // Each entry is kind, number and position, to be compared with the stored prizes. Only enemies
    // have a position, as a group can appear in several places; the others carry 0.
    std::vector<std::tuple<int, int, int>> taken{{Prize::goal, request.whole("L_TEMP_GOAL"), 0}};
    // An id that isn't a number becomes 0 instead of failing the whole report.
    const auto take = [&taken](Prize::Kind kind, const Text& id) { taken.emplace_back(kind, readInt(id).value_or(0), 0); };
    for (auto& coin : request.records<L_TEMP_GP>("L_TEMP_GP"))
        if (coin->IS_GET == 1) take(Prize::coin, coin->ID);
    for (auto& chest : request.records<L_TEMP_TREASURE>("L_TEMP_TREASURE"))
        if (chest->IS_GET == 1) take(Prize::chest, chest->ID);
    for (auto& note : request.records<L_TEMP_NOTE>("L_TEMP_NOTE"))
        if (note->IS_GET == 1) take(Prize::note, toText(note->ID));
    for (auto& point : request.records<L_TEMP_EVENT_POINT>("L_TEMP_EVENT_POINT"))
        if (point->IS_GET == 1) take(Prize::eventPoint, point->EVENT_POINT_ID);
    for (auto& key : request.records<L_TEMP_UNLOCK_KEY>("L_TEMP_UNLOCK_KEY"))
        if (key->IS_GET == 1) take(Prize::key, key->KEY_ID);
    for (auto& enemy : request.records<L_TEMP_ENEMY_DETAIL>("L_TEMP_ENEMY_DETAIL"))
        if (enemy->IS_DEFEAT == 1) taken.emplace_back(Prize::enemy, enemy->ENEMY_GROUP_ID, enemy->APPEAR_POSITION);

    ListOf<Prize> prizes;
    // Going through the stored prizes rather than the report means that a prize reported twice is
    // still given once, and one that was never on the board is passed over.
    for (auto& prize : request.player.rows<Prize>())
        if (std::ranges::count(taken, std::tuple(prize->KIND, prize->NUMBER, prize->POSITION)) > 0) prizes.push_back(prize);
    return prizes;
}

void noteProgress(Player& player, const QuestId& id, const ListOf<P_QUEST_PRIZE>& prizes) {
    P_QUEST& done = Progress::change(player, id);
    int chests = 0, enemies = 0, opened = 0;
    // Taken before the new notes are added, so that the deed counts only those that weren't home
    // yet.
    const int notesBefore = done.noteCount();
    for (auto& prize : prizes) {
        // Notes count from 1, as in hasNote. If note 1 was home and this run brings 1 and 3, NOTES
        // goes from 1 to 5 and one new note is counted.
        if (prize->KIND == P_QUEST_PRIZE::note) done.NOTES |= 1 << (prize->NUMBER - 1);
        if (prize->KIND == P_QUEST_PRIZE::key) done.KEY_IS_GET = 1;
        chests += prize->KIND == P_QUEST_PRIZE::chest;
        // An enemy's prize with a rank is a chest it left, so it counts as opened and not as one
        // more enemy.
        enemies += prize->KIND == P_QUEST_PRIZE::enemy && prize->RANK == 0;
        opened += prize->RANK > 0;  // enemies leave chests too
    }
    // Only the board's own chests count towards the best run; those left by enemies are in the
    // deed alone.
    done.TREASURE_COUNT = std::max(done.TREASURE_COUNT, chests);
    ++done.CLEAR_COUNT;
    Deeds::count(player, format(id.isEvent ? "event.clear.{0}" : "quest.clear.{0}", dotted(id)));
    Deeds::count(player, "note", done.noteCount() - notesBefore);
    Deeds::count(player, "chest", opened);
    Deeds::count(player, "enemy", enemies);
    // Has to follow the changes to notes and clears, from which it works. The announcements and
    // the map sent later rely on its result.
    Progress::advance(player);
}

/// What a chest has held or an enemy dropped counts as a drop, even if it is gold.
int factorOf(const P_QUEST_RUN& run, const P_QUEST_PRIZE& prize, const Good& good) {
    // With GP_DOUBLE 2 and DROP_DOUBLE 3, 100 gold without a rank become 200, but out of a chest
    // 300.
    if (prize.RANK > 0) return run.DROP_DOUBLE;
    return good.type == Good::gold ? run.GP_DOUBLE : good.type == Good::experience ? run.EXP_DOUBLE : 1;
}

/// What enemies have left; of a chest's the result tells with the chest.
int yellOf(const ListOf<P_QUEST_PRIZE>& prizes) {
    int points = 0;
    // Counts are taken as they stand, which agrees with what grantPrizes gives, since factorOf
    // leaves yell without a rank at 1.
    for (auto& prize : prizes)
        for (const Good& good : Goods::parse(prize->GOODS))
            if (good.type == Good::yell && prize->RANK == 0) points += good.count;
    return points;
}

Ref<L_TEMP_RESULT_ITEM> resultItem(Definitions& tables, const Good& good) {
    const Ref<L_REWARD> look = Goods::describe(tables, good);
    auto item = make<L_TEMP_RESULT_ITEM>();
    item->ITEM_TYPE = good.type;
    item->VALUE = good.count;
    item->ICON_ASSET_NAME = item->ITEM_ASSET_NAME = look->ASSET_NAME;
    item->ICON_ASSET_PATH = item->ITEM_ASSET_PATH = look->ASSET_PATH;
    // A negative attribute is sent as 0.
    item->ATTRIBUTE_TYPE = std::max(look->CARD_ATTRIBUTE_TYPE, 0);
    return item;
}

/// The result shows what was in chests, and the sum of each kind of event points. Gives whether all of it found room.
bool grantPrizes(Request& request, const P_QUEST_RUN& run, const ListOf<P_QUEST_PRIZE>& prizes) {
    request.reply.set("EXP_DOUBLE", run.EXP_DOUBLE).set("GP_DOUBLE", run.GP_DOUBLE).set("DROP_DOUBLE", run.DROP_DOUBLE);
    Definitions& tables = request.game.tables();
    Goods::List goods, points;
    ListOf<L_TEMP_RESULT_ITEM> shown;
    for (auto& prize : prizes)
        for (Good good : Goods::parse(prize->GOODS)) {
            good.count *= factorOf(run, *prize, good);
            (good.type == Good::eventPoint ? points : goods).push_back(good);
            // Goods without a rank are given but not listed. Event points wait for their sum
            // below.
            if (prize->RANK == 0 || good.type == Good::eventPoint) continue;
            L_TEMP_RESULT_ITEM& item = *shown.emplace_back(resultItem(tables, good));
            item.ITEM_RANK = prize->RANK;
            // The icon becomes the chest, while the item's own picture stays what was inside.
            item.ICON_ASSET_NAME = format("Chest_xl_{0}", prize->RANK);
            item.ICON_ASSET_PATH = "quest";
        }
    for (Good& sum : Goods::together(points)) {
        // With 25 percent, ten single points would each gain 0, but their sum of 10 gains 2 and
        // becomes 12.
        sum.count += sum.count * run.POINT_PERCENT / 100;  // of single points the cards' share would be rounded away
        goods.push_back(sum);
        shown.push_back(resultItem(tables, sum));
    }
    request.reply.set(shown);
    return Goods::give(request.player, goods).presents == 0;
}

/// Each in a dialog of its own.
bool grantFirstReward(Request& request, const Text& reward, ListOf<L_DIALOG>& dialogs) {
    const Goods::List goods = Goods::parse(reward);
    for (const Good& good : goods) {
        const Ref<L_REWARD> look = Goods::describe(request.game.tables(), good);
        L_DIALOG& dialog = *dialogs.emplace_back(joined<L_DIALOG>(*look));
        if (good.type == Good::card) dialog.ASSET_PATH += "_s";  // the bundle of its small picture
        dialog.TITLE = "はじめてのクリア報酬";
        dialog.DESCRIPTION = format("{0} ×{1}を\n手に入れました！", look->ITEM_NAME, good.count);
    }
    return Goods::give(request.player, goods).presents == 0;
}

/// A story ends without a result that would tell of it: the present box does.
void presentStoryReward(Player& player, const QuestId& id, const Text& reward) {
    const Text message = format("「{0}」の報酬です", Progress::findQuest(player.tables(), id)->NAME);
    for (const Good& good : Goods::parse(reward)) Goods::givePresent(player, good, message);
}

void announcePresents(ListOf<L_DIALOG>& dialogs) {
    L_DIALOG& dialog = *dialogs.emplace_back(make<L_DIALOG>());
    dialog.TITLE = "BOXがいっぱい！";
    dialog.DESCRIPTION = "BOXに入りきらないぶんは\nプレゼントに届きました。";
}

/// The stage that the notes of this clear have opened.
void announceNextStage(Request& request, const QuestId& id, ListOf<L_DIALOG>& dialogs) {
    const int next = id.quest + 1;
    // After 1-1-2-1 comes 1-1-3-1, and after the boss quest 4 comes the story, 5, whose sub quest
    // is 0 instead of 1.
    const QuestId opened{id.area, id.stage, next, next == Progress::storyQuest ? 0 : 1};
    // Comparing with the state before this request lets the dialog appear only on the clear that
    // opens the stage. Events leave first, as the id built above is an island's.
    if (id.isEvent || !Progress::isOpen(request.player, opened) || Progress::isOpen(request.before(), opened)) return;
    L_DIALOG& dialog = *dialogs.emplace_back(make<L_DIALOG>());
    dialog.TITLE = "音符がそろった！";
    dialog.DESCRIPTION = format("{0}\n「{1}」が\nひらきました！", isStory(opened) ? "島のおはなし" : "新しいステージ",
                                Progress::findQuest(request.game.tables(), opened)->NAME);
}

/// Gives the line that the result shows about it. A score earns nothing, so the client's word is taken.
Text noteScore(Request& request, const QuestId& id) {
    P_QUEST& done = Progress::change(request.player, id);
    const int score = std::max(request.whole("TOTAL_DAMAGED"), 0);
    // Has to be decided before the best score is raised. Equalling the best is not a new one, and
    // a negative score has become 0.
    const bool isBest = score > done.HIGH_SCORE;
    done.HIGH_SCORE = std::max(done.HIGH_SCORE, score);
    return isBest ? format("スコア {0}　自己ベスト更新！", score) : format("スコア {0}（自己ベスト {1}）", score, done.HIGH_SCORE);
}

void sendQuestProgress(Request& request, const QuestId& id) {
    Player &player = request.player, &before = request.before();
    if (id.isEvent) {
        request.reply.set(Progress::furthestOf(player, id.area));
        // The flag is never taken back, so the difference is 1 only on the clear that first
        // brought the key home.
        request.reply.set("KEY_UNLOCK_FLAG", Progress::of(player, id).KEY_IS_GET - Progress::of(before, id).KEY_IS_GET);
        return request.send<U_EVENT_DETAIL, L_EVENT_QUEST_START_DETAIL_DATE>();
    }
    const QuestId boss{id.area, id.stage, Progress::bossQuest, 1};
    // The animation is due once, on the clear that has opened the boss quest.
    request.reply.set(player.one<U_QUEST>()).set("BOSS_ANIMATION_FLAG", int(Progress::isOpen(player, boss) && !Progress::isOpen(before, boss)));
    request.send<U_QUEST_DETAIL, L_QUEST_START_DETAIL_DATE, L_STAGE_MAP_STATUS, L_STAGE_STATUS, L_AREA_BGM, L_STAGE_MAP_RUROVO_TEXT>();
}

void clearQuest(Request& request) {
    Player& player = request.player;
    const QuestId id = askedQuest(request);
    const Ref<P_QUEST_RUN> run = runOf(player, id);
    require(run && run->IS_STARTED, Code::logic);
    // The report is matched now, because the stored prizes are emptied a few lines below.
    ListOf<P_QUEST_PRIZE> prizes = prizesTaken(request);
    // A board counts as cleared only if its goal was reached. A story has no board and so no goal.
    require(isStory(id) || prizes.find(&P_QUEST_PRIZE::KIND, P_QUEST_PRIZE::goal));
    // With the run gone, sending the same clear again fails above and can't earn twice.
    player.rows<P_QUEST_RUN>().clear();
    player.rows<P_QUEST_PRIZE>().clear();
    // Left at 0, the factors would multiply the goods away, so the campaign of today stands in.
    if (run->EXP_DOUBLE == 0) join(*run, Bonuses::campaign(player, id));

    // Must be read before noteProgress raises the count.
    const bool isFirst = Progress::of(player, id).CLEAR_COUNT == 0;
    // What costs no stamina can be played again, but earns nothing then.
    if (!isFirst && (isStory(id) || isLesson(id)))
        prizes.clear(), run->HELPERS = 0;
    else
        noteProgress(player, id, prizes);
    ListOf<L_DIALOG> dialogs;
    bool hasRoom = grantPrizes(request, *run, prizes);
    if (isFirst && isStory(id)) presentStoryReward(player, id, run->FIRST_REWARD);
    else hasRoom &= grantFirstReward(request, isFirst ? run->FIRST_REWARD : Text(""), dialogs);
    if (!hasRoom) announcePresents(dialogs);
    announceNextStage(request, id, dialogs);
    request.reply.set(dialogs);
    // A second helper counts only if the client names one met on the map. With HELPERS 2 and no
    // MAP_FRIEND_ID just the supporter is cheered; with HELPERS 0 nothing is earned.
    const int helpers = std::min(run->HELPERS, request.whole("MAP_FRIEND_ID") != 0 ? 2 : 1);
    const int ofPasserBy = helpers > 1 ? player.tables().setting("FRIEND_POINT_NORMAL", 0) : 0;
    const int yell = helpers > 0 ? Friends::cheer(player, run->SUPPORTER_ID) + ofPasserBy : 0;
    Goods::give(player, Good{Good::yell, yell});
    for (auto& talk : request.records<L_TEMP_TALK>("L_TEMP_TALK")) Talks::watch(player, talk->TALK_ID);
    Guidance::noteSeen(request);

    request.reply.set("EX_RESULT", run->IS_SCORE_RANKING ? noteScore(request, id) : Text(""));
    // Both sums are already in his account by now; this only tells the result screen. ITEM_STATUS
    // is 1 if something went to the present box.
    request.reply.set("YELL_POINT", yell + yellOf(prizes)).set("ITEM_STATUS", int(!hasRoom));
    request.sendChanged<L_USER_AVATAR>();
    request.sendGains();
    sendQuestProgress(request, id);
}

// Island and event routes share their handlers, as askedQuest tells them apart. Only the resume
// check goes without the mark for changes.
const Routes questRoutes{
    {"quest/PrepareQuestAPI", prepareQuest, Routes::changes},
    {"quest/PrepareEventQuestAPI", prepareQuest, Routes::changes},
    {"quest/StartQuestAPI", startQuest, Routes::changes},
    {"quest/StartEventQuestAPI", startQuest, Routes::changes},
    {"quest/CheckResumeQuestAPI", checkResumeQuest},
    {"quest/SetEventQuestUnlockAPI", noteUnlocking, Routes::changes},
    {"battle/ContinueBattleAPI", continueBattle, Routes::changes},
    {"quest/ClearUserQuestAPI", clearQuest, Routes::changes},
    {"quest/ClearUserEventQuestAPI", clearQuest, Routes::changes},
};
}  // namespace
