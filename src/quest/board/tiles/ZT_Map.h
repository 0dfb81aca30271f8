#pragma once
#include <array>
#include <optional>

#include "battle/ZT_QuestDef.h"
#include "engine/object/Object.h"

class Quest;
class Template;
class ZT_TileBase;

/// A place on the board: column and row, from the upper left.
using Cell = glm::ivec2;

/// The board of a quest, built from its map string: lines of cells parted by commas, each a code and maybe a number. Odd columns
/// stand half a row lower, so a tile has two neighbours on either side.
class ZT_Map : public Asset {
public:
    /// A cell is of the first kind whose code it contains.
    enum E_TYPE {
        ENPTY, GROUND, SKILL_FLOOR, BACK_JUMP_U, BACK_JUMP_D, NPC, DAMAGE_EFFECT, OBSTACLE, HIDDEN_PASSAGE, SIGNBOARD, RECOVERY,
        MOVE_U, MOVE_D, DAMAGE_S, DAMAGE_L, JUMP_U, JUMP_D, WARP_I, WARP_O, BREAK_TILE, EFFECT, SWITCH, UNLOCK_KEY, EVENT_POINT,
        REVARSE, START, GOAL, COIN, TREASURE, NOTE, ENEMY, FRIEND, DOOR, MAX,
    };
    enum E_MAPDATA_ERROR { CLEAN, NON_START, NON_GOAL };
    enum class E_TILE_ITEM { NONE, COIN, TREASURE, NOTE };
    enum class E_TILE_CHARA { NONE, ENEMY, FRIEND };
    using MapData = std::vector<std::vector<Text>>;

    struct TileInfo {
        const char* sKind;     // for the log
        const char* sType;     // its code
        const char* sName;     // its look in the stage's tile set
        const char* sGmkName;  // the mark on it, of the bundle "quest"
        bool bPass, bAutoMove, bEvent;
    };
    static const std::array<TileInfo, MAX> TILE_INFO;
    static constexpr float TILE_W = 1.4f, TILE_H = 1.9f, TILE_H_HALF = 0.95f;
    static constexpr vec3 BASE_POS{0, 7, 0};

    static MapData _splitMapData(std::string_view sMapData);
    static E_MAPDATA_ERROR _checkMapData(const MapData& mapData);
    static E_TYPE kindOf(std::string_view sCell);

    static vec3 getWorldPos_fromTilePos(int x, int y);
    static vec3 getWorldPos_fromTilePos(Cell cell) { return getWorldPos_fromTilePos(cell.x, cell.y); }
    /// Whatever lies between.
    static Cell getNextTilePos(int x, int y, E_MOVE_DIR eDir, int nDis);
    static bool isAutoMoveTile(E_TYPE eType) { return TILE_INFO[eType].bAutoMove; }

    /// Without a tile set the tiles have no looks.
    void setup(const Ref<Quest>& quest, std::string_view sMapData, const Ref<Template>& tileSet, Object* goParent);
    /// Puts a copy of the stage's plain tile on an object.
    void addFloor(Object& goTile) const;

    /// None where the board has no tile, or has ended.
    Ref<ZT_TileBase> getTile(int x, int y) const;
    E_TYPE getTileType(int x, int y) const;
    int getTileTypeId(int x, int y) const;
    vec3 getTileWorldPos(int x, int y) const;
    /// Whether the map names such a tile; known before the first tile is made.
    bool hasTile(E_TYPE eType, int nTileIdx) const;

    // All row by row.
    std::optional<Cell> getStartTilePos(int nIdx) const { return nth(START, nIdx); }
    std::optional<Cell> getGoalTilePos(int nIdx) const { return nth(GOAL, nIdx); }
    const std::vector<Ref<ZT_TileBase>>& getStartTilePos(E_TYPE eType) const { return listTile[eType]; }
    const std::vector<Ref<ZT_TileBase>>& getItemTilePos(E_TYPE eType) const { return listTile[eType]; }

    // The ways that are open now, as bits.
    E_MOVE_DIR searchPlayerMoveDir(int x, int y) const;
    E_MOVE_DIR searchEnemyMoveDir(int x, int y) const;

    void playGimmickAction(int x, int y);
    void playGimmickAction_before(int x, int y);
    void actDoor(int x, int y, bool bOpen);
    void actSwitch(int x, int y, int nCount);
    void playDamageEffect(int x, int y);

private:
    Ref<Object> _createRow(int nRow, Object* goParent);
    Ref<ZT_TileBase> _createTile(int x, int y, std::string_view sCell, Object& goRow);
    Ref<Object> _createLook(E_TYPE eType, int nNumber, Object& goRow) const;
    Text _variantName(E_TYPE eType, int nNumber) const;
    Ref<Object> _copyLook(std::string_view sName, Object& goParent) const;
    E_MOVE_DIR _openWays(int x, int y, std::initializer_list<E_MOVE_DIR> ways) const;
    std::optional<Cell> nth(E_TYPE eType, int nIdx) const;

    Ref<Quest> cQuest;
    Ref<Template> tileSet_;
    MapData mapData_;
    std::vector<std::vector<Ref<ZT_TileBase>>> cTiles;  // [y][x]
    std::array<std::vector<Ref<ZT_TileBase>>, MAX> listTile;
};
