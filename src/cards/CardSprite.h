#pragma once
#include "cards/UserCard.h"
#include "engine/ui/controls/Button.h"

/// A cell that shows one card and can be tapped: in a list, a deck, a row of materials, a result. The `ZT_Card` beside it draws
/// the picture and the marks.
class CardSprite : public Button {
    COMPONENT(CardSprite)
public:
    static constexpr char NoSelectCardBackgroundResourcePath[] = "uiparts";
    static constexpr char NoSelectCardBackgroundResourceFileName[] = "Card_NoSelect_Background";

    ZT_Def::ClickSoundType ButtonClickSoundType = ZT_Def::ClickSoundType::OK;
    ZT_Def::CardSpriteSize CardSize = ZT_Def::CardSpriteSize::Small;
    void setCardSize(int size) { CardSize = ZT_Def::CardSpriteSize(size); }
    ATTRIBUTE("card-size", setCardSize);
    Ref<UserCard> CardData;  // none in an empty slot
    bool AllowSelect = false, IsSelected = false;
    bool IsLimited = false;  // barred by a rule of the screen
    bool IsPresetReady = false;
    Text sName;       // of the bound card's picture
    Text sSceneName;  // the list that owns the cell

    void Init();
    void SetCardData(const Ref<UserCard>& card);
    /// Out of a bundle that is in memory; without it the picture stays as it is.
    void SetCardSprite(const Text& assetPath, const Text& assetName, ZT_Def::CardSpriteSize cardSize);
    void SetCardSprite(int cardId) { SetCardSprite(cardId, CardSize); }
    void SetCardSprite(int cardId, ZT_Def::CardSpriteSize cardSize);
    void SetNoSelectCardbackground();
    /// Shows a card's picture and holds the card in reserve until `SwitchCardData` binds it.
    void PresetCardData(const Ref<UserCard>& card);
    void SwitchCardData();

private:
    void showPicture(const Ref<Sprite>& sprite);

    Ref<UserCard> presetCardData;
    Ref<Sprite> presetCardSprite;
};
