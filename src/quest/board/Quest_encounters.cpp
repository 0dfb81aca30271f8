/*
 * Handles what the player meets on a tile: enemies, friends, items and the keys that appear once
 * enough coins or enemy groups are done. The check methods return true when they have used up the
 * pass, either by acting or by showing guidance, and the caller then has to ask again later.
 * Progress is written into the table rows first and saved afterwards, so the order inside each
 * method matters. The last methods link switches to doors and to each other, and apply the stage's
 * own damage rates and sounds.
 */
#include "avatar/model/ZT_Avatar.h"
#include "battle/ZT_BattleMaster.h"
#include "core/ZT_Sound.h"
#include "data/ZT_LocalData.h"
#include "engine/base/Format.h"
#include "engine/base/Numbers.h"
#include "quest/battle/Battle.h"
#include "quest/board/Quest.h"
#include "quest/board/hud/ZT_QuestUI.h"
#include "quest/board/pieces/ZT_Character.h"
#include "quest/board/pieces/ZT_QuestEnemy.h"
#include "quest/board/pieces/ZT_QuestItem.h"
#include "quest/board/tiles/ZT_TileBase.h"
#include "ui/guidance/ZT_Navigation.h"

namespace {
// A key moves through these in order: _unlockConditions makes a hidden key due, and
// _checkUnlockKey makes a due key shown.
enum KeyStatus { keyHidden, keyDue, keyShown };
enum OpenType { byCoins = 1, byEnemies, byBoth };

int idNumber(const Text& id) { return readInt(id).value_or(0); }
void playBoardSound(E_BATTLE_SE eSe) { ZT_BattleMaster::playM_BattleSound(eSe, 0); }

/// Whether the row of a door or switch is that of a tile on this board: the tables may still hold those of an earlier quest.
template <class T>
bool isOnBoard(const ZT_Map& map, ZT_Map::E_TYPE eType, const ListOf<T>& rows, int nRow) {
    // Matching coordinates aren't enough. If row 5 is left over and lies where this board has a
    // door of row 2, the tile's nDbIdx is 2 and row 5 is rejected.
    const Ref<ZT_TileBase> tile = map.getTile(rows[nRow]->X, rows[nRow]->Y);
    return tile && tile->eTile == eType && tile->nDbIdx == nRow;
}
}  // namespace

bool Quest::_checkEnemyEncounter() {
    if (isDebug(NOT_ENEMY_ENCOUNTER)) return false;
    const Cell cell = cChara->getTilePos(nPlayerId);
    const auto met = std::ranges::find_if(listEnemyId, [&](int nId) { return cEnemy->getTilePos(nId) == cell; });
    if (met == listEnemyId.end()) return false;
    L_TEMP_ENEMY& group = *(*cLTempEnemy)[cEnemy->getQuestEnemyDBIdx(*met)];
    // Guidance comes before any change of state, so the same enemy is found again on the next call
    // and the battle starts then.
    if (ZT_Navigation::drawNavigation("Quest", group.BATTLE_TYPE == int(ZT_QuestDef::E_ENEMY::BOSS) ? "Boss" : "E")) return true;

    cBattle->setup(*met);
    cBattle->nBattleType = group.BATTLE_TYPE;
    ePhase = E_PHASE::BATTLE;
    eSubPhaseBattle = E_SUB_PHASE_BATTLE::START;
    // Marked before the save, so that the saved row already tells that this battle has begun.
    group.IS_BATTLE = 1;
    saveLocalData();
    // Keeps _searchWay from walking on by itself after the battle. The next walk clears it.
    bStopFeet = true;
    return true;
}

bool Quest::_checkFriendEncounter() {
    for (int nId : listFriendId) {
        L_TEMP_FRIEND& row = *(*cLTempFriend)[cChara->getDbIdx(nId)];
        // IS_MEET makes a meeting happen once per friend. Without it the player would be held on
        // this tile, greeting the same friend in every pass.
        if (cChara->getTilePos(nId) != cChara->getTilePos(nPlayerId) || row.IS_MEET > 0) continue;
        if (ZT_Navigation::drawNavigation("Quest", "F")) return true;
        row.IS_MEET = 1;
        cChara->setAnim(nPlayerId, ZT_Avatar::WAVEHAND);
        cChara->playAnim_FriendEncounter(nId);
        cTelop->play(ZT_Telop::QUEST_FRIEND_ENCOUNTER, "");
        playBoardSound(E_BATTLE_SE::J_FRIEND_ENCOUNTER);
        saveLocalData();
        return true;
    }
    return false;
}

bool Quest::_checkItemEncounter() {
    // True holds the caller back until every friend is at rest, so an item isn't picked up in the
    // middle of a greeting.
    if (!std::ranges::all_of(listFriendId, [this](int nId) { return cChara->isWait(nId); })) return true;
    const Cell cell = cChara->getTilePos(nPlayerId);
    // Takes one item per call. If two active items share the tile, the second is found on the next
    // call, because the first has left listItemId by then.
    const auto found =
        std::ranges::find_if(listItemId, [&](int nId) { return cQuestItem->getTilePos(nId) == cell && cQuestItem->isActive(nId); });
    if (found == listItemId.end()) return false;
    const ZT_QuestItem::E_QUESTITEM eItem = cQuestItem->getQuestItemType(*found);
    if (eItem == ZT_QuestItem::TREASURE && ZT_Navigation::drawNavigation("Quest", "T")) return true;
    if (eItem == ZT_QuestItem::NOTE && ZT_Navigation::drawNavigation("Quest", "N")) return true;

    _getItem(*found);
    cQuestItem->playGetAnim(*found);
    // Erasing ends the life of the iterator, so this has to follow the last use of *found.
    listItemId.erase(found);
    saveLocalData();
    return true;
}

void Quest::_getItem(int nItemId) {
    using ZT_QuestDef::E_ITEM;
    // The item's database index is a row number in the table of its own kind, so each case must
    // pass the table that belongs to its type. The row is marked as taken and handed back by
    // reference.
    const auto take = [nRow = cQuestItem->getDbIdx(nItemId)](auto& rows) -> auto& {
        (*rows)[nRow]->IS_GET = 1;
        return *(*rows)[nRow];
    };
    switch (cQuestItem->getQuestItemType(nItemId)) {
        case ZT_QuestItem::COIN: {
            const L_TEMP_GP& coin = take(cLTempGp);
            // This can make a key due but doesn't show it. The key appears when _checkUnlockKey
            // next runs.
            _unlockConditions(ZT_QuestDef::E_OBJECT_TYPE::COIN, idNumber(coin.ID));
            addGetItem(idNumber(coin.ID), int(E_ITEM::GP), coin.GP, 0, 0);
            return playBoardSound(E_BATTLE_SE::S_GET_COIN);
        }
        case ZT_QuestItem::TREASURE: {
            const L_TEMP_TREASURE& chest = take(cLTempTreasure);
            addGetItem(idNumber(chest.ID), int(E_ITEM::TREASURE), chest.VALUE, chest.ITEM_ID, chest.ITEM_RANK);
            return playBoardSound(E_BATTLE_SE::S_GET_COIN);
        }
        case ZT_QuestItem::NOTE:
            addGetItem(take(cLTempNote).ID, int(E_ITEM::NOTE), 1, 0, int(ZT_QuestDef::E_ITEM_RANK::NOTE));
            return playBoardSound(E_BATTLE_SE::J_GET_NOTE);
        case ZT_QuestItem::EVENT_POINT: {
            const L_TEMP_EVENT_POINT& point = take(cLTempEventPoint);
            addGetItem(idNumber(point.EVENT_POINT_ID), point.ITEM_ID, point.EVENT_POINT_VALUE, 0, 0);
            return ZT_Sound::loadPlaySE(point.SOUND_NAME, "");
        }
        case ZT_QuestItem::UNLOCK_KEY:
            take(cLTempUnlockKey);
            cChara->setAnim(nPlayerId, ZT_Avatar::RECOVERY);
            return playBoardSound(E_BATTLE_SE::J_GET_UNLOCKKEY);
        case ZT_QuestItem::NONE: return;
    }
}

void Quest::addGetItem(int nId, int nItem, int nCount, int nItemId, int nItemRank) {
    cLTempGetItem->push_back(make<L_TEMP_GET_ITEM>(nId, nItem, nCount, nItemId, nItemRank));
    cQuestUI->updateGetItem(*cLTempGetItem->back());
}

// True for a board without notes as well, so a caller that wants to reward a full set must also
// check that there are notes.
bool Quest::isAllgetNote() const {
    return std::all_of(begin(cLTempNote), end(cLTempNote), [](auto& note) { return note->IS_GET > 0; });
}

void Quest::_createUnlockCondition() {
    using ZT_QuestDef::E_OBJECT_TYPE;
    if (!cLTempUnlock->empty()) return;  // of the run that is resumed
    int nPosition = 0;
    // Each key gets its own row for every coin, every enemy group or both. With 4 coins and 2
    // groups, a key of type byBoth gets 6 rows. They share the key's position as ID, so the second
    // key's rows all carry ID 2.
    for (auto& key : cLTempUnlockKey) {
        ++nPosition;
        const auto add = [&](E_OBJECT_TYPE eType, const Text& sObjectId) {
            auto& condition = cLTempUnlock->emplace_back(make<L_TEMP_UNLOCK>());
            condition->ID = nPosition;
            condition->KEY_ID = key->KEY_ID;
            condition->OBJECT_ID = sObjectId;
            condition->OBJECT_TYPE = int(eType);
        };
        if (key->OPEN_TYPE == byCoins || key->OPEN_TYPE == byBoth)
            for (auto& coin : cLTempGp) add(E_OBJECT_TYPE::COIN, coin->ID);
        if (key->OPEN_TYPE == byEnemies || key->OPEN_TYPE == byBoth)
            for (auto& group : cLTempEnemy) add(E_OBJECT_TYPE::ENEMY_GROUP, toText(group->ENEMY_GROUP_ID));
    }
}

void Quest::_unlockConditions(ZT_QuestDef::E_OBJECT_TYPE eObjectType, int nObjectId) {
    // An object id that can't be read as a number gives an empty result, which equals no number,
    // so such a row is never met.
    for (auto& condition : cLTempUnlock)
        if (condition->OBJECT_TYPE == int(eObjectType) && readInt(condition->OBJECT_ID) == nObjectId) condition->IS_GET = 1;
    // Only keys that lie on this board: the table may still hold those of an earlier event.
    for (auto& [nRow, nItemId] : dicUnlockKeyId) {
        L_TEMP_UNLOCK_KEY& key = *(*cLTempUnlockKey)[nRow];
        // Only hidden keys move on from here. A key that is already due or shown must not be set
        // back, or it would appear twice.
        if (key.KEY_STATUS != keyHidden || key.IS_GET == 1) continue;
        const auto nMet = std::ranges::count_if(*cLTempUnlock, [&](auto& row) { return row->KEY_ID == key.KEY_ID && row->IS_GET == 1; });
        // Any OPEN_VALUE of the key's rows will do. With 6 rows and an OPEN_VALUE of 4, the fourth
        // one met makes the key due, whichever it is.
        if (nMet >= key.OPEN_VALUE) key.KEY_STATUS = keyDue;
    }
}

bool Quest::_checkUnlockKey(bool) {
    bool hasAppeared = false;
    for (auto& [nRow, nItemId] : dicUnlockKeyId) {
        L_TEMP_UNLOCK_KEY& key = *(*cLTempUnlockKey)[nRow];
        if (key.KEY_STATUS != keyDue) continue;
        // Changed at once so that the next call passes this key over. Several keys due together
        // appear in one go, with a single telop and sound.
        key.KEY_STATUS = keyShown;
        cQuestItem->drawUnlockKey(nItemId);
        hasAppeared = true;
    }
    if (!hasAppeared) return false;
    eSubPhasePlay = E_SUB_PHASE_PLAY::UNLOCK;
    cChara->setAnim(nPlayerId, ZT_Avatar::RECOVERY);
    playTelop(ZT_Telop::QUEST_UNLOCK_KEY, "");
    playBoardSound(E_BATTLE_SE::J_POP_UNLOCKKEY);
    ZT_LocalData::saveData(cLTempUnlockKey);
    return true;
}

// nIdx is a row number in the switch table, not an id. One switch can work several doors, as every
// door on the board with the same LINK_ID is given the same state.
void Quest::pressSwitch(int nIdx, bool bOpen) {
    const auto& doors = *cLTempDoor;
    for (int nRow = 0; nRow < int(doors.size()); ++nRow)
        if (doors[nRow]->LINK_ID == (*cLTempSwitch)[nIdx]->LINK_ID && isOnBoard(*cMap, ZT_Map::DOOR, doors, nRow))
            cMap->actDoor(doors[nRow]->X, doors[nRow]->Y, bOpen);
}

void Quest::syncSwitch(int nIdx) {
    const auto& switches = *cLTempSwitch;
    // The loop covers the pressed switch too, so the whole group ends up with the count held in
    // its row.
    for (int nRow = 0; nRow < int(switches.size()); ++nRow)
        if (switches[nRow]->LINK_ID == switches[nIdx]->LINK_ID && isOnBoard(*cMap, ZT_Map::SWITCH, switches, nRow))
            cMap->actSwitch(switches[nRow]->X, switches[nRow]->Y, switches[nIdx]->COUNT);
}

void Quest::hitDamageTile(ZT_Map::E_TYPE eType) {
    // Anything other than DAMAGE_S is charged at the big rate.
    damagePlayer_rate(0, 0, eType == ZT_Map::DAMAGE_S ? cLTempStage->SMALL_DAMAGE_RATE : cLTempStage->BIG_DAMAGE_RATE, false, true);
}

void Quest::playStageSE(const Text& sSeName) { ZT_Sound::loadPlaySE(sSeName, cLTempStage->RESOURCES_PATH); }
