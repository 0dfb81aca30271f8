#pragma once
#include "home/PageBase.h"
#include "pvp/ZT_PvpLog.h"
#include "ui/windows/ZT_WindowMng.h"

class Footer;

/// The page of matches: battle points, the season's record, and the opponents on offer. A match is fought out here, unseen and a
/// turn at a time, before its scene shows it.
class PvPMenu : public PageBase {
    COMPONENT(PvPMenu)
public:
    enum class E_SUB_PHASE_LOG { WAIT, NOT_HOLDING, NOT_HOLDING_WAIT, LOG_SETUP, TURN, FINISH, END };

    void onPageStart() override;
    void onPageEnd() override { holdFooter(false); }
    void update() override;

    void onBackButtonClick();
    OPERATION(onBackButtonClick);
    void onClick(const Ref<Object>& go);
    void onClick_long(const Ref<Object>& go);  // a developer's match, which is edited first and not reported
    OPERATION(onClick_long);
    void onWindowClick(const Ref<Object>& goWindow, ZT_WindowMng::E_BTN_TYPE eType);
    /// The first deck, which this page has had formed, is saved or refused.
    void _onSetUserPvPDeckMultiAPIEnd() { bFormingDeck = false; }
    OPERATION(_onSetUserPvPDeckMultiAPIEnd);

private:
    Routine _load();
    void _onGetPvPTopDataAPI(bool bOk);
    void _onPreparePvpAPI(bool bOk);
    void _onStartPvpAPI(bool bOk);
    void _onRecoveryUserBpAPI(bool bOk);
    bool isSeasonOver();  // if so, the player is told next

    // --- what is shown ---
    void _build();
    Ref<Object> _addScrollArea(const Ref<Object>& goPart, float fMargin);
    void _setBpCount();
    void _updateBpCount();
    void _setPvpStatus(const Object& goBlock);
    void _setOppenentData(const Object& goItem, const L_TEMP_PVP_OPPENENT& row);

    // --- the way into a match ---
    bool isIdle() const { return eSubPhaseLog == E_SUB_PHASE_LOG::WAIT && canTap(); }
    void askToPlay(const Object& goItem, bool bEditFirst);
    void prepare();
    void _updateSubPhase();
    void holdFooter(bool bHeld);
    void tell(const char* sName, const Text& sMessage, bool canEscape = true);
    void offerRecovery();

    Ref<Footer> cFooter;
    ZT_PvpLog cPvpLog;
    E_SUB_PHASE_LOG eSubPhaseLog = E_SUB_PHASE_LOG::WAIT;
    Text sSelectOppenent;
    bool bEdit = false, bFormingDeck = false;
    bool bLacksDeck = false;  // the first one was refused, and he has not been told yet

    Ref<Object> goBpCount;
    int nBpMax = 0;
    int64_t nBpHealSeconds = 0;
};
