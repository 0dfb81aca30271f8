#pragma once
#include "avatar/costumes/UserAvatar.h"
#include "core/SortSettings.h"

using UserAvatars = std::vector<Ref<UserAvatar>>;

/// What the values of an `AvatarBoxSort` mean, and where it is kept.
namespace CostumeOrder {
enum Column { received, cost, rank, locked };

/// The preference of the list with that name.
const char* keyOf(std::string_view listName);
/// Also makes it the configuration's record. None if nothing is stored; the defaults if it can't be read.
Ref<AvatarBoxSort> load(std::string_view listName);
void store(std::string_view listName, const Ref<AvatarBoxSort>& sort);

// What is let through: the ids of characters, and part types by the filter or by the open tab.
std::vector<int> characters(const AvatarBoxSort& sort);
std::vector<int> parts(const AvatarBoxSort& sort);
std::vector<int> partsOfTab(const AvatarBoxSort& sort);

/// Equals stand in the order of the game's items. An unknown key leaves them as they are.
void arrange(UserAvatars& costumes, const AvatarBoxSort& sort);
void arrangeBook(UserAvatars& costumes, const AvatarBoxSort& sort);
Text caption(const AvatarBoxSort& sort);  // of the sort button
Text bookCaption();
}  // namespace CostumeOrder
