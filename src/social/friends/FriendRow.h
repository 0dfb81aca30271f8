#pragma once
#include <vector>

#include "core/Enumerations.h"
#include "data/records/Social.h"
#include "engine/object/Component.h"
#include "social/friends/FriendState.h"

class ClipPlayer;

/// The row that shows another player, in the friend lists and wherever a supporter is chosen. It fills those children that its
/// template has, at any depth; which of them are shown, and what its buttons do, is for the list to say.
namespace FriendRow {
inline constexpr int CommentLength = 20;
inline constexpr char NextText[] = "・・・";

/// A new last row, named by the player's id and state: "1234#1".
Ref<Object> create(std::string_view path, Object& list, const L_FRIEND& other);
int idOf(std::string_view rowName);

/// Character, leader, name, title, rank, last access, points, values and comment.
void fill(const Object& row, const L_FRIEND& other);
/// For a supporter: marks him as a friend and his leader as special, where that is so. Gives the animations of the marks.
std::vector<Ref<ClipPlayer>> markSupporter(const Object& row, const L_FRIEND& other);
/// A raid's supporter is shown like any other.
Ref<L_FRIEND> asFriend(const L_GUILD_FRIEND& mate);

/// Its first line, cut if that is too long.
Text shortComment(std::string_view comment);
/// What taking him along brings: more for a friend, once a day.
Text yellPoints(const L_FRIEND& other);
}  // namespace FriendRow

/// A row that knows its player and is shown only in the list that he belongs to.
class FriendListComponent : public Component {
    COMPONENT(FriendListComponent)
public:
    Ref<L_FRIEND> lFriend;

    void SetFriendData(const Ref<L_FRIEND>& row) { lFriend = row; }
    void SetVisible(FriendMode friendMode) { object().setActive(lFriend && lFriend->STATE_ID == int(friendMode)); }
};
