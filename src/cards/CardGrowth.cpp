/*
 * Works out what feeding cards or items to a card yields, which level that leads to, and which
 * owned cards can serve for its limit break. The three CalcMixExp forms share one bonus and one
 * final clamp, and GetLevel turns experience into the numbers of a level.
 */
#include "cards/CardGrowth.h"

#include "cards/CardLevels.h"
#include "cards/CardSprite.h"
#include "core/ZT_CommonText.h"

namespace {
double mixBonus() {
    // A setting that cannot be read, or is infinite or not a number, gives 1, which leaves
    // experience unchanged.
    const double factor = readDouble(ZT_CommonSetting::Get("BONUS_MIX_CHARACTER")).value_or(1);
    return std::isfinite(factor) ? factor : 1;
}
}  // namespace

int CardGrowth::CalcMixExp(const Ref<UserCard>& base, const UserCards& materials) {
    if (!base) return 0;
    const double bonus = mixBonus();
    int64_t exp = 0;
    for (auto& card : materials) {
        // A MixExp of -1 marks a card that gives nothing; added up, it would lower the sum.
        if (!card || card->MixExp == -1) continue;
        // Only Mix cards of the base's type, or of type Other, earn the bonus.
        const bool suits = card->Category == CardCategory::Mix && (card->Type == base->Type || card->Type == CharacterType::Other);
        exp += CardLevels::boosted(card->MixExp, suits ? bonus : 1);
    }
    // The sum is kept in 64 bits and brought into range once, at the end.
    return CardLevels::clamped(exp);
}

int CardGrowth::CalcMixExp(const Ref<UserCard>& base, const std::vector<Ref<CardSprite>>& cells) {
    UserCards materials;
    for (auto& cell : cells)
        if (cell) materials.push_back(cell->CardData);
    return CalcMixExp(base, materials);
}

int CardGrowth::CalcMixExp(const Ref<UserCard>& base, const MaterialCounts& items) {
    if (!base) return 0;
    const double bonus = mixBonus();
    int64_t exp = 0;
    for (auto [itemId, count] : items)
        if (const CardMaterial* material = CardMaterial::ofItem(itemId))
            exp += CardLevels::boosted(int64_t(count) * material->exp, material->kind == CardMaterial::gold ? 1 : bonus);
    return CardLevels::clamped(exp);
}

std::array<int, 4> CardGrowth::GetLevel(const UserCard& userCard, int after_exp) {
    const int limit = userCard.MaxLevel;
    // after_exp counts from the start of the card's present level, except at the maximum level,
    // where it is taken as the total.
    const int64_t total = int64_t(after_exp) + (userCard.Level == limit ? 0 : CardLevels::start(userCard.Level));
    const int level = CardLevels::levelOf(total);
    // At the limit, or when no level is found, the bar is shown full and the values are totals.
    if (level == 0 || level >= std::min(limit, CardLevels::highest))
        return {limit, CardLevels::start(limit), CardLevels::end(limit), CardLevels::end(limit)};
    // Below the limit they are widths and progress within the level. If level 5 starts at 1000 and
    // 6 at 1200, a level 5 card with 250 has 1250 in total: level 6, with 50 gained.
    return {level, CardLevels::width(level - 1), CardLevels::width(level), int(total) - CardLevels::start(level)};
}

UserCards CardGrowth::GetUserLimitBreakTargetCardList(int iD, int cardId, CardRarity rare) {
    UserCards cards = GetUserCardList();
    std::erase_if(cards, [&](const Ref<UserCard>& card) {
        // The card itself is left out by its own Id, as it shares the CardId with its copies.
        const bool isCopy = card->CardId == cardId && card->Category == CardCategory::Normal && card->Id != iD;
        const bool isBreaker = card->Category == CardCategory::LimitBreak && card->Rarity == rare;
        // Cards in a deck are dropped even if they would fit.
        return card->isInAnyDeck() || !(isCopy || isBreaker);
    });
    return cards;
}

int CardGrowth::GetCardIdtoMaterialId(int cardId) {
    const CardMaterial* material = CardMaterial::ofCard(cardId);
    // 0 means that there is no counterpart, here and in the reverse lookup.
    return material ? material->itemId : 0;
}

int CardGrowth::GetMaterialIdtoCardId(int itemId) {
    const CardMaterial* material = CardMaterial::ofItem(itemId);
    return material ? material->cardId : 0;
}
