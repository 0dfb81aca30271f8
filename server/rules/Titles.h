#pragma once
#include "server/Player.h"

/// A word of a title, or a whole title of an event, and what earns it.
struct S_TITLE : Record<S_TITLE> {
    INT(CLASS_ID, 0);
    TXT(PART, "");  // first, middle, last or event
    TXT(CLASS_NAME, "");
    TXT(MEASURE, "");  // "rank", "cleared QUEST", or a deed; nothing: everybody has it
    INT(COUNT, 1);
    TXT(NOTE, "");
};

/// Titles are not given and not stored: what earns one never goes back, so they follow from what the player has done.
namespace Titles {
inline constexpr char none[] = "0", event[] = "event";
inline constexpr const char* wordOrder[] = {"first", "middle", "last"};

bool isEarned(Player& player, const S_TITLE& title);
/// The three words or the one event title that an id such as "1-2-3" or "4" names; empty if any of it is unknown or out of place.
ListOf<S_TITLE> named(Definitions& tables, const Text& setClassId);
/// As other players read it; empty without a title. A neighbour has one that suits his rank.
Text textOf(Player& player);
}  // namespace Titles
