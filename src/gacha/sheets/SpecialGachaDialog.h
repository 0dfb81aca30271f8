#pragma once
#include "gacha/detail/GachaDetail.h"

class Image;

/// Lies over the revealed cards: marks the cell of the stamp sheet that the draw has won, and celebrates a full sheet. The result
/// page goes on when it is gone.
class SpecialGachaDialog : public Component {
    COMPONENT(SpecialGachaDialog)
public:
    Ref<Object> ItemGrid;
    FIELD(ItemGrid);

    void InitDialog(GachaDetail::GachaTimesType type, const Ref<ListOf<L_SPECIAL_GACHA>>& specialGachaList, const Text& message,
                    int sheetCount, int sheetMax, int sheetFlag);
    void setMessage(const Text& message);
    void OnClickCenterButton() { CloseDialog(); }
    OPERATION(OnClickCenterButton);
    void CloseDialog();

    void onDestroy() override;

private:
    Routine playAnimation(Ref<Object> getObj, bool isComp);
    Routine playGetAnimation(Ref<Object> obj);
    Routine playStampAnimation(Ref<Object> obj);
    Routine playCompleteAnimation(Ref<Object> obj);
    Routine animateAlpha(Ref<Image> image);
    void setCompleteAnimation();

    Ref<Object> completeObj;
    bool isAllowClose = true;
};
