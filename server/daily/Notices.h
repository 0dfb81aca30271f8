#pragma once
class Player;

/// What is on: the ticker's lines, and the page of notices.
namespace Notices {
/// Writes the lines of the moment, and the date of the newest notice, into a player's status.
void tell(Player& player);
}  // namespace Notices
