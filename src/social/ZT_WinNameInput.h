#pragma once
#include "ui/windows/ZT_WinBase.h"

/// Asks for a name of one to nine letters. Its buttons leave it open; the opener reads the name and closes it.
class ZT_WinNameInput : public ZT_WinBase {
    COMPONENT(ZT_WinNameInput)
public:
    static constexpr int LENGTH_PLAYER_NAME_MAX = 9;
    /// Lets the button be pressed only for a name that may be sent, and warns of one that is too long. An empty name leaves the
    /// caution as it is: it may tell why the last one was refused.
    static void checkLength(const Text& name, Object& button, Object& caution);

    const Text& sInputName() const { return sInputName_; }

    void setParam(const WinParams& dicParam) override;
    void CheckUserName();
    OPERATION(CheckUserName);

private:
    Text sInputName_;
};
