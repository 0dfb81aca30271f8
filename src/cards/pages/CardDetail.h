/*
 * Declares the popup for a single card. Callers use open(), which stores what to show; drawing
 * follows through onPageStart and update. The public setters each write one label or part by its
 * path, and the private show methods call them with the card's values.
 */
#pragma once
#include "cards/CardScreens.h"
#include "cards/UserCard.h"
#include "home/PageBase.h"

class Sprite;

/// One card, large and with all its values, in front of whichever screen has opened it. Closing ends it and brings that screen
/// back.
class CardDetail : public PageBase {
    COMPONENT(CardDetail)
public:
    /// Makes the popup unless it is there. `type` tells which screen to bring back.
    static Ref<CardDetail> open(const Ref<UserCard>& card, CardListType type, bool isShowExpBar, bool isShowFavoriteButton = false);

    // Decides what closing brings back, and whether the picture gets an attribute icon: CardBook
    // has none.
    CardListType eCardListType = CardListType::CardBook;
    // Both are read in setup(), so a later change has no effect on what is already drawn.
    bool IsShowFavoriteButton = false, IsShowExpBar = false;

    void ShowCardDetail(const Ref<UserCard>& cardData, bool isShowExpBar);
    void OnCloseDetail();
    OPERATION(OnCloseDetail);
    void OnFavoriteButtonClick();
    OPERATION(OnFavoriteButtonClick);
    void OnCardSpriteShortTap();
    OPERATION(OnCardSpriteShortTap);
    void ShowCardLeaderTextButton();
    OPERATION(ShowCardLeaderTextButton);
    void ShowCardNormalTextButton();
    OPERATION(ShowCardNormalTextButton);

    void SetName(const Text& text) { write("NavigationBar/Text", text); }
    void SetCardLv(const Text& text) { writeDetail("Lv", text); }
    void SetPrice(const Text& text) { writeDetail("Price", text); }
    void SetCost(const Text& text) { writeDetail("Cost", text); }
    void SetCreator(const Text& text) { writeDetail("Creator", text); }
    void SetExpText(const Text& text) { write("ExpTexts/ExpOnExpBar/ExpValue", text); }
    // With what power items have added.
    void SetAtt(const Text& text, int plus) { writeDetail("Att", text, plus); }
    // A plus of 0 leaves the value without an addition.
    void SetDef(const Text& text, int plus) { writeDetail("Def", text, plus); }
    void SetHp(const Text& text, int plus) { writeDetail("Hp", text, plus); }
    void SetSkill(const UserCard& card);
    void SetBoxCardLevelValue(const Text& level, const Text& maxLevel);
    void SetBoxCardLimitBreakValue(const Text& limitBreak, const Text& maxLimitBreak);
    void setFavoriteLabelText(bool isFavorite);
    // Takes total points and the bounds of the level, and works out the percentage itself.
    void SetExpBarValue(float exp, float beginExp, float endExp);
    void ShowLvBox(bool show) { CardScreens::show(child("CardLevelBox"), show); }
    void SetCardGraphic(const Ref<Sprite>& sprite);
    // The sign exists only after setup() has made it.
    void SetCardLoadingActive(bool active) { CardScreens::show(cardLoadingObject, active); }
    static Text GetExpText(const UserCard& card);
    static Ref<Sprite> getCardSprite(const Text& assetPath, const Text& assetName);  // out of a bundle in memory

    void onPageStart() override;
    void update() override;

private:
    void setup();
    void showValues(const UserCard& card);
    void showExperience(const UserCard& card);
    void bringBackOpener() const;
    Routine switchScalingCardSprite();
    void showEffectText(Text M_CARD::*column);
    // For labels outside the DetailTexts frames, with the full path below the popup.
    void write(std::string_view path, const Text& text) { CardScreens::setLabelText(child(path), text); }
    void writeDetail(const Text& name, const Text& text, int plus = 0);

    // Shared with whoever opened the popup, so changes to the card are seen there. It may be
    // empty.
    Ref<UserCard> showCardData;
    Ref<Object> cardSpriteObj, cardLoadingObject;
    // Loaded allows taps, expand holds the state that the picture is in or moving to, and
    // animation locks out taps until the movement is over.
    bool isCardSpriteLoaded = false, isCardSpriteExpand = false, isCardSpriteAnimation = false;
};
