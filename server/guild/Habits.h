#pragma once
#include "server/guild/Guilds.h"

/// What neighbours do in guilds. Whatever calls for their answer makes a plan for a later moment; plans are carried out, in their
/// order and with their own dates, when somebody next looks at the guild. So nothing depends on when or how often he does.
namespace GuildHabits {
void catchUp(const GuildHall& guild);
/// That of the guilds that he deals with. On some days one of the neighbours' scouts a player who has none.
void catchUp(Player& player);

void onFounded(const GuildHall& guild);
void onApplied(const GuildHall& guild, int userId);
void onScouted(const GuildHall& guild, int userId);
void onJoined(const GuildHall& guild, int userId, const DateTime& when);
void onSaid(const GuildHall& guild, int userId, const Text& words);  // none for a stamp
}  // namespace GuildHabits
