#pragma once
#include "ui/windows/ZT_WinBase.h"

/// The question before a draw, or the notice that it can't be paid. Each of its buttons closes it.
class ZT_WinGacha : public ZT_WinBase {
    COMPONENT(ZT_WinGacha)
public:
    struct Choice {
        Text label;
        Callback<void()> onPress = {};
        Text name = "";  // of the button's object, if not the template's
    };
    /// With one to three buttons, from the left; without any it has one that says OK. `onButton` hears of all of them.
    static void open(const Text& title, const Text& body, const std::vector<Choice>& choices = {}, Callback<void(Object*)> onButton = {});

    void cbGachaClick() {}
    OPERATION(cbGachaClick);
    void cbTitleClick() { leave(); }
    OPERATION(cbTitleClick);
    void CloseDialog() { dismiss(); }
    OPERATION(CloseDialog);

private:
    bool dismiss();  // false if it is still coming, or going already
    void setTextToLabelAndEventToButtons(const std::vector<Choice>& choices, const Callback<void(Object*)>& onButton);
};

/// All the stamp sheets of a draw, side by side. The draw's page fills it.
class ZT_WinGachaSheet : public ZT_WinGacha {
    COMPONENT(ZT_WinGachaSheet)
};
