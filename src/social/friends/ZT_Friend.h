#pragma once
#include "data/records/Social.h"
#include "engine/object/Component.h"
#include "social/friends/FriendState.h"

class UserCard;

/// Answers questions about other players out of the stored tables, in their order. `L_FRIEND` holds what the latest reply has
/// brought: the player's relations, the supporters of a quest, or the result of a search.
class ZT_Friend : public Component {
    COMPONENT(ZT_Friend)
public:
    /// For those who carry none on their object.
    static ZT_Friend& GetInstance();

    // The lists are empty, never none, without a stored table.
    static Ref<ListOf<L_FRIEND>> GetLocalUserFriend(int stateID);
    /// An event's supporters come once for each deck; on the result screen those of the deck that was played count.
    static Ref<ListOf<L_FRIEND>> getStageSelectFriend();
    static Ref<ListOf<L_GUILD_FRIEND>> getRaidStageSelectFriend();
    /// The strangers who were met in the quest just finished.
    static Ref<ListOf<L_FRIEND>> GetQuestClearFriend(int max);

    static Ref<L_FRIEND> GetFriendData(int friendId);
    static Ref<L_GUILD_FRIEND> GetRaidFriendData(int friendId);
    /// His leader, for an event or a raid as strong as beside the deck that was last shown; none if he or the card is unknown.
    static Ref<UserCard> GetFriendCardData(int friendId);
    static Ref<UserCard> GetRaidFriendCardData(int friendId);

    /// How long ago a moment was: minutes or hours on the same day, else days of the calendar.
    static Text CalDate(std::string_view targetData);

    static void SetLabelText(const Ref<Object>& targetObj, std::string_view name, const Text& text);
    template <class Event>
    static void SetButtonEvent(const Ref<Object>&, std::string_view, const Event&) {}

    static bool isOnResultScreen();
};
