// What a player tells of himself: his comment and his title.

#include "server/Game.h"
#include "server/rules/Deeds.h"
#include "server/rules/Titles.h"
#include "server/rules/Words.h"

namespace {
constexpr int longestComment = 48;
enum CommentResult { commentAccepted, commentUnfit, commentForbidden };

// Length and line breaks are checked first, so a text that is both too long and forbidden is
// reported as unfit. An empty comment passes this first check; a name has to hold something.
CommentResult judgeComment(const Text& comment) {
    if (length16(comment) > longestComment || comment.find_first_of("\r\n") != comment.npos) return commentUnfit;
    return Words::isForbidden(comment) ? commentForbidden : commentAccepted;
}

void editProfile(Request& request) {
    const Text comment = request.text("COMMENT");
    const CommentResult result = judgeComment(comment);
    // A refused comment leaves the stored one as it was and counts for no deed. The reply still
    // carries the result and the player's status.
    if (result == commentAccepted) {
        request.player.status.COMMENT = comment;
        Deeds::count(request.player, "profile.comment");
    }
    request.reply.set("STATUS", int(result));
    request.sendStatus();
}

/// A word that is not yet earned keeps its name secret. The window can't lock an event title, so those come only once earned.
ListOf<CLASS_SUB> titleRows(Player& player, const Text& part) {
    ListOf<CLASS_SUB> rows;
    for (auto& title : player.tables().all(&S_TITLE::PART, part)) {
        const bool isEarned = Titles::isEarned(player, *title);
        if (!isEarned && part == Titles::event) continue;
        const auto row = make<CLASS_SUB>();
        row->CLASS_ID = title->CLASS_ID;
        row->CLASS_NAME = isEarned ? title->CLASS_NAME : Text("????");
        row->GET_CONDITION_NOTE = title->NOTE;
        row->GET_FLAG = isEarned;
        rows.push_back(row);
    }
    // Earned words move to the front. The sort is stable, so both groups keep the table's order:
    // a, b, c, d with only b and d earned become b, d, a, c.
    std::ranges::stable_partition(rows, [](auto& row) { return row->GET_FLAG == 1; });
    return rows;
}

void getUserClassList(Request& request) {
    Player& player = request.player;
    const ListOf<S_TITLE> worn = Titles::named(player.tables(), player.status.SET_CLASS_ID);
    for (size_t place = 0; place < std::size(Titles::wordOrder); ++place) {
        // Place 0 gives CLASS_A, place 1 CLASS_B. CLASS_D is taken by the event titles below, so a
        // fourth entry in wordOrder would collide with it.
        const Text letter(1, char('A' + place));
        request.reply.setRows("CLASS_" + letter, titleRows(player, Titles::wordOrder[place]));
        // More than one word means a composed title, whose words must come in the order of
        // wordOrder. A single one is reported below as an event title.
        if (worn.size() > 1) request.reply.set("SET_CLASS_ID_" + letter, toText(worn[place]->CLASS_ID));
    }
    request.reply.setRows("CLASS_D", titleRows(player, Titles::event));
    if (worn.size() == 1) request.reply.set("SET_EVENT_CLASS_ID", worn[0]->CLASS_ID);
}

void setUserClass(Request& request) {
    Player& player = request.player;
    const Text id = request.text("SET_CLASS_ID");
    const int type = request.whole("CLASS_TYPE");
    require(type == 0 || type == 1);
    // Taking the title off needs no proof and counts for no deed, but the type still has to be 0
    // or 1.
    if (id != Titles::none) {
        const ListOf<S_TITLE> words = Titles::named(player.tables(), id);
        // Type 0 needs one word for each entry of wordOrder, type 1 exactly one. All words are
        // checked before the title is stored.
        require(words.size() == (type == 0 ? std::size(Titles::wordOrder) : 1));
        for (auto& word : words) require(Titles::isEarned(player, *word));
        Deeds::count(player, "profile.title");
    }
    player.status.SET_CLASS_ID = id;
    request.sendStatus();
}

const Routes profileRoutes{
    {"profile/EditProfileAPI", editProfile, Routes::changes},
    {"class/GetUserClassListAPI", getUserClassList},
    {"class/SetUserClassAPI", setUserClass, Routes::changes},
};
}  // namespace
