#pragma once
#include "engine/object/Callback.h"
#include "engine/object/Object.h"

class ScenarioPlayer;

/// Plays one talk at a time, a row of M_TALK: fetches its bundles, hands the script to the scenario player, brings the story's
/// cameras before the game, and puts everything back at the end.
namespace ZT_TalvekMng {
enum class E_PHASE { WAIT, LOAD, DRAW, ERROR, END };
enum class E_SUB_PHASE_DATADL {
    WAIT, SETUP, API_GET_ASSET_BUNDLE_TALVEK_COMMON, API_GET_ASSET_BUNDLE_TALVEK_PART, API_GET_ASSET_BUNDLE_TALVEK_SCENARIOS, END,
};
/// Despite its name the flag is true when all went well.
using OnSuccess = Callback<void(bool bError)>;

inline constexpr char SCENARIOS_EXTENSION[] = ".scenarios";
inline constexpr char TALVEK_ASSET_PATH_COMMON[] = "talvekcommon", TALVEK_ASSET_PATH_QUEST[] = "talvekquest";
inline constexpr char TALVEK_ASSET_PATH_EVENT[] = "talvekevent", TALVEK_ASSET_PATH_HOME[] = "talvekhome";
inline constexpr char TALVEK_ASSET_PATH_GACHA[] = "talvekgacha", TALVEK_ASSET_PATH_EXT[] = "talvekext";
inline constexpr char EXCEPT_DESTROY_BG[] = "Bg Default", EXCEPT_DESTROY_SPRITE[] = "Sprite Default";
enum {
    TALK_SCENE_TYPE_HOME = 1, TALK_SCENE_TYPE_AREA, TALK_SCENE_TYPE_STAGE, TALK_SCENE_TYPE_QUEST, TALK_SCENE_TYPE_GACHA, TALK_SCENE_TYPE_EXT,
    TALK_SCENE_TYPE_EVENT_AREA = 12, TALK_SCENE_TYPE_EVENT_STAGE, TALK_SCENE_TYPE_EVENT_QUEST,
};

inline E_PHASE ePhase = E_PHASE::WAIT;
inline E_SUB_PHASE_DATADL eSubPhaseDataDL = E_SUB_PHASE_DATADL::WAIT;
inline Text sAssetPathCommon, sAssetPathPart, sAssetPathScenarios;  // the bundles of the present talk
inline Ref<Object> avatarObj;                                       // hidden by the talk menu, shown again after a talk
inline bool bIsSkip = false;

void init();
inline void update() {}  // all goes by callbacks
inline void remove() {}
Ref<ScenarioPlayer> Engine();

/// Reports when the talk is over: with true, also at once for one that does not exist; with false if it can't be played, or the
/// server did not take the record that `bRecord` asks for. While `isDraw` holds, a further call is dropped and never answered.
void drawTalvek(int nTalkId, OnSuccess onSuccess, bool bRecord);
bool isDraw();
/// For a change of scene: ends a talk without its report.
void releaseForced();
void skipTalvek();
/// For the back key; false if no backlog is open.
bool closeBacklog();

// For the components of the story's scene.
void startTalvekPhase();
void releaseConnectIcon();  // if the talk holds it
void changeCamera(bool bDrawTalvek);
void drawSkipButton();
void hideSkipButton();
void OnFinishedCallback(bool bError);
void endTalvekPhase();
}  // namespace ZT_TalvekMng
