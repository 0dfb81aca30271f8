/*
 * Turns the numbers in a sort record into filters, an order and captions, and keeps the records in
 * the preferences under a key chosen by the list's name. Loading and storing also set the
 * configuration's record, so that one is shared by the lists and changes with the last of these
 * calls. The filters return the values to let through, and the sorting works in place on the given
 * costumes.
 */
#include "avatar/list/CostumeOrder.h"

#include <algorithm>

#include "core/ZT_CommonText.h"
#include "core/ZT_Config.h"
#include "data/ZT_PlayerPrefs.h"
#include "engine/base/Preferences.h"

namespace CostumeOrder {
namespace {
struct Key {
    int UserAvatarValues::*value;
    const char* textId;
};
// Indexed by SortColumn, so the entries have to follow the order of Column.
constexpr Key keys[] = {{&UserAvatar::Id, "GotDateSort"},
                        {&UserAvatar::ItemCost, "Costume_Cost"},
                        {&UserAvatar::Rank, "Costume_Rank"},
                        {&UserAvatar::Favorite, "Favorite"}};

const Key* keyIn(const AvatarBoxSort& sort) { return sort.SortColumn >= received && sort.SortColumn <= locked ? &keys[sort.SortColumn] : nullptr; }

void sortBy(UserAvatars& costumes, int UserAvatarValues::*value, const AvatarBoxSort& sort) {
    std::stable_sort(costumes.begin(), costumes.end(), [&](auto& a, auto& b) {
        // Descending compares with > and not with a negated <, so equals compare false both ways
        // and keep their order.
        return sort.SortSetting == 0 ? a.get()->*value < b.get()->*value : a.get()->*value > b.get()->*value;
    });
}

/// The values whose flag, named by its place, is set.
std::vector<int> flagged(std::span<const int> flags, std::initializer_list<std::pair<int, int>> meanings) {
    std::vector<int> values;
    for (auto [place, value] : meanings)
        if (flags[place] == 1) values.push_back(value);
    return values;
}

Text captionWith(const Text& key) { return ZT_CommonText::Get("Sort") + "\n" + key; }
}  // namespace

const char* keyOf(std::string_view listName) {
    return listName == "AvatarBook" ? "avatarBookSort" : listName == "AvatarChange" ? "avatarChangeSort" : "avatarBoxSort";
}

Ref<AvatarBoxSort> load(std::string_view listName) {
    const Text text = Preferences::getText(keyOf(listName));
    if (text.empty()) return {};
    return ZT_Config::getInstance().avatarBoxSort = ZT_PlayerPrefs::Deserialize<AvatarBoxSort>(text);
}

void store(std::string_view listName, const Ref<AvatarBoxSort>& sort) {
    ZT_Config::getInstance().avatarBoxSort = sort;
    Preferences::setText(keyOf(listName), ZT_PlayerPrefs::Serialize(*sort));
    ZT_PlayerPrefs::save();
}

std::vector<int> characters(const AvatarBoxSort& sort) {
    // Places 0 to 5 give 1 to 6 and place 6 gives 20: the flags 1,0,0,0,0,1,1 yield 1, 6 and 20.
    return flagged(sort.SortCharacter, {{0, 1}, {1, 2}, {2, 3}, {3, 4}, {4, 5}, {5, 6}, {6, 20}});
}

// One flag covers two part types: place 2 lets through both 3 and 4.
std::vector<int> parts(const AvatarBoxSort& sort) { return flagged(sort.SortItme, {{0, 1}, {1, 2}, {2, 3}, {2, 4}}); }
// The last two are crossed: place 2 is type 4 and place 3 is type 3.
std::vector<int> partsOfTab(const AvatarBoxSort& sort) { return flagged(sort.SortType, {{0, 1}, {1, 2}, {2, 4}, {3, 3}}); }

void arrange(UserAvatars& costumes, const AvatarBoxSort& sort) {
    const Key* key = keyIn(sort);
    if (!key) return;
    // The tie-breaker is sorted first, and the stable second pass keeps it. Descending, costs of
    // 5, 5, 7 for the item ids 1, 2, 3 give 3, 2, 1.
    sortBy(costumes, &UserAvatar::AvatarItemId, sort);
    sortBy(costumes, key->value, sort);
}

void arrangeBook(UserAvatars& costumes, const AvatarBoxSort& sort) {
    if (sort.SortColumn == 0) sortBy(costumes, &UserAvatar::BookId, sort);
}

Text caption(const AvatarBoxSort& sort) { return captionWith(keyIn(sort) ? ZT_CommonText::Get(keyIn(sort)->textId) : Text("")); }
Text bookCaption() { return captionWith(ZT_CommonText::Get("SortMenu_CostumeID")); }
}  // namespace CostumeOrder
