#pragma once
#include "engine/base/Dict.h"
#include "engine/object/Callback.h"
#include "engine/object/Object.h"
#include "engine/object/Routine.h"
#include "engine/ui/Align.h"

/// What a window is told when it opens: texts, switches and names, by key.
using WinParams = Dict<Text, Text>;

/// The one manager of windows. They lie above every scene, come and go with an animation, and form chains: each knows the one
/// that was in front when it opened. What is pressed in them comes back to the opener.
///
///     ZT_WindowMng::addCommonPrefab(ZT_WindowMng::ADD, "Win_Delete",
///         {{KEY_TITLE, title}, {KEY_MESSAGE, question}, {KEY_R_BTN, yes}, {KEY_L_BTN, no}}, ZT_WindowMng::TWO,
///         {.right = bind(this, &CardBox::onDelete), .left = bind(this, &CardBox::onKeep)});
namespace ZT_WindowMng {
/// How a new window stands to the one in front: it takes its place, lies above it, or waits behind it.
enum E_ADD_MODE { WAIT, PREV, CHANGE, ADD, NEXT };
/// The number of a common dialog's buttons, and which one was pressed: close, right, left, center.
enum E_BTN_TYPE { ZERO, ONE, TWO, THREE };

using OnButtonClick = Callback<void(const Ref<Object>& goWindow, E_BTN_TYPE eType)>;
using OnCloseWindow = Callback<void()>;
/// Who hears of the buttons; any may be missing.
struct Buttons {
    OnButtonClick right = {}, left = {}, center = {}, close = {};
};

// The keys that many windows know.
inline constexpr char KEY_TITLE[] = "Title", KEY_MESSAGE[] = "Message";
inline constexpr char KEY_L_BTN[] = "LeftButton", KEY_R_BTN[] = "RightButton", KEY_C_BTN[] = "CenterButton";
inline constexpr char KEY_L_TYPE[] = "LeftButtonType", KEY_R_TYPE[] = "RightButtonType", KEY_C_TYPE[] = "CenterButtonType";
inline constexpr char KEY_C_ASSET_PATH[] = "CenterButtonAssetPath", KEY_C_ASSET_NAME[] = "CenterButtonAssetName";
inline constexpr char KEY_C_SP_NAME[] = "CenterButtonSpName";
inline constexpr char KEY_BG_ASSET_PATH[] = "BgAssetPath", KEY_BG_ASSET_NAME[] = "BgAssetName", KEY_BG_SP_NAME[] = "BgSpName";
inline constexpr char KEY_WIN_SIZE_HEIGHT[] = "Win_Size_H", KEY_MESSAGE_ALIGNMENT[] = "Mess_Alignment";
inline constexpr char KEY_ENABLE_ESCAPE[] = "Escape_Enable";  // "1": the back key closes it, as it does without this key
inline constexpr char KEY_SE_L_CLICK[] = "LeftClickSE", KEY_SE_R_CLICK[] = "RightClickSE";
inline constexpr char KEY_SE_C_CLICK[] = "CenterClickSE", KEY_SE_CLOSE[] = "CloseClickSE";

inline constexpr char BTN_COMMON_NO[] = "_UI_Dialog_S_Button_No.png", BTN_COMMON_YES[] = "_UI_Dialog_Button_Yes.png";
inline constexpr float COMMON_WINDOW_HEIGHT = 475;

inline constexpr char COMMON_PREFAB_PATH[] = "Graphics/Common/Prefab/";

void init();
void update();
void onClickEscape();
/// All windows end at once, without a report: the scene they belong to is gone.
void removeAll();

// Each opens a window and returns its id, or 0 if there is no such template.

/// The template `sPash` + `sName`. One without a script of its own gets the window class of its name.
int addLoadPrefab(E_ADD_MODE eMode, const Text& sName, const Text& sPash, const WinParams& dicParam, const Buttons& buttons = {});
/// The same, but a tip that is shown stays.
int addAssetPrefab(E_ADD_MODE eMode, const Text& sName, const Text& sPash, const WinParams& dicParam, const Buttons& buttons = {});
/// The common dialog with a title and one to three buttons. `sName` only names the window. A height above
/// `COMMON_WINDOW_HEIGHT` holds instead of that which the message needs.
int addCommonPrefab(E_ADD_MODE eMode, const Text& sName, const WinParams& dicParam, E_BTN_TYPE eBtnType,
                    const Buttons& buttons = {}, float fHeight = 0);
int addCommonNoTitlePrefab(E_ADD_MODE eMode, const Text& sName, const WinParams& dicParam, E_BTN_TYPE eBtnType,
                           const Buttons& buttons = {}, float fHeight = 0);
/// A notice with one button, which bears the text of this id. It ends the windows that have led to it: the back key brings none of
/// them back. Since that key closes it unheard, it is kept off where the button leads on.
void tell(const Text& sName, const Text& sTitle, const Text& sMessage, const OnButtonClick& onClick, std::string_view sButtonId = "OK",
          bool canEscape = true);
/// For routines: opens a common dialog in the place of the front window, and closes all at the first press, which it tells.
RoutineOf<E_BTN_TYPE> ask(Tracked& owner, Text sName, WinParams dicParam, E_BTN_TYPE eBtnType);
/// For routines: the first press in a common dialog, which stays open; `ZERO` once the back key has closed it.
RoutineOf<E_BTN_TYPE> pressIn(Tracked& owner, Text sName, WinParams dicParam, E_BTN_TYPE eBtnType);
/// A page of the guidance; several wait for each other.
int addNavigationPrefab(const Text& sName, const Text& sTitle, const Text& sIconName, const Text& sIconPath, const Text& sMess,
                        Align textAnchor, OnCloseWindow actClose);

/// Closes the front window and goes back to the one with this id, through all between them; 0 closes the whole chain. Nothing
/// happens while the front window is still coming in, unless it takes presses early.
void closeWindow(int nPrevId);
void closeWindow_next();  // and goes on to the window that waits behind it

int getCurrentWindowId();  // in front, or about to take the place of the one that is
Ref<Object> getWindow(int nId);
/// How dark the veil behind the windows is, up to 255. The next first window gives it its usual colour back.
void setFilterAlpha(int nAlpha);
bool isDrawWindow();
bool isBackWindow();  // windows are closing: no request is sent meanwhile
}  // namespace ZT_WindowMng
