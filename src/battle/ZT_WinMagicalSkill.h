#pragma once
#include "ui/windows/ZT_WinBase.h"

/// The skills of the player's costume to choose from. The opener's right button hears of a row, whose name holds its number: ONE
/// for a tap, TWO for a long one.
class ZT_WinMagicalSkill : public ZT_WinBase {
    COMPONENT(ZT_WinMagicalSkill)
public:
    static constexpr int ROW_MAX = 4;

    void wake() override;
    void setParam(const WinParams& dicParam) override;
    void onClickEscape() override { onCloseButtonClick(); }

    void onSkillClick_short(const Ref<Object>& goRow);
    void onSkillClick_long(const Ref<Object>& goRow);
    void onCloseButtonClick();
    OPERATION(onCloseButtonClick);

private:
    Ref<Object> row(int i) const;
};
