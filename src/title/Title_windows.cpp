/*
 * Opens the title's menu and dialogs and acts on their buttons. A menu button is told apart by the
 * number in its name, a dialog by the name it was opened with, so the names given to openDialog
 * must match those compared in onWindowClick. Data recovery and cache clearing pass through two
 * windows, a question and then an announcement, before gotoMode switches the title over.
 */
#include "core/AnalyticsMng.h"
#include "core/AudioMng.h"
#include "core/ZT_CommonText.h"
#include "core/ZT_Config.h"
#include "core/ZT_Master.h"
#include "core/ZT_Sound.h"
#include "data/ZT_LocalData.h"
#include "data/ZT_PlayerPrefs.h"
#include "data/records/Battle.h"
#include "engine/app/Device.h"
#include "engine/base/Format.h"
#include "engine/draw/Screen.h"
#include "title/Title.h"

using namespace ZT_WindowMng;

// Needs one or two labels, as buttons[0] is read in either case. One label goes to the centre
// button; of two, the first goes left and the second right, so {no, yes} puts yes on the right.
// Whichever button is pressed, onWindowClick gets it.
void Title::openDialog(const char* sName, const Text& sTitle, const Text& sMessage, std::vector<Text> buttons, E_ADD_MODE eMode,
                       bool canEscape) {
    WinParams params{{KEY_TITLE, sTitle}, {KEY_MESSAGE, sMessage}, {KEY_ENABLE_ESCAPE, canEscape ? "1" : "0"}};
    const OnButtonClick onClick = bind(this, &Title::onWindowClick);
    Buttons callbacks{.right = onClick, .left = onClick, .center = onClick};
    if (buttons.size() == 1) {
        params.set(KEY_C_BTN, buttons[0]);
    } else {
        params.set(KEY_L_BTN, buttons[0]);
        params.set(KEY_R_BTN, buttons[1]);
    }
    addCommonPrefab(eMode, sName, params, E_BTN_TYPE(buttons.size()), callbacks);
}

void Title::onClickEscape() {
    if (ePhase == PLAY && !isDrawWindow()) openDialog("Win_Quit", "", "アプリを終了しますか？", {"いいえ", "はい"}, ADD);
}

void Title::onClickMenuButton() {
    // Once bTouchStart is set the menu no longer opens, and onMenuClick ignores the buttons of one
    // already open.
    if (bTouchStart) return;
    ZT_Sound::playClick();
    const OnButtonClick onClick = bind(this, &Title::onMenuClick);
    addLoadPrefab(CHANGE, "Win_TitleMenu", COMMON_PREFAB_PATH, {{KEY_TITLE, "メニュー"}, {"IS_TUTORIAL", isTutorialDone ? "1" : "0"}},
                  {.right = onClick, .left = onClick, .center = onClick});
}

/// The name of a menu's button ends in the number of what it does.
void Title::onMenuClick(const Ref<Object>& goButton, E_BTN_TYPE) {
    if (bTouchStart) return;
    ZT_Sound::playClick();
    const Text no = ZT_CommonText::Get("No"), yes = ZT_CommonText::Get("Yes"), ok = ZT_CommonText::Get("OK");
    // A button without a digit in its name stops here, so numberInName is asked only when there is
    // a number to find.
    if (goButton->name().find_first_of("0123456789") == Text::npos) return;
    auto go = [this](E_MODE eMode) {
        gotoMode(eMode);
        closeWindow(0);
    };
    // CacheClear_1 gives 1 and so asks about the cache. A number without a case does nothing after
    // the click sound.
    switch (numberInName(goButton->name())) {
        case 0:
            return openDialog("Win_CheckForceRecovery", "データ復旧の実行確認",
                              "修復データをダウンロードします。\nプレイヤーデータは削除されません。\nこの操作には時間がかかる可能性があります。\n本当によろしいですか？", {no, yes});
        case 1:
            return openDialog("Win_CheckCacheClear", "キャッシュデータ削除の実行確認",
                              "全てのキャッシュを削除します。\nプレイヤーデータは削除されません。\nこの操作を行うと再度ゲームを始める際にリソースデータを全てダウンロードし直します。\n再取得には時間が掛かります。\n本当によろしいですか？",
                              {no, yes});
        case 2: return go(INHERITING);
        case 3: return go(TRANSFER);
        case 4: addLoadPrefab(CHANGE, "Win_WebView", COMMON_PREFAB_PATH, {{"WebViewURL", ZT_Master::getInquiryUrl()}}); return;
        case 6:
            // This one asks no question: the preferences go at once and the title scene is loaded
            // anew.
            ZT_PlayerPrefs::deleteAll();
            return ZT_GameMain::changeScene(ZT_GameMain::TITLE);
        case 7: return openDialog("Win_AllRemove", "一から", "やり直しますか？", {no, yes});
        case 8: return openDialog("TerminalInfo", "端末情報", format("画面サイズ:{0} x {1}", Screen::width(), Screen::height()), {ok});
        case 10: addLoadPrefab(ADD, "Win_Config", COMMON_PREFAB_PATH, {{KEY_ENABLE_ESCAPE, "1"}}); return;
        case 11:
            if (ZT_LocalData::isLocalData<L_TEMP_RAID_STATUS>()) return go(DEBUG_RAID);
            return openDialog("Win_Close", "Error", "レイドバトルの中途データがありません", {ok});
        case 12: return go(SERVICE_END);
        case 13: return go(SERVICE_END2);
    }
}

// Branches that do not return run on to the closeWindow at the end, which also serves every "no"
// and windows without a branch, such as TerminalInfo.
void Title::onWindowClick(const Ref<Object>& goWindow, E_BTN_TYPE eType) {
    const Text& name = goWindow->name();
    // ONE is the right button, where openDialog puts the second label, the yes. TWO is the left.
    const bool isYes = eType == ONE;
    // What the work before a new start is announced by: only its button lets it begin.
    auto announce = [&](const char* sName, const char* sMessage) {
        ZT_Sound::playClick(isYes);
        closeWindow(0);
        if (isYes) openDialog(sName, "完了", sMessage, {ZT_CommonText::Get("OK")}, CHANGE, false);
    };
    // Within this function the name hides Title::clear. It fades the music over 0.2 seconds and
    // closes the window before the mode changes.
    auto clear = [&](E_MODE eMode) {
        ZT_Sound::playClick();
        AudioMng::stopBGM(0.2f);
        closeWindow(0);
        gotoMode(eMode);
    };

    if (name == "Win_CheckForceRecovery") return announce("Win_ForceRecovery", "ゲームを開始すると修復データをダウンロードします。");
    if (name == "Win_CheckCacheClear")
        return announce("Win_CacheClear", "キャッシュクリアが完了しました。\nゲームを開始するとリソースの再ダウンロードが始まります。");
    if (name == "Win_ForceRecovery") return clear(DATA_REFRESH);
    if (name == "Win_CacheClear") return clear(CHACHE_CLEAR);

    // Returning here leaves the window open after the browser has been called, so the player comes
    // back to the same dialog.
    if (name == "Win_VersionUp" || name == "Win_AuthError") {  // there is no way past these
        ZT_Sound::playClick();
        Device::browser->open(name == "Win_AuthError" ? ZT_Master::getInquiryUrl()
                                                      : ZT_CommonSetting::Get("AppStoreRedirectURL", ZT_Config::getInstance().sWebUrl + "/", 2));
        return;
    }
    // Agreeing leads to the opening, declining loads the title again. Either way the window is
    // closed below.
    if (name == "Win_UserPolicy" && (isYes || eType == TWO)) {
        ZT_Sound::playClick();
        if (isYes) {
            AnalyticsMng::SendAnalytics(AnalyticsMng::OpMovie);
            startNext(ZT_GameMain::OPENING);
        } else {
            ZT_GameMain::changeScene(ZT_GameMain::TITLE);
        }
    }
    if (name == "Win_Quit" && isYes) Device::system->quit();
    if (name == "Win_AllRemove" && isYes) gotoMode(ALL_CLEAR);
    if (name == "Win_Close") ZT_Sound::playClick();
    closeWindow(0);
}
