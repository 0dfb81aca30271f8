/*
 * Turns a Board into the tables that the client gets for a quest, and into the list of prizes
 * behind them. The constructor lays the tiles one by one: lay finds the method for a tile's code,
 * which appends rows and prizes, and returns the text of the cell for MAP_DATA. The draws share
 * luck_, and the bonus on experience runs on from enemy to enemy, so the order of the tiles shapes
 * the result. Skills and the passer-by go into the Party that is handed in. send then puts the
 * finished tables into a reply, without the prizes.
 */
#include "server/quest/BoardLayout.h"

#include <algorithm>

#include "server/Game.h"
#include "server/battle/Party.h"
#include "server/battle/Skills.h"
#include "server/quest/Progress.h"
#include "server/rules/Goods.h"
#include "server/rules/Neighbours.h"
#include "server/rules/Talks.h"

namespace {
constexpr std::string_view attributeWords[] = {"red", "blue", "green", "yellow", "black"};  // from 1
constexpr const char* linkColours[] = {"Red", "Blue", "Yellow"};                             // from 1
/// They need no record, and their number is the client's to read.
constexpr std::string_view plainCodes[] = {"*", "S", "OB", "HP", "IU", "ID", "DS", "DL", "JU", "JD", "JBU", "JBD", "R"};

template <class T>
T& appended(ListOf<T>& rows) { return *rows.emplace_back(make<T>()); }

/// Doors and switches belong together by their first digit.
int linkOf(const Board& board, const Board::Tile& tile) {
    // "D1" and "D12" both give 1, which is Red. "D", "D4" and "D40" are refused, as there are
    // colours only for 1 to 3.
    const int link = tile.number < 10 ? tile.number : tile.number / 10;
    if (link < 1 || link > int(std::size(linkColours))) board.fail(tile.line, "\"" + tile.mark + "\" has no colour");
    return link;
}
}  // namespace

/// Laying out is free and tells what the chests hold, so the luck changes only with a start.
BoardLayout::BoardLayout(Player& player, const QuestId& id, const Board& board, Party& party)
    : player_(player), id_(id), board_(board), party_(party),
      luck_({player.game.seed(), player.id(), id.area, id.stage, id.quest, id.sub, Progress::of(player, id).CHALLENGE_COUNT}),
      ofLeader_(CharacterRanks::bonus(player)) {
    std::vector<std::vector<Text>> cells(board.rows, std::vector<Text>(board.columns, "-"));
    // Places without a tile stay "-". MAP_DATA gets a line for each row with commas between the
    // cells, as in "-,S,C1".
    for (const Tile& tile : board.tiles) cells[tile.y][tile.x] = lay(tile);
    for (auto& row : cells)
        for (const Text& cell : row) stage.MAP_DATA += (&cell != row.data() ? "," : stage.MAP_DATA.empty() ? "" : "\n") + cell;

    stage.AREA_ID = id.area;
    stage.STAGE_ID = id.stage;
    stage.QUEST_ID = id.quest;
    stage.QUEST_SUB_ID = id.sub;
    stage.EVENT_FLAG = id.isEvent;
    stage.RESOURCES_PATH = board.line("stage").text;
    if (stage.RESOURCES_PATH.empty()) board.fail(1, "a board needs a stage");
    stage.BG_ID = toText(board.setting("sky", 1));
    // A talk that the player has watched already is left out, so that it doesn't start again.
    if (const int talk = board.setting("talk", 0); !Talks::hasWatched(player, talk)) stage.START_TALK_ID = talk;
    stage.SMALL_DAMAGE_RATE = float(player.tables().setting("QUEST_SMALL_DAMAGE_PERCENT", 0)) / 100;
    stage.BIG_DAMAGE_RATE = float(player.tables().setting("QUEST_BIG_DAMAGE_PERCENT", 0)) / 100;
    stage.DENY_CONTINUE = board.line("rules").says("noContinue");
    stage.IS_SCORE_RANKING = board.line("rules").says("score");
}

Text BoardLayout::lay(const Tile& tile) {
    static const std::pair<std::string_view, void (BoardLayout::*)(const Tile&, int)> numbered[] = {
        {"C", &BoardLayout::layCoin},       {"T", &BoardLayout::layChest},      {"N", &BoardLayout::layNote},   {"P", &BoardLayout::layEventPoint},
        {"K", &BoardLayout::layKey},        {"E", &BoardLayout::layEnemies},    {"F", &BoardLayout::layFriend}, {"D", &BoardLayout::layDoor},
        {"SW", &BoardLayout::laySwitch},    {"BT", &BoardLayout::layBreakTile}, {"NPC", &BoardLayout::layNpc},  {"SB", &BoardLayout::laySignBoard},
        {"@", &BoardLayout::layGoal},
    };
    // Gold and silver coins stand in one list, so they have to share their numbers and their code
    // on the map as well. layCoin still tells them apart, by the tile's own code.
    const Text code = tile.code == "G" ? Text("C") : tile.code;
    for (auto [known, layIt] : numbered) {
        if (known != std::string_view(code)) continue;
        // Counted from 1 for each code in the order of the tiles, not taken from the mark: two
        // groups drawn as "E2" may become E1 and E2. The same number goes into the row, its prizes
        // and the map, and ties them together.
        const int number = ++laid_[code];
        (this->*layIt)(tile, number);
        return code + toText(number);
    }
    if (code == "SK") {
        // The floor only names its skill, so the skill's rows have to join those of the party.
        needSkill(takeShared(floors_, &L_TEMP_SKILL_FLOOR::SKILL_FLOOR_ID, tile)->SKILL_ID, tile.line);
        return "SKILL" + toText(tile.number);
    }
    // These keep their mark on the map, because its number is the key of their row.
    if (code == "WI" || code == "WO")
        takeShared(warps_, &L_TEMP_WARP::ID, tile);
    else if (code == "RV")
        takeShared(recoveries_, &L_TEMP_RECOVERY::RECOVERY_ID, tile);
    else if (code == "ED")
        takeShared(traps_, &L_TEMP_DAMAGE_EFFECT::ID, tile);
    else if (code == "ES")
        takeShared(effects_, &L_TEMP_EFFECT_TILE::ID, tile);
    else if (std::ranges::find(plainCodes, std::string_view(code)) == std::end(plainCodes))
        board_.fail(tile.line, "\"" + tile.mark + "\" is no tile");
    return tile.mark;
}

/// Of the tiles that are the same on all boards.
template <class T>
Ref<T> BoardLayout::takeShared(ListOf<T>& rows, int32_t T::*column, const Tile& tile) {
    const Ref<T> row = player_.tables().find(column, tile.number);
    if (!row) board_.fail(tile.line, Text(recordClass<T>().name) + " has no row for \"" + tile.mark + "\"");
    // A mark may be drawn several times, but its row goes into the table once.
    if (!rows.find(column, tile.number)) rows.push_back(row);
    return row;
}

/// With what the rank of the character who leads adds. Its part of the whole sum is dealt out, so that small amounts aren't rounded away.
int BoardLayout::raised(int value, int percent, int64_t& sum) {
    // With 10 percent, two values of 5 become 5 and 6: the whole sum of 10 has earned 1, which is
    // dealt out when it is reached. Rounded one by one, both would stay 5. `sum` therefore has to
    // live on between the calls, and each kind of value needs its own.
    const int64_t before = sum * percent / 100;
    sum += value;
    return int(value + sum * percent / 100 - before);
}

// `number` is that of the tile on the map. The enemies of a group share it and are told apart by
// `position`.
void BoardLayout::addPrize(P_QUEST_PRIZE::Kind kind, int number, const Text& goods, int rank, int position) {
    P_QUEST_PRIZE& prize = appended(prizes);
    prize.KIND = kind;
    prize.NUMBER = number;
    prize.POSITION = position;
    prize.GOODS = goods;
    prize.RANK = rank;
}

/// None if it leaves nothing.
Ref<S_LOOT> BoardLayout::drawLoot(const Text& name, int line) {
    // A name without rows is a fault of the board, while a row without goods is a proper draw of
    // nothing. Callers have to expect none.
    const Ref<S_LOOT> loot = luck_.pick(player_.tables().all(&S_LOOT::NAME, name), &S_LOOT::WEIGHT);
    if (!loot) board_.fail(line, "there is no loot \"" + name + "\"");
    const Goods::List goods = Goods::parse(loot->GOODS);
    if (goods.empty() || goods.front().type != Good::gold) return goods.empty() ? nullptr : loot;
    // The raised amount goes into a joined row, so that the table's row keeps the plain one for
    // later draws. Only the first good of a purse of gold is carried over.
    const Ref<S_LOOT> purse = joined<S_LOOT>(*loot);
    purse->GOODS = format("gold*{0}", raisedGold(goods.front().count));
    return purse;
}

void BoardLayout::needSkill(int skillId, int line) {
    // An id of 0 or less means that there is no skill, and passes.
    if (skillId > 0 && !Skills::addRows(party_.skills, player_.tables(), skillId, 1)) board_.fail(line, format("there is no skill {0}", skillId));
}

void BoardLayout::layCoin(const Tile& tile, int number) {
    constexpr int gold = 1, silver = 2;
    L_TEMP_GP& coin = appended(coins_);
    coin.ID = toText(number);
    coin.TYPE = tile.code == "G" ? gold : silver;
    // A coin of 50 on a board with a power of 150 is worth 75 before the bonus of the leader. The
    // prize takes its amount from the finished row, so that both agree.
    const int worth = player_.tables().setting(coin.TYPE == gold ? "QUEST_GOLD_COIN_GP" : "QUEST_SILVER_COIN_GP", 0);
    coin.GP = raisedGold(worth * board_.setting("power", 100) / 100);
    coin.IS_GET = 0;
    addPrize(P_QUEST_PRIZE::coin, number, format("gold*{0}", coin.GP));
}

void BoardLayout::layChest(const Tile& tile, int number) {
    const Board::Line& line = board_.legend(tile);
    const Ref<S_LOOT> loot = drawLoot(line.text, line.number);
    if (!loot) board_.fail(line.number, "a chest may not be empty");
    // The row has room for one good and shows the first; the prize below keeps the whole loot.
    const Good good = Goods::parse(loot->GOODS).front();
    L_TEMP_TREASURE& chest = appended(chests_);
    chest.ID = toText(number);
    chest.ITEM_TYPE = good.type;
    chest.ITEM_ID = good.id;
    chest.VALUE = good.count;
    chest.ITEM_RANK = loot->RANK;
    addPrize(P_QUEST_PRIZE::chest, number, loot->GOODS, loot->RANK);
}

/// One that has come home is not there again.
void BoardLayout::layNote(const Tile&, int number) {
    L_TEMP_NOTE& note = appended(notes_);
    note.ID = number;
    // Progress knows a note by its number, which follows from the order of the tiles. Moving notes
    // on a board that has been played can therefore change which of them count as found.
    note.IS_GET = Progress::of(player_, id_).hasNote(number);
    addPrize(P_QUEST_PRIZE::note, number);
}

void BoardLayout::layEventPoint(const Tile& tile, int number) {
    const Board::Line& line = board_.legend(tile);
    if (!id_.isEvent) board_.fail(tile.line, "only events have points");
    L_TEMP_EVENT_POINT& point = appended(eventPoints_);
    point.EVENT_POINT_ID = toText(number);
    // With "point=7 worth=3" the prize becomes "point:7*3". The first word of the line names the
    // picture.
    point.ITEM_ID = line.value("point");
    point.EVENT_POINT_VALUE = line.value("worth", 1);
    point.EVENT_POINT_TYPE = point.USE_FLAG = 1;
    point.ASSET_PATH = "quest";
    point.ASSET_NAME = "EventPoint_" + line.words.front();
    point.SOUND_PATH = "quest_sound";
    point.SOUND_NAME = "se_get_point";
    addPrize(P_QUEST_PRIZE::eventPoint, number, format("point:{0}*{1}", point.ITEM_ID, point.EVENT_POINT_VALUE));
}

void BoardLayout::layKey(const Tile& tile, int number) {
    const Board::Line& line = board_.legend(tile);
    if (!id_.isEvent) board_.fail(tile.line, "only events have keys");
    L_TEMP_UNLOCK_KEY& key = appended(keys_);
    key.KEY_ID = toText(number);
    // "coins" gives 1, "enemies" 2 and both together 3; 0 is refused below.
    key.OPEN_TYPE = line.says("coins") + 2 * line.says("enemies");
    key.OPEN_VALUE = line.value("needs", 1);
    if (key.OPEN_TYPE == 0) board_.fail(line.number, "a key comes by coins, enemies or both");
    addPrize(P_QUEST_PRIZE::key, number);
}

/// The toughest of a group, by what it is worth, stands for it on the board.
void BoardLayout::layEnemies(const Tile& tile, int number) {
    constexpr int largestGroup = 3;
    const Board::Line& line = board_.legend(tile);
    // enemies_ holds the groups of the whole board, so this group is what lies from `first` on.
    const size_t first = enemies_.size();
    Ref<S_ENEMY> toughestKind;
    Ref<L_TEMP_ENEMY_DETAIL> toughest;
    for (const Text& word : line.words) {
        // These two words describe the group; any other has to be an enemy, and addEnemy refuses
        // it if it isn't.
        if (word == "escort" || word.starts_with("moves=")) continue;
        const Ref<S_ENEMY> kind = addEnemy(line, word, number, int(enemies_.size() - first) + 1);
        // Compared before the bonus is added, because the bonus depends on the enemies before and
        // could tip the scales between equals. Of equals the first stays.
        if (!toughest || enemies_.back()->EXP > toughest->EXP) toughest = enemies_.back(), toughestKind = kind;
    }
    if (!toughest || enemies_.size() - first > largestGroup) board_.fail(line.number, "a group has one to three enemies");
    for (size_t i = first; i < enemies_.size(); ++i) {
        L_TEMP_ENEMY_DETAIL& enemy = *enemies_[i];
        // The others of an escort point to the toughest, who himself has no parent set here. This
        // has to wait until the whole group is known.
        if (line.says("escort") && &enemy != toughest.get()) enemy.PARENT_ID = toughest->ENEMY_ID;
        enemy.EXP = raised(enemy.EXP, ofLeader_.EXP, experience_);
        // Stands beside the prize that addEnemy may have written for the loot of the same group
        // and position.
        addPrize(P_QUEST_PRIZE::enemy, number, format("exp*{0}, yell*{1}", enemy.EXP, enemy.YELL), 0, enemy.APPEAR_POSITION);
    }

    L_TEMP_ENEMY& group = appended(groups_);
    group.ENEMY_GROUP_ID = number;
    // The map shows the toughest, and the way of battle comes from his kind too, whatever the
    // others are.
    group.VIEW_ENEMY_ID = toughest->ENEMY_ID;
    group.BATTLE_TYPE = toughestKind->BATTLE_TYPE;
    group.MOVE_PATTERN = line.value("moves");
    group.IS_BATTLE = group.IS_DEFEAT = group.MOVE_PATTERN_INDEX = group.POINT_X = group.POINT_Y = group.GIMMICK_TYPE = 0;
    group.ASSET_NAME = toughest->ASSET_NAME + "_Map";
    group.ASSET_PATH = toughest->ASSET_PATH;
}

/// `word` is as "puff:red", or with a power of its own, in percent of the board's, "puff:red:50".
Ref<S_ENEMY> BoardLayout::addEnemy(const Board::Line& line, const Text& word, int group, int position) {
    const std::vector<Text> parts = split(word, ":");
    const Ref<S_ENEMY> kind = player_.tables().find(&S_ENEMY::SHAPE, parts[0]);
    // A word of one part has to be both, a shape that is called like its colour. The place among
    // the colours, from 1, becomes ATTRIBUTE_TYPE.
    const auto colour = std::ranges::find(attributeWords, std::string_view(parts.size() > 1 ? parts[1] : parts[0]));
    // A share that can't be read becomes 0, and is refused below together with negative ones.
    const int share = parts.size() > 2 ? readInt(parts[2]).value_or(0) : 100;
    if (!kind || colour == std::end(attributeWords) || share <= 0) board_.fail(line.number, "\"" + word + "\" is no enemy");

    L_TEMP_ENEMY_DETAIL& enemy = *enemies_.emplace_back(joined<L_TEMP_ENEMY_DETAIL>(*kind));
    // Both factors are percents, hence the 10'000: a power of 150 and a share of 50 make 7500, and
    // 200 HP become 150. In 64 bits, as the product with a large value would not fit an int.
    const int64_t power = int64_t(board_.setting("power", 100)) * share;
    for (int32_t* value : {&enemy.HP, &enemy.ATT, &enemy.DEF, &enemy.EXP}) *value = int(*value * power / 10'000);
    // Taken after the scaling, so that the enemy starts with full HP.
    enemy.HP_MAX = enemy.HP;
    enemy.ENEMY_GROUP_ID = group;
    enemy.APPEAR_POSITION = position;
    // Counts from 1 over the whole board and not within the group, as drops and escorts refer to
    // it. It relies on the enemy being in the list already.
    enemy.ENEMY_ID = int(enemies_.size());
    enemy.ENEMY_TYPE = kind->BATTLE_TYPE;
    enemy.ATTRIBUTE_TYPE = int(colour - std::begin(attributeWords)) + 1;
    enemy.ASSET_PATH = "enemy_" + kind->SHAPE;
    enemy.ASSET_NAME = format("{0}_{1}", kind->SHAPE, enemy.ATTRIBUTE_TYPE);
    enemy.SKILL_LV = enemy.FIRST_SKILL_LV = 1;
    enemy.GP = enemy.DROP_ID = 0;
    needSkill(enemy.SKILL_ID, line.number);
    needSkill(enemy.FIRST_SKILL_ID, line.number);

    const Board::Line& usual = board_.line("loot");
    // Loot of the kind goes before the usual loot of the board. Without either, or after a draw of
    // nothing, DROP_ID stays 0 and no drop is written.
    const Ref<S_LOOT> loot = !kind->LOOT.empty() ? drawLoot(kind->LOOT, line.number) : usual.number ? drawLoot(usual.text, usual.number) : nullptr;
    if (!loot) return kind;
    const Good good = Goods::parse(loot->GOODS).front();
    L_TEMP_ENEMY_DROP& drop = appended(drops_);
    drop.ID = enemy.DROP_ID = enemy.ENEMY_ID;
    // Goods other than these three are shown as material, while the prize keeps what they really
    // are.
    drop.ITEM_TYPE = good.type == Good::gold || good.type == Good::card || good.type == Good::costume ? good.type : Good::material;
    drop.ITEM_ID = good.id;
    drop.ITEM_NUM = good.count;
    drop.ITEM_RANK = loot->RANK;
    drop.ICON_ASSET_PATH = "quest";
    addPrize(P_QUEST_PRIZE::enemy, group, loot->GOODS, loot->RANK, position);
    return kind;
}

void BoardLayout::layFriend(const Tile& tile, int number) {
    if (number > 1) board_.fail(tile.line, "only one friend waits on a board");
    // The supporter is read from the party, so he has to be in it before the board is laid out. If
    // no neighbour can be read, the tile stays on the map but nobody joins the party.
    const int supporter = party_.friends.empty() ? 0 : party_.friends.front()->FRIEND_ID;
    if (const auto other = Neighbours::read(player_.game, Neighbours::pickFor(player_, supporter))) party_.addPasserBy(*other, number);
}

void BoardLayout::layDoor(const Tile& tile, int number) {
    // The line may be missing, unlike that of a chest: an empty one gives mode 0, no INIT_FLAG and
    // a limit of 1.
    const Board::Line& line = board_.line(tile.mark);
    L_TEMP_DOOR& door = appended(doors_);
    door.ID = number;
    door.LINK_ID = linkOf(board_, tile);
    // "flips" gives 2 and goes before "latches", which gives 1.
    door.MODE = line.says("flips") ? 2 : line.says("latches");
    door.INIT_FLAG = line.says("open");
    door.LIMIT_COUNT = line.value("needs", 1);
    door.ASSET_NAME = Text("Door_") + linkColours[door.LINK_ID - 1];
}

void BoardLayout::laySwitch(const Tile& tile, int number) {
    const Board::Line& line = board_.line(tile.mark);
    L_TEMP_SWITCH& button = appended(switches_);
    button.ID = number;
    button.LINK_ID = linkOf(board_, tile);
    button.MODE = line.says("twin") ? 2 : line.says("push");
    // A switch without a word has mode 0 like one that says "toggle", but a limit of 1 instead of
    // 0. "push" has the limit of 1 too, "twin" has 0.
    button.LIMIT_COUNT = !line.says("twin") && !line.says("toggle");
    button.TALK_ID = line.value("talk");
    // Set where there is no talk, so the flag means that none is outstanding.
    button.IS_TALK = button.TALK_ID == 0;
    button.ASSET_NAME = Text("Switch_") + linkColours[button.LINK_ID - 1];
}

void BoardLayout::layBreakTile(const Tile&, int number) {
    L_TEMP_BREAK_TILE& tile = appended(breakTiles_);
    tile.ID = number;
    tile.ASSET_NAME = "BreakTile";
}

void BoardLayout::laySignBoard(const Tile& tile, int number) {
    const Board::Line& line = board_.legend(tile);
    // Only the first bar parts the title from the message. "Help | Go left | Then up" gives the
    // title "Help" and two lines, "Go left" and "Then up". Further bars break a line only with a
    // space on both sides.
    const size_t bar = line.text.find('|');
    if (bar == Text::npos) board_.fail(line.number, "a sign board says: title | first line | second line");
    L_TEMP_SIGNBOARD& sign = appended(signBoards_);
    sign.ID = number;
    sign.TITLE = trimmed(line.text.substr(0, bar));
    sign.MESSAGE = replaceAll(trimmed(line.text.substr(bar + 1)), " | ", "\n");
    sign.DIALOG_TYPE = 0;
}

void BoardLayout::layNpc(const Tile& tile, int number) {
    const Board::Line& line = board_.legend(tile);
    L_TEMP_NPC& npc = appended(npcs_);
    npc.ID = number;
    npc.ASSET_NAME = "Npc_" + line.words.front();
    npc.TALK_ID = line.value("talk");
    // Unlike at a goal, it makes no difference whether the player has watched the talk before.
    npc.IS_TALK = npc.TALK_ID == 0;
}

void BoardLayout::layGoal(const Tile& tile, int number) {
    // A goal may do without a line; it then has no picture of its own and no talk.
    const Board::Line& line = board_.line(tile.mark);
    L_TEMP_GOAL& goal = appended(goals_);
    goal.ID = number;
    goal.GOAL_ASSET_NAME = line.says("boss") ? "Goal_Boss" : "";
    goal.TALK_ID = line.value("talk");
    // A talk that has been watched counts as done, just like none.
    goal.IS_TALK = goal.TALK_ID == 0 || Talks::hasWatched(player_, goal.TALK_ID);
    addPrize(P_QUEST_PRIZE::goal, number);
}

/// Empty tables too: the client would keep those of the quest before.
void BoardLayout::send(Reply& reply) const {
    reply.set(stage).set(coins_).set(chests_).set(notes_).set(groups_).set(enemies_).set(drops_).set(doors_).set(switches_);
    reply.set(breakTiles_).set(signBoards_).set(npcs_).set(goals_).set(warps_).set(recoveries_).set(floors_).set(traps_).set(effects_);
    // Other quests don't set these tables at all, which is why layEventPoint and layKey refuse
    // their tiles outside events.
    if (id_.isEvent) reply.set(eventPoints_).set(keys_).set(ListOf<L_TEMP_UNLOCK>());

    Definitions& tables = player_.tables();
    // The area of an event's id is the number of the event and no area, so events take the bonus
    // rows of area 0.
    const int area = id_.isEvent ? 0 : id_.area;
    reply.set(tables.all(&L_TEMP_BONUS_SYMBOL::AREA_ID, area)).set(tables.all(&L_TEMP_BONUS_VOLUME::AREA_ID, area));
    reply.set(ListOf<L_TEMP_BONUS_CHARACTER>());
}
