#pragma once

/// How another player stands to this one: `STATE_ID` of his row.
namespace FriendState {
enum FriendStateID : int {
    Stranger,
    Friend,
    Apply,  // the player has asked him
    Cancel,
    NG,
    Refuse,
    Refused,
    Applied,     // he has asked the player
    Others = 9,  // and has just been turned down; only the device knows this one
};
/// What is over is in no list.
constexpr bool isOver(int state) { return state >= Cancel && state <= Refused; }
}  // namespace FriendState

/// What has become of asking, withdrawing, accepting or refusing: `STATUS` of the reply.
namespace FriendStatus {
enum : int { Done, Limited, Applied, FriendAlready, OtherLimited, Withdrawn };

/// The id of the text that tells it.
constexpr const char* messageOf(int status, const char* done = "Message_Done") {
    switch (status) {
        case Done: return done;
        case Limited: return "Message_Limited";
        case Applied: return "Message_Applied";
        case FriendAlready: return "Message_FriendAlready";
        case OtherLimited: return "Message_Friend_Limited";
        case Withdrawn: return "Message_DoneFriendCancel";
        default: return "Message_Miss";
    }
}
}  // namespace FriendStatus
