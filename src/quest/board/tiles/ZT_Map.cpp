/*
 * Builds the board from the map string and answers where its tiles are and which ways are open.
 * setup splits the text into cells, makes two row objects for each line, and gives each cell that
 * is not empty an object with a look, a behaviour and perhaps a mark. The text stays in mapData_,
 * the tiles in cTiles by place and in listTile by kind, so the text can be asked while tiles are
 * still being made. Steps and messages to doors and switches come in by column and row, and pass
 * without effect where no fitting tile stands.
 */
#include "quest/board/tiles/ZT_Map.h"

#include "core/AssetBundleMng.h"
#include "core/Debug.h"
#include "engine/assets/Template.h"
#include "engine/base/Format.h"
#include "quest/battle/ZT_TileSkill.h"
#include "quest/board/Quest.h"
#include "quest/board/tiles/LinkedTiles.h"
#include "quest/board/tiles/PassiveTiles.h"
#include "ui/windows/ZT_DrawStyle.h"

// The entries must stand in the order of E_TYPE, since kindOf turns an index into a kind. The
// order also settles which code wins: one that contains another, such as "SB" with "S" in it, must
// come before the shorter one.
const std::array<ZT_Map::TileInfo, ZT_Map::MAX> ZT_Map::TILE_INFO = {{
    {"ENPTY", "-", "", "", false, false, false},
    {"GROUND", "*", "Tile", "", true, false, false},
    {"SKILL_FLOOR", "SKILL", "Tile", "quest_mark_start", true, false, false},
    {"BACK_JUMP_U", "JBU", "Tile_Back_Jump_Upper", "", true, true, false},
    {"BACK_JUMP_D", "JBD", "Tile_Back_Jump_Lower", "", true, true, false},
    {"NPC", "NPC", "Tile", "", true, false, false},
    {"DAMAGE_EFFECT", "ED", "", "", true, false, false},
    {"OBSTACLE", "OB", "Tile_Obstacle", "", false, false, false},
    {"HIDDEN_PASSAGE", "HP", "Tile_Obstacle", "", true, false, false},
    {"SIGNBOARD", "SB", "Tile_SignBoard", "", true, false, false},
    {"RECOVERY", "RV", "Tile", "Quest_Mark_Recovery", true, false, false},
    {"MOVE_U", "IU", "Tile_Increase_Upper", "", true, true, false},
    {"MOVE_D", "ID", "Tile_Increase_Lower", "", true, true, false},
    {"DAMAGE_S", "DS", "Tile_Damage", "", true, false, false},
    {"DAMAGE_L", "DL", "Tile_Damage_Large", "", true, false, false},
    {"JUMP_U", "JU", "Tile_Jump_Upper", "", true, true, false},
    {"JUMP_D", "JD", "Tile_Jump_Lower", "", true, true, false},
    {"WARP_I", "WI", "", "", true, true, false},
    {"WARP_O", "WO", "", "", true, false, false},
    {"BREAK_TILE", "BT", "", "", true, false, false},
    {"EFFECT", "ES", "", "", true, false, false},
    {"SWITCH", "SW", "Tile", "", true, false, false},
    {"UNLOCK_KEY", "K", "Tile", "", true, false, false},
    {"EVENT_POINT", "P", "Tile", "", true, false, false},
    {"REVARSE", "R", "Tile_Reverse", "", true, false, false},
    {"START", "S", "Tile", "quest_mark_start", true, false, false},
    {"GOAL", "@", "", "", true, false, false},
    {"COIN", "C", "Tile", "", true, false, false},
    {"TREASURE", "T", "Tile", "", true, false, false},
    {"NOTE", "N", "Tile", "", true, false, false},
    {"ENEMY", "E", "Tile", "", true, false, false},
    {"FRIEND", "F", "Tile", "", true, false, false},
    {"DOOR", "D", "Tile", "", true, false, true},
}};

namespace {
constexpr char TILE_NAME_LARGE[] = "_Large";
constexpr float DRAW_ANIM_TIME = 0.4f;
constexpr vec3 flatScale{1, 1, 0.1f};  // what lies on a tile stays within the depth of its row
constexpr int farthestMove = 1 << 20;  // beyond any board, and far from what overflows

// The direction is set here, before _createTile calls the setup that all tiles share.
template <class Tile>
Ref<ZT_TileBase> addDirected(Object& go, E_MOVE_DIR eDir) {
    Ref<Tile> tile = go.add<Tile>();
    tile->init(eDir);
    return tile;
}

Ref<ZT_TileBase> addBehaviour(Object& go, ZT_Map::E_TYPE eType) {
    using enum E_MOVE_DIR;
    switch (eType) {
        case ZT_Map::SKILL_FLOOR: return go.add<ZT_TileSkill>();
        case ZT_Map::BACK_JUMP_U: return addDirected<ZT_TileJump>(go, L_UP);
        case ZT_Map::BACK_JUMP_D: return addDirected<ZT_TileJump>(go, L_DOWN);
        case ZT_Map::JUMP_U: return addDirected<ZT_TileJump>(go, R_UP);
        case ZT_Map::JUMP_D: return addDirected<ZT_TileJump>(go, R_DOWN);
        case ZT_Map::MOVE_U: return addDirected<ZT_TileMove>(go, R_UP);
        case ZT_Map::MOVE_D: return addDirected<ZT_TileMove>(go, R_DOWN);
        case ZT_Map::NPC: return go.add<ZT_TileNpc>();
        case ZT_Map::DAMAGE_EFFECT: return go.add<ZT_TileDamageEffect>();
        case ZT_Map::SIGNBOARD: return go.add<ZT_TileSignBoard>();
        case ZT_Map::RECOVERY: return go.add<ZT_TileRecovery>();
        case ZT_Map::DAMAGE_S:
        case ZT_Map::DAMAGE_L: return go.add<ZT_TileDamage>();
        case ZT_Map::WARP_I: return go.add<ZT_TileWarpIn>();
        case ZT_Map::WARP_O: return go.add<ZT_TileWarpOut>();
        case ZT_Map::BREAK_TILE: return go.add<ZT_TileBreakTile>();
        case ZT_Map::EFFECT: return go.add<ZT_TileEffect>();
        case ZT_Map::SWITCH: return go.add<ZT_TileSwitch>();
        case ZT_Map::START: return go.add<ZT_TileStart>();
        case ZT_Map::GOAL: return go.add<ZT_TileGoal>();
        case ZT_Map::DOOR: return go.add<ZT_TileDoor>();
        // Also meant for kinds with a code of their own, such as COIN and OBSTACLE. ENEMY and
        // REVARSE end here too, and so get a ZT_TileGround.
        default: return go.add<ZT_TileGround>();
    }
}

Ref<Object> addMark(Object& goTile, ZT_Map::E_TYPE eType) {
    const std::string_view sName = ZT_Map::TILE_INFO[eType].sGmkName;
    if (sName.empty()) return {};
    Ref<Object> goMark = AssetBundleMng::instantiate(ZT_QuestDef::ASSETBUNDLE_PATH_QUEST, sName, &goTile);
    if (goMark) goMark->setPosition(eType == ZT_Map::RECOVERY ? vec3(0, 1, -10) : vec3(0, 0, -ZT_QuestDef::PRIORITY_GIMMICK));
    return goMark;
}

// Null for an empty place as well as for a tile of another class, so the callers need one check.
template <class Tile>
Ref<Tile> behaviourOf(const Ref<ZT_TileBase>& tile) { return dynamic_cast<Tile*>(tile.get()); }
}  // namespace

// Lines may differ in length; the lookups below ask each row for its own size.
ZT_Map::MapData ZT_Map::_splitMapData(std::string_view sMapData) {
    MapData rows;
    for (const Text& line : split(sMapData, "\n")) rows.push_back(split(line, ","));
    return rows;
}

// "SB3" contains both "SB" and "S"; SIGNBOARD stands earlier in the table than START and is taken.
// A cell without any known code counts as ENPTY.
ZT_Map::E_TYPE ZT_Map::kindOf(std::string_view sCell) {
    const auto info = std::ranges::find_if(TILE_INFO, [&](const TileInfo& info) { return sCell.find(info.sType) != sCell.npos; });
    return info == TILE_INFO.end() ? ENPTY : E_TYPE(info - TILE_INFO.begin());
}

ZT_Map::E_MAPDATA_ERROR ZT_Map::_checkMapData(const MapData& mapData) {
    std::array<int, MAX> count{};
    for (auto& row : mapData)
        for (auto& sCell : row) ++count[kindOf(sCell)];
    // A map that lacks both reports NON_START. More than one start or goal is accepted.
    return count[START] == 0 ? NON_START : count[GOAL] == 0 ? NON_GOAL : CLEAN;
}

vec3 ZT_Map::getWorldPos_fromTilePos(int x, int y) {
    const int odd = x & 1;
    return BASE_POS + vec3(TILE_W * float(x), -TILE_H * float(y) - TILE_H_HALF * float(odd), float(-2 * y - odd - 1));
}

Cell ZT_Map::getNextTilePos(int x, int y, E_MOVE_DIR eDir, int nDis) {
    using enum E_MOVE_DIR;
    const bool isRight = eDir == R_UP || eDir == R_DOWN, isUp = eDir == R_UP || eDir == L_UP;
    // Anything but one of the four single directions, a mix of bits for example, stays where it
    // is.
    if (!isRight && !isUp && eDir != L_DOWN) return {x, y};
    // Every second step changes the row: going up first from an even column, going down from an odd one.
    const int d = std::min(nDis, farthestMove), isOdd = x & 1;
    // Three steps R_UP from (2, 3) change the line (3 + 1) / 2 = 2 times and end at (5, 1); R_DOWN
    // changes it 3 / 2 = 1 time and ends at (5, 4). The result may lie off the board, which
    // getTile answers with none.
    return {isRight ? x + d : x - d, isUp ? y - (d + 1 - isOdd) / 2 : y + (d + isOdd) / 2};
}

void ZT_Map::setup(const Ref<Quest>& quest, std::string_view sMapData, const Ref<Template>& tileSet, Object* goParent) {
    cQuest = quest;
    tileSet_ = tileSet;
    // Must be filled before rows and tiles are made: _createRow needs the number of lines, and a
    // door asks hasTile in its onSetup.
    mapData_ = _splitMapData(sMapData);
    std::vector<Ref<Object>> goRows;
    for (int nRow = 0; nRow < 2 * int(mapData_.size()); ++nRow) goRows.push_back(_createRow(nRow, goParent));

    cTiles.assign(mapData_.size(), {});
    for (int y = 0; y < int(mapData_.size()); ++y) {
        for (int x = 0; x < int(mapData_[y].size()); ++x) {
            const Ref<ZT_TileBase> tile = _createTile(x, y, mapData_[y][x], *goRows[2 * y + x % 2]);
            // An empty cell is stored as null too, so that the index stays equal to the column.
            // The lists by kind below hold no nulls.
            cTiles[y].push_back(tile);
            if (tile) listTile[tile->eTile].push_back(tile);
        }
    }
}

/// The even or the odd columns of a line. The rows fly off one after the other when a battle begins, and drop back after it.
Ref<Object> ZT_Map::_createRow(int nRow, Object* goParent) {
    Ref<Object> goRow = Object::make("Tile" + toText(nRow), goParent);
    goRow->setPosition({0, 0, -1 - nRow});
    const auto way = [](int nBefore) {
        return ZT_DrawStyle::Way{ZT_DrawStyle::MOVE, ZT_DrawStyle::UP, ZT_DrawStyle::BEZIERS, 0.05f * float(nBefore), -0.8f};
    };
    // The two ways run in opposite order. With 5 lines, row 0 gets 0.05 * 10 = 0.5 for the first
    // way and 0 for the second, row 9 gets 0.05 and 0.45.
    goRow->add<ZT_DrawStyle>()->setup(DRAW_ANIM_TIME, way(2 * int(mapData_.size()) - nRow), way(nRow));
    cQuest->addDrawParts_quest(goRow);
    return goRow;
}

Ref<ZT_TileBase> ZT_Map::_createTile(int x, int y, std::string_view sCell, Object& goRow) {
    const E_TYPE eType = kindOf(sCell);
    if (eType == ENPTY) return {};
    const int nNumber = numberInName(sCell);
    const Ref<Object> goTile = _createLook(eType, nNumber, goRow);
    goTile->setName(format("{0}_{1}{2}", x, y, TILE_INFO[eType].sType));
    goTile->setScale(flatScale);
    // The behaviour has to be on the object before its setup, which also receives the mark. The
    // object is placed only after that, so code run by setup must take its place from the cell it
    // is given, as the doors and switches do with vecPos.
    const Ref<ZT_TileBase> tile = addBehaviour(*goTile, eType);
    tile->setup(eType, nNumber, addMark(*goTile, eType), {x, y}, TILE_INFO[eType].bPass, cQuest);
    // The depth is 0 because the row object already carries it; the z of the formula would count
    // it twice.
    goTile->setPosition(vec3(vec2(getWorldPos_fromTilePos(x, y)), 0));
    return tile;
}

// Tries the variant, then the usual look, and at last makes a bare object, so that the caller can
// always use the result. Kinds without a look in the table, such as the warps, come to the bare
// one.
Ref<Object> ZT_Map::_createLook(E_TYPE eType, int nNumber, Object& goRow) const {
    if (Ref<Object> variant = _copyLook(_variantName(eType, nNumber), goRow)) return variant;
    if (Ref<Object> usual = _copyLook(TILE_INFO[eType].sName, goRow)) return usual;
    return Object::make("InvisibleTile", &goRow);
}

// An empty name means the usual look. GROUND with number 2 gives "Tile2"; a jump gets "_Large"
// from TILE_JUMP_LARGE_SIZE on. If the tile set lacks the variant, _createLook falls back as well.
Text ZT_Map::_variantName(E_TYPE eType, int nNumber) const {
    const Text sName = TILE_INFO[eType].sName;
    switch (eType) {
        case GROUND:
        case OBSTACLE:
        case DAMAGE_S:
        case DAMAGE_L: return nNumber >= 1 ? sName + toText(nNumber) : "";
        case BACK_JUMP_U:
        case BACK_JUMP_D:
        case JUMP_U:
        case JUMP_D: return nNumber >= ZT_QuestDef::TILE_JUMP_LARGE_SIZE ? sName + TILE_NAME_LARGE : "";
        case RECOVERY:
            if (auto record = cQuest->cLTempRecovery->find(&L_TEMP_RECOVERY::RECOVERY_ID, nNumber)) return record->ASSET_NAME;
            Debug::Log("回復床の情報がありません : " + toText(nNumber));
            return "";
        default: return "";
    }
}

Ref<Object> ZT_Map::_copyLook(std::string_view sName, Object& goParent) const {
    // Null both without a tile set and for an empty name, which _createLook relies on to try its
    // next choice.
    return tileSet_ && !sName.empty() ? tileSet_->instantiateChild(sName, &goParent) : nullptr;
}

void ZT_Map::addFloor(Object& goTile) const {
    const Ref<Object> goFloor = _copyLook("Tile", goTile);
    if (!goFloor) return;
    goFloor->setPosition(vec3(0));
    goFloor->setScale(flatScale);
}

Ref<ZT_TileBase> ZT_Map::getTile(int x, int y) const {
    // y is checked first, since the width is asked of that very row.
    if (y < 0 || y >= int(cTiles.size()) || x < 0 || x >= int(cTiles[y].size())) return {};
    return cTiles[y][x];
}

ZT_Map::E_TYPE ZT_Map::getTileType(int x, int y) const {
    const Ref<ZT_TileBase> tile = getTile(x, y);
    return tile ? tile->eTile : ENPTY;
}

int ZT_Map::getTileTypeId(int x, int y) const {
    const Ref<ZT_TileBase> tile = getTile(x, y);
    return tile ? tile->nTileIdx : 0;
}

vec3 ZT_Map::getTileWorldPos(int x, int y) const {
    const Ref<ZT_TileBase> tile = getTile(x, y);
    if (!tile) return getWorldPos_fromTilePos(x, y);
    // The tile's own z is 0, so the depth comes from its row. Where no tile stands, the formula
    // gives the place it would have.
    return {vec2(tile->object().position()), tile->object().parent()->position().z};
}

bool ZT_Map::hasTile(E_TYPE eType, int nTileIdx) const {
    // Reads the text and not cTiles, which is still incomplete while setup makes the tiles.
    for (auto& row : mapData_)
        for (auto& sCell : row)
            if (numberInName(sCell) == nTileIdx && kindOf(sCell) == eType) return true;
    return false;
}

std::optional<Cell> ZT_Map::nth(E_TYPE eType, int nIdx) const {
    // An index past the last tile of the kind gives no value, so a caller can count up until
    // nothing comes.
    if (nIdx < 0 || nIdx >= int(listTile[eType].size())) return {};
    return listTile[eType][nIdx]->vecPos;
}

// The player is offered the two ways to the right, an enemy all four.
E_MOVE_DIR ZT_Map::searchPlayerMoveDir(int x, int y) const { return _openWays(x, y, {E_MOVE_DIR::R_UP, E_MOVE_DIR::R_DOWN}); }

E_MOVE_DIR ZT_Map::searchEnemyMoveDir(int x, int y) const {
    using enum E_MOVE_DIR;
    return _openWays(x, y, {R_UP, R_DOWN, L_UP, L_DOWN});
}

/// Nobody leaves the last column of a row, not even backwards.
E_MOVE_DIR ZT_Map::_openWays(int x, int y, std::initializer_list<E_MOVE_DIR> ways) const {
    // The cast comes before the subtraction: an empty row gives -1 and so a dead end, where an
    // unsigned size would wrap round to a huge number.
    if (y < 0 || y >= int(cTiles.size()) || x >= int(cTiles[y].size()) - 1) return E_MOVE_DIR::DEAD_END;
    int open = 0;
    for (E_MOVE_DIR eDir : ways) {
        const Cell next = getNextTilePos(x, y, eDir, 1);
        // bPass is the tile's state of the moment, so a shut door or a broken tile closes the way.
        // The directions must be separate bits to be gathered in one value.
        if (Ref<ZT_TileBase> tile = getTile(next.x, next.y); tile && tile->bPass) open |= int(eDir);
    }
    return E_MOVE_DIR(open);
}

void ZT_Map::playGimmickAction(int x, int y) {
    if (auto tile = getTile(x, y)) tile->playGimmick();
}

void ZT_Map::playGimmickAction_before(int x, int y) {
    if (auto tile = getTile(x, y)) tile->playGimmick_before();
}

void ZT_Map::actDoor(int x, int y, bool bOpen) {
    // The door adds this 1 or -1 to its COUNT; whether it really moves depends on its mode and
    // limit.
    if (auto door = behaviourOf<ZT_TileDoor>(getTile(x, y))) door->actGimmick(bOpen ? 1 : -1);
}

void ZT_Map::actSwitch(int x, int y, int nCount) {
    // Hands over the full count, not a step as for doors.
    if (auto tile = behaviourOf<ZT_TileSwitch>(getTile(x, y))) tile->actGimmick(nCount);
}

void ZT_Map::playDamageEffect(int x, int y) {
    if (auto tile = behaviourOf<ZT_TileDamageEffect>(getTile(x, y))) tile->playDamage();
}
