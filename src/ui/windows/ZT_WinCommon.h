#pragma once
#include <optional>

#include "ui/windows/ZT_WinBase.h"

/// The common dialog: a message with up to three buttons, as high as its text and its picture need. Questions, notices and errors
/// of the whole game are such dialogs. A button leaves closing to its opener.
class ZT_WinCommon : public ZT_WinBase {
    COMPONENT(ZT_WinCommon)
public:
    void setParam(const WinParams& dicParam) override;
    void onClickEscape() override { closeByEscape(); }

    /// Shrinks a window's picture to what fits into it, or hides it if it has no sprite. Returns the height that it takes.
    static float fitPicture(Object& picture);

protected:
    float fAboveMessage = 10, fBelowMessage = 120;  // what it leaves free in a window without a title

private:
    void layOut(std::optional<int> fixedHeight);
    Ref<Object> message() const;
};
