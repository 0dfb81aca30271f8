#pragma once
#include "ui/windows/ZT_WinBase.h"

/// Asks for a name of one to nine letters. Its buttons leave it open; the opener reads the name and closes it.
class ZT_WinNameInput : public ZT_WinBase {
    COMPONENT(ZT_WinNameInput)
public:
    const Text& sInputName() const { return sInputName_; }

    void setParam(const WinParams& dicParam) override;
    void onInput(const Text& name);
    OPERATION(onInput);

private:
    Text sInputName_;
};
