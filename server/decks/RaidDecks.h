#pragma once
#include "data/records/Social.h"
#include "server/Player.h"
#include "server/battle/Party.h"

/// A player's decks for raids. The first one is filled for him when he looks at them without having any. The cards that count more
/// there are those of event 1 in `S_EVENT_CARD`.
namespace RaidDecks {
constexpr int count = 3;

/// The owned cards slot by slot; `Decks::empty` where there is none.
std::vector<int> cardIds(Player& player, int deckId);
/// The deck as it goes into a raid, with the leader of a supporter if one comes along.
Party party(Player& player, int deckId, Player* supporter = nullptr);
/// The others of his guild, friends first, once for each deck. None without a guild.
ListOf<L_GUILD_FRIEND> supporters(Player& player);
}  // namespace RaidDecks
