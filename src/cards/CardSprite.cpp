/*
 * Binds a card to a cell and puts pictures on it, either straight from a bundle or by way of the
 * ZT_Card beside it. Data and picture are separate: SetCardData draws nothing, and SetCardSprite
 * leaves CardData alone. PresetCardData and SwitchCardData split a change into two steps, first
 * the picture, then the card.
 */
#include "cards/CardSprite.h"

#include "cards/ZT_Card.h"
#include "engine/base/Format.h"
#include "engine/object/Routine.h"
#include "ui/widgets/UiParts.h"

REGISTER(CardSprite)

namespace {
Ref<Sprite> loadedPicture(const Text& assetPath, const Text& assetName, ZT_Def::CardSpriteSize size) {
    return UiParts::sprite(assetName, lower(assetPath + ZT_Card::ConvertCardSize(size)));
}
}  // namespace

void CardSprite::Init() {
    AllowSelect = true;
    IsSelected = IsLimited = IsPresetReady = false;
}

void CardSprite::SetCardData(const Ref<UserCard>& card) {
    CardData = card;
    if (card) sName = card->AssetName;
}

void CardSprite::SetCardSprite(const Text& assetPath, const Text& assetName, ZT_Def::CardSpriteSize cardSize) {
    if (assetPath.empty() || assetName.empty()) return;
    Routine::stopAll(this);
    showPicture(loadedPicture(assetPath, assetName, cardSize));
}

void CardSprite::SetCardSprite(int cardId, ZT_Def::CardSpriteSize cardSize) {
    sName = toText(cardId);
    // A size without a suffix from ConvertCardSize takes CUT_IN; the others all share CARD_S.
    const bool plain = !ZT_Card::ConvertCardSize(cardSize).empty();
    get<ZT_Card>()->setup(plain ? ZT_Def::E_CARD_TYPE::CARD_S : ZT_Def::E_CARD_TYPE::CUT_IN, cardId);
}

void CardSprite::SetNoSelectCardbackground() {
    if (const Ref<ZT_Card> picture = get<ZT_Card>()) picture->giveUp();  // a card still on its way must not fill the empty slot
    Routine::stopAll(this);
    showPicture(UiParts::sprite(NoSelectCardBackgroundResourceFileName + ZT_Card::ConvertCardSize(CardSize),
                                NoSelectCardBackgroundResourcePath));
    const Ref<Image> image = object().getOrAdd<Image>();
    image->setEnabled(true);
    image->setColor({1, 1, 1, 1});
    ZT_Card::unsetIcon(&object(), "Loading");
}

void CardSprite::PresetCardData(const Ref<UserCard>& card) {
    IsPresetReady = true;
    presetCardData = card;
    if (!card) return;
    // The sprite is kept because the cell may show something else before the switch.
    presetCardSprite = loadedPicture(card->AssetPath, card->AssetName, CardSize);
    showPicture(presetCardSprite);
}

// Call it after PresetCardData: without a card in reserve it would unbind the present one while
// its picture stayed.
void CardSprite::SwitchCardData() {
    CardData = presetCardData;
    showPicture(presetCardSprite);
    IsPresetReady = false;
    presetCardData.clear();
    presetCardSprite.clear();
}

void CardSprite::showPicture(const Ref<Sprite>& sprite) {
    // Null means a picture that could not be had, and the present one remains.
    if (!sprite) return;
    const Ref<Image> image = object().getOrAdd<Image>();
    image->setSprite(sprite);
    image->setEnabled(true);
}
