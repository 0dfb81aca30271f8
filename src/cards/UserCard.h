#pragma once
#include <vector>

#include "cards/CardKinds.h"
#include "engine/base/Text.h"
#include "engine/object/Ref.h"

struct L_BOOK;
struct L_CARD;
struct L_FRIEND;
struct L_GUILD_FRIEND;
struct L_TEMP_DECK;
struct M_CARD;

/// A card as every screen sees it, whichever table it comes from. Lists, cells and selections share one by reference; nothing is
/// written back to the tables.
///
///     Ref<UserCard> card = make<UserCard>(*row);
class UserCard : public Asset {
public:
    UserCard() = default;
    explicit UserCard(const L_CARD& row);
    explicit UserCard(const L_BOOK& row);
    explicit UserCard(const L_TEMP_DECK& row);  // of a quest or a raid
    UserCard(const L_FRIEND& row, const M_CARD& leader);
    UserCard(const L_GUILD_FRIEND& row, const M_CARD& leader);
    explicit UserCard(const M_CARD& row);

    int Id = -1;  // of the owned copy
    int CardId = -1;
    int BookId = -1;
    Text Name = none;
    CharacterType Type{-1};
    CardCategory Category{-1};
    int Level = -1, MaxLevel = -1;
    int SkillLevel = -1;
    Text SkillName = none, SkillExplain = none;
    int SkillPoint = -1;  // that the skill takes
    int LimitBreakCount = -1, MaxLimitBreakCount = -1;
    int MixExp = -1;   // given as material
    int MixGold = -1;  // that strengthening this card costs for each material
    int Exp = -1, LevelBeginExp = -1, LevelEndExp = -1;
    int InitAttack = -1, InitDefense = -1, InitHp = -1;
    int Attack = -1, Defense = -1, Hp = -1;
    int BonusAttack = 0, BonusDefense = 0, BonusHp = 0;
    int Cost = -1;
    CardRarity Rarity{-1};
    CardAttribute Attribute{-1};
    int SellPrice = -1, SellMedal = -1;
    bool Favorite = false, IsNew = false;
    Text Illustrator = none;
    Text AssetName = none, AssetPath = none;
    int DeckIdBit = -1, PvPDeckIdBit = -1, RaidDeckIdBit = -1;  // a bit for each deck that holds the card; -1 in none
    CardOwnType OwnType{-1};
    int SkillId = -1;
    bool IsLeader = false;
    int CoolTime = -1;
    int LimitBreak = -1, MaxAttack = -1, MaxDefense = -1, MaxHp = -1;
    int PvPEffectType = -1;
    bool IsSelected = false;

    /// The number under which `ZT_Card` finds the picture; 0 if `AssetName` is none.
    int pictureId() const;
    bool isInAnyDeck() const { return DeckIdBit != -1 || PvPDeckIdBit != -1 || RaidDeckIdBit != -1; }

    // Decks count from 1. Nothing takes a card out of one: after a change the lists build their cards afresh.
    void SetDeckIdBit(int deckId) { addDeck(DeckIdBit, deckId); }
    void SetPvPDeckIdBit(int deckId) { addDeck(PvPDeckIdBit, deckId); }
    void SetRaidDeckIdBit(int deckId) { addDeck(RaidDeckIdBit, deckId); }
    bool IsExistDeck(int deckId) const { return hasDeck(DeckIdBit, deckId); }
    bool IsExistPvPDeck(int deckId) const { return hasDeck(PvPDeckIdBit, deckId); }
    bool IsExistRaidDeck(int deckId) const { return hasDeck(RaidDeckIdBit, deckId); }
    static int convertDeckIdToBit(int deckId);
    static int convertPvPDeckIdToBit(int deckId) { return convertDeckIdToBit(deckId); }
    static int convertRaidDeckIdToBit(int deckId) { return convertDeckIdToBit(deckId); }
    static int calcDeckIdBit(const std::vector<int>& masks);
    static int calcPvPDeckIdBit(const std::vector<int>& masks) { return calcDeckIdBit(masks); }
    static int calcRaidDeckIdBit(const std::vector<int>& masks) { return calcDeckIdBit(masks); }
    void SetDeckOrder(int deckId, int order);
    void SetPvPDeckOrder(int deckId, int order);
    void SetRaidDeckOrder(int deckId, int order);
    int GetDeckOrder(int deckId) const { return slotIn(deckOrder, deckId); }  // -1 if it is not in that deck
    int GetPvPDeckOrder(int deckId) const { return slotIn(deckPvPOrder, deckId); }
    int GetRaidDeckOrder(int deckId) const { return slotIn(deckRaidOrder, deckId); }

    void SetCardId(int value) { CardId = value; }
    void SetBookId(int value) { BookId = value; }
    void SetAttack(int value) { Attack = value; }
    void SetDefense(int value) { Defense = value; }
    void SetHp(int value) { Hp = value; }
    void SetIsNew(bool value) { IsNew = value; }
    void SetFavorite(bool value) { Favorite = value; }
    void IsSelect(bool value) { IsSelected = value; }

private:
    template <class Row>
    void takeIdentity(const Row& row);
    template <class Row>
    void takeLeader(const Row& row, const M_CARD& leader);
    void takeMaster(const M_CARD& row);
    static void addDeck(int& bits, int deckId);
    static bool hasDeck(int bits, int deckId);
    static int slotIn(const std::vector<int>& slots, int deckId);

    std::vector<int> deckOrder, deckPvPOrder, deckRaidOrder;
};

using UserCards = std::vector<Ref<UserCard>>;

/// The cards of the box in the order of its rows, marked with the decks that hold them.
UserCards GetUserCardList();
/// The entries of the card book.
UserCards GetCardBookList();
/// Marks the cards with the stored quest, match and raid decks that hold them.
void updateDeckInfo(const UserCards& userCardList);
/// The first one that is this owned copy.
Ref<UserCard> findCard(const UserCards& cards, int id);
