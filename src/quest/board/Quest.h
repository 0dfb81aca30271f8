#pragma once
#include <array>

#include "battle/CardBattle.h"
#include "core/SceneBase.h"
#include "core/ZT_GameMain.h"
#include "quest/board/QuestTables.h"
#include "quest/board/hud/ZT_Telop.h"
#include "quest/board/tiles/ZT_Map.h"
#include "ui/widgets/ZT_MouseEvent.h"
#include "ui/windows/ZT_WindowMng.h"

class Battle;
class Bundle;
class Camera;
class ZT_BattleCircle;
class ZT_BattleCountDown;
class ZT_BattleEffect;
class ZT_BattleItem;
class ZT_Character;
class ZT_QuestDeck;
class ZT_QuestEnemy;
class ZT_QuestFryMess;
class ZT_QuestItem;
class ZT_QuestRanking;
class ZT_QuestUI;

/// The scene of a quest: a board to hop over, and the battles on it. It owns all parts of the run, which reach each other through
/// its fields and services. See docs/quest.md.
class Quest : public SceneBase, public QuestTables, public CardBattle {
    COMPONENT(Quest)
public:
    enum class E_PHASE { DATA_LOAD, SETUP, FADE_IN, START, TALK, PLAY, BATTLE, GOAL, FADE_OUT, DEBUG_CLEAR_API, MAX };
    enum class E_SUB_PHASE_SETUP { LOCAL_DATA, ASSET_BUNDLE, RESOURCE, STAGE_TILE, STAGE_OBJECT, UI_QUEST, UI_BATTLE, COMPLETE };
    enum class E_SUB_PHASE_PLAY { START, SEARCH, WAIT, MOVE, FIELD_POISON, AFTER, UNLOCK, GOAL, GAME_OVER };
    enum class E_SUB_PHASE_BATTLE { START, START_WAIT, BATTLE_DRAW_WAIT, BATTLE, END, END_WAIT, GAMEOVER };
    enum E_DEBUG {
        DAMAGE_CUT, POIZON_DAMAGE_CUT, SKILL_POINT_UP, CARD_SKILL_POINT_ZERO, ENEMY_INVINCIBLE, CHARA_SKILL_INFINITY,
        NOT_ENEMY_ENCOUNTER, CHARA_MOVE_FREE, GOAL_TO_START, REPEAT_CLEAR_API, GOTO_START, GOTO_GOAL, OPEN_LOCAL_FOLDER, DEBUG_MAX,
    };

    static constexpr int FRIEND_MAX = 1;
    static constexpr float X_OFFSET_CAM_POS = 2;  // the camera looks ahead of the player
    static constexpr float Z_POS_BACKGROUND = 1;

    /// The running scene, or none.
    static Ref<Quest> find();
    /// Has the large bundles of the prepared quest decoded while the scene before it fades out.
    static void openBundlesAhead(Tracked* page);

    E_PHASE ePhase = E_PHASE::SETUP;
    ZT_GameMain::E_SCENE eNextScene = ZT_GameMain::HOME;
    E_SUB_PHASE_SETUP eSubPhaseSetup = E_SUB_PHASE_SETUP::LOCAL_DATA;
    E_SUB_PHASE_PLAY eSubPhasePlay = E_SUB_PHASE_PLAY::START;
    E_SUB_PHASE_BATTLE eSubPhaseBattle = E_SUB_PHASE_BATTLE::START;
    E_MOVE_DIR eNextDir{};  // the open ways, then the chosen one
    vec3 vecCamOriginPos{0};
    float fSpeed = 1, fSpeedPrev = 0;  // as chosen, and as the parts have heard of it
    bool bAuto = false;
    bool bFirstPlay = true;    // not resumed somewhere on the board
    bool bMapLongTap = false;  // the board is held, with free movement
    int nMaxScore = 0;
    float fGraohucScaleGap = 1;   // of cards and telops, by the screen's shape
    bool bStopFeet = true;        // waits for the player even where there is only one way
    Dict<Text, int> dicPlayGmk;   // tile animations that hold the play
    bool bTutorialNavi = false;   // the lesson can't be given up
    int nGoalId = 0;              // of the goal that was reached
    ZT_Map::E_TYPE eNowTiletype = ZT_Map::ENPTY;
    bool bReversal = false;       // up is down, for the next step
    Ref<Object> goBg, goCameraObject, goPlayerArrow;
    using SceneBase::goCanvasUI;
    using SceneBase::goLayout;

    Ref<ZT_Map> cMap;
    Ref<ZT_QuestItem> cQuestItem;
    std::vector<int> listItemId;    // not yet taken
    Dict<int, int> dicUnlockKeyId;  // the item of each row of keys that has one
    Ref<ZT_Character> cChara;
    int nPlayerId = 0;
    std::vector<int> listFriendId;
    Ref<ZT_QuestEnemy> cEnemy;
    std::vector<int> listEnemyId;
    Ref<Battle> cBattle;
    Ref<ZT_BattleCircle> cCircle;
    Ref<ZT_BattleEffect> cBattleEffect;
    Ref<ZT_BattleItem> cBattleItem;
    Ref<ZT_BattleCountDown> cBattleCountDown;
    Ref<ZT_QuestDeck> cQuestDeck;
    Ref<Camera> cCamUI, cCam3d;
    float fCamRatio = 1;
    Ref<ZT_Telop> cTelop;
    ZT_Telop::E_TELOP eTelopId = ZT_Telop::NONE;
    std::vector<Ref<Object>> listDrawParts_Quest, listDrawParts_Battle;  // each with a ZT_DrawStyle
    Ref<ZT_QuestUI> cQuestUI;
    Ref<ZT_QuestFryMess> cFryMess;
    Ref<ZT_QuestRanking> cRankPoint;
    std::array<bool, DEBUG_MAX> bDebugMode{};

    // --- the scene: Quest.cpp ---
    void wake() override;
    void start() override;
    void update() override;
    void onDestroy() override;
    void switchQuestSpeed(bool bForced) override;
    void _drawChange(bool bDraw);  // everything that stands on the board
    void addDrawParts_quest(const Ref<Object>& go) { listDrawParts_Quest.push_back(go); }
    void addDrawParts_battle(const Ref<Object>& go) { listDrawParts_Battle.push_back(go); }
    /// The switch is on, in a version that has the debug tools.
    bool isDebug(E_DEBUG eSwitch) const;
    void playStageBgm();  // of the present note level

    // --- moving: Quest_play.cpp ---
    void movePlayer(E_MOVE_DIR eDir, int nDis);
    void skatePlayer(E_MOVE_DIR eDir, int nDis);
    void warpPlayer(int nTileIdx);
    void addPlayGimmick(const Text& sName);
    void deletePlayGimmick(const Text& sName);

    // --- what lies on the tiles: Quest_encounters.cpp ---
    void addGetItem(int nId, int nItem, int nCount, int nItemId, int nItemRank);
    bool isAllgetNote() const;
    void _unlockConditions(ZT_QuestDef::E_OBJECT_TYPE eObjectType, int nObjectId);
    void pressSwitch(int nIdx, bool bOpen);
    void syncSwitch(int nIdx);
    void hitDamageTile(ZT_Map::E_TYPE eType);
    void playStageSE(const Text& sSeName);

    // --- touches and windows, told apart by their names: Quest_input.cpp ---
    void onClick(const Ref<Object>& go);
    void onSwipe(const Ref<Object>& go, ZT_MouseEvent::E_DIR eDir);
    void onMapLongTap(const Ref<Object>& go, bool bTap);
    void onLongTap(const Ref<Object>& go);
    void onWindowClick(const Ref<Object>& go, ZT_WindowMng::E_BTN_TYPE eBtnType);
    void onDebugWindowClick(const Ref<Object>& go, ZT_WindowMng::E_BTN_TYPE eBtnType);
    void drawWindow(const Text& sName);  // of retiring or continuing
    void drawSignBoard(int nId);

    // --- for resuming: Quest_save.cpp ---
    void saveLocalData();
    void saveLocalData_battle();
    void recordTalk(int nId);
    void changeBgm(int nNoteLv);

    // --- services of the battle: quest/battle/Quest_services.cpp ---
    PartyHp partyHp() const override { return {cL_TempStatus->HP, cL_TempStatus->HP_TOTAL}; }
    bool isCheat(Cheat eCheat) const override;
    void setGameOver();
    bool isBattlePhase() const override { return ePhase == E_PHASE::BATTLE; }
    bool isScoreRanking() const { return cLTempStage->IS_SCORE_RANKING >= 1 && cLTempStage->IS_SCORE_RANKING <= 3; }
    bool isUseFriendSkill() const;
    int getEncounterId() const override;
    void playTelop(ZT_Telop::E_TELOP eTelop, const Text& sSkillName);
    void playTelop(ZT_Telop::E_TELOP eTelop, std::string_view sSpPath, const Ref<Sprite>& sp, const Text& sSkillName);
    void playCaption(Caption eCaption, const Text& sSkillName) override;
    void playCutin(const Ref<Sprite>& sp, const Text& sSkillName) override;
    void playBattleSE(E_BATTLE_SE eSe) override;
    void shakeCamera(float fTime, float fWidth);

    // --- into a battle and out of it: quest/battle/Quest_battle.cpp ---
    void drawstartBattle();
    void endBattlePhase();
    void deleteEncounterEnemy();

private:
    // Quest.cpp
    void _createParts();
    void _updateStart();
    void _updateTutorialTalk();
    void _updateFadeIn();
    void _updateFadeOut();
    void _leave(ZT_GameMain::E_SCENE eScene);
    void _nextScene();

    // Quest_setup.cpp
    void _updateSetup();
    void _setupLocalData();
    void _requestBundles();
    void _requestBundle(const Text& sPath);
    void _onGetAssetBundleAPI(const Ref<Bundle>& bundle);
    void _loadSounds();
    void _setupResource();
    void _setupStageTile();
    void _setupStageObject();
    void _placeItems();
    void _placeEnemies();
    void _addBattleEnemies(int nId, int nGroupId);
    void _placeCharacters();
    void _setupQuestUI();
    void _setupBattleUI();
    void _completeSetup();
    void _failSetup(const Text& sReason);

    // Quest_play.cpp; those that answer tell whether the step goes on
    void _updatePlay();
    bool _updateSubPhasePlay();
    bool _searchWay();
    bool _afterMove();
    bool _playTile(Cell cell);
    bool _reachGoal();
    void _followPlayer();
    bool _isPlayGimmick() const { return !dicPlayGmk.empty(); }
    bool _isWaitingForWay() const;
    void _inputCharaMove();
    void _chooseWay(bool bUp);
    void _walkChara(E_MOVE_DIR eDir);
    void _walkEnemy_Pattern();
    void _moveChara(int x, int y, E_MOVE_DIR eDir, int nDis);
    void _skateChara(int x, int y, E_MOVE_DIR eDir, int nDis);
    std::optional<Cell> _headFor(int x, int y, E_MOVE_DIR eDir, int nDis);
    void _drawNaviArrow(bool bDraw, E_MOVE_DIR eDir);
    bool _drawStageStartNavigation();
    bool _drawStageClearNavigation();
    bool _drawStageNavigation(std::string_view sKind);
    void _onStartTalkEnd(bool bError);
    void _reportBoardFault(const Text& sFault);

    // Quest_encounters.cpp; true ends the step
    bool _checkEnemyEncounter();
    bool _checkFriendEncounter();
    bool _checkItemEncounter();
    bool _checkUnlockKey(bool bForce);
    void _getItem(int nItemId);
    void _createUnlockCondition();

    // Quest_input.cpp
    bool _canPause() const;
    void _onSpeedButton();
    void _onPauseButton();
    void _onBattleButton(const Text& sName);

    // quest/battle/
    void _updateBattle();
    void _onContinueBattleAPI(bool bConnected);
    void _continueBattle();

    // with the requests
    void _sendClearAPI();
    void _onClearUserQuestAPI(bool bSuccess);

    Dict<Text, int> dicKey_Enemy;  // the enemies' bundles, until they are placed
    bool bSetupFailed_ = false;
    bool bDeadEnd_ = false;            // no way leads on from here
    std::vector<Cell> listAutoMoved_;  // the tiles that have moved the player on since he was last asked
};
