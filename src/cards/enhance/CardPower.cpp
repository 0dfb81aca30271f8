/*
 * Lets the player spend power items on a card's attack, defence and HP. The shared state is
 * `stats_`, which holds for each stat both the count on the slider and the count confirmed with
 * OK. Init builds it anew; a tap on a cell opens the window, a slider move redraws the stat and
 * the price, and OK or cancel settles the count before the window closes. Nothing is sent until
 * `_confirm` has found a count, checked the gold and got a yes.
 */
#include "cards/enhance/CardPower.h"

#include "cards/CardLevels.h"
#include "cards/enhance/EnhanceRequests.h"
#include "core/Debug.h"
#include "core/ZT_CommonText.h"
#include "data/ZT_GameData.h"
#include "data/ZT_LocalData.h"
#include "data/records/Cards.h"
#include "data/records/Gains.h"
#include "engine/motion/Animator.h"
#include "engine/ui/OpacityGroup.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/Slider.h"
#include "net/ZT_ApiMng.h"
#include "ui/guidance/ZT_UI_Point.h"
#include "ui/widgets/ZT_ImageLoader.h"

REGISTER(CardPower)

namespace {
// Same order as `stats_`, as `additions()` and as the item ids from `firstPowerItem` on: one index
// stands for the same stat in all four.
constexpr std::pair<const char*, int UserCard::*> statRows[] = {{"Attack", &UserCard::Attack}, {"Defense", &UserCard::Defense}, {"HP", &UserCard::Hp}};

void showItemIcon(const Ref<Object>& go, const L_ITEM_LIST& item) {
    if (go) go->getOrAdd<ZT_ImageLoader>()->setup_assetBundle(lower(item.ASSET_PATH), item.ASSET_NAME);
}
}  // namespace

const EnhancePage::Kind& CardPower::kind() const {
    static constexpr Kind power{CardStrengthenResultMode::Power, CardListType::CardPower, CardListType::CardPowerConfirm,
                                CardListType::CardPowerSelect,   Scene::POWER,            Scene::STRENGTHEN_SELECT,
                                "CardPower",                     "CardMixFooter",         "CardPowerResult"};
    return power;
}

Text CardPower::title() const { return ZT_CommonText::Get("CardPower_FooterInfo"); }

void CardPower::Init() {
    CardScreens::setCaptions(&object(), {{"NavigationBar/Text", "Title_ConfirmCardPower"},
                                         {"CardMixFooter/MixCardButton", "CardPower_FooterButton"},
                                         {"CardMixFooter/ResetButton", "Reset"},
                                         {"SelectWindow/CancelButton", "Cancel"},
                                         {"SelectWindow/OKButton", "OK"}});
    // Without a price `cost()` comes to 0, so the page goes on working and the footer shows 0.
    if (!readInt(ZT_CommonSetting::Get("POWER_UP_MATERIAL_USE_GOLD"))) Debug::Log("no price of a power-up is known: the server will tell");
    counting_.reset();
    const auto items = ZT_LocalData::loadOrEmpty<L_ITEM_LIST>();
    for (int index = 0; index < EnhanceRules::powerItems; ++index) {
        const int itemId = EnhanceRules::firstPowerItem + index;
        // Replaces the whole entry, so both counts fall back to 0 whenever the page is set up,
        // also after a power-up.
        stats_[index] = {itemId, items->find(&L_ITEM_LIST::ITEM_ID, itemId), additions()[index]};
        SetMaterialCard(index);
    }
    SetMixCard();
    setFooterLabel();
    showSelectWindow(false);
    // Comes last because it may leave the page, which slides it away and sets up the list.
    leaveIfFull();
}

/// Right after the power-up that has filled all three there is nothing left to do with this card.
void CardPower::leaveIfFull() {
    const L_CARD_POWER& last = *gameData().cL_CardPower;
    constexpr int full = EnhanceRules::fullPower;
    if (!mixCardData || last.ID_CARD_ID != mixCardData->Id || last.ATT_ADD != full || last.DEF_ADD != full || last.HP_ADD != full) return;
    // Emptied before leaving. The old record would otherwise match again when the same card is
    // next chosen, and send the player straight back.
    gameData().cL_CardPower = make<L_CARD_POWER>();
    OnHeaderBackButtonClick();
}

// --- the card's values ---

void CardPower::SetMixCard() {
    showBaseCard();
    for (int index = 0; mixCardData && index < EnhanceRules::powerItems; ++index) showStat(index);
}

/// As it would be with the items on the slider. Beside the value the addition takes turns with the room that is left.
void CardPower::showStat(int index) {
    // The stat's column holds the earlier addition already, so only the gain from the slider is
    // added to it. If a step were 5, an addition of 10 and 2 items on the slider would give a gain
    // of 10: a value of 100 shows as 110, with (+ 20) beside it. With 10 items allowed, the room
    // left would be 50 - 20 = 30.
    const auto [name, column] = statRows[index];
    const Ref<Object> row = child(Text("CardDataTexts/") + name), fade = row ? row->child("Fade") : nullptr;
    const int gain = stats_[index].onSlider * EnhanceRules::powerStep, plus = stats_[index].addition + gain;
    setRowValue(name, toText((*mixCardData).*column + gain));
    // `fade` is null when the row is missing too, so this also guards the uses of `row` below.
    if (!fade) return;
    // With nothing added the value has the full width of 130 to itself; otherwise it shrinks to
    // half and moves left to make room for the addition.
    row->child("Value")->setSizeDelta({plus ? 65 : 130, 30});
    row->child("Value")->setAnchoredPosition({plus ? -36.5f : 0, -15});
    const int room = itemsAllowed() * EnhanceRules::powerStep - plus;
    CardScreens::setText(fade, "Value", plus ? format("<color='red'>(+ {0})</color>", plus) : "");
    CardScreens::setText(fade, "PowerValue", plus ? format("<color='red'>(あと {0})</color>", room) : "");
    setFadeAnimation(*fade, plus != 0);
}

void CardPower::setFadeAnimation(Object& fade, bool isEnable) {
    const Ref<ZT_UI_Point> turns = fade.get<ZT_UI_Point>();
    // Runs again at each move of the slider, so the points of the last call are taken out before
    // the two are put in. The opacity is set back to 1 because the animator may be stopped in the
    // middle of a fade.
    turns->unsetGoPoint();
    fade.get<Animator>()->setEnabled(isEnable);
    fade.get<OpacityGroup>()->setAlpha(1);
    fade.child("Value")->setActive(true);
    if (!isEnable) return;
    turns->setGoPoint(fade.child("Value"));
    turns->setGoPoint(fade.child("PowerValue"));
    turns->resetAnimation();
}

// --- the items ---

void CardPower::SetMaterialCard(int index) {
    const Stat& stat = stats_[index];
    const Ref<Object> cell = child("MaterialCards/Cards/" + toText(stat.itemId));
    if (!cell) return;
    // A cell can be tapped only if the item is known, the player has some, and the stat is not
    // full yet.
    const bool isAvailable = stat.item && stat.item->NUM != 0 && stat.addition != EnhanceRules::fullPower;
    const Ref<Button> button = cell->get<Button>();
    button->setInteractable(isAvailable);
    // This method runs again for the same cell after OK and reset. Old handlers would pile up, and
    // a cell that has become unavailable would keep one.
    button->onClick.removeAll();
    CardScreens::setText(cell, "Num", toText(stat.confirmed));
    if (!stat.item) return;
    showItemIcon(cell, *stat.item);
    CardScreens::setText(cell, "Name", stat.item->ITEM_NAME);
    CardScreens::setText(cell, "Count", format("x {0}", stat.item->NUM));
    cell->get<Image>()->setColor(isAvailable ? Color() : Color::bytes(128, 128, 128, 128));
    if (isAvailable) button->onClick.add(bind(this, [this, index] { onMaterialCardTap(index); }));
}

int CardPower::cost() const {
    int64_t items = 0;
    // Counts the sliders and not the confirmed items, so that the footer follows the open window.
    // Once the window is closed both counts agree. The sum is 64 bits wide, so the product is
    // formed without overflow before it is clamped: 2, 0 and 3 items at 100 gold make 500.
    for (const Stat& stat : stats_) items += stat.onSlider;
    return CardLevels::clamped(items * readInt(ZT_CommonSetting::Get("POWER_UP_MATERIAL_USE_GOLD")).value_or(0));
}

void CardPower::setFooterLabel() {
    SetCardMixExpenseValue(cost());
    if (mCardList) mCardList->SetCardSelectExpenseValue(cost());
}

void CardPower::OnFooterResetButtonClick() {
    CardScreens::playClick();
    for (int index = 0; index < EnhanceRules::powerItems; ++index) {
        // Both counts go together; the price is worked out from the one, the cells and the request
        // from the other.
        stats_[index].confirmed = stats_[index].onSlider = 0;
        SetMaterialCard(index);
    }
    SetMixCard();
    setFooterLabel();
}

// --- the window that counts ---

Ref<Slider> CardPower::slider() const { return child("SelectWindow/Slider")->get<Slider>(); }

void CardPower::showSelectWindow(bool isShown) {
    // An empty `counting_` means that no window is open. The footer's buttons are off while one
    // is, so an order can't be confirmed with a slider that has moved away from its confirmed
    // count.
    if (!isShown) counting_.reset();
    CardScreens::show(child("SelectWindow"), isShown);
    for (const char* button : {"CardMixFooter/MixCardButton", "CardMixFooter/ResetButton"}) CardScreens::enable(child(button), !isShown);
}

void CardPower::onMaterialCardTap(int index) {
    if (counting_ || !mixCardData) return;
    CardScreens::playClick();
    const Stat& stat = stats_[index];
    showSelectWindow(true);
    // The limit is the smaller of what the player owns and what the card can still take. With 12
    // owned, 10 allowed and an addition worth 3 items, the slider ends at 7. A negative rest
    // becomes 0.
    slider()->setRange(0, std::max(std::min(stat.item->NUM, itemsAllowed() - stat.addition / EnhanceRules::powerStep), 0));
    slider()->setValue(stat.confirmed);
    showItemIcon(child("SelectWindow/Image"), *stat.item);
    CardScreens::setText(&object(), "SelectWindow/Name", stat.item->ITEM_NAME);
    // Set only after the slider has its range and value, so that ChangeSliderValue ignores the
    // changes made while setting up. The call below then brings the texts up to date once.
    counting_ = index;
    ChangeSliderValue();
}

void CardPower::moveSlider(int by) {
    CardScreens::playClick();
    slider()->setValue(slider()->value() + by);
}

void CardPower::ChangeSliderValue() {
    if (!counting_) return;
    const int count = stats_[*counting_].onSlider = int(slider()->value());
    CardScreens::setText(&object(), "SelectWindow/Value", toText(count));
    showStat(*counting_);
    setFooterLabel();
}

void CardPower::SetSelectWindow() {
    if (!counting_) return;
    CardScreens::playClick();
    // The count is taken over and the cell redrawn before the window closes, since closing empties
    // `counting_`.
    stats_[*counting_].confirmed = stats_[*counting_].onSlider;
    SetMaterialCard(*counting_);
    showSelectWindow(false);
}

void CardPower::CloseSelectWindow() {
    if (!counting_) return;
    CardScreens::playClick();
    // The slider goes back while `counting_` is still set: ChangeSliderValue does nothing without
    // it, and `onSlider` would keep the cancelled count.
    slider()->setValue(stats_[*counting_].confirmed);
    showSelectWindow(false);
}

Routine CardPower::_confirm() {
    CardScreens::playClick();
    mCardList->eCardListType = kind().shown;
    if (std::ranges::none_of(stats_, [](const Stat& stat) { return stat.confirmed > 0; })) co_return (void)tell("Message_NoSelectMaterial");
    // `canAfford` shows its own message, so a lack of gold ends here without the question being
    // asked.
    if (!canAfford(cost()) || !co_await confirm("Message_ConfirmCardPower")) co_return;
    std::vector<Text> items;
    // Each kind is sent, also one with nothing chosen, which goes as its id followed by `,0`.
    for (const Stat& stat : stats_) items.push_back(format("{0},{1}", stat.itemId, stat.confirmed));
    ZT_ApiMng::send(make<PowerUserCardAPI>(mixCardData->Id, items, bind(this, &CardPower::_onPowerUserCardAPI)));
}
