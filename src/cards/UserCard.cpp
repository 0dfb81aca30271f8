/*
 * Turns rows of the card, book, deck, friend and master tables into UserCard objects and marks
 * owned cards with the decks that hold them. A constructor copies what it needs from its row and
 * leaves the other fields at their defaults, mostly -1. GetUserCardList builds the box anew and
 * hands it to updateDeckInfo, which goes through the quest, match and raid decks. The bits tell in
 * which decks a card is, the order vectors at which place.
 */
#include "cards/UserCard.h"

#include <unordered_map>

#include "cards/ZT_Card.h"
#include "data/ZT_GameData.h"
#include "data/ZT_LocalData.h"
#include "data/records/Battle.h"
#include "data/records/Cards.h"
#include "data/records/Social.h"
#include "engine/base/Format.h"

namespace {
constexpr int levelsOfLimitBreak = 10;

// Taken from the master table by card id; -1 if that table isn't loaded or lacks the card.
int skillTriggerOf(int cardId) {
    const auto& masters = gameData().dicM_Card;
    const Ref<M_CARD> master = masters ? masters->get(toText(cardId)) : nullptr;
    return master ? master->SKILL_TRIGGER : -1;
}

// The vector gets its full length on first use, with -1 for decks without the card. Deck 3 with
// order 2 sets slots[2] to 2; a deck id out of range sets no slot.
void noteSlot(std::vector<int>& slots, int deckCount, int deckId, int order) {
    slots.resize(deckCount, -1);
    if (deckId >= ZT_Card::DeckIdStartNum && deckId <= deckCount) slots[deckId - 1] = order;
}

template <class Slot>
void markDecks(const std::unordered_map<int, UserCard*>& cards, void (UserCard::*setBit)(int),
               void (UserCard::*setOrder)(int, int)) {
    for (auto& slot : ZT_LocalData::loadData<Slot>()) {
        const auto found = cards.find(slot->ID_CARD_ID);
        if (found == cards.end()) continue;
        (found->second->*setBit)(slot->DECK_ID);
        (found->second->*setOrder)(slot->DECK_ID, slot->DECK_ORDER);
    }
}

template <class Row>
UserCards cardsOfRows(const Ref<ListOf<Row>>& rows) {
    UserCards cards;
    for (auto& row : rows) cards.push_back(make<UserCard>(*row));
    return cards;
}
}  // namespace

template <class Row>
void UserCard::takeIdentity(const Row& row) {
    CardId = row.CARD_ID;
    Name = row.CARD_NAME;
    Type = CharacterType(row.TYPE);
    Rarity = CardRarity(row.RARE);
}

void UserCard::takeMaster(const M_CARD& row) {
    takeIdentity(row);
    Cost = row.COST;
    SellPrice = row.SELL_PRICE, SellMedal = row.SELL_CARD_MEDAL;
    Illustrator = row.ILLUSTRATOR;
    AssetName = row.ASSET_NAME, AssetPath = row.ASSET_PATH;
    SkillId = row.SKILL_ID;
}

template <class Row>
void UserCard::takeLeader(const Row& row, const M_CARD& leader) {
    // The master comes first so that the row's own values overwrite it; SkillId, cost and picture
    // remain the master's.
    takeMaster(leader);
    CardId = row.LEADER_CARD_ID;
    Level = row.CARD_LV;
    SkillPoint = leader.SKILL_TRIGGER;
    Attack = row.ATT, Defense = row.DEF, Hp = row.HP;
    BonusAttack = row.ATT_BONUS, BonusDefense = row.DEF_BONUS, BonusHp = row.HP_BONUS;
    Attribute = CardAttribute(row.CARD_ATTRIBUTE_TYPE);
    OwnType = CardOwnType::None;
}

// Only this row brings the experience bounds and the Mix and Init values; cards from other tables
// keep -1 there.
UserCard::UserCard(const L_CARD& row) {
    takeIdentity(row);
    Id = row.ID, BookId = row.BOOK_ID;
    Category = CardCategory(row.CARD_CATEGORY);
    Level = row.LV, MaxLevel = row.LV_MAX;
    SkillId = row.SKILL_ID, SkillLevel = row.SKILL_LV;
    SkillName = row.SKILL_NAME, SkillExplain = row.SKILL_EXPLAIN;
    SkillPoint = skillTriggerOf(CardId);
    LimitBreakCount = row.LIMIT_BREAK_COUNT, MaxLimitBreakCount = row.LIMIT_BREAK_MAX_CNT;
    MixExp = row.MIX_GET_EXP, MixGold = row.MIX_GET_GOLD;
    Exp = row.EXP, LevelBeginExp = row.LV_BEGIN_EXP, LevelEndExp = row.LV_END_EXP;
    InitAttack = row.ATT_INIT, InitDefense = row.DEF_INIT, InitHp = row.HP_INIT;
    Attack = row.ATT, Defense = row.DEF, Hp = row.HP;
    Cost = row.COST;
    Attribute = CardAttribute(row.ATTRIBUTE_TYPE);
    SellPrice = row.SELL_PRICE, SellMedal = row.SELL_CARD_MEDAL;
    Favorite = row.FAVORITE == 1, IsNew = row.IS_NEW == 1;
    Illustrator = row.ILLUSTRATOR;
    AssetName = row.ASSET_NAME, AssetPath = row.ASSET_PATH;
    OwnType = CardOwnType::Owning;
    PvPEffectType = row.PVP_SP_EFFECT_TYPE;
}

UserCard::UserCard(const L_BOOK& row) {
    takeIdentity(row);
    BookId = row.BOOK_ID;
    SkillName = row.SKILL_NAME, SkillExplain = row.SKILL_EXPLAIN;
    SkillPoint = skillTriggerOf(CardId);
    Attack = row.ATT_INIT, Defense = row.DEF_INIT, Hp = row.HP_INIT;
    Cost = row.COST;
    IsNew = row.IS_NEW == 1;
    Illustrator = row.ILLUSTRATOR;
    OwnType = CardOwnType(row.OWN_TYPE);
    // An entry whose own type is None gets no asset name, so pictureId gives 0 for it.
    if (OwnType != CardOwnType::None) AssetName = row.ASSET_NAME, AssetPath = row.ASSET_PATH;
}

UserCard::UserCard(const L_TEMP_DECK& row) {
    takeIdentity(row);
    SkillId = row.SKILL_ID, SkillLevel = row.SKILL_LV;
    Attack = row.ATT, Defense = row.DEF, Hp = row.HP;
    Attribute = CardAttribute(row.ATTRIBUTE_TYPE);
    IsLeader = row.IS_LEADER == 1;
    CoolTime = row.COOL_TIME;
}

UserCard::UserCard(const L_FRIEND& row, const M_CARD& leader) {
    takeLeader(row, leader);
    // Each limit break adds ten levels: a leader with LV_MAX 60 and 3 breaks reaches 90. The
    // product is formed in 64 bits so that it can't overflow.
    MaxLevel = int(leader.LV_MAX + int64_t(levelsOfLimitBreak) * row.LIMIT_BREAK_COUNT);
    SkillLevel = row.SKILL_LV;
    SkillName = row.SKILL_NAME, SkillExplain = row.SKILL_EXPLAIN;
    LimitBreakCount = row.LIMIT_BREAK_COUNT;
    Exp = row.CARD_EXP;
}

UserCard::UserCard(const L_GUILD_FRIEND& row, const M_CARD& leader) { takeLeader(row, leader); }

UserCard::UserCard(const M_CARD& row) {
    takeMaster(row);
    Category = CardCategory(row.CARD_CATEGORY);
    // Shows the card as new, with its first level and initial values. Id stays -1 although OwnType
    // says Owning, so updateDeckInfo leaves it unmarked.
    Level = 1, MaxLevel = row.LV_MAX;
    SkillLevel = row.SKILL_INIT_MAX_LV;
    Attack = row.ATT_INIT, Defense = row.DEF_INIT, Hp = row.HP_INIT;
    Attribute = CardAttribute(row.ATTRIBUTE_TYPE);
    OwnType = CardOwnType::Owning;
}

int UserCard::pictureId() const { return readInt(AssetName).value_or(0); }

// Deck 1 gives 1, deck 3 gives 4, deck 31 gives 1 << 30. Ids below 1 count as deck 1 and those
// from 32 give 0, which keeps the sign bit clear.
int UserCard::convertDeckIdToBit(int deckId) { return deckId <= 1 ? 1 : deckId < 32 ? 1 << (deckId - 1) : 0; }

int UserCard::calcDeckIdBit(const std::vector<int>& masks) {
    // No masks give 0, not the -1 of a card in no deck.
    int bits = 0;
    for (int mask : masks) bits |= mask;
    return bits;
}

// The mark -1 has all bits set, so it must become 0 before the first deck is added: deck 3 then
// makes 4, and deck 1 after it makes 5.
void UserCard::addDeck(int& bits, int deckId) { bits = (bits == -1 ? 0 : bits) | convertDeckIdToBit(deckId); }

bool UserCard::hasDeck(int bits, int deckId) { return bits != -1 && (bits & convertDeckIdToBit(deckId)); }

int UserCard::slotIn(const std::vector<int>& slots, int deckId) {
    return deckId >= ZT_Card::DeckIdStartNum && deckId <= int(slots.size()) ? slots[deckId - 1] : -1;
}

void UserCard::SetDeckOrder(int deckId, int order) { noteSlot(deckOrder, ZT_Card::DeckMaxCount, deckId, order); }
void UserCard::SetPvPDeckOrder(int deckId, int order) { noteSlot(deckPvPOrder, ZT_Card::DeckMaxCount, deckId, order); }
void UserCard::SetRaidDeckOrder(int deckId, int order) { noteSlot(deckRaidOrder, ZT_Card::RaidDeckMaxCount, deckId, order); }

UserCards GetUserCardList() {
    const auto& inMemory = gameData().listL_Card;
    // The list in memory wins over the stored table unless it is null or empty.
    UserCards cards = cardsOfRows(inMemory && !inMemory->empty() ? inMemory : ZT_LocalData::loadData<L_CARD>());
    updateDeckInfo(cards);
    return cards;
}

UserCards GetCardBookList() { return cardsOfRows(ZT_LocalData::loadData<L_BOOK>()); }

void updateDeckInfo(const UserCards& userCardList) {
    // Bare pointers will do, as userCardList holds the cards during the call. Of two cards with
    // one id, emplace keeps the first, and only that one gets marked.
    std::unordered_map<int, UserCard*> cards;
    for (auto& card : userCardList)
        if (card->Id != -1) cards.emplace(card->Id, card);  // -1 is also what an empty slot holds
    if (cards.empty()) return;
    markDecks<U_DECK>(cards, &UserCard::SetDeckIdBit, &UserCard::SetDeckOrder);
    markDecks<U_PVP_DECK>(cards, &UserCard::SetPvPDeckIdBit, &UserCard::SetPvPDeckOrder);
    markDecks<U_GUILD_RAID_DECK>(cards, &UserCard::SetRaidDeckIdBit, &UserCard::SetRaidDeckOrder);
}

Ref<UserCard> findCard(const UserCards& cards, int id) {
    // An id of -1 matches the first card that has none; no match gives a null Ref.
    for (auto& card : cards)
        if (card->Id == id) return card;
    return {};
}
