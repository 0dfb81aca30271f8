#pragma once
#include "data/records/Battle.h"
#include "data/records/Cards.h"

class Player;
class Reply;

/// Those who go into a battle on the player's side, as the client's tables have them.
class Party {
public:
    /// His deck, strengthened by what he wears.
    Party(Player& player, int deckId);
    Party(Player& player, const std::vector<int>& cardIds);  // slot by slot, as `Decks::cardIds` gives them

    /// Lends the leader of his main deck.
    void addSupporter(Player& supporter);
    /// Waits on the tile of this number, and uses his character's skill once he is met.
    void addPasserBy(Player& other, int tile);

    /// What his deck comes to here. The bonus is what his characters' ranks, his costumes and the event have added.
    Ref<L_DECK_STATUS> totals(int deckId) const;
    void send(Reply& reply) const;

    ListOf<L_TEMP_DECK> deck;
    ListOf<L_TEMP_FRIEND> friends;
    ListOf<L_TEMP_SKILL> skills;  // enemies and floors add theirs

    /// Name, rank, dress and leader of another player.
    static Ref<L_TEMP_FRIEND> looksOf(Player& other);

private:
    void takeCostumeSkill(int skillId, int level, int uses, bool isHeld);
    Ref<L_TEMP_DECK> addCard(Player& owner, int id);
    L_TEMP_FRIEND& addFriend(Player& other);
    int withPassives(int value, int parameter, bool isLeader) const;

    Player& player_;
    std::vector<int> cardIds_;
    ListOf<L_TEMP_AVATAR_SKILL> passives_;
    ListOf<L_TEMP_BATTLE_SKILL> calls_;
};
