/*
 * Runs the match page from loading to the change of scene. Replies and taps mostly move
 * eSubPhaseLog, and _updateSubPhase acts on it while the page is in its DRAW phase. Yes in an
 * opponent's window sends the preparation; its reply starts the fight, which runs in turns until
 * it is decided. The log is then saved, the start is requested, and that reply opens the battle
 * scene. Page taps need the WAIT state, so they do nothing once a fight has begun or the season
 * has ended.
 */
#include "pvp/menu/PvPMenu.h"

#include <utility>

#include "core/ZT_CommonText.h"
#include "core/ZT_Config.h"
#include "core/ZT_GameMaster.h"
#include "core/ZT_Sound.h"
#include "data/ZT_GameData.h"
#include "data/ZT_LocalData.h"
#include "data/records/Cards.h"
#include "engine/assets/Template.h"
#include "home/HomePages.h"
#include "net/ZT_ApiMng.h"
#include "pvp/MatchLook.h"
#include "pvp/MatchRequests.h"
#include "pvp/ZT_PvpMaster.h"
#include "pvp/decks/MatchSlots.h"
#include "ui/footer/Footer.h"

REGISTER(PvPMenu)

namespace {
constexpr int LACKS_COINS = 103;  // of a recovery

int deckInUse() { return ZT_GameMaster::getInstance().LastSelectedPvPDeckId; }

// One filled leading slot is enough. A slot whose card id is 0 counts as empty, and so does a deck
// without stored rows.
bool hasLeader() {
    for (auto& slot : ZT_LocalData::loadData<U_PVP_DECK>({{"DECK_ID", deckInUse()}}))
        if (slot->ID_CARD_ID > 0 && MatchSlots::leads(slot->DECK_ORDER)) return true;
    return false;
}
}  // namespace

void PvPMenu::onPageStart() {
    if (const Ref<Object> goFooter = Object::find("Footer")) cFooter = goFooter->get<Footer>();
    connect(_load());
}

Routine PvPMenu::_load() {
    // A first deck is formed when the list of totals is there and empty; a null list skips this
    // step.
    if (const auto totals = ZT_LocalData::loadData<U_PVP_DECK_STATUS>(); totals && totals->empty()) {
        const Ref<Object> goEditor = instantiate("Graphics/Home/Prefab/PvPDeckEdit");
        // Set before the call, because an end reported during the call itself would otherwise be
        // overwritten and the wait below would miss it.
        bFormingDeck = true;
        goEditor->call("OnOkButtonClick");
        // The second condition lets the page go on when the editor disappears without reporting
        // back.
        co_await until([this, goEditor] { return !bFormingDeck || !goEditor; });
        // Judged by the stored slots, since the end is reported in the same way whether the deck
        // was saved or refused.
        bLacksDeck = !hasLeader();
    }
    co_await ZT_ApiMng::answer<GetPvPTopDataAPI>(this);
    _onGetPvPTopDataAPI(true);
}

void PvPMenu::_onGetPvPTopDataAPI(bool bOk) {
    // When the season is over the page stays unbuilt: goBpCount remains null, and update leaves
    // the gauge alone.
    if (bOk && !isSeasonOver()) _build();
}

void PvPMenu::update() {
    PageBase::update();
    if (ePhase == DRAW) _updateSubPhase();
    if (goBpCount) _updateBpCount();
}

// --- taps ---

void PvPMenu::onBackButtonClick() {
    if (isIdle()) gotoPage(Home::MY_PAGE);
}

void PvPMenu::onClick(const Ref<Object>& go) {
    using namespace ZT_WindowMng;
    if (!isIdle()) return;
    ZT_Sound::playClick();
    if (go->name() == "DeckEdit") return home().changePage(Home::PVP_DECK_EDIT);
    // Whatever has neither of the two button names is taken as part of an opponent's item, and its
    // parent is that item.
    if (go->name() != "HowToPlay") return askToPlay(*go->parent(), false);
    const Text sUrl = ZT_CommonSetting::Get("PvpHowtoURL", ZT_Config::getInstance().sWebUrl);
    addLoadPrefab(CHANGE, "Win_WebView", COMMON_PREFAB_PATH, {{"WebViewURL", sUrl}});
}

// The flag ends up in IS_EDIT of the saved status, by which the battle scene leaves out its
// report.
void PvPMenu::onClick_long(const Ref<Object>& go) {
    if (eSubPhaseLog == E_SUB_PHASE_LOG::WAIT) askToPlay(*go->parent(), true);
}

void PvPMenu::askToPlay(const Object& goItem, bool bEditFirst) {
    using namespace ZT_WindowMng;
    if (!hasLeader()) return tell("Win_Pvp_NoLeader", ZT_CommonText::Get("Message_PvpNoLeader"));
    // _build names the items by their index in this same list, so the item "2" stands for the
    // third row.
    const L_TEMP_PVP_OPPENENT& row = *gameData().listL_TempPvpOppenent->at(numberInName(goItem.name()));
    WinParams dicParam = MatchLook::paramsOf(row);
    if (bEditFirst) dicParam.set("Name", "(Debug)\n" + row.FRIEND_NAME);
    dicParam.set(KEY_L_BTN, ZT_CommonText::Get("No"));
    dicParam.set(KEY_R_BTN, ZT_CommonText::Get("Yes"));
    dicParam.set(KEY_SE_L_CLICK, ZT_Def::SE_CLICK_CANCEL);
    dicParam.set(KEY_SE_R_CLICK, ZT_Def::SE_CLICK_OK);
    const OnButtonClick onPress = bind(this, &PvPMenu::onWindowClick);
    addLoadPrefab(CHANGE, "Win_PvpOppenent", MatchLook::WINDOW_PATH, dicParam, {.right = onPress, .left = onPress});
    // The window's handler is told just the window and the button, so the choice is kept here
    // until prepare and _onStartPvpAPI need it.
    sSelectOppenent = toText(row.USER_ID);
    bEdit = bEditFirst;
}

// --- dialogs ---

void PvPMenu::tell(const char* sName, const Text& sMessage, bool canEscape) {
    ZT_WindowMng::tell(sName, "", sMessage, bind(this, &PvPMenu::onWindowClick), "OK", canEscape);
}

void PvPMenu::offerRecovery() {
    using namespace ZT_WindowMng;
    const OnButtonClick onPress = bind(this, &PvPMenu::onWindowClick);
    addCommonPrefab(CHANGE, "Win_PvP_Error",
                    {{KEY_TITLE, ""}, {KEY_MESSAGE, ZT_PvPDef::MESS_BP_ENPTY},
                     {KEY_L_BTN, ZT_CommonText::Get("No")}, {KEY_R_BTN, ZT_CommonText::Get("Yes")}},
                    TWO, {.right = onPress, .left = onPress});
}

// One handler serves the windows of this page and tells them apart by name. ONE counts as Yes; the
// other button does no more than close the window.
void PvPMenu::onWindowClick(const Ref<Object>& goWindow, ZT_WindowMng::E_BTN_TYPE eType) {
    const Text sName = goWindow->name();
    const bool bYes = eType == ZT_WindowMng::ONE;
    if (sName == "Win_PvP_Error" && bYes)  // it stays until the answer takes its place
        return void(ZT_ApiMng::send(make<RecoveryUserBpAPI>(ZT_PvPDef::BP_RECOVERY_VALUE, bind(this, &PvPMenu::_onRecoveryUserBpAPI))));
    ZT_WindowMng::closeWindow(0);
    if (sName == "Win_PvpOppenent" && bYes) prepare();
    if (sName == "Win_Recovery_Error") home().setNextScene(ZT_GameMain::TITLE);
    if (sName == "Win_Pvp_NotHolding") {
        ZT_PvpMaster::removePvpLocalData();
        home().changePage(Home::MY_PAGE);
    }
}

// Asking has an effect: when the season is over the state moves to NOT_HOLDING, which blocks page
// taps and makes the next _updateSubPhase open the window. Callers therefore just return.
bool PvPMenu::isSeasonOver() {
    if (gameData().cL_TempPvpStatus->IS_HOLDING != 0) return false;
    eSubPhaseLog = E_SUB_PHASE_LOG::NOT_HOLDING;
    return true;
}

void PvPMenu::_onRecoveryUserBpAPI(bool bOk) {
    using namespace ZT_PvPDef;
    if (!bOk || isSeasonOver()) return;
    // 0 is success. Lacking coins uses the same window name, so OK merely closes it. Other numbers
    // open Win_Recovery_Error, whose OK leads to the title.
    const int nError = gameData().cL_TempPvpStatus->RECOVERY_ERROR;
    if (nError == 0) return tell("Win_Recovery_Success", MESS_RECOVERY_SUCCESS);
    if (nError == LACKS_COINS) return tell("Win_Recovery_Success", ZT_CommonText::Get("Message_PvpNoCoins"));
    tell("Win_Recovery_Error", format(MESS_RECOVERY_ERROR, nError), false);
}

// --- into a match ---

void PvPMenu::prepare() {
    const Ref<L_TEMP_PVP_STATUS> status = gameData().cL_TempPvpStatus;
    status->PLAYER_ID = readInt(sSelectOppenent).value_or(0);
    status->DECK_ID = deckInUse();
    status->IS_PLAYING = 0;  // of the match before, which may have been given up
    ZT_LocalData::saveData(status);
    ZT_ApiMng::send(make<PreparePvpAPI>(status->DECK_ID, status->PLAYER_ID, 0, bind(this, &PvPMenu::_onPreparePvpAPI)));
}

void PvPMenu::_onPreparePvpAPI(bool bOk) {
    if (!bOk || isSeasonOver()) return;
    // The state is still WAIT here, so a player who declines the recovery can go on using the
    // page.
    if (ZT_GameMaster::getInstance().nPvpStatus != 0) return offerRecovery();
    eSubPhaseLog = E_SUB_PHASE_LOG::LOG_SETUP;
    holdFooter(true);
}

/// Who left the page now would pay for a match that he never sees.
void PvPMenu::holdFooter(bool bHeld) {
    if (cFooter) cFooter->bFooterButton = !bHeld;
}

void PvPMenu::_updateSubPhase() {
    using enum E_SUB_PHASE_LOG;
    ZT_GameData& data = gameData();
    switch (eSubPhaseLog) {
        case WAIT:
            // The exchange clears the flag while reading it, so the message comes up once and not
            // on every frame.
            if (std::exchange(bLacksDeck, false)) tell("Win_Pvp_NoLeader", ZT_CommonText::Get("Message_PvpNoFirstDeck"));
            return;
        case NOT_HOLDING:
            tell("Win_Pvp_NotHolding", ZT_PvPDef::MESS_NOT_HOLDING, false);
            // Without this change of state the window would be opened again on the next frame.
            eSubPhaseLog = NOT_HOLDING_WAIT;
            return;
        case LOG_SETUP:
            cPvpLog.setup(data.listL_TempPvpDeck, data.listL_TempPvpUser);
            eSubPhaseLog = TURN;
            return;
        case TURN:
            // One turn per pass keeps the page drawing during a long fight. TURN and FINISH
            // alternate, so ten turns take twenty updates after the setup.
            cPvpLog.updateTurn();
            eSubPhaseLog = FINISH;
            return;
        case FINISH:
            // END is set before the request goes out and has no case of its own, so the start is
            // sent once.
            eSubPhaseLog = cPvpLog.isFinish() ? END : TURN;
            if (eSubPhaseLog == TURN) return;
            data.copyParams(cPvpLog.listLog);
            // Saved ahead of the request: by the time the reply marks the match as playing, its
            // log is already stored.
            ZT_LocalData::saveData(data.listL_TempPvpLog);
            ZT_ApiMng::send(make<StartPvpAPI>(1, bind(this, &PvPMenu::_onStartPvpAPI)));
            return;
        default:
            return;
    }
}

void PvPMenu::_onStartPvpAPI(bool bOk) {
    if (!bOk || isSeasonOver()) return;
    ZT_Sound::loadPlayCharaSE(ZT_Def::VO_PVP_START);
    const Ref<L_TEMP_PVP_STATUS> status = gameData().cL_TempPvpStatus;
    status->DECK_ID = deckInUse();
    // Set after the server has accepted the start; the battle scene changes it to 2 when the match
    // is done with.
    status->IS_PLAYING = 1;
    status->IS_EDIT = bEdit;
    ZT_LocalData::saveData(status);
    home().setNextScene(ZT_GameMain::PVP_CARD_BATTLE);
}
