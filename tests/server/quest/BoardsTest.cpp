// Everything that the game's boards and skills name is there, and every board can be walked.

#include <fstream>
#include <map>
#include <set>
#include <sstream>

#include "Quests.h"
#include "battle/ZT_QuestDef.h"
#include "data/records/Avatar.h"
#include "data/records/Cards.h"
#include "data/records/System.h"
#include "engine/base/Log.h"
#include "server/battle/Skills.h"
#include "server/quest/BoardLayout.h"
#include "server/rules/Decks.h"
#include "server/rules/Goods.h"
#include "server/rules/Neighbours.h"
#include "server/rules/Ranks.h"

namespace {
/// Tries every way over a map.
class Walker {
public:
    using Cell = std::pair<int, int>;
    // All that decides where a walk can go from here. Two arrivals with equal states count as one,
    // which is what lets the search end, so anything new that affects moves has to be a member and
    // take part in the comparison.
    struct State {
        Cell cell;
        std::map<int, int> presses, doorCounts, doorsOpen;  // by the tile's number
        std::set<int> broken, notes;
        auto operator<=>(const State&) const = default;
    };

    Walker(const Text& map, ListOf<L_TEMP_DOOR> doors, ListOf<L_TEMP_SWITCH> switches) : doors_(std::move(doors)), switches_(std::move(switches)) {
        int y = 0;
        for (const Text& line : split(map, "\n")) {
            int x = 0;
            for (const Text& cell : split(line, ",")) {
                // Splits "JB2" into the code JB and the number 2. A cell without digits is all
                // code and gets number 0; the min covers that case, where find_first_of gives
                // npos.
                const size_t digits = std::min(cell.find_first_of("0123456789"), cell.size());
                if (cell != "-") tiles[{x, y}] = {cell.substr(0, digits), readInt(cell.substr(digits)).value_or(0)};
                ++x;
            }
            ++y;
        }
        State first{find("S", 0)};
        // Every door needs its entry before the walk starts, because isOpen looks it up with at,
        // which throws if there is none.
        for (auto& door : doors_) first.doorsOpen[door->ID] = door->INIT_FLAG, first.doorCounts[door->ID] = 0;
        visit(first);
    }

    /// Where the goal can no longer be reached from.
    std::set<Cell> traps() const {
        // Works backwards from the goals: a state joins as soon as one of its next states is in,
        // until a pass adds nothing. If A leads to B and C, and only B leads to the goal, then A
        // is in and C is a trap. A cell counts as a trap even if just one of its states is stuck.
        // Without any goal the loop doesn't run and all visited cells are traps.
        std::set<State> safe = goals;
        for (size_t before = 0; before != safe.size();) {
            before = safe.size();
            for (auto& [state, next] : ways_)
                if (std::ranges::any_of(next, [&safe](auto& other) { return safe.contains(other); })) safe.insert(state);
        }
        std::set<Cell> cells;
        for (auto& [state, next] : ways_)
            if (!safe.contains(state)) cells.insert(state.cell);
        return cells;
    }

    std::map<Cell, std::pair<Text, int>> tiles;
    std::set<Cell> reached;
    std::set<State> goals;

private:
    static Cell moved(Cell cell, int across, int down) {
        // Odd columns lie half a row lower, so positions are counted in half rows. From column 2,
        // row 3, one step down gives 2*3+0+1 = 7, which is row 3 in column 3; from there another
        // gives 8, row 4 in column 4. Above the top the result is set to -1, as -1 / 2 would round
        // to row 0.
        const int halfRow = 2 * cell.second + cell.first % 2 + down;
        return {cell.first + across, halfRow < 0 ? -1 : halfRow / 2};
    }
    Cell find(const Text& code, int number) const {
        for (auto& [cell, tile] : tiles)
            if (tile == std::pair(code, number)) return cell;
        // No tile is ever stored at this cell, so a walk that is sent here ends at once.
        return {-1, -1};
    }
    bool isOpen(const State& state, Cell cell) const {
        if (!tiles.contains(cell)) return false;
        auto& [code, number] = tiles.at(cell);
        // A door depends on the switches pressed so far, a BT tile holds until it has been stepped
        // on, and OB never lets anyone in.
        return code == "D" ? state.doorsOpen.at(number) : code == "BT" ? !state.broken.contains(number) : code != "OB";
    }

    void press(State& state, const L_TEMP_SWITCH& button) const {
        int& count = state.presses[button.ID];
        if (button.LIMIT_COUNT > 0 && count >= button.LIMIT_COUNT) return;
        // A switch with a limit counts up to it and then does nothing more; one without a limit
        // goes back and forth between 1 and 0.
        count = button.LIMIT_COUNT > 0 ? count + 1 : (count + 1) % 2;
        for (auto& door : doors_) {
            if (door->LINK_ID != button.LINK_ID) continue;
            int &pressed = state.doorCounts[door->ID], &open = state.doorsOpen[door->ID];
            // An odd count adds a press to the door and an even one takes it back, never below 0.
            pressed = std::max(pressed + (count % 2 ? 1 : -1), 0);
            // Mode 2 flips the door each time. Otherwise it opens when enough presses are held,
            // and mode 1 keeps it open until the last is gone. With a limit of 2, going from two
            // presses to one closes a mode 0 door but not a mode 1 door.
            open = door->MODE == 2 ? !open : pressed >= door->LIMIT_COUNT || (door->MODE == 1 && open && pressed > 0);
        }
        // Linked switches of mode 2 act as one, so they all take over the new count.
        for (auto& twin : switches_)
            if (button.MODE == 2 && twin->LINK_ID == button.LINK_ID) state.presses[twin->ID] = count;
    }

    void visit(const State& arrived) {
        // The state is entered before anything else, which stops circles. It also records a
        // landing beside the map: having no way on, it shows up among the traps.
        if (!ways_.try_emplace(arrived).second || !tiles.contains(arrived.cell)) return;
        reached.insert(arrived.cell);
        // The tile's effects go into a copy, since arrived is the key under which the ways are
        // kept.
        State state = arrived;
        const auto [code, number] = tiles.at(state.cell);
        if (code == "OB") return;
        if (code == "@") return void(goals.insert(arrived));
        if (code == "N") state.notes.insert(number);
        if (code == "BT") state.broken.insert(number);
        // Pressing comes before the targets are chosen, so a door that this switch opens or shuts
        // already counts for the next step. The map may only name switches that have a row.
        if (code == "SW") press(state, *switches_.find(&L_TEMP_SWITCH::ID, number));

        std::vector<Cell> targets;
        // A jump goes one column further than its number: J2 from column 0, row 0 moves three
        // columns and three half rows, to column 3, row 1.
        const int far = code.starts_with("J") ? number + 1 : 1;
        if (code == "WI")
            targets.push_back(find("WO", number));
        else if (code.starts_with("J") || code.starts_with("I"))
            targets.push_back(moved(state.cell, code.starts_with("JB") ? -far : far, code.ends_with("U") ? -far : far));
        else
            for (int down : {-1, 1})
                if (isOpen(state, moved(state.cell, 1, down))) targets.push_back(moved(state.cell, 1, down));
        for (Cell target : targets) {
            state.cell = target;
            ways_[arrived].push_back(state);
            // The callee refers to this very state, so its cell may change only after the visit
            // returns.
            visit(state);
        }
    }

    ListOf<L_TEMP_DOOR> doors_;
    ListOf<L_TEMP_SWITCH> switches_;
    std::map<State, std::vector<State>> ways_;
};

class Boards : public Quests {
protected:
    void SetUp() override {
        Quests::SetUp();
        options_.clock = sunday;
        // Any error that is logged while a board is prepared fails the test, even if the reply
        // looks right.
        listener_ = Log::listen([](const LogLine& line) { EXPECT_NE(line.kind, LogKind::error) << line.where << ": " << line.message; });
        veteran_ = create("veteran");
    }
    // The listener goes first, so it can't stay behind for other tests.
    void TearDown() override {
        Log::unlisten(listener_);
        Quests::TearDown();
    }

    /// By the names in its archive's directory.
    bool holds(const Text& bundle, const Text& asset) {
        std::string& bytes = bundles_[lower(bundle)];
        // Archives are asked about many times, so their bytes are kept. A missing file gives no
        // bytes, and then nothing is found in it.
        if (bytes.empty()) bytes = (std::stringstream() << std::ifstream(options_.content + "/bundles/" + lower(bundle)).rdbuf()).str();
        // The dot ends the name, so that "Door_1" isn't taken for there because of "Door_10.".
        return bytes.find(asset + ".") != std::string::npos;
    }

    template <class T>
    void expectAssets(const JsonValue& laid, Text T::*name, Text T::*path) {
        for (auto& row : rowsOf<T>(laid)) {
            // A row without a path of its own uses the board's. An empty name asks for nothing and
            // passes.
            const Text bundle = ((*row).*path).empty() ? laid["L_TEMP_STAGE"]["RESOURCES_PATH"].text() : (*row).*path;
            EXPECT_TRUE(((*row).*name).empty() || holds(bundle, (*row).*name)) << bundle << " lacks " << (*row).*name;
        }
    }

    void expectLooks(const JsonValue& laid) {
        expectAssets(laid, &L_TEMP_ENEMY::ASSET_NAME, &L_TEMP_ENEMY::ASSET_PATH);
        expectAssets(laid, &L_TEMP_ENEMY_DETAIL::ASSET_NAME, &L_TEMP_ENEMY_DETAIL::ASSET_PATH);
        expectAssets(laid, &L_TEMP_DOOR::ASSET_NAME, &L_TEMP_DOOR::ASSET_PATH);
        expectAssets(laid, &L_TEMP_SWITCH::ASSET_NAME, &L_TEMP_SWITCH::ASSET_PATH);
        expectAssets(laid, &L_TEMP_NPC::ASSET_NAME, &L_TEMP_NPC::ASSET_PATH);
        expectAssets(laid, &L_TEMP_BREAK_TILE::ASSET_NAME, &L_TEMP_BREAK_TILE::ASSET_PATH);
        expectAssets(laid, &L_TEMP_GOAL::GOAL_ASSET_NAME, &L_TEMP_GOAL::GOAL_ASSET_PATH);
        expectAssets(laid, &L_TEMP_WARP::IN_ASSET_NAME, &L_TEMP_WARP::IN_ASSET_PATH);
        expectAssets(laid, &L_TEMP_WARP::OUT_ASSET_NAME, &L_TEMP_WARP::OUT_ASSET_PATH);
        expectAssets(laid, &L_TEMP_WARP::OUT_SE_ASSET_NAME, &L_TEMP_WARP::OUT_SE_ASSET_PATH);
        expectAssets(laid, &L_TEMP_DAMAGE_EFFECT::EFFECT_ASSET_NAME, &L_TEMP_DAMAGE_EFFECT::EFFECT_ASSET_PATH);
        expectAssets(laid, &L_TEMP_EFFECT_TILE::EFFECT_ASSET_NAME, &L_TEMP_EFFECT_TILE::EFFECT_ASSET_PATH);
        expectAssets(laid, &L_TEMP_EFFECT_TILE::SOUND_ASSET_NAME, &L_TEMP_EFFECT_TILE::SOUND_ASSET_PATH);
        expectAssets(laid, &L_TEMP_SKILL_FLOOR::SKILL_ASSET_NAME, &L_TEMP_SKILL_FLOOR::SKILL_ASSET_PATH);
        expectAssets(laid, &L_TEMP_SKILL_FLOOR::SKILL_ASSET_SE_NAME, &L_TEMP_SKILL_FLOOR::SKILL_ASSET_SE_PATH);
        expectAssets(laid, &L_TEMP_EVENT_POINT::ASSET_NAME, &L_TEMP_EVENT_POINT::ASSET_PATH);
        expectAssets(laid, &L_TEMP_EVENT_POINT::SOUND_NAME, &L_TEMP_EVENT_POINT::SOUND_PATH);
        const JsonValue stage = laid["L_TEMP_STAGE"];
        // Event boards have their music in an archive of its own, named after the board's with
        // "_Music" added.
        const Text music = stage["RESOURCES_PATH"].text() + (stage["EVENT_FLAG"].whole() ? "_Music" : "");
        EXPECT_TRUE(holds(music, format("Music_{0}", stage["NOTE_LV"].whole())));
    }

    /// `quest` is the row that the map's pages show.
    template <class Row>
    void expectSound(const Row& quest) {
        const QuestId id = Progress::idOf(quest);
        SCOPED_TRACE(id.name() + ".board");
        const JsonValue laid = prepare(veteran_, id);
        ASSERT_EQ(code(laid), 200);
        ASSERT_EQ(laid["STATUS"].whole(-1), 0);
        expectLooks(laid);

        // The constructor walks the whole map, so traps, reached cells and goals are complete from
        // here on.
        const Walker walker(laid["L_TEMP_STAGE"]["MAP_DATA"].text(), rowsOf<L_TEMP_DOOR>(laid), rowsOf<L_TEMP_SWITCH>(laid));
        EXPECT_EQ(walker.traps(), std::set<Walker::Cell>());
        for (auto& [cell, tile] : walker.tiles) {
            codes_.insert(tile.first);
            EXPECT_TRUE(tile.first == "OB" || walker.reached.contains(cell)) << "nothing leads to " << tile.first << " in column " << cell.first;
        }
        // Each goal state holds the notes of a single run. Notes that can only be gathered in
        // different runs therefore don't add up.
        EXPECT_TRUE(std::ranges::any_of(walker.goals, [&quest](auto& goal) { return int(goal.notes.size()) == quest.NOTE_APPEAR; }))
            << "one run finds all notes";
        EXPECT_EQ(int(laid["L_TEMP_NOTE"].size()), quest.NOTE_APPEAR);
        EXPECT_EQ(int(laid["L_TEMP_TREASURE"].size()), quest.TREASURE_APPEAR);

        std::set<Text> met;
        for (auto& enemy : rowsOf<L_TEMP_ENEMY_DETAIL>(laid)) met.insert(toText(enemy->ATTRIBUTE_TYPE)), shapes_.insert(enemy->ASSET_PATH);
        // The set leaves out repeats and sorts the attributes as text, so the quest has to list
        // them once each and in that order.
        EXPECT_EQ(std::vector(met.begin(), met.end()), split(quest.ENEMY_ATTRIBUTE, ","));
    }

    Device veteran_;
    // Gathered by expectSound over all boards and compared only at the end, as no single board has
    // every tile or enemy.
    std::set<Text> codes_, shapes_;

private:
    std::map<Text, std::string> bundles_;
    int listener_ = 0;
};
}  // namespace

TEST_F(Boards, AllCanBeWalkedAndHaveWhatTheyName) {
    with(veteran_, [](Player& player) { Decks::set<U_DECK>(player, 1, {Goods::give(player, Good{Good::card, 1, 101}).cards}); });  // keeps all limits
    Definitions tables(options_.content + "/tables");
    for (auto& quest : tables.all<M_QUEST>())
        if (quest->QUEST_ID != Progress::storyQuest) expectSound(*quest);
    // Events with BOARDS_OF set are passed over; a quest whose event has no row is still checked.
    for (auto& quest : tables.all<M_EVENT_QUEST>())
        if (const auto event = tables.find(&S_EVENT::EVENT_ID, quest->EVENT_ID); !event || !event->BOARDS_OF) expectSound(*quest);
    // Numbers were split off before, so JB2 and JB3 count as one kind.
    EXPECT_EQ(codes_.size(), 32u) << "every kind of tile is met";
    EXPECT_EQ(shapes_.size(), tables.all<S_ENEMY>().size());
}

TEST_F(Boards, LootAndNeighboursNameWhatThereIs) {
    with(veteran_, [this](Player& player) {
        for (auto& loot : player.tables().all<S_LOOT>())
            for (const Good& good : Goods::parse(loot->GOODS)) EXPECT_FALSE(Goods::describe(player.tables(), good)->ITEM_NAME.empty()) << loot->GOODS;
        for (auto& item : player.tables().all(&S_ITEM::KIND, "point")) EXPECT_TRUE(holds(item->ASSET_PATH, item->ASSET_NAME));
        for (auto& neighbour : player.tables().all<S_NEIGHBOUR>()) {
            EXPECT_TRUE(player.tables().find(&M_CARD::CARD_ID, neighbour->LEADER_CARD_ID)) << neighbour->USER_ID;
            EXPECT_TRUE(player.tables().find(&S_RANK::LV, neighbour->LV)) << neighbour->USER_ID;
        }
    });
}

TEST_F(Boards, SkillsHaveStepsEffectsAndDescriptionsWithTheirFigures) {
    Definitions tables(options_.content + "/tables");
    std::set<int> kinds;
    // A skill number of 0 or less means that the card has none.
    for (auto& card : tables.all<M_CARD>()) EXPECT_TRUE(card->SKILL_ID <= 0 || tables.find(&M_SKILL::SKILL_ID, card->SKILL_ID)) << card->CARD_ID;
    for (auto& skill : tables.all<M_SKILL>()) {
        SCOPED_TRACE(skill->SKILL_ID);
        const int level = skill->SKILL_LV_MAX;
        ListOf<L_TEMP_SKILL> rows;
        // Exactly one side may yield something: a skill has either rows for battle or passive
        // ones, and one with neither or both fails.
        EXPECT_NE(Skills::addRows(rows, tables, skill->SKILL_ID, level), !Skills::passiveRows(tables, skill->SKILL_ID, level).empty());
        for (auto& row : rows) {
            kinds.insert(row->SKILL_TYPE);
            EXPECT_TRUE(skill->SCENE == 2 || tables.find(&M_EFFECT::EFFECT_NAME, row->EFFECT_ID)) << row->EFFECT_ID;  // floors send none
            EXPECT_TRUE(tables.find(&M_TARGET_SET::TARGET_SET_ID, row->TARGET_SET_ID));
        }
        const Text text = Skills::explain(tables, skill->SKILL_ID, level);
        for (auto& step : tables.all(&S_SKILL_STEP::SKILL_ID, skill->SKILL_ID))
            for (int figure : {step->valueAt(level), step->TURNS, step->COUNT})
                EXPECT_TRUE(figure <= 1 || figure == 100 || text.find(toText(figure)) != Text::npos) << figure << " is not in " << text;
    }
    // Each range is walked by number, so every value between its ends must be used by some skill
    // that has battle rows.
    for (auto [first, last] : {std::pair{E_SKILL::ATK, E_SKILL::COUNTER_ATTACK}, {E_SKILL::POISON, E_SKILL::CONFUSION}, {E_SKILL::ATK_ZERO, E_SKILL::ADD_COOLTIME_INVALID}})
        for (int kind = int(first); kind <= int(last); ++kind) EXPECT_TRUE(kinds.contains(kind)) << kind;
}

TEST(BoardFile, AFaultIsToldWithItsLine) {
    const struct {
        const char *text, *where;
    } cases[] = {
        {"stage a\n| S     @\n|   *", "a.board:3"},            // between two columns
        {"stage a\n| S  *  @", "a.board:2"},                   // half a row off
        {"| S     @\n|    *\n\nE1 puff:red", "a.board:4"},     // told, but not drawn
        {"stage a\nstage b\n| S     @\n|    *", "a.board:2"},  // told twice
        {"| *     @", "a.board:1"},                            // no start
    };
    for (auto [text, where] : cases) {
        Text told;
        const int listener = Log::listen([&told](const LogLine& line) { told = line.where; });
        EXPECT_THROW(Board("a.board", text), Refusal) << text;
        // The listener writes into told, so it has to go before that variable does.
        Log::unlisten(listener);
        EXPECT_EQ(told, where) << text;
    }
}
