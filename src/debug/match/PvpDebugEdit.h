#pragma once
#include <optional>

#include "pvp/ZT_PvpLog.h"
#include "pvp/scene/PvpPageBase.h"
#include "ui/windows/ZT_WindowMng.h"

/// A tester's page before a match: he changes the values of all six groups, and then reads the log of their match or watches it.
class PvpDebugEdit : public PvpPageBase {
    COMPONENT(PvpDebugEdit)
public:
    enum class E_SUB_PHASE { WAIT, TURN, FINISH, END };

    E_SUB_PHASE eSubPhase = E_SUB_PHASE::WAIT;
    // The page's own copies. The first user is the player, the second his rival.
    Ref<ListOf<L_TEMP_PVP_DECK>> listPvpDeck;
    Ref<ListOf<L_TEMP_PVP_USER>> listPvpUser;
    ZT_PvpLog cPvpLog;
    bool bLog = false;  // the run ends in the log, not in the replay

    void start() override { ePhase = E_PHASE::SETUP; }
    void update() override;

    void onClick_Edit(const Ref<Object>& go);  // named by its group's number
    OPERATION(onClick_Edit);
    void onClick_Start() { run(false); }
    OPERATION(onClick_Start);
    void onClick_Log() { run(true); }
    OPERATION(onClick_Log);
    void onClick_Back() { cPvp->setNextScene(ZT_GameMain::HOME); }
    OPERATION(onClick_Back);
    void onClick_EditWindow(const Ref<Object>& go, ZT_WindowMng::E_BTN_TYPE eBtnType);

private:
    void _updateSetup();
    void _updateDraw();
    void run(bool bToLog);
    void finishRun();

    // Groups count from 0 to 5, the player's first.
    int playerOf(int nIdx) const;
    std::vector<Ref<L_TEMP_PVP_DECK>> cardsOf(int nIdx, int nPlayerId) const;
    void showGroup(int nIdx);
    std::optional<ZT_PvpDeckGroup> _getGroupParam(int nIdx, int nPlayerId) const;  // none without a leader who can attack
    static Text _toString_GroupParam(const std::optional<ZT_PvpDeckGroup>& group);
};
