#pragma once
#include <functional>
#include <utility>
#include <vector>

#include "engine/object/Object.h"
#include "engine/ui/Align.h"

class Camera;

/// Helpers that the whole game uses. Those that turn replies into records stand in data/Filler.h.
namespace ZT_Master {
// --- screen ---
/// Where the player is, as error codes tell it. Scenes without a number of their own keep the one before.
enum class E_SCENE_NUM {
    SYSTEM = 0, TITLE = 100, MYROOM = 200, AREA_SELECT = 300, AREA_STAGE, CARD_TOP = 400, COSTUME_TOP = 500, GACHA_TOP = 600,
    FRIENAD_TOP = 700, QUEST_MAP = 800, QUEST_BATTLE, QUEST_RESULT = 900, MAINTENANCE = 1000, MAX,
};
inline E_SCENE_NUM nSceneNum = E_SCENE_NUM::SYSTEM, nSceneNumPrev = nSceneNum;
inline void setSceneNum(E_SCENE_NUM eScene) { nSceneNumPrev = std::exchange(nSceneNum, eScene); }
inline void setup() { nSceneNum = nSceneNumPrev = E_SCENE_NUM::SYSTEM; }

/// Leaves bars left and right on a screen that is wider than any tablet.
void resizeCam(Camera& cam);
/// Keeps the object "Layout" of a canvas within the proportions that all pages are made for.
void resizeCanvas(Object& goCanvas);
void resizeCanvas_base(Object& goCanvas);  // no taller than the reference screen
/// Puts an object in the middle, as large as the canvas.
void resizeTransform_fullScreen(Object& go, const Object& goCanvas);
/// The same, but its width only grows with the canvas's height.
void resizeTransform_fullScreen_PreserveAspect(Object& go, const Object& goCanvas);

/// Shows the sign of an attribute on a picture: in one of its corners, or from its middle. An unknown attribute has none.
void createAttributeIcon(int nAttributeType, std::string_view sAttributeSize, Object& goParent, Align eAlignment, vec2 vecMargin,
                         float fIconSize);

inline vec3 setVector(float x, float y, float z) { return {x, y, z}; }
/// Parents come before their children; where `act` gives false, those are left out.
void actAllObject(Object* go, const std::function<bool(Object&)>& act, bool bChild);
/// The same for an action, which leaves none out.
template <class Action>
    requires std::is_void_v<std::invoke_result_t<Action, Object&>>
void actAllObject(Object* go, Action act, bool bChild) {
    actAllObject(go, [&act](Object& object) { return act(object), true; }, bChild);
}

/// Makes a loaded figure or effect fit into a scene: it and all below it get the layer number. `act` then sees each object.
void setMaterial_Shader(Object* goBase, int nLayer, const std::function<void(Object&)>& act = {});

// --- messages to the support ---
enum E_ERROR_CODE {
    NONE = 0, CONNECT = 10, RESTART, TIMEOUT, CLIENT, ASSET_DL = 20, MAINTENANCE = 39, STAGE_DATA, TALVEK = 50,
};
/// What every error message ends with: the player's id, the version, and the code; the request's capital letters too.
Text getErrorCode(int nErrorCode, int nErrorDetail, std::string_view sFileName = "");
Text getInquiryUrl();
/// Removes the captured pictures.
void deleteAllCaptcha();
/// In a folder of the game's data; the pattern is a name, or "*" and how the names end.
std::vector<Text> getAllFiles(std::string_view sPath, std::string_view sSearchPattern);

// --- numbers and dates ---
int getNumDigit(int nNum);  // a minus sign counts
/// Draws an index by its weight. With `nMax` above the sum of the weights the number of weights stands for "none".
int getWinningNumber(const std::vector<int>& rate, int nMax);
int getWinningNumber(const std::vector<int>& rate);

/// A date as a number that orders dates, in days or seconds; every month counts 31 days. 0 for what is no date.
int64_t convertDateDay(std::string_view sTime);
int64_t convertDateTime(std::string_view sTime);
/// Whether the server's time lies in a period, its end excluded. A bound that is no date is open.
bool isInTime(std::string_view sStartDate, std::string_view sEndDate);

// --- versions of the application ---
enum class E_VERSION {
    NONE, V_0_0_60, V_0_0_61, V_0_20_0, V_0_30_0, V_0_0_999, v_3_0_0, v_3_0_1, v_3_0_2, v_3_0_3, v_3_0_4, v_3_0_5, v_3_0_6,
    v_3_0_7, v_3_0_8, v_3_0_9, v_3_1_0, v_3_2_0, v_3_3_0, v_3_4_0, v_3_5_0, v_3_6_0, v_3_7_0, v_3_8_0, v_3_9_0,
};
E_VERSION getVersion();  // the first one for a version that is not listed
bool isVersion(std::initializer_list<E_VERSION> args);
bool isVersion(std::initializer_list<std::string_view> args);
/// Whether the debug tools are there: for players whom the server marks, in the debug versions, and in those of `args`.
bool isVersion_enableDebug(std::initializer_list<E_VERSION> args = {});
bool moreVersion(E_VERSION eVersion);
bool moreVersion_enableDebug(E_VERSION eVersion);  // or a debug version
/// 1 if `sSrc` is newer, -1 if it is older. What is no version of three numbers counts as oldest, the first one before the other.
int comparisonVersion(std::string_view sSrc, std::string_view sDst);
int comparisonVersion(int major, int minor, int patch, int majorDst, int minorDst, int patchDst);
}  // namespace ZT_Master
