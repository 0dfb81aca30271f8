/*
 * Shows one card in a popup and brings back the screen behind it when it closes. open() stores the
 * card and the flags, onPageStart prepares the frame, and update() calls setup() a step later to
 * write the values and load the picture. The stored card is shared with the caller, so the
 * favourite mark and the cleared "new" mark are seen there too. eCardListType decides in
 * bringBackOpener which page or window returns. Three flags guard the picture: loaded, enlarged,
 * and moving.
 */
#include "cards/pages/CardDetail.h"

#include "cards/CardRequests.h"
#include "cards/ZT_Card.h"
#include "cards/list/ZT_CardList.h"
#include "cards/pages/CardList.h"
#include "core/ZT_CommonText.h"
#include "core/ZT_GameMaster.h"
#include "core/ZT_Master.h"
#include "core/ZT_Sound.h"
#include "data/ZT_GameData.h"
#include "data/records/Cards.h"
#include "engine/assets/Scene.h"
#include "engine/assets/Template.h"
#include "engine/ui/controls/Slider.h"
#include "net/ZT_ApiMng.h"
#include "ui/widgets/UiParts.h"

REGISTER(CardDetail)

namespace {
// The same maximum is shown for every card. It is a text because it goes straight into a label.
constexpr char MaxLimitBreak[] = "4";
constexpr float zoomTime = 0.5f;

Ref<M_CARD> masterOfShown(const Ref<UserCard>& card) {
    const auto& masters = gameData().dicM_Card;
    // Looked up by CardId, the kind of card, whereas Id stands for the single card that the player
    // owns.
    return card && masters ? masters->get(toText(card->CardId)) : nullptr;
}

/// The book's entries have no level and no price.
Text valueOrDash(int value) { return value == -1 ? "-" : toText(value); }
}  // namespace

Ref<CardDetail> CardDetail::open(const Ref<UserCard>& card, CardListType type, bool isShowExpBar, bool isShowFavoriteButton) {
    // Without a card no popup is made, and the caller gets an empty reference.
    const Ref<Object> popup = card ? CardScreens::findOrMake(CardScreens::cardDetail) : nullptr;
    if (!popup) return {};
    const Ref<CardDetail> detail = popup->get<CardDetail>();
    // onPageStart, setup and the closing read these fields, so they are filled before the popup is
    // handed back.
    detail->eCardListType = type;
    detail->IsShowFavoriteButton = isShowFavoriteButton;
    detail->ShowCardDetail(card, isShowExpBar);
    return detail;
}

void CardDetail::ShowCardDetail(const Ref<UserCard>& cardData, bool isShowExpBar) {
    // Only stores. The values appear when setup() runs, so a call after that does not redraw
    // anything.
    showCardData = cardData;
    IsShowExpBar = isShowExpBar;
}

void CardDetail::onPageStart() {
    drawParts();
    CardScreens::coverScene(object(), Scene::active() != "QuestResult");
    const Ref<M_CARD> master = masterOfShown(showCardData);
    // The button is offered only if the master has a text for it; a card without a master gets
    // neither button.
    CardScreens::show(child("LeaderButton"), master && !master->LEADER_SP_EFFECT_TEXT.empty());
    CardScreens::show(child("NormalButton"), master && !master->NORMAL_SP_EFFECT_TEXT.empty());
}

void CardDetail::update() {
    // DRAW lasts until one update and CONNECTING until the next, so setup() runs one update after
    // the drawing and only once. PageBase::update() is held back during both.
    if (ePhase == DRAW) {
        ePhase = CONNECTING;
    } else if (ePhase == CONNECTING) {
        ePhase = NONE;
        setup();
    } else {
        PageBase::update();
    }
}

void CardDetail::setup() {
    CardScreens::setCaptions(child("DetailTexts"), {{"CardDetailFrame_Price/Text", "Price"},
                                                    {"CardDetailFrame_Cost/Text", "CostJP"},
                                                    {"CardDetailFrame_Att/Text", "Attack"},
                                                    {"CardDetailFrame_Def/Text", "Def"},
                                                    {"CardDetailFrame_Hp/Text", "HP"},
                                                    {"CardDetailFrame_Creator/Text", "Illustrator"},
                                                    {"CardDetailFrame_SkillPoint/Text", "CardDetailSkillPoint"}});
    CardScreens::setCaptions(&object(), {{"CardLevelBox/LevelValueLabels/Text", "Level"}, {"ExpTexts/Text", "ExpLabel"}});
    Tween::alpha(&object(), 1, {.time = 0.15f});  // it has been unseen while it was empty
    // Even without a card the popup has its captions and fades in, so it can be seen and closed.
    if (!showCardData) return;
    UserCard& card = *showCardData;
    showValues(card);
    SetSkill(card);
    showExperience(card);
    CardScreens::show(child("NavigationBar/OptionButton"), IsShowFavoriteButton);
    setFavoriteLabelText(card.Favorite);
    // Looking at a card is what ends its being new. This changes the shared card, not a copy.
    card.IsNew = false;

    cardSpriteObj = child("CardGraphicImage/CardAnimateImage");
    if (!cardSpriteObj) return;
    // The loading sign lies over the picture while it is set up, and is hidden at the end of this
    // method.
    cardLoadingObject = instantiate("Graphics/Card/Prefab/CardLoading", cardSpriteObj);
    cardSpriteObj->get<ZT_Card>()->setup(ZT_Def::E_CARD_TYPE::CARD_M, card.pictureId());
    if (eCardListType != CardListType::CardBook)
        ZT_Master::createAttributeIcon(int(card.Attribute), "m", *cardSpriteObj, Align::upperLeft, vec2(0), 46);
    // From here on a tap may enlarge the picture; OnCardSpriteShortTap ignores earlier ones.
    isCardSpriteLoaded = true;
    SetCardLoadingActive(false);
}

// --- values ---

void CardDetail::writeDetail(const Text& name, const Text& text, int plus) {
    // The name is used twice in the path: "Att" gives
    // DetailTexts/CardDetailFrame_Att/CardDetail_Att. With the text 1200 and a plus of 50 the
    // label reads 1200 followed by a red (+ 50); with a plus of 0 it is the text alone.
    write(format("DetailTexts/CardDetailFrame_{0}/CardDetail_{0}", name), plus ? format("{0}<color='red'>(+ {1})</color>", text, plus) : text);
}

void CardDetail::showValues(const UserCard& card) {
    const auto& powers = gameData().dicL_CardPower;
    Ref<L_CARD_POWER> power = powers ? powers->get(toText(card.Id)) : nullptr;
    // A card without a row of its own gets an empty one, so that the three values below can be
    // read without a check.
    if (!power) power = make<L_CARD_POWER>();
    SetName(card.Name);
    SetCardLv(valueOrDash(card.Level) + "/" + valueOrDash(card.MaxLevel));
    SetPrice(valueOrDash(card.SellPrice));
    SetCost(valueOrDash(card.Cost));
    SetAtt(toText(card.Attack), power->ATT_ADD);
    SetDef(toText(card.Defense), power->DEF_ADD);
    SetHp(toText(card.Hp), power->HP_ADD);
    SetCreator(card.Illustrator);
    SetBoxCardLevelValue(valueOrDash(card.Level), valueOrDash(card.MaxLevel));
    SetBoxCardLimitBreakValue(valueOrDash(card.LimitBreakCount), MaxLimitBreak);
}

void CardDetail::SetSkill(const UserCard& card) {
    const auto offer = [&](std::string_view path, const Text& text, bool isKnown = true) {
        // The label is hidden if the card has no skill or if the value is unknown, which is what
        // -1 means for level and points. The text is written all the same, so a hidden label holds
        // no old value.
        CardScreens::show(child(path), isKnown && !card.SkillName.empty());
        write(path, text);
    };
    offer("SkillTexts/CardDetail_SkillName", card.SkillName);
    offer("SkillTexts/CardDetail_SkillDetail", card.SkillExplain);
    offer("SkillTexts/CardDetail_SkillLv", "LV." + toText(card.SkillLevel), card.SkillLevel != -1);
    offer("DetailTexts/CardDetailFrame_SkillPoint/CardDetail_Skill", toText(card.SkillPoint), card.SkillPoint != -1);
    CardScreens::show(child("SkillTexts/NoSkill"), card.SkillName.empty());
}

void CardDetail::SetBoxCardLevelValue(const Text& level, const Text& maxLevel) {
    write("CardLevelBox/LevelValueLabels/LevelValue", level);
    write("CardLevelBox/LevelValueLabels/MaxLevelValue", maxLevel);
}

void CardDetail::SetBoxCardLimitBreakValue(const Text& limitBreak, const Text& maxLimitBreak) {
    write("CardLevelBox/LimitBreakValueLabels/LimitBreakValue", limitBreak);
    write("CardLevelBox/LimitBreakValueLabels/MaxLimitBreakValue", maxLimitBreak);
}

void CardDetail::showExperience(const UserCard& card) {
    CardScreens::show(child("ExpTexts"), IsShowExpBar);
    ShowLvBox(IsShowExpBar);
    SetExpText(IsShowExpBar ? GetExpText(card) : "");
    if (card.LevelEndExp > card.LevelBeginExp)
        SetExpBarValue(card.Exp, card.LevelBeginExp, card.LevelEndExp);
    else
        SetExpBarValue(card.Level == card.MaxLevel, 0, 1);  // the last level, or another player's card: no bounds to go by
}

Text CardDetail::GetExpText(const UserCard& card) {
    // These are total points, unlike the bar, which counts from the start of the level: 150 with
    // an end of 300 reads "150/300". Values of -1 become dashes.
    return card.Level == card.MaxLevel ? ZT_CommonText::Get("ExpMax") : Text(valueOrDash(card.Exp) + "/" + valueOrDash(card.LevelEndExp));
}

void CardDetail::SetExpBarValue(float exp, float beginExp, float endExp) {
    if (const Ref<Object> bar = child("ExpTexts/ExpBar"))
        bar->get<Slider>()->setValue(endExp > beginExp ? (exp - beginExp) / (endExp - beginExp) * 100 : 0);
}

// --- the picture ---

void CardDetail::SetCardGraphic(const Ref<Sprite>& sprite) {
    // The object is found in setup(), so a call before that does nothing.
    if (!cardSpriteObj) return;
    const Ref<Image> image = cardSpriteObj->get<Image>();
    image->setSprite(sprite);
    image->setColor({1, 1, 1, 1});
    // Without a sprite the image is switched off, as it would otherwise be drawn as a plain white
    // area.
    image->setEnabled(bool(sprite));
}

Ref<Sprite> CardDetail::getCardSprite(const Text& assetPath, const Text& assetName) {
    // The bundle's name is the path with "_M" added, in lower case: "Graphics/Abc" becomes
    // "graphics/abc_m". An empty path or name gives no sprite.
    return assetPath.empty() || assetName.empty() ? nullptr : UiParts::sprite(assetName, lower(assetPath + "_M"));
}

void CardDetail::OnCardSpriteShortTap() {
    if (isCardSpriteLoaded) switchScalingCardSprite();
}

Routine CardDetail::switchScalingCardSprite() {
    // Taps during the movement are dropped. Otherwise a second set of tweens would start from a
    // picture that is halfway.
    if (!cardSpriteObj || isCardSpriteAnimation) co_return;
    isCardSpriteAnimation = true;
    isCardSpriteExpand = !isCardSpriteExpand;
    const float scale = isCardSpriteExpand ? 2.32f : 1;
    Tween::move(cardSpriteObj, {0, isCardSpriteExpand ? -200 : 0, 0}, {.time = zoomTime, .ease = Ease::cubicInOut});
    Tween::scale(cardSpriteObj, {scale, scale, 1}, {.time = zoomTime, .ease = isCardSpriteExpand ? Ease::expoIn : Ease::expoOut});
    // Enlarging makes one full turn. Going back turns the shorter way to 0: at 350 degrees the
    // remainder is -10, so it turns by 10 more; at 90 it turns by -90.
    const float turn = isCardSpriteExpand ? 360 : -std::remainder(cardSpriteObj->rotation().y, 360.f);
    Tween::rotateBy(cardSpriteObj, {0, turn, 0}, {.time = isCardSpriteExpand ? zoomTime : 0.4f, .ease = Ease::quartOut});
    // Waits as long as the longest tween. The turn back takes 0.4 seconds and so ends within this
    // time.
    co_await seconds(zoomTime);
    isCardSpriteAnimation = false;
}

// --- buttons ---

void CardDetail::setFavoriteLabelText(bool isFavorite) {
    write("NavigationBar/OptionButton/Text", ZT_CommonText::Get(isFavorite ? "FavoriteUnset" : "FavoriteSet"));
    CardScreens::show(child("FavoriteMark"), isFavorite);
}

void CardDetail::OnFavoriteButtonClick() {
    if (!showCardData) return;
    ZT_Sound::playClick();
    // The card hears the answer even if the popup has been closed by then: the list behind shows it.
    const auto onAnswer = bind(showCardData.get(), [card = showCardData, detail = Ref<CardDetail>(this)](bool bConnect) {
        // Without a connection the card keeps its mark, and so does the label, which is not
        // changed ahead of the answer.
        if (!bConnect) return;
        // The answer decides, not the value that was asked for.
        card->Favorite = ZT_GameMaster::getInstance().nFavorite == 1;
        if (detail) return detail->setFavoriteLabelText(card->Favorite);
        // Only needed once the popup is gone. While it is open, the list is sorted later by
        // OnCloseDetail. A list on another tab is left alone.
        const Ref<ZT_CardList> list = Object::findActive<ZT_CardList>();
        if (list && list->nTabId == ZT_CardList::cardTab) list->setupSort();
    });
    // Asks for the opposite of the present mark.
    ZT_ApiMng::send("etUserCardFavoriteAPI", make<SetUserCardFavoriteAPI>(showCardData->Id, !showCardData->Favorite, onAnswer));
}

void CardDetail::ShowCardLeaderTextButton() { showEffectText(&M_CARD::LEADER_SP_EFFECT_TEXT); }
void CardDetail::ShowCardNormalTextButton() { showEffectText(&M_CARD::NORMAL_SP_EFFECT_TEXT); }

void CardDetail::showEffectText(Text M_CARD::*column) {
    // One such window at a time: a further tap does nothing while one is open.
    if (Object::find("Win_CardText")) return;
    ZT_Sound::playClick();
    const Ref<M_CARD> master = masterOfShown(showCardData);
    // The column is a pointer to a member, so both buttons share this code. Without a master the
    // message is empty.
    ZT_WindowMng::addLoadPrefab(ZT_WindowMng::ADD, "Win_CardText", ZT_WindowMng::COMMON_PREFAB_PATH,
                                {{ZT_WindowMng::KEY_MESSAGE, master ? master.get()->*column : ""}});
}

void CardDetail::OnCloseDetail() {
    // A second call, from another tap on the way out, must not bring the opener back twice.
    if (object().destroyed()) return;
    object().destroy();
    // Still reads eCardListType after destroy(), so it has to stay within this call.
    bringBackOpener();
    const Ref<Object> page = Object::find(CardScreens::cardList);
    if (!page) return;
    // The card may have changed while it was shown, for example its favourite mark, so the list is
    // sorted anew after the opener is back.
    page->get<ZT_CardList>()->setupSort();
    page->get<ZT_CardList>()->onCardDetailClose();
}

void CardDetail::bringBackOpener() const {
    using enum CardListType;
    using CardScreens::window;
    const Ref<Object> list = Object::find(CardScreens::cardList);
    switch (eCardListType) {
        case CardLimitBreakConfirm: case CardStrengthenConfirm: case CardPowerConfirm:
        case EditDeck: case EditDeckMulti: case PvPEditDeck: case PvPEditDeckMulti:
            // userOf() gives the page that belongs to the type, which lets these seven types share
            // one case.
            if (CardListUser* page = CardScreens::user(CardScreens::userOf(eCardListType))) page->SetActive(true);
            break;
        case EditDeckSelect: case PvPEditDeckSelect:
            // Here the card list itself was the opener, as a deck's card was being picked in it.
            if (list) list->get<CardList>()->SetActive(true);
            break;
        case PvPMenu: break;
        case DeckSelect:
            // Two things return here: the window with the quests and the deck page. Each is
            // skipped if it is not there.
            if (CardListWindow* quests = window(CardScreens::questSelect)) quests->OpenWindow();
            if (CardListUser* page = CardScreens::user("DeckSelect")) page->SetActive(true);
            break;
        case RaidCardList:
            if (CardListWindow* usedCards = window(CardScreens::raidUseCardList)) usedCards->OpenWindow();
            break;
        case RaidEditDeckMulti:
            // The reverse of the case below: the filter is taken off and the window closed, not
            // opened.
            if (CardListWindow* decks = window(CardScreens::raidDeckSelect)) decks->SetFilter(false), decks->CloseWindow();
            break;
        case RaidDeckSelect:
            if (CardListWindow* decks = window(CardScreens::raidDeckSelect)) decks->OpenWindow(), decks->SetFilter(true), CardScreens::enableFooter();
            break;
        default:
            // All remaining types return to the card list if there is one. Without it, only
            // RaidEditDeck has something to bring back.
            if (list) return list->get<ZT_CardList>()->SetActive(true);
            // Without a list it was opened from a slot of the raid's editor.
            if (CardListUser* editor = eCardListType == RaidEditDeck ? CardScreens::user(CardScreens::raidDeckSelect) : nullptr)
                editor->SetActive(true), editor->onBackFromCardList();
    }
}
