#pragma once
#include "pvp/ZT_PvpPlayer.h"
#include "pvp/scene/PvpPageBase.h"
#include "ui/windows/ZT_WindowMng.h"

class ZT_PvpEffect;
class ZT_PvpFryMess;
class ZT_PvpTelop;

/// Plays the log of a match on a stage, attack by attack, and reports the match when the player goes on.
class PvpCardBattle : public PvpPageBase {
    COMPONENT(PvpCardBattle)
public:
    enum class E_SUB_PHASE_DRAW { TELOP_START, LOG_LOAD, LOG_PLAY, LOG_END };

    ZT_PvpPlayer cPlayer;
    Ref<ZT_PvpTelop> cTelop;
    Ref<ZT_PvpEffect> cEffect;
    Ref<ZT_PvpFryMess> cFryMess;
    E_SUB_PHASE_DRAW eSubPhaseDraw = E_SUB_PHASE_DRAW::TELOP_START;

    bool bSkip = false;       // the fast pace
    float fTimeRatioMax = 1;  // the share of a move after which it jumps to its end
    float fTimeDrawText = 0, fTimeEffectMove = 0, fTimeDamageShake = 0;  // seconds

    void start() override;
    void update() override;
    void onClick(const Ref<Object>& go);
    OPERATION(onClick);
    void onWindowClick(const Ref<Object>& goWindow, ZT_WindowMng::E_BTN_TYPE eType);
    void _onClearPvpAPI(bool bOk);

private:
    void _setup();
    void _setPace(bool bFast);
    void _updateWait();
    void _updateDraw();
    void _loadLog();
    void _playLog();
    void _finish(ZT_PvPDef::E_ISSUE_STATE eIssue);
    void _report();
    void _markReported();

    std::vector<int> listPlayerId;
    int nLogCount = 0;  // of the entries that have been read
    int nLogType = 0;
    std::vector<int> nLogInfo;
    Ref<Object> goButton, goSpdButton;
    bool bReporting = false;  // until the server has taken the report
};
