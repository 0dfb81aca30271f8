/*
 * Decides from the player's quest records which quests and islands are open, and builds the rows
 * that the client's maps and event pages show. A P_QUEST row, found by the quest's name, holds
 * what he has done there; the definition tables hold what there is to find, and most answers are
 * worked out afresh from these two. Several walks lean on the order of the tables: the quest
 * before, the board offered and the furthest quest all come from it. Code here that changes the
 * records of island quests calls advance afterwards, so that U_QUEST follows.
 */
#include "server/quest/Progress.h"

#include <algorithm>
#include <ranges>

#include "cards/decks/DeckLimit.h"
#include "core/ZT_Def.h"
#include "data/records/Social.h"
#include "data/records/System.h"
#include "server/Game.h"
#include "server/friends/Friends.h"
#include "server/quest/Board.h"
#include "server/quest/BoardLayout.h"
#include "server/rules/Cards.h"
#include "server/rules/Costumes.h"
#include "server/rules/Decks.h"
#include "server/rules/Deeds.h"
#include "server/rules/Prepared.h"

namespace {
using EventType = ZT_Def::E_EVENT_QUEST_TYPE;

constexpr int highestMusicLevel = 4;

struct NoteTally {
    int home = 0, total = 0;
};

/// Of one quest, or of all of an island.
NoteTally tallyNotes(Player& player, int area, std::optional<int> quest = {}) {
    NoteTally notes;
    for (auto& row : player.tables().all(&M_QUEST::AREA_ID, area)) {
        // With a quest given, all its boards are added up, the lesson's too if asked for. The
        // tally of a whole island leaves the lesson out.
        if (quest ? row->QUEST_ID != *quest : row->QUEST_ID == Progress::lesson) continue;
        // Capped for each board, so that a surplus on one can't hide a note missing on another: 3
        // found where 2 appear count as 2.
        notes.home += std::min(Progress::of(player, Progress::idOf(*row)).noteCount(), row->NOTE_APPEAR);
        notes.total += row->NOTE_APPEAR;
    }
    return notes;
}

bool isCleared(Player& player, const QuestId& id) { return Progress::of(player, id).CLEAR_COUNT > 0; }
bool isAreaCleared(Player& player, int area) { return isCleared(player, {area, 1, Progress::storyQuest}); }
// The first island is open from the start, each later one once the story quest of the island
// before it is cleared.
bool isAreaOpen(Player& player, int area) { return area == 1 || isAreaCleared(player, area - 1); }

EventType typeOfEvent(Definitions& tables, int eventId) {
    const Ref<M_EVENT> event = tables.find(&M_EVENT::EVENT_ID, eventId);
    return EventType(event ? event->EVENT_TYPE : 0);
}

// Walks the event's quests in the order of their rows and keeps the last one passed, which is the
// quest that must be done before this one. An event that still waits for an island has no open
// quest, and neither has an id without a row.
bool isEventQuestOpen(Player& player, const QuestId& id) {
    if (Progress::areaBefore(player, id.area)) return false;
    Ref<M_EVENT_QUEST> before;
    for (auto& row : player.tables().all(&M_EVENT_QUEST::EVENT_ID, id.area)) {
        if (row->EVENT_QUEST_ID != id.stage || row->EVENT_QUEST_SUB_ID != id.quest) {
            before = row;
            continue;
        }
        if (!before) return true;
        // A key lies in the quest before, so its record is asked, not that of the quest to be
        // opened. Clearing that quest without finding the key is not enough.
        if (row->KEY_FLAG == 1) return Progress::of(player, Progress::idOf(*before)).KEY_IS_GET > 0;
        const EventType type = typeOfEvent(player.tables(), id.area);
        // Only these two types are played one after another; in the others a quest without a key
        // is open at once.
        return (type != EventType::ClearQuest && type != EventType::StepQuest) || isCleared(player, Progress::idOf(*before));
    }
    return false;
}

/// For each quest of the open islands the board that is offered: the first that is not cleared, else the first with a note left,
/// else the one played least.
ListOf<M_QUEST> offeredBoards(Player& player) {
    // The lowest rank is offered. An uncleared board gives -2 and one with notes left -1, both
    // below any count of clears, which is at least 1 by then.
    const auto rankOf = [&player](const M_QUEST& board) {
        const P_QUEST done = Progress::of(player, Progress::idOf(board));
        return done.CLEAR_COUNT == 0 ? -2 : done.noteCount() < board.NOTE_APPEAR ? -1 : done.CLEAR_COUNT;
    };
    ListOf<M_QUEST> offered;
    for (auto& board : player.tables().all<M_QUEST>()) {
        if (board->QUEST_ID == Progress::lesson || !isAreaOpen(player, board->AREA_ID)) continue;
        // Compares with the last quest offered only, so the boards of one quest must stand
        // together in M_QUEST or the quest would be offered twice.
        if (offered.empty() || offered.back()->AREA_ID != board->AREA_ID || offered.back()->QUEST_ID != board->QUEST_ID)
            offered.push_back(board);
        else if (rankOf(*board) < rankOf(*offered.back()))
            offered.back() = board;
    }
    return offered;
}

/// The client pairs these rows with those of M_QUEST by their order.
ListOf<U_QUEST_DETAIL> questDetailsOf(Player& player) {
    ListOf<U_QUEST_DETAIL> rows;
    for (auto& quest : player.tables().all<M_QUEST>()) {
        // Only whole islands are left out. A board that was never tried still gets its row, since
        // a gap would shift the pairs after it.
        if (!isAreaOpen(player, quest->AREA_ID)) continue;
        const P_QUEST done = Progress::of(player, Progress::idOf(*quest));
        rows.emplace_back(joined<U_QUEST_DETAIL>(*quest, done))->NOTE_COUNT = done.noteCount();
    }
    return rows;
}

ListOf<L_STAGE_STATUS> stageStatusOf(Player& player) {
    ListOf<L_STAGE_STATUS> rows;
    for (auto& board : offeredBoards(player)) {
        L_STAGE_STATUS& row = *rows.emplace_back(joined<L_STAGE_STATUS>(*board));
        const NoteTally notes = tallyNotes(player, board->AREA_ID, board->QUEST_ID);
        // Speaks of the offered board alone, while the notes are those of all boards of the quest.
        // As an uncleared board is offered first, this turns 1 only when every board is cleared.
        row.QUEST_IS_CLEAR = isCleared(player, Progress::idOf(*board));
        row.GET_NOTE_TOTAL = notes.home;
        row.NOTE_TOTAL = notes.total;
    }
    return rows;
}

/// Adds a name to a list that is parted by commas, unless it is there.
void mention(Text& list, const Text& name) {
    // Compares whole names, not parts of the text, so a name that merely begins like a longer one
    // in the list is still added.
    if (std::ranges::count(split(list, ","), name) == 0) list += (list.empty() ? "" : ",") + name;
}

/// The last group first, which is the boss's.
Text enemyIconsOf(Definitions& tables, const Board& board) {
    Text icons = "";
    for (const Board::Tile& tile : board.tiles | std::views::reverse)
        for (const Text& word : tile.code == "E" ? board.legend(tile).words : std::vector<Text>())
            if (const auto parts = split(word, ":"); parts.size() > 1 && tables.find(&S_ENEMY::SHAPE, parts[0]))
                mention(icons, "quest_enemy_" + parts[0] + "_" + parts[1]);
    return icons;
}

/// The kinds of goods that its chests and enemies may hold, by their words in lists of goods.
Text dropIconsOf(Definitions& tables, const Board& board) {
    // Gathers the names of the loot first, one for each chest and the one of the board's own line,
    // then looks for rows of S_LOOT under these names.
    std::vector<Text> loots;
    for (const Board::Tile& tile : board.tiles)
        if (tile.code == "T") loots.push_back(board.legend(tile).text);
    loots.push_back(board.line("loot").text);
    Text icons = "";
    // The outer loop runs over the kinds, so the icons keep this order whatever the order of the
    // loot rows. A row without goods matches no kind.
    for (const char* kind : {"costume", "card", "material", "item", "point", "coin", "gold", "yell"})
        for (auto& loot : tables.all<S_LOOT>())
            if (loot->GOODS.starts_with(kind) && std::ranges::count(loots, loot->NAME) > 0) mention(icons, Text("quest_drop_") + kind);
    return icons;
}

/// Who sings the song of the island or event. The icons count the six in an order of their own.
Text singerIconsOf(Definitions& tables, const QuestId& id) {
    // Indexed by TARGET_ID from 1 to 6; the first entry only fills place 0. Characters 4, 5 and 6
    // get the icons 5, 6 and 4, and ids outside the range are passed over.
    constexpr int iconOfCharacter[] = {0, 1, 2, 3, 5, 6, 4};
    const int musicId = id.isEvent ? tables.find(&M_EVENT::EVENT_ID, id.area)->MUSIC_ID : tables.find(&M_AREA::AREA_ID, id.area)->MUSIC_ID;
    const Ref<M_MUSIC> music = tables.find(&M_MUSIC::MUSIC_ID, musicId);
    Text icons = "";
    for (auto& singer : tables.all(&M_TARGET_SET::TARGET_SET_ID, music ? music->CHARACTER : 0))
        if (singer->TARGET_ID > 0 && singer->TARGET_ID < std::ssize(iconOfCharacter)) mention(icons, toText(iconOfCharacter[singer->TARGET_ID]));
    return icons;
}

// Serves islands and events alike: the overloads of idOf turn either kind of row into the id under
// which its board is read.
template <class Detail, class Quest>
Ref<Detail> startDetailOf(Player& player, const Quest& quest) {
    const Board board = Board::read(player.game, Progress::idOf(quest));
    auto detail = joined<Detail>(quest);
    detail->DENY_CONTINUE = board.line("rules").says("noContinue");
    detail->QUEST_DETAIL_ENEMY_ICON_ASSET_NAME = enemyIconsOf(player.tables(), board);
    detail->QUEST_DETAIL_DROP_ICON_ASSET_NAME = dropIconsOf(player.tables(), board);
    detail->QUEST_DETAIL_ENEMY_ICON_ASSET_PATH = detail->QUEST_DETAIL_DROP_ICON_ASSET_PATH = "questselect";
    detail->CHARA_ICON = singerIconsOf(player.tables(), Progress::idOf(quest));
    return detail;
}

ListOf<L_QUEST_START_DETAIL_DATE> startDetailsOf(Player& player) {
    ListOf<L_QUEST_START_DETAIL_DATE> rows;
    for (auto& board : offeredBoards(player))
        if (board->QUEST_ID != Progress::storyQuest) rows.push_back(startDetailOf<L_QUEST_START_DETAIL_DATE>(player, *board));
    return rows;
}

// Takes every event quest, open or not, unlike the islands' details, which cover the offered
// boards only.
ListOf<L_EVENT_QUEST_START_DETAIL_DATE> eventStartDetailsOf(Player& player) {
    ListOf<L_EVENT_QUEST_START_DETAIL_DATE> rows;
    for (auto& quest : player.tables().all<M_EVENT_QUEST>()) rows.push_back(startDetailOf<L_EVENT_QUEST_START_DETAIL_DATE>(player, *quest));
    return rows;
}

ListOf<L_AREA_STATUS> areaStatusOf(Player& player) {
    ListOf<L_AREA_STATUS> rows;
    for (auto& area : player.tables().all<M_AREA>()) {
        L_AREA_STATUS& row = *rows.emplace_back(joined<L_AREA_STATUS>(*area));
        const NoteTally notes = tallyNotes(player, area->AREA_ID);
        row.AREA_IS_CLEAR = isAreaCleared(player, area->AREA_ID);
        row.DISP_FLAG = 1;
        // Set to 1 for an island that is open, not for one that is shut.
        row.LOCK_FLAG = isAreaOpen(player, area->AREA_ID);
        row.EFFECT_FLAG = area->AREA_ID == 1;
        row.AREA_NOTE_TOTAL = notes.total;
        row.AREA_GET_NOTE_TOTAL = notes.home;
    }
    // Islands that still sleep at the end of the map. The client takes the last of these rows for the one that comes next.
    const int awake = int(rows.size());
    // Counts down so that the next island comes last: with 5 islands awake and 2 announced the
    // rows are 7, then 6. The ids carry on from the number of rows, so those of M_AREA must run
    // from 1 without a gap.
    for (int id = awake + player.tables().setting("ANNOUNCED_AREAS", 0); id > awake; --id) {
        L_AREA_STATUS& row = *rows.emplace_back(make<L_AREA_STATUS>());
        row.AREA_ID = id;
        row.DISP_FLAG = row.COMMING_SOON_FLAG = 1;
    }
    return rows;
}

ListOf<L_STAGE_MAP_STATUS> stageMapsOf(Player& player) {
    ListOf<L_STAGE_MAP_STATUS> rows;
    for (auto& area : player.tables().all<M_AREA>())
        rows.emplace_back(joined<L_STAGE_MAP_STATUS>(*area))->STAGE_CLEAR_STATUS = isAreaCleared(player, area->AREA_ID);
    return rows;
}

ListOf<L_AREA_BGM> areaMusicOf(Player& player) {
    ListOf<L_AREA_BGM> rows;
    for (auto& area : player.tables().all<M_AREA>())
        rows.emplace_back(joined<L_AREA_BGM>(*area))->BGM_LV = Progress::musicLevel(player, area->AREA_ID);
    return rows;
}

/// Everybody meets a giant of his own, which is whole again at each try: the last enemy of its board.
void describeGiant(Player& player, const QuestId& id, U_EVENT_DETAIL& row) {
    const Board board = Board::read(player.game, id);
    const int power = board.setting("power", 100);
    for (const Board::Tile& tile : board.tiles) {
        const Ref<S_ENEMY> kind = tile.code == "E" ? player.tables().find(&S_ENEMY::SHAPE, split(board.legend(tile).text, ":").front()) : nullptr;
        // Each enemy found overwrites the one before, so the last one stays. Its HP grows with the
        // board's power as a percentage: 3000 at power 250 gives 7500, at level 25.
        if (kind) row.ENEMY_NAME = kind->ENEMY_NAME, row.ENEMY_HP = toText(kind->HP * power / 100);
    }
    row.ENEMY_LEVEL = toText(power / 10);
    row.FIRST_USER_NAME = player.status.USER_NAME;
}

/// A row for each quest that he has tried. The pages of two kinds of event show nothing without one, nor that a key opens a quest,
/// so there for each open one.
ListOf<U_EVENT_DETAIL> eventDetailsOf(Player& player) {
    ListOf<U_EVENT_DETAIL> rows;
    for (auto& quest : player.tables().all<M_EVENT_QUEST>()) {
        const QuestId id = Progress::idOf(*quest);
        const P_QUEST done = Progress::of(player, id);
        const EventType type = typeOfEvent(player.tables(), id.area);
        const bool needsRow = type == EventType::ClearQuest || type == EventType::RaidQuest || (type == EventType::UnlockQuest && id.stage > 1);
        // A quest that was tried keeps its row even when it is no longer open; the type matters
        // only for those not tried yet.
        if (done.CHALLENGE_COUNT == 0 && !(needsRow && Progress::isOpen(player, id))) continue;
        U_EVENT_DETAIL& row = *rows.emplace_back(joined<U_EVENT_DETAIL>(*quest, done));
        row.NOTE_COUNT = done.noteCount();
        row.IS_RAID = type == EventType::RaidQuest;
        row.FIRST_USER_ID = row.USER_RAID_BOSS_ID = 0;
        if (row.IS_RAID) describeGiant(player, id, row);
    }
    return rows;
}

ListOf<U_EVENT> eventsOf(Player& player) {
    ListOf<U_EVENT> rows;
    for (auto& event : player.tables().all<M_EVENT>()) rows.push_back(joined<U_EVENT>(Progress::furthestOf(player, event->EVENT_ID)));
    return rows;
}

const View questDetailView(questDetailsOf);
const View stageStatusView(stageStatusOf);
const View startDetailView(startDetailsOf);
const View eventStartDetailView(eventStartDetailsOf);
const View areaStatusView(areaStatusOf);
const View stageMapView(stageMapsOf);
const View areaMusicView(areaMusicOf);
const View eventDetailView(eventDetailsOf);
const View eventView(eventsOf);

// Gathers all that a limit may ask about, so that DeckLimit needs neither the player nor the
// tables.
DeckLimit::Entrant entrantOf(Player& player, int deckId) {
    const std::vector<int> ids = Decks::cardIds<U_DECK>(player, deckId);
    const U_DECK_STATUS total = Decks::total(player, ids);
    DeckLimit::Entrant entrant{.cost = total.COST_TOTAL, .hp = total.HP_TOTAL, .attack = total.ATT_TOTAL, .defense = total.DEF_TOTAL,
                               .rank = player.status.LV, .gold = player.status.GOLD};
    for (int id : ids) {
        const Ref<P_CARD> owned = Cards::find(player, id);
        // An id for which he owns no card adds nothing to the list.
        if (const Ref<L_CARD> card = owned ? Cards::describe(player.tables(), *owned) : nullptr)
            entrant.cards.push_back({card->CARD_ID, card->TYPE, card->RARE, card->LV, card->LIMIT_BREAK_COUNT});
    }
    entrant.friends = Friends::count(player);
    if (const Ref<U_AVATAR> avatar = player.rows<U_AVATAR>().find(&U_AVATAR::IS_ACTIVE, 1))
        for (auto place : Costumes::places)
            if (const auto item = player.rows<U_AVATAR_ITEM>().find(&U_AVATAR_ITEM::ID, (*avatar).*place)) entrant.wornItemIds.push_back(item->AVATAR_ITEM_ID);
    return entrant;
}

// Overwrites the counts, so a quest cleared many times falls back to one clear. Keys are left as
// they were; the callers see to them.
template <class Quest>
void finishQuest(Player& player, const Quest& quest) {
    P_QUEST& done = Progress::change(player, Progress::idOf(quest));
    done.CHALLENGE_COUNT = done.CLEAR_COUNT = 1;
    // One bit for each note, from the lowest up: 3 notes give 7, none gives 0.
    done.NOTES = (1 << quest.NOTE_APPEAR) - 1;
    done.TREASURE_COUNT = quest.TREASURE_APPEAR;
}

/// He has found everything on so many islands.
void prepareIslands(Player& player, const Text& count) {
    // Text that is no number counts as 0 and finishes nothing. "2" finishes islands 1 and 2, story
    // quests included, which opens the third.
    for (auto& quest : player.tables().all<M_QUEST>())
        if (quest->AREA_ID <= readInt(count).value_or(0)) finishQuest(player, *quest);
    Progress::advance(player);
}

// Needs no advance, which looks at the quests of islands only. An event that waits for an island
// stays shut even so, as its island is not touched here.
void prepareEvents(Player& player, const Text&) {
    for (auto& quest : player.tables().all<M_EVENT_QUEST>()) {
        finishQuest(player, *quest);
        P_QUEST& done = Progress::change(player, Progress::idOf(*quest));
        done.KEY_IS_GET = done.UNLOCK_PRODUCTION_FLAG = typeOfEvent(player.tables(), quest->EVENT_ID) == EventType::UnlockQuest;
    }
}

/// He has found everything in the quests whose names begin so, keys too: "2-1-1 108-1".
void prepareQuests(Player& player, const Text& beginnings) {
    for (const Text& beginning : split(beginnings, " ")) {
        // The dash at the end of both makes whole numbers match: "2-1" means 2-1-1 but not 2-10-1,
        // and a full name still matches itself.
        const auto isMeant = [&beginning](const QuestId& id) { return Text(id.name() + "-").starts_with(beginning + "-"); };
        for (auto& quest : player.tables().all<M_QUEST>())
            if (isMeant(Progress::idOf(*quest))) finishQuest(player, *quest);
        for (auto& quest : player.tables().all<M_EVENT_QUEST>()) {
            if (!isMeant(Progress::idOf(*quest))) continue;
            finishQuest(player, *quest);
            Progress::change(player, Progress::idOf(*quest)).KEY_IS_GET = quest->KEY_FLAG;
        }
    }
    Progress::advance(player);
}

const Preparations questPreparations{{"quests", prepareQuests}, {"islands", prepareIslands}, {"events", prepareEvents}};
}  // namespace

namespace Progress {
QuestId idOf(const M_QUEST& quest) { return {quest.AREA_ID, quest.STAGE_ID, quest.QUEST_ID, quest.QUEST_SUB_ID}; }
// Events borrow the fields of islands: area holds the event, stage its quest and quest the sub
// quest. Every lookup by id must read them the same way.
QuestId idOf(const M_EVENT_QUEST& quest) { return {quest.EVENT_ID, quest.EVENT_QUEST_ID, quest.EVENT_QUEST_SUB_ID, 0, true}; }

Ref<M_QUEST> findQuest(Definitions& tables, const QuestId& id) {
    for (auto& quest : tables.all(&M_QUEST::AREA_ID, id.area))
        if (quest->STAGE_ID == id.stage && quest->QUEST_ID == id.quest && quest->QUEST_SUB_ID == id.sub) return quest;
    return {};
}

Ref<M_EVENT_QUEST> findEventQuest(Definitions& tables, const QuestId& id) {
    for (auto& quest : tables.all(&M_EVENT_QUEST::EVENT_ID, id.area))
        if (quest->EVENT_QUEST_ID == id.stage && quest->EVENT_QUEST_SUB_ID == id.quest) return quest;
    return {};
}

// Gives a copy, so changes to it are lost, and an untried quest yields a fresh row without one
// being stored. Use change to write.
P_QUEST of(Player& player, const QuestId& id) {
    const Ref<P_QUEST> done = player.rows<P_QUEST>().find(&P_QUEST::QUEST, id.name());
    return done ? *done : P_QUEST();
}

P_QUEST& change(Player& player, const QuestId& id) { return player.row(&P_QUEST::QUEST, id.name()); }

// Joins every open quest in turn into the same row, so the last open one in the table is what
// remains.
void advance(Player& player) {
    for (auto& quest : player.tables().all<M_QUEST>())
        if (isOpen(player, idOf(*quest))) join(player.one<U_QUEST>(), *quest);
}

// Puts him right before the given quest: all earlier ones become finished, while the records of
// this one and all later ones are erased. An id that is not in M_QUEST is never reached, and then
// everything is finished.
void moveTo(Player& player, const QuestId& id) {
    bool isAhead = false;
    for (auto& quest : player.tables().all<M_QUEST>()) {
        const Text name = idOf(*quest).name();
        // Once set it stays set, which carries the erasing on through the rest of the table.
        isAhead |= name == id.name();
        if (isAhead)
            std::erase_if(player.rows<P_QUEST>(), [&name](auto& done) { return done->QUEST == name; });
        else
            finishQuest(player, *quest);
    }
    advance(player);
}

bool isOpen(Player& player, const QuestId& id) {
    if (id.isEvent) return isEventQuestOpen(player, id);
    if (!findQuest(player.tables(), id) || !isAreaOpen(player, id.area)) return false;
    // Further boards of a quest ask only for a clear of the board before, not for its notes.
    if (id.sub > 1) return isCleared(player, {id.area, id.stage, id.quest, id.sub - 1});
    if (id.quest <= 1) return true;
    const NoteTally before = tallyNotes(player, id.area, id.quest - 1);
    // All notes on all boards of the quest before are needed: with three boards of 2 notes, all 6.
    // A quest without notes never holds him up.
    return before.home == before.total;
}

// Looks at the calendar only; whether the player has come far enough is for isOpen to say. A daily
// event also needs its weekday within its dates.
bool isRunning(Game& game, const QuestId& id) {
    const Ref<M_EVENT> event = game.tables().find(&M_EVENT::EVENT_ID, id.area);
    if (!event || !Calendar::within(game.now(), event->START_DATE, event->END_DATE)) return false;
    return EventType(event->EVENT_TYPE) != EventType::Daily || game.now().weekday() == event->DAY_TYPE;
}

// Gives the island that still keeps him out, and nothing when the event is free to enter, so a
// result that is set means closed.
Ref<M_AREA> areaBefore(Player& player, int eventId) {
    const Ref<S_EVENT> event = player.tables().find(&S_EVENT::EVENT_ID, eventId);
    if (!event || isAreaCleared(player, event->AFTER_AREA)) return {};
    return player.tables().find(&M_AREA::AREA_ID, event->AFTER_AREA);
}

int triesLeft(Player& player, const M_EVENT& event) {
    // The name must be the one under which starts are counted. An event without a daily limit
    // gives 0 as well, so check ONE_DAY_CHALLENGE_COUNT first.
    return std::max(event.ONE_DAY_CHALLENGE_COUNT - Deeds::today(player, format("event.start.{0}", event.EVENT_ID)), 0);
}

int musicLevel(Player& player, int area) {
    const NoteTally notes = tallyNotes(player, area);
    // Also keeps the division below from meeting a total of 0, since home is never above total.
    if (notes.home == 0) return 0;
    // Multiplies before it divides, as the plain quotient would be 0 until the last note. Of 12
    // notes, 1 gives level 1, 4 give 2, 8 give 3 and only all 12 give 4.
    return 1 + (highestMusicLevel - 1) * notes.home / notes.total;  // the first note is heard at once
}

U_EVENT furthestOf(Player& player, int eventId) {
    U_EVENT furthest;
    for (auto& quest : player.tables().all(&M_EVENT_QUEST::EVENT_ID, eventId))
        if (furthest.EVENT_ID != eventId || isCleared(player, idOf(*quest))) join(furthest, *quest);
    return furthest;
}

ListOf<S_EVENT_LIMIT> limitsOf(Definitions& tables, const QuestId& id) {
    ListOf<S_EVENT_LIMIT> limits = tables.all(&S_EVENT_LIMIT::EVENT_ID, id.area);
    // Limits belong to the quest's stage, so all sub quests under it share them. Only the local
    // list is thinned out.
    std::erase_if(limits, [&id](auto& limit) { return limit->EVENT_QUEST_ID != id.stage; });
    return limits;
}

bool keepsLimits(Player& player, const QuestId& id, int deckId) {
    const DeckLimit::Entrant entrant = entrantOf(player, deckId);
    // A quest without limits admits every deck, as all_of is true for an empty list.
    return std::ranges::all_of(limitsOf(player.tables(), id), [&entrant](auto& limit) {
        return DeckLimit(limit->EVENT_QUEST_LIMIT_ID, limit->EVENT_QUEST_LIMIT_VALUE).admits(entrant);
    });
}
}  // namespace Progress
