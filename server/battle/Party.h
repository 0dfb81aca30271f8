#pragma once
#include "data/records/Battle.h"

class Player;
class Reply;

/// Those who go into a battle on the player's side, as the client's tables have them.
class Party {
public:
    /// His deck, strengthened by what he wears.
    Party(Player& player, int deckId);

    /// Lends the leader of his main deck.
    void addSupporter(Player& supporter);
    /// Waits on the tile of this number, and uses his character's skill once he is met.
    void addPasserBy(Player& other, int tile);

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
    ListOf<L_TEMP_AVATAR_SKILL> passives_;
    ListOf<L_TEMP_BATTLE_SKILL> calls_;
};
