/*
 * Keeps the cards a player owns and turns them into the rows that clients get. Each copy is a
 * P_CARD with an id of its own, while the book has entries by CARD_ID that stay when a copy is
 * removed. To describe a copy, its definition, its skill and its own data are joined into one row,
 * and the values that depend on level and limit breaks are then worked out on top. The views at
 * the end build the box, the added values and the book from these.
 */
#include "server/rules/Cards.h"

#include <unordered_set>

#include "cards/CardLevels.h"
#include "core/ZT_Def.h"
#include "server/Game.h"
#include "server/battle/Skills.h"
#include "server/rules/Decks.h"

namespace {
/// Grows evenly up to the card's first highest level, and on from there to that after all limit breaks.
int valueAtLevel(const M_CARD& card, int level, int first, int grown, int broken) {
    auto between = [level](int fromLevel, int from, int toLevel, int to) {
        // Multiplies before dividing, so that whole numbers lose little: from 100 at level 1 to
        // 199 at level 50, level 25 gives 100 + 99 * 24 / 49 = 148. A span without width gives its
        // first value instead of dividing by zero, and a level past the end stays at the last
        // value.
        return toLevel <= fromLevel ? from : from + (to - from) * (std::min(level, toLevel) - fromLevel) / (toLevel - fromLevel);
    };
    return level <= card.LV_MAX ? between(1, first, card.LV_MAX, grown) : between(card.LV_MAX, grown, card.LIMIT_BREAK_MAX_LV, broken);
}

/// A card in a player's box or book, with the words of its skill.
template <class T>
Ref<T> withSkill(Definitions& tables, const M_CARD& card) {
    auto row = joined<T>(card);
    if (auto skill = tables.find(&M_SKILL::SKILL_ID, card.SKILL_ID)) join(*row, *skill);
    return row;
}

ListOf<L_CARD> cardsOf(Player& player) {
    ListOf<L_CARD> rows;
    for (auto& card : player.rows<P_CARD>())
        if (auto row = Cards::describe(player.tables(), *card)) rows.push_back(row);
    return rows;
}

ListOf<L_CARD_POWER> cardPowersOf(Player& player) {
    ListOf<L_CARD_POWER> rows;
    for (auto& card : player.rows<P_CARD>()) {
        // Only copies with at least one added value get a row.
        if (!card->ATT_ADD && !card->DEF_ADD && !card->HP_ADD) continue;
        L_CARD_POWER& row = *rows.emplace_back(joined<L_CARD_POWER>(*card));
        row.USER_ID = player.id();
        row.ID_CARD_ID = card->ID;
    }
    return rows;
}

ListOf<L_BOOK> bookOf(Player& player) {
    using enum ZT_Def::CardOwnType;
    // The book tells what the player once had, the box what he has now. A card in both is Owning;
    // one whose last copy is gone is Owned.
    std::unordered_set<int> had, has;
    for (auto& entry : player.rows<P_BOOK>()) had.insert(entry->CARD_ID);
    for (auto& card : player.rows<P_CARD>()) has.insert(card->CARD_ID);
    ListOf<L_BOOK> rows;
    for (auto& card : player.tables().all<M_CARD>()) {
        // Cards without a positive BOOK_ID have no place in the book.
        if (card->BOOK_ID <= 0) continue;
        L_BOOK& entry = *rows.emplace_back(withSkill<L_BOOK>(player.tables(), *card));
        entry.OWN_TYPE = int(has.contains(card->CARD_ID) ? Owning : had.contains(card->CARD_ID) ? Owned : None);
        entry.IS_NEW = 1;
    }
    return rows;
}

const View cardView(cardsOf);
const View cardPowerView(cardPowersOf);
const View bookView(bookOf);
}  // namespace

namespace Cards {
// Gives nothing for an id that no definition has, and then leaves box and book untouched.
Ref<P_CARD> add(Player& player, int cardId) {
    if (!player.tables().find(&M_CARD::CARD_ID, cardId)) return {};
    auto card = player.add<P_CARD>();
    card->ID = player.newId();
    card->CARD_ID = cardId;
    player.row(&P_BOOK::CARD_ID, cardId);
    return card;
}

Ref<P_CARD> find(Player& player, int id) { return player.rows<P_CARD>().find(&P_CARD::ID, id); }

// Does not ask isLocked, so a caller that must respect locks has to check first. An unknown id
// changes nothing.
void remove(Player& player, int id) {
    std::erase_if(player.rows<P_CARD>(), [id](auto& card) { return card->ID == id; });
}

bool isLocked(Player& player, const P_CARD& card) { return card.FAVORITE == 1 || Decks::holdsAnywhere(player, card.ID); }

std::vector<int> spare(Player& player, int cardId) {
    ListOf<P_CARD> copies;
    for (auto& card : player.rows<P_CARD>())
        if (card->CARD_ID == cardId && !isLocked(player, *card)) copies.push_back(card);
    // The least developed copies come first, so a caller can take from the front. Limit breaks
    // weigh more than levels: copies with (1, 5), (0, 30) and (0, 10) come as (0, 10), (0, 30),
    // (1, 5).
    std::ranges::stable_sort(copies, {}, [](auto& card) { return std::pair(card->LIMIT_BREAK_COUNT, card->LV); });
    std::vector<int> ids;
    for (auto& card : copies) ids.push_back(card->ID);
    return ids;
}

Ref<L_CARD> describe(Definitions& tables, const P_CARD& owned) {
    const auto found = tables.find(&M_CARD::CARD_ID, owned.CARD_ID);
    if (!found) return {};
    const M_CARD& card = *found;
    auto row = withSkill<L_CARD>(tables, card);
    // The values below have to be set after the joins. LV_MAX, for one, is also a column of the
    // definition, which knows nothing of this copy's limit breaks.
    join(*row, owned);
    if (owned.SKILL_LV > 1) row->SKILL_EXPLAIN = Skills::explain(tables, card.SKILL_ID, owned.SKILL_LV);
    if (const auto special = tables.find(&S_MATCH_CARD::CARD_ID, owned.CARD_ID)) row->PVP_SP_EFFECT_TYPE = special->PVP_SP_EFFECT_TYPE;
    row->LV_MAX = highestLevel(card, owned.LIMIT_BREAK_COUNT);
    row->LV_BEGIN_EXP = 0;
    row->LV_END_EXP = levelWidth(owned.LV);
    // At its limit, clients take a card's experience for the total.
    if (owned.LV >= row->LV_MAX) row->EXP = row->LV_END_EXP = CardLevels::start(owned.LV);
    const CardMaterial* material = CardMaterial::ofCard(card.CARD_ID);
    // A card that is no material gives more with level and rarity: level 10 and RARE 3 make (45 +
    // 50) * 3 = 285.
    row->MIX_GET_EXP = material ? material->exp : (45 + 5 * owned.LV) * card.RARE;
    row->MIX_GET_GOLD = 100 * card.RARE;
    row->HP = valueAtLevel(card, owned.LV, card.HP_INIT, card.HP_INIT_MAX, card.LIMIT_BREAK_MAX_HP) + owned.HP_ADD;
    row->ATT = valueAtLevel(card, owned.LV, card.ATT_INIT, card.ATT_INIT_MAX, card.LIMIT_BREAK_MAX_ATT) + owned.ATT_ADD;
    row->DEF = valueAtLevel(card, owned.LV, card.DEF_INIT, card.DEF_INIT_MAX, card.LIMIT_BREAK_MAX_DEF) + owned.DEF_ADD;
    return row;
}

int levelWidth(int level) { return CardLevels::width(level); }

int highestLevel(const M_CARD& card, int limitBreaks) {
    if (card.LIMIT_BREAK_MAX_CNT <= 0) return card.LV_MAX;
    // Each limit break opens an even share of the extra levels, rounded down: from 50 up to 70 in
    // 4 breaks, the third gives 50 + 20 * 3 / 4 = 65. The check above keeps the divisor from being
    // 0.
    return card.LV_MAX + std::max(card.LIMIT_BREAK_MAX_LV - card.LV_MAX, 0) * limitBreaks / card.LIMIT_BREAK_MAX_CNT;
}
}  // namespace Cards
