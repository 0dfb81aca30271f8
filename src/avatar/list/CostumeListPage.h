#pragma once
#include "core/SortSettings.h"
#include "data/records/Avatar.h"
#include "engine/base/Dict.h"
#include "engine/object/Object.h"

/// What the costume list, its sort window and the detail need of the page "AvatarChange", which carries a list of its own.
struct CostumeListPage {
    Ref<AvatarBoxSort> costumeBoxSort;
    bool isFirstSortEnd = false;
    // By the id of the player's item. The list adds what it draws; a cell that shows another item by now is taken out.
    Dict<int, Ref<L_USER_AVATAR_ITEM>> nowSetItems;
    Dict<int, Ref<Object>> nowSetItemObjs;

    virtual int characterInView() const = 0;
    virtual void SetCostumeBoxSort() = 0;  // before the first sort for a character
    virtual void turnItemDisplay(const Ref<Object>& target, bool enableFlag) = 0;
    virtual void SetLockData(int itemId, bool isLock) = 0;
    /// Destroys the sort window. With `isSort` the record has been changed and stored; the list has sorted itself by then.
    virtual void SetSortMenuClose(bool isSort) = 0;
};
