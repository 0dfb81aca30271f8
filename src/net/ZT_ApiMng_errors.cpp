/*
 * Turns failed requests into dialogs or a change of scene. isClientError handles a request that
 * got no usable answer, and isServerError a reply whose code is not NORMAL; both return false and
 * forget earlier errors when nothing is wrong. Otherwise they note the current window in
 * listPrevErrorWindowId, open what fits the error and clear the way. The noted ids and
 * transportMessage outlive the call, so that isErrorHidden can tell whether a dialog still stands
 * and showForgottenError can open it again.
 */
#include "core/ZT_CommonText.h"
#include "core/ZT_GameMain.h"
#include "core/ZT_GameMaster.h"
#include "core/ZT_Master.h"
#include "data/ZT_GameData.h"
#include "data/ZT_PlayerPrefs.h"
#include "data/records/Replies.h"
#include "engine/assets/Scene.h"
#include "engine/base/Log.h"
#include "net/LocalServer.h"
#include "net/ZT_ApiMng.h"
#include "ui/guidance/ZT_Navigation.h"
#include "ui/windows/ZT_IconConnect.h"

using namespace ZT_WindowMng;

namespace {
enum Kind { resultCode = 10, transport = 13 };  // as error lines name them

/// A button of an error dialog: its text and what it does.
struct Choice {
    Text text;
    std::function<void(ZT_ApiBase&, const Ref<Object>&, E_BTN_TYPE)> act;
};

/// One choice stands in the middle, two right and left, three right, middle and left.
void openError(ZT_ApiBase& api, const Text& title, const Text& message, const std::vector<Choice>& choices) {
    WinParams params{{KEY_TITLE, ZT_CommonText::Get(title)}, {KEY_MESSAGE, message}, {KEY_ENABLE_ESCAPE, "0"}};
    Buttons buttons;
    auto set = [&](const char* key, OnButtonClick& button, const Choice& choice) {
        params.set(key, choice.text);
        // The action is copied into the handler, because the list of choices is gone by the time a
        // button is pressed.
        button = bind(&api, [&api, act = choice.act](const Ref<Object>& window, E_BTN_TYPE type) { act(api, window, type); });
    };
    // One choice gives index 0 and three give index 1; two have no middle. An empty list is not
    // allowed, as it would read choices[0].
    if (choices.size() != 2) set(KEY_C_BTN, buttons.center, choices[choices.size() / 2]);
    if (choices.size() > 1) {
        set(KEY_R_BTN, buttons.right, choices.front());
        set(KEY_L_BTN, buttons.left, choices.back());
    }
    addCommonPrefab(ADD, "Win_Error", params, E_BTN_TYPE(choices.size()), buttons);
}

Text errorLine(const ZT_ApiBase& api, Kind kind, int detail) {
    return ZT_Master::getErrorCode(kind, detail, replaceAll(api.keyName(), "API", ""));
}

Choice toTitle(const char* text) { return {ZT_CommonText::Get(text), &ZT_ApiBase::onTitle}; }
Choice again() { return {ZT_CommonText::Get("Btn_Reconnect"), &ZT_ApiBase::onRetry}; }

void openCritical(ZT_ApiBase& api, int code) {
    openError(api, "Dialog_Title_Error", ZT_CommonText::Get("Dialog_Mess_CriticalError") + errorLine(api, resultCode, code),
              {toTitle("OkButtonText")});
}

void openMaintenance(ZT_ApiBase& api) {
    openError(api, "Dialog_Title_Maintenance", ZT_CommonText::Get("Dialog_Mess_Maintenance"), {toTitle("Btn_Title")});
}

/// The account may live on: the key to it goes with the data.
void askDataReset(ZT_ApiBase& api, const Ref<Object>&, E_BTN_TYPE) {
    const OnButtonClick back(&api, [error = getCurrentWindowId()](const Ref<Object>&, E_BTN_TYPE) { closeWindow(error); });
    addCommonPrefab(ADD, "Win_DataReset",
                    {{KEY_TITLE, ZT_CommonText::Get("Btn_RemoveData")},
                     {KEY_MESSAGE, ZT_CommonText::Get("Dialog_Mess_RemoveData")},
                     {KEY_R_BTN, ZT_CommonText::Get("Btn_Yes")},
                     {KEY_L_BTN, ZT_CommonText::Get("Btn_No")}},
                    TWO, {.right = bind(&api, &ZT_ApiBase::onDataReset), .left = back});
}

/// Somebody else plays with this account, or it has moved, or the server on this machine has lost it: then only a new one helps.
void openAuthentication(ZT_ApiBase& api, int code) {
    using enum ZT_Master::E_VERSION;
    const bool isDevelopment = ZT_Master::isVersion({V_0_0_60, V_0_0_61, V_0_0_999});
    Choice removal{ZT_CommonText::Get("Btn_RemoveData"), askDataReset};
    // Here the button calls onDataReset at once; elsewhere askDataReset puts a question in
    // between.
    if (isDevelopment) removal.act = &ZT_ApiBase::onDataReset;
    const Choice transfer{ZT_CommonText::Get("TransferButtonText"), &ZT_ApiBase::onTransfer};
    const Choice inquiry{ZT_CommonText::Get("InquiryButtonText"), &ZT_ApiBase::onInquiry};
    // The order decides the places: these two stand as transfer right and inquiry left. The longer
    // list puts removal right, inquiry in the middle and transfer left.
    std::vector<Choice> choices{transfer, inquiry};
    if (isDevelopment || !LocalServer::address().empty()) choices = {removal, inquiry, transfer};
    openError(api, "Dialog_Title_Error", ZT_CommonText::Get("Dialog_Mess_CriticalError") + errorLine(api, resultCode, code), choices);
}

/// The title shows the times of the maintenance.
void noteMaintenance(const RESULT& result) {
    ZT_GameMaster::getInstance().sMaintenanceWord = result.MAINTENANCE_WORD;
    const std::vector<Text> dates = split(result.MESSAGE, ",");
    // The dates are taken if the message has exactly two parts: "10:00, 12:00" gives "10:00" and
    // "12:00". With one part or three, the pair saved earlier stays as it is.
    if (result.CODE != ZT_ApiMng::MAINTENANCE || dates.size() != 2) return;
    ZT_PlayerPrefs::setData(ZT_PlayerPrefs::MENTENANCE_STARTDATE, trimmed(dates[0]));
    ZT_PlayerPrefs::setData(ZT_PlayerPrefs::MENTENANCE_ENDDATE, trimmed(dates[1]));
    ZT_PlayerPrefs::save();
}

void endService(int stage) {
    ZT_PlayerPrefs::setData(ZT_PlayerPrefs::SERVICE_END, stage);
    ZT_GameMain::changeScene(stage == 1 ? ZT_GameMain::SERVICE_END : ZT_GameMain::SERVICE_END2);
}

bool isTitle() { return Scene::active() == "Title"; }

// It is both a text key and a switch: while it is null, showForgottenError goes by the stored
// result code. It points to literals, so nobody has to free it.
const char* transportMessage = nullptr;  // of the latest error, unless that was a result code

void openTransport(ZT_ApiBase& api) {
    openError(api, "Dialog_Title_Error", ZT_CommonText::Get(transportMessage) + errorLine(api, transport, 0), {again(), toTitle("Btn_Title")});
}

/// The window of a result code, if it has one.
void openFor(ZT_ApiBase& api, const RESULT& result) {
    const int code = result.CODE;
    switch (code) {
        case ZT_ApiMng::PARAMETER: return openCritical(api, code);
        case ZT_ApiMng::AUTHENTICATION: return openAuthentication(api, code);
        case ZT_ApiMng::MULTIPLELOGIN:
            return openError(api, "GameCenter_DialogTitleMultipleLoginError",
                             ZT_CommonText::Get("GameCenter_DialogDescriptionMultipleLoginError"), {toTitle("OkButtonText")});
        case ZT_ApiMng::CONFIGURED:
            // On the title, or for an awaited request, OK leads to the title; otherwise
            // onGameCenterClose decides what follows.
            return openError(api, "GameCenter_DialogTitleConfigureError", ZT_CommonText::Get("GameCenter_DialogDescriptionConfigureError"),
                             {isTitle() || api.isAwaited ? toTitle("OkButtonText")
                                                         : Choice{ZT_CommonText::Get("OkButtonText"), &ZT_ApiBase::onGameCenterClose}});
        case ZT_ApiMng::FORCED_UPDATE:
        case ZT_ApiMng::FORCED_SYNC:
            return openError(api, "Dialog_Title_Goto_Title", ZT_CommonText::Get("Dialog_Mess_Goto_Title"), {toTitle("Btn_Title")});
        case ZT_ApiMng::DATE_UPDATE:
            return openError(api, "Dialog_Title_Goto_Title", ZT_CommonText::Get("Dialog_Mess_Date_Update"), {toTitle("Btn_Title")});
        case ZT_ApiMng::MAINTENANCE:
        case ZT_ApiMng::EMERGENCY_MAINTENANCE:
            // On the title no window opens, but the word and the dates are still noted.
            if (!isTitle()) openMaintenance(api);
            return noteMaintenance(result);
        case ZT_ApiMng::SERVICE_END_1: return endService(1);
        case ZT_ApiMng::SERVICE_END_2: return endService(2);
    }
    using enum ZT_ApiMng::E_ERROR_CATEGORY;
    // Whole hundreds form a category: 512 / 100 is 5. A code of an unlisted category opens nothing
    // here, which showForgottenError makes up for with the critical dialog.
    switch (ZT_ApiMng::E_ERROR_CATEGORY(code / 100)) {
        case LOGIC: return openCritical(api, code);
        case SERVER:
        case SERVERBUSY:
            return openError(api, "Dialog_Title_Error", ZT_CommonText::Get("Dialog_Mess_NormalError") + errorLine(api, resultCode, code),
                             {again(), toTitle("Btn_Title")});
        case APP_VERSION_UP:
            return openError(api, "Dialog_Title_Error", ZT_CommonText::Get("AppVersionUpRequest_Dialog_Title"), {toTitle("Btn_Title")});
        default: return;
    }
}
}  // namespace

// Ids gather over a run of errors, so the front is the window that was current before the first of
// them. 0 means that the list is empty, as after a success.
int ZT_ApiMng::firstErrorWindow() { return listPrevErrorWindowId.empty() ? 0 : listPrevErrorWindowId.front(); }

void ZT_ApiMng::clearTheWay() {
    showsIcon = false;
    ZT_IconConnect::hide(true);
    ZT_Navigation::releaseForced();
}

bool ZT_ApiMng::isClientError(ZT_ApiBase& api, const HttpResult* result) {
    // Without a result, or with an error text in it, the request has failed. A success ends the
    // run of errors, so the list is emptied.
    if (result && result->error.empty()) return listPrevErrorWindowId.clear(), false;
    if (result) logWarning(api.keyName() + ": " + result->error);
    // Must come before the dialog opens: isErrorHidden compares this id with the window that is
    // current later.
    listPrevErrorWindowId.push_back(getCurrentWindowId());
    transportMessage = result ? "Dialog_Mess_CriticalError" : "Dialog_Mess_ClientError";
    openTransport(api);
    clearTheWay();
    return true;
}

bool ZT_ApiMng::isServerError(ZT_ApiBase& api, const RESULT& result) {
    if (result.CODE == NORMAL) return listPrevErrorWindowId.clear(), false;
    listPrevErrorWindowId.push_back(getCurrentWindowId());
    // A key left from an earlier transport error would make showForgottenError open that dialog
    // instead of this code's.
    transportMessage = nullptr;
    openFor(api, result);
    clearTheWay();
    return true;
}

// Call it only after an error, since back() needs an entry. If window 7 was noted and is current
// again, the dialog above it is gone or never opened.
bool ZT_ApiMng::isErrorHidden() { return !isDrawWindow() || getCurrentWindowId() == listPrevErrorWindowId.back(); }

void ZT_ApiMng::showForgottenError(ZT_ApiBase& api) {
    const RESULT& result = *gameData().cResult;
    if (!transportMessage && (result.CODE == SERVICE_END_1 || result.CODE == SERVICE_END_2)) return;  // the scene is changing
    listPrevErrorWindowId.push_back(getCurrentWindowId());
    if (transportMessage) return openTransport(api);
    // Called directly, because openFor would open no window for it on the title.
    if (isMaintenance(result.CODE)) return openMaintenance(api);
    openFor(api, result);
    // If openFor has opened nothing, the id noted above is still current, and the critical dialog
    // with the code is the last resort.
    if (isErrorHidden()) openCritical(api, result.CODE);
}
