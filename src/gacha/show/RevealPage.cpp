/*
 * Carries a reveal from set-up to end. wake() finds the template's objects, which the other
 * methods then use unchecked, so it must have run first. Thumbnails filled by showCard() hand
 * their taps to onClick(), which by default opens the detail panel. The flag
 * cardThumbnailIsPressed starts out true and holds those taps off until finish() clears it; the
 * open panel sets it again. A skip stops what is running before showAll() sets up the end state,
 * and both ways out meet in close().
 */
#include "gacha/show/RevealPage.h"

#include "cards/CardScreens.h"
#include "cards/CardSprite.h"
#include "cards/ZT_Card.h"
#include "core/AudioMng.h"
#include "core/GX_Sprite.h"
#include "core/ZT_CommonText.h"
#include "core/ZT_GameMaster.h"
#include "core/ZT_Master.h"
#include "core/ZT_Sound.h"
#include "data/ZT_LocalData.h"
#include "data/ZT_PlayerPrefs.h"
#include "data/records/Cards.h"
#include "engine/ui/Label.h"
#include "engine/ui/OpacityGroup.h"

REGISTER(RevealPage)

namespace {
/// A card whose picture is not to be had is paid for all the same: it is shown as an unknown one, which can be tapped.
void showCardPicture(Object& picture, int cardId, int attribute, const char* iconKind, float iconSize) {
    const Ref<Image> image = picture.get<Image>();
    const Ref<Sprite> unknown = GX_Sprite::getSprite(ZT_Def::TEX_NAME_SYS, "Card_Unknown.png");
    // Goes in before setup(), so that a picture which setup() finds replaces it and not the other
    // way round.
    image->setSprite(unknown);
    picture.get<ZT_Card>()->setup(ZT_Def::E_CARD_TYPE::CARD_M, cardId);
    image->setEnabled(true);
    ZT_Master::createAttributeIcon(attribute, iconKind, picture, Align::upperLeft, {0, 0}, iconSize);
}

// Labels are matched by the name of their object, wherever they sit below the panel. One that has
// no entry keeps its text, and an entry without a label is passed over.
void writeLabels(const Object& panel, const Dict<Text, Text>& texts) {
    for (auto& label : panel.getBelow<Label>(true))
        if (const Text* text = texts.find(label->object().name())) label->setText(*text);
}
}  // namespace

void RevealPage::wake() {
    PageBase::wake();
    GachaResultBackGround = child("GachaResultBackGround");
    CardDetailClusterObj = GachaResultBackGround->child("CardDetailCluster");
    OkButton = GachaResultBackGround->child("OkButton");
    SkipButton = child("AnimationSkipButton");
    CardDetailClusterObj->child("CardDetail_image")->get<Button>()->onClick.add(bind(this, &RevealPage::closeCardDetail));
    setSpritesToCardDetailCluster();
}

// Meant to run once for a thumbnail: every call adds another tap handler. The card stored here is
// the one that showCardDetail() later reads back.
void RevealPage::showCard(Object& thumbnail, const L_CARD& card) {
    const Ref<CardSprite> cell = thumbnail.get<CardSprite>();
    cell->SetCardData(make<UserCard>(card));
    cell->onClick.add(bind(this, [this, &thumbnail] { onClick(&thumbnail); }));
    showCardPicture(thumbnail, card.CARD_ID, card.ATTRIBUTE_TYPE, "s", 26);
}

// Two neighbouring rarities share a sound: 5 and 6 both give index 2, as (5 - 1) / 2 = 2 and (6 -
// 1) / 2 = 2. Values outside 1 to 8 get the first one.
void RevealPage::playAppearanceSound(int rarelity) {
    constexpr const char* names[] = {"SE-G03A-0929_4416", "SE-G03-0928_4416", "SE-G05-0928_4416", "SE-G06-0928_4416"};
    ZT_Sound::loadPlaySE(names[rarelity >= 1 && rarelity <= 8 ? (rarelity - 1) / 2 : 0]);
}

// Ends when the way back begins, not when it is over. With an effectiveTime of 0.3 a caller that
// waits goes on after 0.3 seconds, while the object is at its full size again only after 0.6.
Routine RevealPage::objPopUpEffect(Ref<Object> gameObj, float howBig, float effectiveTime) {
    const TweenOptions softly{.time = effectiveTime, .ease = Ease::quadInOut, .axes = Axes::xy};
    Tween::scale(gameObj, vec3(howBig), softly);
    co_await seconds(effectiveTime);
    Tween::scale(gameObj, vec3(1), softly);
}

// Compares direct children only, so exclusiveObj has to be one of them; a deeper object would
// vanish with its parent. Hiding works through the alpha, which leaves the active state of each
// part as it was. The excluded object is left alone in both directions.
void RevealPage::changeColorOfBackground(bool isBlack, const Object* exclusiveObj) {
    const float light = isBlack ? 0.4f : 1;
    GachaResultBackGround->get<Image>()->setColor({light, light, light, 1});
    for (Object* part : GachaResultBackGround->children())
        if (part != exclusiveObj) part->getOrAdd<OpacityGroup>()->setAlpha(isBlack ? 0 : 1);
}

void RevealPage::GachaAnimationSkip() {
    // A second call does nothing, nor does one after finish(), which sets the same flag.
    if (std::exchange(isSkiped, true)) return;
    SkipButton->setActive(false);
    // The routines stop first, or one of them could go on with its next step after showAll() has
    // set up the end.
    Routine::stopAll(this);
    ZT_Sound::stopSE();
    std::vector<Ref<Object>> flashes;
    GachaResultBackGround->walk([&](Object& part) {
        if (part.name() == "Effect_ItemGet") flashes.push_back(&part);
        if (part.tag() == "Cards") Tween::stopAll(&part);
        return true;
    });
    // Destroyed only now, so that the tree does not change while it is being walked.
    for (auto& flash : flashes) flash->destroy();
    showAll();
}

void RevealPage::finish() {
    isSkiped = true;  // there is nothing left to skip
    SkipButton->setActive(false);
    ShowTheOkayButton(true);
    cardThumbnailIsPressed = false;
}

// --- the panel ---

void RevealPage::setSpritesToCardDetailCluster() {
    using ZT_CommonText::Get;
    writeLabels(*CardDetailClusterObj, {{"CardDetail_ATK_text", Get("SongPower")}, {"CardDetail_DEF_text", Get("Def")}, {"CardDetail_HP_text", Get("HP")},
                                        {"CardDetail_Cost_text", Get("CostJP")}, {"CardDetail_Author_text", Get("Illustrator")}});
}

// The card's number is read back from the text in AssetName, and the details come from the
// player's stored record, the last one if there are several. Without a record the tap has no
// effect, not even a sound.
void RevealPage::showCardDetail(Object& go) {
    if (cardThumbnailIsPressed) return;
    const Ref<UserCard> shown = go.get<CardSprite>()->CardData;
    const auto owned = ZT_LocalData::loadOrEmpty<L_CARD>({{"CARD_ID", readInt(shown->AssetName).value_or(0)}});
    if (owned->empty()) return;
    ZT_Sound::playClick();
    setVisibleCardDetails(true);
    setCardInfoToCardDetailCluster(*owned->back());
}

void RevealPage::closeCardDetail() {
    // Without this check, a call while the panel is shut would clear cardThumbnailIsPressed and so
    // let taps through in the middle of the reveal.
    if (CardDetailClusterObj->active()) setVisibleCardDetails(false);
}

void RevealPage::setCardInfoToCardDetailCluster(const L_CARD& _lCard) {
    const Ref<Object> picture = CardDetailClusterObj->child("CardDetail_image");
    showCardPicture(*picture, _lCard.CARD_ID, _lCard.ATTRIBUTE_TYPE, "m", 64);
    writeLabels(*picture, {{"CardName", _lCard.CARD_NAME},
                           {"CardDetail_ATK_Label", toText(_lCard.ATT)},
                           {"CardDetail_DEF_Label", toText(_lCard.DEF)},
                           {"CardDetail_HP_Label", toText(_lCard.HP)},
                           {"CardDetail_Cost_Label", toText(_lCard.COST)},
                           {"CardDetail_Author_Label", _lCard.ILLUSTRATOR},
                           {"CardDetail_SkillName_Label", _lCard.SKILL_NAME},
                           {"CardDetail_SkillDesc_Label", _lCard.SKILL_EXPLAIN}});
}

void RevealPage::setVisibleCardDetails(bool isSetVisible) {
    cardThumbnailIsPressed = isSetVisible;
    CardDetailClusterObj->setLast();
    CardDetailClusterObj->setActive(isSetVisible);
    turnCardCollider(!isSetVisible);
}

// The cards stay active and only turn transparent and let touches pass, while the plus marks and
// the plate are switched off outright.
void RevealPage::turnCardCollider(bool isTurningOn) {
    GachaResultBackGround->walk([&](Object& part) {
        if (part.name() == "PlusMark" || part.name() == "LoneCardPlate") part.setActive(isTurningOn);
        if (part.tag() != "Cards") return true;
        const Ref<OpacityGroup> group = part.getOrAdd<OpacityGroup>();
        group->setAlpha(isTurningOn ? 1 : 0);
        group->setBlocksTouches(isTurningOn);
        return false;
    });
}

// --- leaving ---

void RevealPage::CloseGachaResultOkButtonClick() {
    AudioMng::setVolumeBgm(ZT_PlayerPrefs::getData(ZT_PlayerPrefs::CONFIG_BGM_VOLUME, 1));
    close();
}

void RevealPage::CloseGachaResult() {
    // Only this way out resets the retry; the OK button leaves it as it is.
    ZT_GameMaster::getInstance().gachaRetry = 0;
    close();
}

// The object goes last, since the steps before it, leave() among them, still work on this page.
void RevealPage::close() {
    home().playSe_Button(true);
    CardScreens::enableFooter();
    home().UpdateUserStatus();
    leave();
    object().destroy();
}
