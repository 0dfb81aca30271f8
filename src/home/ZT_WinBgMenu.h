#pragma once
#include <compare>

#include "ui/windows/ZT_WinBase.h"

struct M_BACKGROUND;
struct U_BACKGROUND;

/// The backgrounds that the player has. Each entry is named by its number.
class ZT_WinBgMenu : public ZT_WinBase {
    COMPONENT(ZT_WinBgMenu)
public:
    void setParam(const WinParams& dicParam) override;
    void setBgId(int nBgId);  // the one in use

    void onCenterButtonClick(Object* go) { press(ZT_WindowMng::THREE, go); }
    OPERATION(onCenterButtonClick);

    /// By their sort numbers; those without one come last.
    static std::strong_ordering _compareSORT_ID_asc(const U_BACKGROUND& a, const U_BACKGROUND& b);
    static std::strong_ordering _compareSORT_ID_desc(const U_BACKGROUND& a, const U_BACKGROUND& b) { return _compareSORT_ID_asc(b, a); }

private:
    void addEntry(const M_BACKGROUND& background);
};
