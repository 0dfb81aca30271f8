/*
 * Carries out the steps of an account transfer: filling the labels of a box, checking input,
 * sending requests and opening dialogs. The old device goes through showPublish, publish and
 * showCode; the new one through confirm, keepConfirmed and start, in that order, since start sends
 * what keepConfirmed left in ZT_GameMaster. Replies don't reach the pages directly: showCode and
 * keepConfirmed load the stored U_TRANSFER instead.
 */
#include "transfer/TransferSteps.h"

#include <algorithm>

#include "core/ZT_CommonText.h"
#include "core/ZT_Config.h"
#include "core/ZT_GameMain.h"
#include "core/ZT_GameMaster.h"
#include "core/ZT_Sound.h"
#include "data/ZT_LocalData.h"
#include "data/ZT_User.h"
#include "data/records/Player.h"
#include "engine/app/Device.h"
#include "engine/base/Format.h"
#include "net/ZT_ApiMng.h"
#include "transfer/TransferRequests.h"

using namespace ZT_WindowMng;

namespace {
constexpr size_t codeDigits = 9, shortestPassword = 6, longestPassword = 12;

// Compares with ASCII ranges, so full-width digits and letters fail here and in isLetterOrDigit.
bool isDigit(char letter) { return letter >= '0' && letter <= '9'; }
bool isLetterOrDigit(char letter) {
    return isDigit(letter) || (letter >= 'a' && letter <= 'z') || (letter >= 'A' && letter <= 'Z');
}
// A password of nothing but ordinary and full-width spaces counts as blank. The spaces are taken
// out of a copy; what is sent keeps them.
bool isBlank(const Text& text) { return replaceAll(replaceAll(text, " ", ""), "　", "").empty(); }

Text customerId(const Text& sCode) { return toText(ZT_User::ConvertUserIDFromDispUserID(sCode)); }

/// Puts texts into labels below the box, by the label's place and the text's id. The template's own stay until the server's are
/// known.
void showTexts(const Object& box, std::initializer_list<std::pair<const char*, const char*>> texts) {
    for (auto [name, id] : texts)
        if (const Text text = ZT_CommonText::Get(id); !text.empty()) box.child(Text(name) + "/Text")->get<Label>()->setText(text);
}

/// These outlive the page that they began on.
template <class F>
auto always(F act) {
    // Lives until the program ends, unlike a page, so a callback bound to it still runs after the
    // page is gone.
    static Tracked owner;
    return bind(&owner, std::move(act));
}

void openDialog(const char* sName, bool hasTitle, const Text& sMessage, bool canEscape, void (*onClose)()) {
    const WinParams params{{KEY_TITLE, ""},
                           {KEY_MESSAGE, sMessage},
                           {KEY_C_BTN, ZT_CommonText::Get("Close")},
                           {KEY_ENABLE_ESCAPE, canEscape ? "1" : "0"}};
    const OnButtonClick onClick = always([onClose](const Ref<Object>&, E_BTN_TYPE) { onClose(); });
    (hasTitle ? addCommonPrefab : addCommonNoTitlePrefab)(CHANGE, sName, params, ONE, {.center = onClick}, 0);
}

void close() {
    ZT_Sound::playClick();
    closeWindow(0);
}

void quit() {
    close();
    ZT_Config::getInstance().sUserId = "0";
    ZT_Config::getInstance().sUuId = "";
    ZT_GameMain::changeScene(ZT_GameMain::TITLE);
    Device::system->quit();
}
}  // namespace

namespace TransferSteps {
void showMenu(const Object& box) {
    showTexts(box, {{"TransferMessage", "Message_Transfer"},
                    {"HelpBtn", "Message_TransferDetailButton"},
                    {"IDBtn", "TransferID"},
                    {"TransferBtn", "Transfer"}});
}

void openHelp() {
    ZT_Sound::playClick();
    Device::browser->open(ZT_CommonSetting::Get("HelpURL", ZT_Config::getInstance().sWebUrl + "/"));
}

Ref<InputField> showPublish(const Object& box) {
    showTexts(box, {{"SubmitBtn", "Publish"},
                    {"Title", "Message_TransferPublish1"},
                    {"Attention", "Message_TransferPublish2"},
                    {"Caution", "Message_TransferAlert"}});
    Ref<InputField> field = box.child("InputField")->get<InputField>();
    field->setText("");
    return field;
}

void showCode(const Object& box) {
    // Without a stored record the three values stay as they are; the captions further down are set
    // either way.
    if (Ref<U_TRANSFER> transfer = ZT_LocalData::loadFirst<U_TRANSFER>()) {
        // Values go to Background/Text below a place and captions to its Text, which is why
        // Password, Code and CodeLimit turn up in both lists.
        auto show = [&box](const char* name, const Text& value) {
            box.child(Text(name) + "/Background/Text")->get<Label>()->setText(value);
        };
        show("Password", transfer->PASSWORD);
        show("Code", ZT_User::ConvertDispUserID(transfer->CUSTOMER_ID));
        show("CodeLimit", transfer->AVAILABLE_DATE);
    }
    showTexts(box, {{"Message", "Message_TransferPublish3"},
                    {"Password", "Password"},
                    {"Code", "TransferCode"},
                    {"Attention", "Message_TransferAlert_TransferID"},
                    {"CodeLimit", "TransferCodeLimit"},
                    {"SubmitBtn", "OK"}});
}

void openPasswordRule(const Object& box) {
    // The rule is read from the label that showPublish filled, so this needs the same box.
    openDialog("Win_TransferPublish2", true, box.child("Attention/Text")->get<Label>()->text(), true, close);
}

bool publish(const Text& sPassword, ZT_ApiBase::OnSuccess onSuccess) {
    // Both limits are included: 6 and 12 characters pass, 5 and 13 don't. A space or a sign fails
    // too, whatever the length.
    if (sPassword.size() < shortestPassword || sPassword.size() > longestPassword ||
        !std::all_of(sPassword.begin(), sPassword.end(), isLetterOrDigit))
        return false;
    ZT_GameMaster::getInstance().sTransferPassword = sPassword;
    ZT_ApiMng::send(make<PublishUserTransferAPI>(sPassword, std::move(onSuccess)));
    return true;
}

bool confirm(const Text& sCode, const Text& sPassword, ZT_ApiBase::OnSuccess onSuccess) {
    // The code needs exactly nine digits: 123456789 passes, 12345678 doesn't. The password only
    // has to be more than blanks; the length rule of publish isn't applied to it.
    if (isBlank(sPassword) || sCode.size() != codeDigits || !std::all_of(sCode.begin(), sCode.end(), isDigit)) return false;
    ZT_ApiMng::send(make<ConfirmUserTransferAPI>(customerId(sCode), sPassword, std::move(onSuccess)));
    return true;
}

bool keepConfirmed(const Text& sCode, const Text& sPassword) {
    Ref<U_TRANSFER> transfer = ZT_LocalData::loadFirst<U_TRANSFER>();
    if (!transfer || transfer->USER_ID == 0) return false;
    ZT_GameMaster& master = ZT_GameMaster::getInstance();
    // Kept in the converted form that confirm sends, so start can pass it on without converting it
    // again.
    master.sTransferCode = customerId(sCode);
    master.sTransferPassword = sPassword;
    return true;
}

// On success the requests still waiting are cancelled before the dialog opens, and that dialog
// can't be escaped: its button leads to quit. On failure the kept code and password stay, so the
// same request can be sent again.
void start(bool hasTitle) {
    ZT_Sound::playClick();
    auto onStarted = always([hasTitle](bool success) {
        if (!success) return;
        ZT_ApiMng::cancelConnect_all();  // what still waits would bring the former player's data back
        openDialog("Win_TransferQuit", hasTitle, ZT_CommonText::Get("Message_TransferExitConfirm"), false, quit);
    });
    const ZT_GameMaster& master = ZT_GameMaster::getInstance();
    const Text& version = ZT_Config::getInstance().sVersion;
    ZT_ApiMng::send(make<StartUserTransferAPI>(master.sTransferCode, master.sTransferPassword, version, std::move(onStarted)));
}

void openIncorrect(bool hasTitle) {
    openDialog("Win_ErrorIncorrect", hasTitle, ZT_CommonText::Get("Message_TransferConfirm"), true, close);
}
}  // namespace TransferSteps
