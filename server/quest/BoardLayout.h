#pragma once
#include "data/records/Battle.h"
#include "server/quest/Board.h"
#include "server/quest/QuestId.h"
#include "server/rules/Chance.h"
#include "server/rules/CharacterRanks.h"

class Party;
class Player;
class Reply;

/// A kind of enemy at the power 100, which suits a new player's deck.
struct S_ENEMY : Record<S_ENEMY> {
    TXT(SHAPE, "");
    TXT(ENEMY_NAME, "");
    INT(BATTLE_TYPE, 0);
    INT(HP, 0);
    INT(ATT, 0);
    INT(DEF, 0);
    INT(EXP, 0);
    INT(YELL, 0);
    INT(COOL_TIME, 2);
    INT(SKILL_ID, 0);
    INT(SKILL_TRIGGER, 0);  // plain attacks before each skill
    INT(FIRST_SKILL_ID, 0);
    INT(FIRST_ATTACK, 0);
    TXT(LOOT, "");  // in place of the board's
};

/// What a chest may hold or an enemy drop. One row of a name is drawn; one without goods leaves nothing.
struct S_LOOT : Record<S_LOOT> {
    TXT(NAME, "");
    INT(WEIGHT, 1);
    TXT(GOODS, "");  // a single kind
    INT(RANK, 1);    // of its chest: bronze, silver, gold, coin
};

/// Something that was laid out for the running quest. Nothing else can be won there.
struct P_QUEST_PRIZE : Record<P_QUEST_PRIZE> {
    enum Kind { coin, chest, note, eventPoint, enemy, key, goal };

    INT(KIND, 0);
    INT(NUMBER, 0);    // of its tile
    INT(POSITION, 0);  // of an enemy in its group
    TXT(GOODS, "");
    INT(RANK, 0);  // from 1 on the result shows it
};

/// One run of a board: its tiles numbered, its chests filled and its enemies lined up.
class BoardLayout {
public:
    /// Enemies' and floors' skills and those met on the way join the party.
    BoardLayout(Player& player, const QuestId& id, const Board& board, Party& party);

    void send(Reply& reply) const;

    L_TEMP_STAGE stage;
    ListOf<P_QUEST_PRIZE> prizes;

private:
    using Tile = Board::Tile;

    Text lay(const Tile& tile);  // gives its cell of the map
    template <class T>
    Ref<T> takeShared(ListOf<T>& rows, int32_t T::*column, const Tile& tile);
    int raised(int value, int percent, int64_t& sum);
    int raisedGold(int value) { return raised(value, ofLeader_.GP, gold_); }
    void addPrize(P_QUEST_PRIZE::Kind kind, int number, const Text& goods = "", int rank = 0, int position = 0);
    Ref<S_LOOT> drawLoot(const Text& name, int line);
    void needSkill(int skillId, int line);

    void layCoin(const Tile& tile, int number);
    void layChest(const Tile& tile, int number);
    void layNote(const Tile& tile, int number);
    void layEventPoint(const Tile& tile, int number);
    void layKey(const Tile& tile, int number);
    void layEnemies(const Tile& tile, int number);
    Ref<S_ENEMY> addEnemy(const Board::Line& line, const Text& word, int group, int position);
    void layFriend(const Tile& tile, int number);
    void layDoor(const Tile& tile, int number);
    void laySwitch(const Tile& tile, int number);
    void layBreakTile(const Tile& tile, int number);
    void laySignBoard(const Tile& tile, int number);
    void layNpc(const Tile& tile, int number);
    void layGoal(const Tile& tile, int number);

    Player& player_;
    const QuestId id_;
    const Board& board_;
    Party& party_;
    Chance luck_;
    Dict<Text, int> laid_;  // by code
    const CharacterRanks::Values ofLeader_;
    int64_t gold_ = 0, experience_ = 0;  // so far, without what she adds

    ListOf<L_TEMP_GP> coins_;
    ListOf<L_TEMP_TREASURE> chests_;
    ListOf<L_TEMP_NOTE> notes_;
    ListOf<L_TEMP_EVENT_POINT> eventPoints_;
    ListOf<L_TEMP_UNLOCK_KEY> keys_;
    ListOf<L_TEMP_ENEMY> groups_;
    ListOf<L_TEMP_ENEMY_DETAIL> enemies_;
    ListOf<L_TEMP_ENEMY_DROP> drops_;
    ListOf<L_TEMP_DOOR> doors_;
    ListOf<L_TEMP_SWITCH> switches_;
    ListOf<L_TEMP_BREAK_TILE> breakTiles_;
    ListOf<L_TEMP_SIGNBOARD> signBoards_;
    ListOf<L_TEMP_NPC> npcs_;
    ListOf<L_TEMP_GOAL> goals_;
    ListOf<L_TEMP_WARP> warps_;
    ListOf<L_TEMP_RECOVERY> recoveries_;
    ListOf<L_TEMP_SKILL_FLOOR> floors_;
    ListOf<L_TEMP_DAMAGE_EFFECT> traps_;
    ListOf<L_TEMP_EFFECT_TILE> effects_;
};
