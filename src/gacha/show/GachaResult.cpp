/*
 * Lays an egg for each drawn card, opens them in turn, and lets a card that is new to the player
 * fly to the middle, where it waits for a tap. `thumbnails_` and `eggs_` share the index of the
 * card in `lCardDataStrage`, so they must be filled in that order. `isYouGotTheNewCard` links the
 * reveal to the tap handler: the flight raises it, the way back clears it. After the cards come
 * the stamp sheet, the bonus rewards and the buttons. `showAll` reaches the same end without the
 * waits.
 */
#include "gacha/show/GachaResult.h"

#include "cards/rewards/RewardDialog.h"
#include "core/GX_Sprite.h"
#include "core/ZT_CommonText.h"
#include "core/ZT_Config.h"
#include "core/ZT_Def.h"
#include "core/ZT_GameMaster.h"
#include "core/ZT_Sound.h"
#include "data/ZT_GameData.h"
#include "data/records/Cards.h"
#include "data/records/Gains.h"
#include "data/records/Replies.h"
#include "engine/assets/Template.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/OpacityGroup.h"
#include "gacha/GachaScreens.h"
#include "gacha/sheets/SpecialGachaDialog.h"
#include "gacha/show/ZT_GachaAnimEvent.h"
#include "home/HomePages.h"
#include "ui/widgets/UiParts.h"

REGISTER(GachaResult)

namespace {
constexpr int extraSlot = 10;

Text eggPicture(int rare) {
    constexpr const char* colors[] = {"Blue", "Silver", "Gold", "Rainbow"};
    // Two rarities share a colour: 1 and 2 are blue, 5 gives (5 - 1) / 2 = 2 and so gold, 7 and 8
    // are rainbow. A value outside 1 to 8 falls back to blue.
    return Text("Gacha_Result_Note_") + colors[rare >= 1 && rare <= 8 ? (rare - 1) / 2 : 0];
}

// Even rarities are the "+" step of their class.
Text rarityMark(int rare) { return ZT_GachaAnimEvent::rarityClass(rare) + (rare % 2 ? "" : "+"); }

/// Empty for the plain ones.
Text rarityEffect(int rare) {
    if (rare < 3 || rare > 8) return "";
    return "Graphics/Gacha/Prefab/Cardget/Cardget_" + rarityMark(rare);
}

// `listIdList` holds the ids of the new cards; without the list no card counts as new.
bool isNewToPlayer(const L_CARD& card) { return gameData().listIdList && gameData().listIdList->find(&ID_LIST::ID, card.ID); }
}  // namespace

vec3 GachaResult::slot(int cardCnt) {
    // Two rows of five, then the extra card. Index 7 lies in the row that starts at 5, two steps
    // on: (-246 + 2 * 123, -121 + 2 * 30) = (0, -61). From index 10 on, the start is that of the
    // extra slot.
    const int first = std::min(cardCnt / 5 * 5, extraSlot);
    const vec3 start = first == 0 ? vec3(-246, 108, 1) : first == 5 ? vec3(-246, -121, 1) : vec3(246, -228, 1);
    return start + float(cardCnt - first) * vec3(123, 30, 0);
}

/// The show, which ends in this frame, takes the blackboard's list with it.
void GachaResult::wake() {
    RevealPage::wake();
    lCardDataStrage = ZT_GameMaster::getInstance().lCard2;
}

// Three passes: all thumbnails are made out of sight, then the eggs appear one per frame, then
// each egg is opened. The second pass must be complete before the third, which destroys the eggs
// by index.
Routine GachaResult::startToShowtheResults() {
    for (auto& card : lCardDataStrage) CreatecardThumbnail(*card, int(thumbnails_.size()));
    for (int i = 0; i < int(thumbnails_.size()); ++i) co_await ShowTheCardThumbnailEgg(lCardDataStrage->at(i), i, eggThumbnail);
    co_await nextFrame();
    for (int i = 0; i < int(thumbnails_.size()); ++i) {
        co_await ShowTheCardThumbnailEgg(lCardDataStrage->at(i), i, cardThumbnail);
        // Holds back the next egg until the player has sent a new card back to its slot.
        co_await until([this] { return !isYouGotTheNewCard; });
    }
    SkipButton->setActive(false);
    // Empty if the draw has no sheet, and the loop is then passed at once. Otherwise the reference
    // turns false when the dialog has destroyed itself.
    const Ref<Object> sheet = CreateSpecialGachaDialog();
    while (sheet) co_await nextFrame();
    showBonusRewards();
    showButtons();
}

void GachaResult::CreatecardThumbnail(const L_CARD& _lCard, int cardCnt) {
    const Ref<Object> thumbnail = instantiate(Text(prefabPath) + "CardThumbnail", GachaResultBackGround);
    thumbnail->setName("CardThumbnail" + toText(cardCnt));
    // Parked far outside the screen until `placeCard` moves it to its slot.
    thumbnail->setPosition({-9999, -9999, 0});
    showCard(*thumbnail, _lCard);
    if (const Ref<Object> shine = thumbnail->child(ZT_GachaAnimEvent::rarityClass(_lCard.RARE) + "_Shine")) shine->setActive(true);
    thumbnails_.push_back(thumbnail);
    // Only a new card is shown large with its effect, so only then is it loaded ahead. `effects_`
    // keeps the template for `showLargePicture`, which asks for the same path.
    if (const Text effect = rarityEffect(_lCard.RARE); !effect.empty() && isNewToPlayer(_lCard))
        Resources::loadLater<Template>(effect, bind(this, [this](Ref<Template> loaded) { effects_.push_back(loaded); }));
}

void GachaResult::createEgg(const L_CARD& _lCard, int cardCnt) {
    const Ref<Object> egg = instantiate(Text(prefabPath) + "EggThumbnail", GachaResultBackGround);
    egg->setName("EggThumbnail" + toText(cardCnt));
    egg->setPosition(slot(cardCnt));
    const Ref<Sprite> picture = UiParts::sprite(eggPicture(_lCard.RARE), "gacha");
    egg->get<Image>()->setSprite(picture);
    // Without a picture the image is switched off rather than drawn blank.
    egg->get<Image>()->setEnabled(bool(picture));
    eggs_.push_back(egg);
}

Routine GachaResult::ShowTheCardThumbnailEgg(Ref<L_CARD> _lCard, int cardCnt, Showing whichYouGonnaShow) {
    co_await nextFrame();
    if (whichYouGonnaShow == eggThumbnail) co_return createEgg(*_lCard, cardCnt);
    const Ref<Object> flash = instantiate(Text(prefabPath) + "Effect_ItemGet", GachaResultBackGround);
    flash->setPosition(slot(cardCnt));
    if (const Ref<Object> more = flash->child(ZT_GachaAnimEvent::rarityClass(_lCard->RARE) + "_Burst")) more->setActive(true);
    co_await seconds(0.4f);
    ZT_Sound::loadPlaySE(ZT_Def::GACHA_POP_CARD, "");
    co_await seconds(0.4f);
    // The egg goes 0.8 seconds after the flash began, and the card takes its place in the same
    // step. The flash itself stays half a second longer.
    eggs_[cardCnt]->destroy();
    destroyTargetObj(*flash, 0.5f);
    placeCard(cardCnt);
    // A new card starts its flight, which is kept in `flight_` so that a tap can stop it; a known
    // one only pops up briefly in its slot.
    if (isNewToPlayer(*_lCard))
        flight_ = atThefirstTimeWeMet(thumbnails_[cardCnt], _lCard);
    else
        objPopUpEffect(thumbnails_[cardCnt], 1.03f, 0.2f);
}

// Can run twice for one card, first in the reveal and again in `showAll`. The plate and the plus
// mark are therefore looked for before they are made.
void GachaResult::placeCard(int cardCnt) {
    thumbnails_[cardCnt]->setPosition(slot(cardCnt));
    thumbnails_[cardCnt]->setScale(1);
    if (thumbnails_.size() == 1) nameLoneCard(*lCardDataStrage->front());
    if (cardCnt != extraSlot || GachaResultBackGround->child("PlusMark")) return;
    const Ref<Object> mark = instantiate(Text(prefabPath) + "PlusMark", GachaResultBackGround);
    mark->setPosition({143, -220, 1});
    objPopUpEffect(mark, 1.05f, 0.2f);
}

void GachaResult::nameLoneCard(const L_CARD& _lCard) {
    if (GachaResultBackGround->child("LoneCardPlate")) return;
    const Ref<Object> plate = instantiate(Text(prefabPath) + "LoneCardPlate", GachaResultBackGround);
    plate->setFirst();
    plate->child("Rarity")->get<Label>()->setText(rarityMark(_lCard.RARE));
    plate->child("Name")->get<Label>()->setText(_lCard.CARD_NAME);
}

void GachaResult::ShowTheCardThumbnailEggSkip(int cardCnt) {
    // When the reveal is skipped, the egg may not have been made yet or may already be opened, so
    // both the index and the reference are tested.
    if (cardCnt < int(eggs_.size()) && eggs_[cardCnt]) eggs_[cardCnt]->destroy();
    placeCard(cardCnt);
}

void GachaResult::showAll() {
    for (int i = 0; i < int(thumbnails_.size()); ++i) ShowTheCardThumbnailEggSkip(i);
    // Nothing waits for the dialog here. If there is one, the buttons are left to
    // `SpecialGachaDialogClose`.
    const Ref<Object> sheet = CreateSpecialGachaDialog();
    showBonusRewards();
    if (!sheet) showButtons();
}

void GachaResult::onClick(Object* go) {
    // While a new card is up, a tap on any card sends it back instead of opening the details of
    // the one tapped.
    if (isYouGotTheNewCard) return newCardPressed();
    showCardDetail(*go);
}

// --- a new card ---

Routine GachaResult::atThefirstTimeWeMet(Ref<Object> targetObj, Ref<L_CARD> _lCard) {
    isYouGotTheNewCard = true;
    // Remembered before the card moves, for `shrinkTheCard` to bring it back to.
    tempPosition = targetObj->position();
    SkipButton->setActive(false);
    changeColorOfBackground(true, targetObj);
    for (Object* mark : targetObj->children()) mark->getOrAdd<OpacityGroup>()->setAlpha(0);
    playAppearanceSound(_lCard->RARE);
    NewCardObj = targetObj;
    // A second tap for the card before must not send this one back unseen; the others still can.
    targetObj->getOrAdd<OpacityGroup>()->setBlocksTouches(false);
    // The waits add up to 0.8 seconds: the move and the turn start at 0.2 and end at 0.7, and the
    // scale overshoots to 4.2 before it settles at 4. The large picture thus appears only when the
    // card has come to rest.
    co_await seconds(0.2f);
    Tween::moveWorld(targetObj, vec3(0), {.time = 0.5f, .ease = Ease::cubicInOut, .axes = Axes::xy});
    Tween::scale(targetObj, vec3(4.2f), {.time = 0.4f, .ease = Ease::expoIn, .axes = Axes::xy});
    Tween::rotateBy(targetObj, {0, 360, 0}, {.time = 0.5f, .ease = Ease::quartOut});
    co_await seconds(0.4f);
    Tween::scale(targetObj, vec3(4), {.time = 0.2f, .ease = Ease::quadInOut, .axes = Axes::xy});
    co_await seconds(0.2f);
    showLargePicture(*targetObj, *_lCard);
    targetObj->get<OpacityGroup>()->setBlocksTouches(true);
}

void GachaResult::showLargePicture(Object& thumbnail, const L_CARD& _lCard) {
    const Ref<Object> large = instantiate(Text(prefabPath) + "PopedDummyCard", GachaResultBackGround);
    large->setPosition({0, 0, 1});
    const Ref<Sprite> picture = thumbnail.get<Image>()->sprite();
    const Ref<Object> face = large->child("Card/Picture");
    face->get<SpriteRenderer>()->setSprite(picture);
    face->setScale(pixelsOfUnit / picture->size().y);  // one unit high
    large->child("Card/AttributeGacha")->get<SpriteRenderer>()->setSprite(
        GX_Sprite::getSprite("ZT_SP_Attribute", format("Attribute{0}_m.png", _lCard.ATTRIBUTE_TYPE)));
    child("NewCardCaption/Name")->get<Label>()->setText(_lCard.CARD_NAME);
    child("NewCardCaption")->setActive(true);

    const Text path = rarityEffect(_lCard.RARE);
    if (path.empty()) return;
    const Ref<Object> effect = instantiate(path, GachaResultBackGround);
    // The template's name differs by rarity, so the effect gets a fixed one, by which
    // `shrinkTheCard` finds and removes it.
    effect->setName("rarelityEffect");
    effect->setPosition({0, 0, 2});
}

void GachaResult::newCardPressed() {
    // Emptied at the first tap, so another one during the way back doesn't start it again,
    // although `isYouGotTheNewCard` is still true.
    if (NewCardObj) shrinkTheCard(std::exchange(NewCardObj, {}));
}

Routine GachaResult::shrinkTheCard(Ref<Object> targetObj) {
    // A tap can come in mid-flight. Unless the routine is stopped first, it would go on to scale
    // the card and show the large picture after the card is back; the turn may also be cut
    // halfway, hence the reset of the rotation.
    flight_.stop();
    Tween::stopAll(targetObj);
    targetObj->setRotation(vec3(0));
    child("NewCardCaption")->setActive(false);
    for (const char* name : {"PopedDummyCard", "rarelityEffect"})
        if (const Ref<Object> part = GachaResultBackGround->child(name)) part->destroy();
    Tween::scale(targetObj, vec3(1), {.time = 0.2f, .ease = Ease::quartOut});
    Tween::move(targetObj, tempPosition, {.time = 0.2f, .ease = Ease::cubicInOut});
    co_await seconds(0.2f);
    changeColorOfBackground(false, targetObj);
    for (Object* mark : targetObj->children()) mark->getOrAdd<OpacityGroup>()->setAlpha(1);
    targetObj->get<OpacityGroup>()->setBlocksTouches(true);
    // Cleared only when the card lies in its slot again, because this lets the reveal go on to the
    // next egg.
    isYouGotTheNewCard = false;
    SkipButton->setActive(true);
}

// --- after the cards ---

Ref<Object> GachaResult::CreateSpecialGachaDialog() {
    const auto& cells = gameData().listL_SpecialGacha;
    if (!cells || cells->empty()) return {};
    const Ref<GachaDetail> page = Object::findActive<GachaDetail>();
    const Ref<Object> dialog = instantiate(Text(prefabPath) + "SpecialGachaDialog", home().goCanvasUI);
    // The three zeros make `isAllObtained` false, so here the status of the cells alone decides
    // whether the sheet is full. Without an active detail page the type is `None`, and the dialog
    // keeps the background of its template.
    dialog->get<SpecialGachaDialog>()->InitDialog(page ? page->gachaTimesType : GachaDetail::GachaTimesType::None, cells,
                                                  ZT_Config::getInstance().SPECIAL_GACHA_RESULT_MESSAGE, 0, 0, 0);
    return dialog;
}

// Called by name from `SpecialGachaDialog::CloseDialog`, just before the dialog destroys itself.
// After a skipped reveal this brings the buttons that `showAll` has held back.
void GachaResult::SpecialGachaDialogClose() { showButtons(); }

void GachaResult::showBonusRewards() {
    const auto rewards = GachaScreens::asRewards(gameData().listL_BonusReward);
    if (!rewards->empty()) CreateRewardDialogLarge(rewards)->SetTitleLabel(ZT_CommonText::Get("Message_GetGachaBonus_DialogTitle"));
}

Ref<RewardDialog> GachaResult::CreateRewardDialogLarge(const Ref<ListOf<L_REWARD>>& lRewardList) {
    return GachaScreens::listRewards(lRewardList, home().goCanvasUI);
}

Routine GachaResult::disableTargetObj(Ref<Object> targetObj, float delayTime) {
    co_await seconds(delayTime);
    // The object may have been destroyed during the delay.
    if (targetObj) targetObj->setActive(false);
}

void GachaResult::showButtons() {
    finish();
    ShowTheOneMoreButton(ZT_GameMaster::getInstance().gachaRetry == 1);
}

void GachaResult::OneMoreGacha() {
    // Hidden first, so that one tap can't open the window twice.
    ShowTheOneMoreButton(false);
    home().UpdateUserStatus();
    const ZT_GameMaster& master = ZT_GameMaster::getInstance();
    const Ref<GachaDetail> page = Object::findActive<GachaDetail>();
    // The window is rebuilt from what the last draw left in `ZT_GameMaster`, and it needs the
    // detail page to be active; if any of this is lacking, nothing opens.
    if (!page || !master.listGachaEvent || master.gachaId == 0 || master.gachaTimes == 0) return;
    page->ShowGachaDetailWindow(master.dialogType, master.listGachaEvent, GachaDetail::getYourUserStatus(),
                                GachaDetail::getYourEventPoint(master.listGachaEvent->USE_EVENT_POINT_ID));
}

void GachaResult::leave() {
    // The show has put its own music on, so the home music has to be started again before the page
    // changes.
    home().PlayHomeBGM();
    home().changePage(Home::GACHA_DETAIL);
}
