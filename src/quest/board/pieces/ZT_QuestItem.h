#pragma once
#include "battle/EntryIds.h"
#include "quest/board/tiles/ZT_Map.h"

class Sprite;

/// What can be picked up on the board: coins, chests, notes, event points and keys.
class ZT_QuestItem : public Asset, EntryIds {
public:
    enum E_QUESTITEM { NONE, COIN, TREASURE, NOTE, EVENT_POINT, UNLOCK_KEY };
    enum E_STATE { WAIT, GET, HIDE };  // can be taken, flies away, a key that has not appeared yet

    // Each returns the item's id; `nDBIdx` is its row in the table of its kind.
    int addItem(Cell vecPos, Object* goParent, ZT_Map::E_TYPE eTile, int nDBIdx);
    int addItem_gp(Cell vecPos, Object* goParent, ZT_Map::E_TYPE eTile, int nDBIdx, int nType);
    int addItem_treasure(Cell vecPos, Object* goParent, ZT_Map::E_TYPE eTile, int nDBIdx, int nItemRank);
    int addItem_ep(const Text& sAssetPath, const Text& sAssetName, Cell vecPos, Object* goParent, ZT_Map::E_TYPE eTile, int nDBIdx);
    int addItem_unlockKey(Cell vecPos, Object* goParent, ZT_Map::E_TYPE eTile, int nStatus, int nDBIdx);

    void setPos(int nId);
    void update();
    void playGetAnim(int nId);
    void setActive(int nId, bool bActive);
    void drawUnlockKey(int nId);

    Cell getTilePos(int nId) const { return getItem(nId)->vecTilePos; }
    vec3 getWorldPos(int nId) const { return getItem(nId)->vecWorldPos; }
    E_QUESTITEM getQuestItemType(int nId) const { return getItem(nId)->eItem; }
    int getDbIdx(int nId) const { return getItem(nId)->nDbIdx; }
    bool isActive(int nId) const { return getItem(nId)->eState == WAIT; }

private:
    struct ItemInfo : Asset {
        int nId = 0, nDbIdx = 0;
        E_STATE eState = WAIT;
        E_QUESTITEM eItem = NONE;
        Ref<Object> goItem;
        Cell vecTilePos{0};
        vec3 vecWorldPos{0};   // of its tile; later where its flight begins
        double fAnimTime = 0;  // when it was taken
    };

    static E_QUESTITEM _getItemId_forTile(ZT_Map::E_TYPE eTile);
    Ref<ItemInfo> getItem(int nId) const { return entry(listItem, nId); }
    int _add(const Ref<Object>& goItem, Cell vecPos, ZT_Map::E_TYPE eTile, int nDBIdx);
    int _addPicture(const Ref<Sprite>& sprite, Cell vecPos, Object* goParent, ZT_Map::E_TYPE eTile, int nDBIdx);

    std::vector<Ref<ItemInfo>> listItem;
};
