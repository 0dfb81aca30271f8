#pragma once
#include "data/Record.h"
#include "engine/object/Component.h"

struct L_REWARD;

/// The list of all that the player has got at once. The screen that shows it makes it from its template, puts it above itself and
/// fills it; it is no window of the window manager.
class RewardDialog : public Component {
    COMPONENT(RewardDialog)
public:
    /// What ITEM_TYPE_ID tells.
    enum ItemId { freeStone = 1, purchaseStone, goldPoint = 101, yellPoint, card = 201, costume, rankUpMaterial };
    using ItemType = ItemId;

    void InitScrollViewDialog(const Ref<ListOf<L_REWARD>>& lRewardList);
    void SetTitleLabel(const Text& text);
    void SetSubTitleLabel(const Text& text);
    void SetOkButtonLabel(const Text& text);
    void SetOkButtonEvent(Object& button);  // it closes the dialog as well
    void OnClickCenterButton() { CloseDialog(); }
    OPERATION(OnClickCenterButton);
    void CloseDialog() { object().destroy(); }

    void wake() override;

private:
    Ref<Object> content(std::string_view path) const { return child("Background/Content")->child(path); }
};
