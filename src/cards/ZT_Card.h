#pragma once
#include "cards/CardKinds.h"
#include "ui/widgets/ZT_ImageLoader.h"

class ClipPlayer;
class UserCard;

/// The picture of a card, and the marks that screens put on it. A card without a picture shows nothing.
class ZT_Card : public ZT_ImageLoader {
    COMPONENT(ZT_Card)
public:
    static constexpr int DeckIdStartNum = 1, DeckCardIdStartNum = 1;
    static constexpr int DeckMaxCount = 9, RaidDeckMaxCount = 3, DeckCardMaxCount = 9;

    ZT_Def::E_CARD_TYPE eCard{};

    /// Shows the card at once if its picture is in memory, else when its bundle has come.
    void setup(ZT_Def::E_CARD_TYPE eCard, int nCardId);
    void changeCardType(ZT_Def::E_CARD_TYPE type) { eCard = type; }
    /// The icon of a costume. Without a path that of the player's costume counts.
    void setup_avatarItem(int key, const Text& lastName, Text assetPath);
    void setGrayout(bool bGray);
    bool isGrayout() const { return bGray_; }

    // None for what has no name.
    static Text ConvertCardRarity(CardRarity rarity);
    static Text ConvertCardType(CharacterType type);
    static Text ConvertCardSize(ZT_Def::CardSpriteSize size);

    // Each mark is one child of the target.
    static void SetNewMark(Object* target, const Ref<Sprite>& sprite, bool isNew);
    static void SetFavoriteMark(Object* target, const Ref<Sprite>& sprite, bool isFavorite);
    static void SetUsedInDeckMark(Object* target, const Ref<Sprite>& sprite, bool isUsed);
    void SetSelectUsedInDeckMark(Object* target, const Ref<Sprite>& sprite, bool isSelect, bool isGrayOut);
    /// Shows index + 1; with -1 the number stays as it is.
    static void SetCheckedMark(Object* target, const Ref<Sprite>& sprite, int index, bool isChecked);
    static void resetCheckedMark(Object* target, const Ref<Sprite>& sprite, int index);
    static void SetAttributeIcon(Object* target, int attribute, ZT_Def::CardSpriteSize size, bool isSet);
    static Ref<Sprite> setIcon(Object* target, std::string_view name, const Ref<Sprite>& sprite, int index);
    static void unsetIcon(Object* target, std::string_view name);

    // For cards that count more in an event. Those that give their animation give none if the mark can't be made.
    static void setSpecialFrame(Object* target);
    static void setSpecialMark(Object* obj);
    static void setSpecialMarkPvP(Object* obj);
    static void unsetSpecialMarkPvP(Object* target);
    static Ref<ClipPlayer> setEventSpecialMark(Object* obj);
    static Ref<ClipPlayer> setLeaderSpecialMark(Object* obj);
    static Ref<ClipPlayer> setNormalSpecialMark(Object* obj);

    /// The stored card has been looked at.
    static void UnsetNewCard(const UserCard& card);
    static void UnsetNewCard(int id);

protected:
    void show(const Ref<Sprite>& sprite) override;

private:
    bool isReusedInBook() const;

    bool bGray_ = false;
};
