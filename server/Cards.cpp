#include "server/Cards.h"

#include "core/ZT_Def.h"
#include "server/Game.h"

namespace {
constexpr int firstLevelExperience = 100;

/// The columns that a card and its entry in the book have in common.
template <class T>
void describe(Game& game, T& row, const M_CARD& card) {
    row.CARD_ID = card.CARD_ID;
    row.CARD_NAME = card.CARD_NAME;
    row.BOOK_ID = card.BOOK_ID;
    row.TYPE = card.TYPE;
    row.HP_INIT = card.HP_INIT;
    row.ATT_INIT = card.ATT_INIT;
    row.DEF_INIT = card.DEF_INIT;
    row.COST = card.COST;
    row.RARE = card.RARE;
    row.IS_NEW = 1;
    row.ILLUSTRATOR = card.ILLUSTRATOR;
    row.ASSET_NAME = card.ASSET_NAME;
    row.ASSET_PATH = card.ASSET_PATH;
    if (auto skill = game.tables().find(&M_SKILL::SKILL_ID, card.SKILL_ID)) {
        row.SKILL_NAME = skill->SKILL_NAME;
        row.SKILL_EXPLAIN = skill->SKILL_EXPLAIN;
    }
}
}  // namespace

namespace Cards {
Ref<L_CARD> give(Game& game, Player& player, int cardId) {
    auto card = game.tables().find(&M_CARD::CARD_ID, cardId);
    if (!card) return {};
    auto owned = make<L_CARD>();
    describe(game, *owned, *card);
    owned->ID = player.newId();
    owned->CARD_CATEGORY = card->CARD_CATEGORY;
    owned->LV = owned->SKILL_LV = 1;
    owned->LV_MAX = card->LV_MAX;
    owned->SKILL_ID = card->SKILL_ID;
    owned->LIMIT_BREAK_COUNT = 0;
    owned->LIMIT_BREAK_MAX_CNT = card->LIMIT_BREAK_MAX_CNT;
    owned->EXP = owned->LV_BEGIN_EXP = 0;
    owned->LV_END_EXP = firstLevelExperience;
    owned->MIX_GET_EXP = 50 * card->RARE;
    owned->MIX_GET_GOLD = 100 * card->RARE;
    owned->HP = card->HP_INIT;
    owned->ATT = card->ATT_INIT;
    owned->DEF = card->DEF_INIT;
    owned->ATTRIBUTE_TYPE = card->ATTRIBUTE_TYPE;
    owned->SELL_PRICE = card->SELL_PRICE;
    owned->SELL_CARD_MEDAL = card->SELL_CARD_MEDAL;
    owned->FAVORITE = 0;
    player.cards.push_back(owned);
    if (auto entry = player.book.find(&L_BOOK::CARD_ID, cardId)) entry->OWN_TYPE = int(ZT_Def::CardOwnType::Owning);
    return owned;
}

void setDeck(Player& player, int deckId, const std::vector<int>& ids) {
    std::erase_if(player.deck, [deckId](auto& slot) { return slot->DECK_ID == deckId; });
    std::erase_if(player.deckStatus, [deckId](auto& status) { return status->DECK_ID == deckId; });
    auto total = make<U_DECK_STATUS>();
    total->USER_ID = player.id();
    total->DECK_ID = deckId;
    for (auto column : {&U_DECK_STATUS::ATT_TOTAL, &U_DECK_STATUS::DEF_TOTAL, &U_DECK_STATUS::HP_TOTAL, &U_DECK_STATUS::COST_TOTAL,
                        &U_DECK_STATUS::ATT_BONUS, &U_DECK_STATUS::DEF_BONUS, &U_DECK_STATUS::HP_BONUS})
        total.get()->*column = 0;
    for (size_t i = 0; i < ids.size(); ++i) {
        auto card = player.cards.find(&L_CARD::ID, ids[i]);
        if (!card) continue;
        auto slot = make<U_DECK>();
        slot->DECK_ID = deckId;
        slot->DECK_ORDER = int(i) + 1;
        slot->IS_LEADER = i == 0;
        slot->ID_CARD_ID = card->ID;
        player.deck.push_back(slot);
        total->ATT_TOTAL += card->ATT;
        total->DEF_TOTAL += card->DEF;
        total->HP_TOTAL += card->HP;
        total->COST_TOTAL += card->COST;
    }
    player.deckStatus.push_back(total);
}

ListOf<L_BOOK> emptyBook(Game& game) {
    ListOf<L_BOOK> book;
    for (auto& card : game.tables().all<M_CARD>()) {
        auto entry = make<L_BOOK>();
        describe(game, *entry, *card);
        entry->OWN_TYPE = int(ZT_Def::CardOwnType::None);
        book.push_back(entry);
    }
    return book;
}
}  // namespace Cards
