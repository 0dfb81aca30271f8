/*
 * Lets the player choose how many times to take an offer and hands the count back to the tapped
 * row. setParam fetches the offer that the row left on ZT_GameMaster and works out the highest
 * count, which the slider and the first choice depend on. Slider and buttons all go through
 * choose, which keeps count, slider and totals in step.
 */
#include "activities/exchange/ZT_WinExchangeMenu.h"

#include <algorithm>

#include "activities/exchange/ExchangeItemComponent.h"
#include "cards/CardScreens.h"
#include "core/ZT_CommonText.h"
#include "core/ZT_GameMaster.h"
#include "core/ZT_Sound.h"
#include "engine/ui/controls/Slider.h"

REGISTER(ZT_WinExchangeMenu)

namespace {
constexpr struct {
    const char *path, *captionId;
    ExchangeItemType type;
} totalPanels[] = {{"MenuDialog/NecessaryItem/", "BatchExchange_NecessaryItemText", ExchangeItemType::Pay},
                   {"MenuDialog/ExchangeItem/", "BatchExchange_ExchangeItemText", ExchangeItemType::Give}};
}  // namespace

void ZT_WinExchangeMenu::setParam(const WinParams& dicParam) {
    sSeCloseClick = ZT_Def::SE_CLICK_OK;
    if (const Text* title = dicParam.find(ZT_WindowMng::KEY_TITLE)) setText("MenuDialog/Title/Text", *title);
    readCommonKeys(dicParam);

    const ZT_GameMaster& master = ZT_GameMaster::getInstance();
    lExchange = master.cL_ExchangeSelected;
    row_ = child("MenuDialog/ExchangeItemNode")->get<ExchangeItemComponent>();
    // This row belongs to the window and is filled like the one in the list, so that it can supply
    // possibleCount and the shown items.
    row_->Init(lExchange, master.cL_ExchangeItemSelected);
    for (auto [path, captionId, type] : totalPanels) {
        setText(Text(path) + "Text", ZT_CommonText::Get(captionId));
        setText(Text(path) + "ItemName/Text", row_->shown(type).ITEM_NAME);
    }
    // The lower bound wins: 25 possible exchanges and a setting of 10 give 10. A setting that is
    // no number sets no bound.
    nEnableCount = std::min(row_->possibleCount(), readInt(ZT_CommonSetting::Get("EXCHANGE_BATCH_RECEIVE_MAX")).value_or(INT32_MAX));
    setUpSlider();
    choose(1);
}

/// Without a choice it stands full, and can't be moved.
void ZT_WinExchangeMenu::setUpSlider() {
    slider_ = child("MenuDialog/SliderArea/Slider")->get<Slider>();
    if (nEnableCount > 1) return slider_->setRange(1, float(nEnableCount));
    // The value 1 that choose sets is the far end of this range.
    slider_->setRange(0, 1);
    slider_->handle()->setActive(false);
    slider_->setHandle({});
    for (const char* path : {"MenuDialog/SliderArea/MinusBtn", "MenuDialog/SliderArea/PlusBtn"}) CardScreens::enable(child(path), false);
}

/// The slider reports the value that it is given here, which leads back here once and changes nothing more.
void ZT_WinExchangeMenu::choose(int count) {
    // The inner max keeps the bounds in order: with nEnableCount at 0 the upper bound would fall
    // below the lower one, which std::clamp does not allow.
    nExchangeCount = std::clamp(count, 1, std::max(nEnableCount, 1));
    slider_->setValue(float(nExchangeCount));
    setText("MenuDialog/SliderArea/Count", toText(nExchangeCount) + ZT_CommonText::Get("ExchangeList_EnableCountUnit"));
    for (auto [path, captionId, type] : totalPanels) {
        const L_EXCHANGE_ITEM& item = row_->shown(type);
        setText(Text(path) + "Quantity/Text", ExchangeItemComponent::amountText(int64_t(item.ITEM_COUNT) * nExchangeCount, item));
    }
}

void ZT_WinExchangeMenu::OnChangeExchangeCountButtonClick(int nChangeNum) {
    if (nChangeNum == 0) return;
    ZT_Sound::playClick();
    // Only the sign counts, so 5 also moves by one; choose stops at the ends.
    choose(nExchangeCount + (nChangeNum > 0 ? 1 : -1));
}

void ZT_WinExchangeMenu::OnChangeExchangeCountSlider() {
    // A report that comes before setUpSlider has found the slider is ignored.
    if (slider_) choose(int(slider_->value()));
}

void ZT_WinExchangeMenu::OnExchangeButtonClick() {
    if (!lExchange || !isFullyShown()) return;
    ZT_Sound::playClick();
    // This window closes before the tapped row puts up its question.
    ZT_WindowMng::closeWindow(0);
    if (const Ref<Object> row = ZT_GameMaster::getInstance().goExchangeItem)
        row->get<ExchangeItemComponent>()->confirmExchangeDialog(lExchange->EXCHANGE_ID, nExchangeCount);
}
