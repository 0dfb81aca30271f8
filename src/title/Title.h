#pragma once
#include "core/SceneBase.h"
#include "core/ZT_GameMain.h"
#include "engine/assets/Bundle.h"
#include "ui/windows/ZT_WindowMng.h"

struct M_TITLE_BACKGROUND;

/// The title, where each start registers with the server: addresses, start request, a user for new players, a dated picture. Then
/// a touch leads into the game. Its sub-pages tell of maintenance and move accounts.
class Title : public SceneBase {
    COMPONENT(Title)
public:
    enum E_PHASE { NONE, SETUP, DATADL, DATADL_FIX, FADE_IN, PLAY, START_WAIT, FADE_OUT };
    /// What happens once the screen is covered.
    enum E_MODE {
        START, TITLE, INHERITING, MAINTENANCE, DATA_REFRESH, CHACHE_CLEAR, ALL_CLEAR, TRANSFER, NEXT, DEBUG_RAID, SERVICE_END, SERVICE_END2,
    };

    void wake() override;
    void start() override;
    void update() override;
    void onClickEscape() override;

    void gotoMode(int eMode);
    OPERATION(gotoMode);
    void cbTouchStart();
    OPERATION(cbTouchStart);
    void onClickMenuButton();
    OPERATION(onClickMenuButton);
    void onInheritingButton();
    OPERATION(onInheritingButton);
    /// Deletes all that was downloaded, and begins the title anew.
    static void clear();

    // Deletes what was downloaded. The player and his settings stay.
    static void cacheClear();     // asset bundles and captured pictures
    static void forceRecovery();  // tables

private:
    // --- the way of a start ---
    void setupStart();
    void onGetDomainServerAPI(bool success);
    void onCheckMaintenanceAPI(bool success);
    bool checkUserStatus();
    void onCreateUserAPI(bool success);
    void onStartAppAPI();
    void checkChangeBg();
    void requestBundle(const Text& name);
    void fixData();
    void showBackground();
    void useBundles(const M_TITLE_BACKGROUND& row);
    void loadMusic(const Bundle& bundle, const Text& name);

    // --- pages ---
    void drawPage(E_MODE eMode);
    void setVersionNum();
    void setCornerButton();
    void onCovered();

    // --- dialogs ---
    void onWindowClick(const Ref<Object>& goWindow, ZT_WindowMng::E_BTN_TYPE eType);
    void onMenuClick(const Ref<Object>& goButton, ZT_WindowMng::E_BTN_TYPE eType);
    void startNext(ZT_GameMain::E_SCENE eScene);
    void openDialog(const char* sName, const Text& sTitle, const Text& sMessage, std::vector<Text> buttons,
                    ZT_WindowMng::E_ADD_MODE eMode = ZT_WindowMng::CHANGE, bool canEscape = true);

    E_PHASE ePhase = SETUP;
    E_MODE eMode = START;
    ZT_GameMain::E_SCENE eNextScene = ZT_GameMain::HOME;
    double fStartTime = 0;
    bool isTutorialDone = false;
    bool bDataEnable = false;  // the title page has been ready once
    bool bTouchStart = false;
    Ref<M_TITLE_BACKGROUND> cMTitleBg;  // none: the built-in picture
    int nAssetDLCount = 0;              // what is still on its way
    Text sKeyBgm;

    Ref<Object> goPicture;  // in the place of the built-in one
    Ref<Object> goBg_main, goBg_sub, goField, goTouchStart, goVersionText, goUserId, goMenuButton, goInheritingButton;
    Ref<Object> goInheritingMenu, goTransferMenu, goMaintenanceMenu;
};
