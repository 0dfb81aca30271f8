#pragma once
#include "battle/sides/BattleDeck.h"

class Quest;

/// The deck of a quest. Its cards keep their state from one battle to the next, and lie below the board in between.
class ZT_QuestDeck : public BattleDeck {
public:
    using CardInfo = BattleCard;
    enum class E_PARENT { QUEST, BATTLE };

    explicit ZT_QuestDeck(Quest& quest);
    void init() { _createDeckArea(); }
    void setup(const Ref<ListOf<L_TEMP_DECK>>& listDeck);
    void changeDrawParent(E_PARENT eParent);
    void continuePlayer();

private:
    void _addSmallCard(const BattleCard& card);

    Ref<Quest> cQuest;
    std::vector<Ref<Object>> listSmallCard_;  // by slot
};
