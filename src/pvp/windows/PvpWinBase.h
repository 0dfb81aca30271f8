#pragma once
#include "ui/windows/ZT_WinBase.h"

/// What the windows of matches share: title and message, the back key, and numbers that are typed in.
class PvpWinBase : public ZT_WinBase {
    COMPONENT(PvpWinBase)
public:
    Ref<Object> goTitle, goMessage;
    Dict<Text, int> dicGroupParam;  // by the names of the field and its row: "Hp_2"

    void wake() override;
    void onClickEscape() override { closeByEscape(); }
    /// Takes the digits of the object's "InputField". A number that is too large is refused.
    void onInputParam(const Ref<Object>& go);
    OPERATION(onInputParam);

protected:
    void setMessage(const Text& text);
    /// The copy of the opponent's row, which takes no taps and tells no strength.
    Ref<Object> showOpponent(const WinParams& dicParam);
};
