#pragma once
#include "engine/base/Text.h"
#include "engine/object/Callback.h"
#include "ui/windows/ZT_DrawStyle.h"

struct M_TIPS_LIST;
struct M_TUTORIAL_NAVI_LIST;

/// The queue of pop-ups above the screens: what the guidance says, and the tips shown while data loads. One is shown at a time.
/// Most go on with a tap anywhere, some light up the one control that is to be tapped.
namespace ZT_TipsMng {
using OnCloseTips = Callback<void()>;
/// A new pop-up takes the place of the one in front, or waits behind the others.
enum E_ADD_TYPE { CHANGE, NEXT };

void init();
void update();

/// A tip; it closes only by `closeTips`, or when another one comes.
void addLoadTipsWindow(const M_TIPS_LIST& row, OnCloseTips onClose);
/// Something the guidance says. `bMoment`: it vanishes at once when it is closed, and the next one comes at once. `bNext`: a tap
/// anywhere moves on.
void addLoadNavigationPrefab(const Text& sName, const M_TUTORIAL_NAVI_LIST& row, E_ADD_TYPE eAddType, bool bMoment, bool bNext,
                             OnCloseTips onClose);
/// Any template as a pop-up over the whole screen.
void addLoadPrefab(const Text& sName, const Text& sPath, E_ADD_TYPE eAddType);

void closeTips();   // the one in front
void releaseAll();  // also those that wait, without a report
bool isDraw();      // one is shown or waits
// How the one in front comes and goes.
ZT_DrawStyle::E_ACT_STATE getState();
ZT_DrawStyle::E_ACT_TYPE getActType();
}  // namespace ZT_TipsMng
