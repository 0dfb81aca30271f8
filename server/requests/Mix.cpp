// The three ways to make a card stronger. The figures are those that the client's previews count with.

#include "cards/CardLevels.h"
#include "cards/enhance/EnhanceRules.h"
#include "core/ZT_Def.h"
#include "engine/base/Format.h"
#include "server/Game.h"
#include "server/rules/Cards.h"
#include "server/rules/Deeds.h"
#include "server/rules/Goods.h"

namespace {
using ZT_Def::CardCategory;

/// The card that is to grow, as it is stored and as it was when the request came.
struct Pupil {
    // The stored row, which the functions below write to.
    Ref<P_CARD> owned;
    // Described before anything is changed. Limits, prices and the grade are reckoned from it, so
    // they don't shift while the stored card grows.
    Ref<L_CARD> was;
};

// Fails if he doesn't own the card or it can't be described, so both members are set in what it
// returns.
Pupil askedPupil(Request& request, std::string_view name) {
    const Ref<P_CARD> owned = Cards::find(request.player, request.whole(name));
    const Ref<L_CARD> was = owned ? Cards::describe(request.player.tables(), *owned) : nullptr;
    require(bool(was));
    return {owned, was};
}

/// Takes the material cards out of the box. Clients put -1 in the list for each kind of item.
ListOf<L_CARD> useUpCards(Request& request, const Pupil& pupil) {
    ListOf<L_CARD> used;
    std::vector<int> ids = request.wholes("CARD_ID_LIST");
    std::erase(ids, -1);
    for (int id : ids) {
        const Ref<P_CARD> owned = Cards::find(request.player, id);
        // Earlier ids are already out of the box, so one that is listed twice fails here. The
        // pupil can't be its own material.
        require(owned && id != pupil.owned->ID);
        require(!Cards::isLocked(request.player, *owned), Code::logic);
        // Described before it is removed, since experience, price and skill are reckoned from the
        // description later.
        require(bool(used.emplace_back(Cards::describe(request.player.tables(), *owned))));
        Cards::remove(request.player, id);
    }
    request.reply.setIds("ID_LIST", ids);
    return used;
}

/// Takes the items out of his stock and tells how many of each; kinds of which none is used are left out.
Dict<int, int> useUpItems(Request& request) {
    Dict<int, int> used;
    for (const JsonValue& entry : request.parameters["ITEM_ID_LIST"]) {
        const std::vector<Text> parts = split(entry.view(), ",");
        require(parts.size() == 2);
        // A count that can't be read becomes -1 and is refused, while a real 0 is allowed and
        // skipped.
        const int itemId = readInt(parts[0]).value_or(0), count = readInt(parts[1]).value_or(-1);
        // Accepts items for any of the three ways; each handler then refuses those that don't suit
        // it. A kind that was already used may not come again.
        require((CardMaterial::ofItem(itemId) || EnhanceRules::isPowerItem(itemId)) && count >= 0 && !used.has(itemId));
        if (count == 0) continue;
        require(Goods::pay(request.player, Good::item(itemId, count)), Code::logic);
        used.set(itemId, count);
    }
    return used;
}

// Adds up the counts, where size() would give the number of kinds: 2 of one and 3 of another are 5
// pieces.
int64_t piecesOf(const Dict<int, int>& items) {
    int64_t pieces = 0;
    for (auto [itemId, count] : items) pieces += count;
    return pieces;
}

void chargeGold(Player& player, int64_t gold) {
    // Compared in 64 bits first, so that the cast to int can't cut off a price that is too high.
    require(gold <= player.status.GOLD && Goods::pay(player, Good{Good::gold, int(gold)}), Code::logic);
}

// A setting that can't be read as a number leaves the experience as it is.
double mixBonusOf(Definitions& tables) { return readDouble(tables.setting("BONUS_MIX_CHARACTER")).value_or(1); }

int64_t expOfCards(Definitions& tables, const L_CARD& pupil, const ListOf<L_CARD>& cards) {
    constexpr int anybody = 7;
    int64_t exp = 0;
    for (auto& card : cards) {
        // The bonus needs a card of the Mix category whose type is the pupil's or 7; other cards
        // give their plain experience.
        const bool suits = card->CARD_CATEGORY == int(CardCategory::Mix) && (card->TYPE == pupil.TYPE || card->TYPE == anybody);
        exp += CardLevels::boosted(card->MIX_GET_EXP, suits ? mixBonusOf(tables) : 1);
    }
    return exp;
}

// Every item must have a CardMaterial, which is read here without a check. Both callers have made
// sure of it. Gold items get no bonus.
int64_t expOfItems(Definitions& tables, const Dict<int, int>& items) {
    int64_t exp = 0;
    for (auto [itemId, count] : items) {
        const CardMaterial& material = *CardMaterial::ofItem(itemId);
        exp += CardLevels::boosted(int64_t(count) * material.exp, material.kind == CardMaterial::gold ? 1 : mixBonusOf(tables));
    }
    return exp;
}

/// Up to the limit that it had when the request came; what goes beyond is lost.
void gainExp(const Pupil& pupil, int64_t exp) {
    P_CARD& card = *pupil.owned;
    if (card.LV >= pupil.was->LV_MAX) return;
    // Counted as experience from the very beginning and then split again into level and rest. If
    // level 5 starts at 400 and level 6 at 500, a card of level 5 with 30 that gains 100 has 530:
    // level 6 with 30. The cut at the limit is made in 64 bits, before the cast.
    const int total = int(std::min<int64_t>(CardLevels::start(card.LV) + card.EXP + exp, CardLevels::start(pupil.was->LV_MAX)));
    card.LV = CardLevels::levelOf(total);
    card.EXP = total - CardLevels::start(card.LV);
}

void raiseSkill(Definitions& tables, P_CARD& card, int levels) {
    const Ref<M_CARD> definition = tables.find(&M_CARD::CARD_ID, card.CARD_ID);
    // The inner bound stops at the definition's highest level: 3 + 2 with a highest of 4 gives 4.
    // The outer one keeps a skill that is already above it from being lowered.
    if (definition->SKILL_ID > 0) card.SKILL_LV = std::max(card.SKILL_LV, std::min(card.SKILL_LV + levels, definition->SKILL_INIT_MAX_LV));
}

void sendPupil(Request& request, const Pupil& pupil, CardEnhanceResultType grade) {
    Player& player = request.player;
    pupil.owned->IS_NEW = 0;
    // Described afresh, so that the reply shows the card after all changes; it must come after the
    // handler's last one.
    request.reply.set(*Cards::describe(player.tables(), *pupil.owned)).set("SUCCESS", int(grade));
    if (auto power = player.table<L_CARD_POWER>().find(&L_CARD_POWER::ID_CARD_ID, pupil.owned->ID)) request.reply.set(*power);
    request.sendChanged<L_ITEM_LIST>();
    request.send<U_DECK_STATUS, U_PVP_DECK_STATUS, U_GUILD_RAID_DECK_STATUS>();
    request.sendStatus();
}

/// A card gets exactly what was promised. How great the success is follows from how far that takes it.
CardEnhanceResultType gradeOfMix(const Pupil& pupil) {
    const int levels = pupil.owned->LV - pupil.was->LV;
    // A card that was at its limit before gains no level and so doesn't count as a large success.
    // With a limit of 50, going from 45 to 50 is large; with 60, going from 41 to 51 is medium.
    if (levels > 0 && pupil.owned->LV == pupil.was->LV_MAX) return CardEnhanceResultType::Large;
    return levels >= 10 ? CardEnhanceResultType::Medium : CardEnhanceResultType::Small;
}

void mixCard(Request& request) {
    Player& player = request.player;
    const Pupil pupil = askedPupil(request, "MIX_CARD_ID");
    const ListOf<L_CARD> cards = useUpCards(request, pupil);
    const Dict<int, int> items = useUpItems(request);
    // Counts cards and kinds of items; the pieces of one kind don't matter for this bound.
    const int entries = int(cards.size() + items.size());
    require(entries >= 1 && entries <= EnhanceRules::mostMaterials);
    // useUpItems also lets power items through, which have no place here, and neither do materials
    // of the angel kind.
    for (auto [itemId, count] : items) require(CardMaterial::ofItem(itemId) && CardMaterial::ofItem(itemId)->kind != CardMaterial::angel);

    const int64_t cardExp = expOfCards(player.tables(), *pupil.was, cards);
    // Cards that are materials themselves cost no gold, and if all cards together bring no
    // experience, none is charged.
    const int64_t charged = cardExp < 1 ? 0 : std::ranges::count_if(cards, [](auto& card) { return !CardMaterial::ofCard(card->CARD_ID); });
    // With three cards, one of them a material, and four pieces of items, the price is taken 2 + 4
    // = 6 times.
    chargeGold(player, pupil.was->MIX_GET_GOLD * (charged + piecesOf(items)));
    gainExp(pupil, cardExp + expOfItems(player.tables(), items));
    // One level for each card with the same skill. Cards without a skill match a pupil without
    // one, but raiseSkill then does nothing.
    raiseSkill(player.tables(), *pupil.owned, int(std::ranges::count(cards, pupil.was->SKILL_ID, [](auto& card) { return card->SKILL_ID; })));
    Deeds::count(player, "card.mix");
    sendPupil(request, pupil, gradeOfMix(pupil));
}

// A card of the LimitBreak category fits by rarity, a normal one only if it is the same card.
// Other categories don't fit at all.
bool breaksLimitOf(const L_CARD& pupil, const L_CARD& material) {
    if (material.CARD_CATEGORY == int(CardCategory::LimitBreak)) return material.RARE == pupil.RARE;
    return material.CARD_CATEGORY == int(CardCategory::Normal) && material.CARD_ID == pupil.CARD_ID;
}

void breakCardLimit(Request& request) {
    Player& player = request.player;
    const Pupil pupil = askedPupil(request, "MIX_CARD_ID");
    const ListOf<L_CARD> cards = useUpCards(request, pupil);
    const Dict<int, int> items = useUpItems(request);
    for (auto& card : cards) require(breaksLimitOf(*pupil.was, *card));
    for (auto [itemId, count] : items) require(CardMaterial::ofItem(itemId) && CardMaterial::ofItem(itemId)->rarity == pupil.was->RARE);
    // Each card and each piece is one break. With 1 of 4 breaks done there is room for 3, and a
    // fourth is refused rather than wasted.
    const int64_t breaks = int64_t(cards.size()) + piecesOf(items), room = pupil.was->LIMIT_BREAK_MAX_CNT - pupil.was->LIMIT_BREAK_COUNT;
    require(breaks >= 1 && breaks <= room);

    // Unlike in mixCard, cards are charged here even when they bring no experience.
    const int64_t charged = std::ranges::count_if(cards, [](auto& card) { return !CardMaterial::ofCard(card->CARD_ID); });
    chargeGold(player, pupil.was->MIX_GET_GOLD * (charged + piecesOf(items)));
    gainExp(pupil, expOfCards(player.tables(), *pupil.was, cards) + expOfItems(player.tables(), items));
    // gainExp works with the limit from before the request, so the room won by this break serves
    // only later ones.
    pupil.owned->LIMIT_BREAK_COUNT += int(breaks);
    raiseSkill(player.tables(), *pupil.owned, int(breaks));
    Deeds::count(player, "card.limitBreak", int(breaks));
    request.sendChanged<L_BOOK, U_DECK>();
    // Large if this used up the last of the room.
    sendPupil(request, pupil, breaks == room ? CardEnhanceResultType::Large : CardEnhanceResultType::Medium);
}

void powerUpCard(Request& request) {
    Player& player = request.player;
    const Pupil pupil = askedPupil(request, "POWER_CARD_ID");
    const Dict<int, int> items = useUpItems(request);
    require(!items.empty() && pupil.was->CARD_CATEGORY == int(CardCategory::Normal));

    P_CARD& card = *pupil.owned;
    // In the order of the power items' ids, since an item's distance from the first one is the
    // index.
    int* const additions[] = {&card.ATT_ADD, &card.DEF_ADD, &card.HP_ADD};
    for (auto [itemId, count] : items) {
        require(EnhanceRules::isPowerItem(itemId));
        int& addition = *additions[itemId - EnhanceRules::firstPowerItem];
        // The pieces used so far are worked out from the addition itself. If 10 are allowed and
        // the addition is worth 4 steps, at most 6 more may be used.
        require(count <= EnhanceRules::powerItemsAllowed(card.LIMIT_BREAK_COUNT) - addition / EnhanceRules::powerStep, Code::logic);
        addition += count * EnhanceRules::powerStep;
    }
    // Charged for each piece, and free if the setting is missing, since the fallback is 0.
    chargeGold(player, player.tables().setting("POWER_UP_MATERIAL_USE_GOLD", 0) * piecesOf(items));
    Deeds::count(player, "card.power");
    sendPupil(request, pupil, CardEnhanceResultType::Small);
}

const Routes mixRoutes{
    {"mix/MixUserCardAPI", mixCard, Routes::changes},
    {"mix/LimitBreakUserCardAPI", breakCardLimit, Routes::changes},
    {"mix/PowerUserCardAPI", powerUpCard, Routes::changes},
};
}  // namespace
