#pragma once
#include "data/Record.h"
#include "engine/object/Component.h"
#include "quest/board/tiles/ZT_Map.h"

/// What a tile of the board is and does: it reacts when the player arrives on it and when he leaves.
class ZT_TileBase : public Component {
    COMPONENT(ZT_TileBase)
public:
    ZT_Map::E_TYPE eTile = ZT_Map::ENPTY;
    int nTileIdx = 0;  // the number in its cell
    int nDbIdx = 0;    // of its record; the count of rows if it has none
    bool bPass = false;
    Cell vecPos{0};
    Ref<Object> goGimmick, goAnim, goEffect;
    Ref<Quest> cQuest;

    void setup(ZT_Map::E_TYPE eType, int nIdx, const Ref<Object>& goGimmick, Cell vecPos, bool bPass, const Ref<Quest>& cQuest);
    virtual void playGimmick() {}
    virtual void playGimmick_before() {}

protected:
    /// Finds the record and builds the look, once the fields are set.
    virtual void onSetup() {}

    /// The first row with the tile's number, or none.
    template <class T>
    Ref<T> findRecord(const Ref<ListOf<T>>& list, int32_t T::*id = &T::ID) {
        for (nDbIdx = 0; nDbIdx < int(list->size()); ++nDbIdx)
            if ((*list)[nDbIdx].get()->*id == nTileIdx) return (*list)[nDbIdx];
        return {};
    }
    void logMissingRecord() const;

    /// Makes the asset that a record names the gimmick. An empty path becomes the stage's. False if there is no such asset.
    bool loadGimmick(Text& sAssetPath, const Text& sAssetName);
    /// A plain floor, maybe with a mark of the bundle "quest".
    void loadStandardLook(const Text& sMarkName);
    /// Lets the clips of an object play motions, sounds and shakes.
    static void relayEvents(const Ref<Object>& go);
    Ref<Object> hiddenPart(std::string_view sName);  // of the gimmick
    static void restart(const Ref<Object>& go);
    bool hideAnimAtEnd();  // true in the frame in which it does
    /// Without an animation: the gimmick's child "On" or its child "Off".
    void showState(bool bOn);
    void animate(const Text& sTrigger);

    void playAction();  // the player's reaction to this kind of tile
};
