/*
 * Fills a dialog with one row for each reward and closes it on request. InitScrollViewDialog()
 * copies a template row for each record, and fill() writes the texts and hands the picture to
 * RewardIcon. The label setters go through write(), which passes over objects that are missing or
 * have no label.
 */
#include "cards/rewards/RewardDialog.h"

#include "cards/rewards/RewardIcon.h"
#include "core/ZT_CommonText.h"
#include "data/records/Gains.h"
#include "engine/base/Format.h"
#include "engine/ui/Label.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/ScrollView.h"
#include "ui/widgets/UiParts.h"

REGISTER(RewardDialog)

namespace {
void write(const Ref<Object>& go, const Text& text) {
    if (Ref<Label> label = go ? go->get<Label>() : nullptr) label->setText(text);
}

void fill(Object& row, const L_REWARD& reward) {
    RewardIcon::Look look = RewardIcon::Look::of(reward);
    // RewardIcon reads the name of a card as its id, so ITEM_ID replaces the asset name here: an
    // id of 1205 becomes the text "1205". Other types keep the name from the record.
    if (look.type == RewardDialog::card) look.assetName = toText(reward.ITEM_ID);
    RewardIcon::show(row.child("ItemSprite"), look);
    write(row.child("ItemName"), reward.ITEM_NAME);
    write(row.child("DotLabel"), "・・・");
    write(row.child("ItemCountLabel"), toText(reward.ITEM_COUNT));
    write(row.child("CounterSuffixLabel"), reward.ITEM_UNIT);
}
}  // namespace

void RewardDialog::wake() {
    UiParts::dress(child("Background"), "_UI_Dialog_L_Background");
    UiParts::dress(content("OKButton"), "_UI_Dialog_Button_OK");
}

void RewardDialog::InitScrollViewDialog(const Ref<ListOf<L_REWARD>>& lRewardList) {
    // With nothing to list the dialog stays untouched: the captions are not set and the template
    // row remains.
    if (!lRewardList || lRewardList->empty()) return;
    SetTitleLabel("");
    SetOkButtonLabel(ZT_CommonText::Get("OkButtonText"));
    Ref<Object> table = content("ScrollViewArea/ItemListTable"), sample = table->child("0_ItemObj_Base");
    for (size_t i = 0; i < lRewardList->size(); ++i) {
        Ref<Object> row = sample->copy(table);
        // Four digits with leading zeros make the order of the names match the order of the list:
        // index 7 gives "0007_ItemObj" and index 12 gives "0012_ItemObj".
        row->setName(format("{0:D4}_ItemObj", i));
        row->setActive(true);
        fill(*row, *(*lRewardList)[i]);
    }
    // The template goes after the last copy has been taken, so a dialog can be filled just once.
    sample->destroy();
    content("ScrollViewArea")->get<ScrollView>()->setVerticalPosition(1);
}

void RewardDialog::SetTitleLabel(const Text& text) { write(content("Title"), text); }
void RewardDialog::SetSubTitleLabel(const Text& text) { write(content("SubTitle"), text); }
void RewardDialog::SetOkButtonLabel(const Text& text) { write(content("OKButton")->child("Text"), text); }

void RewardDialog::SetOkButtonEvent(Object& button) {
    // The handler is added to those the button already has, and an object without a Button is
    // passed over.
    if (Ref<Button> control = button.get<Button>()) control->onClick.add(bind(this, &RewardDialog::CloseDialog));
}
