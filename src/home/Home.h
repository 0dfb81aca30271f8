#pragma once
#include <optional>

#include "core/SceneBase.h"
#include "core/ZT_GameMain.h"
#include "engine/object/Routine.h"
#include "home/PageBase.h"
#include "ui/windows/ZT_WindowMng.h"

class Footer;
class ZT_HomeAvatar;
class ZT_HomeBg;

/// The hub of the game. At each entry it brings the tables up to date and loads the player, then it shows one page at a time, with
/// header, footer and background around it, until another scene is wanted.
class Home : public SceneBase {
    COMPONENT(Home)
public:
    enum E_PAGE : int;  // its names stand in HomePages.h
    /// What lies behind a page.
    enum E_BG_TYPE { BG_MY_PAGE, BG_PVP_TOP, BG_GACHA, BG_BOX_GACHA, BG_QUEST, BG_AVATAR_RANKUP, BG_AVATAR_CHANGE, BG_OTHER };
    struct PageInfo {
        const char* sName;
        bool bHeader, bFooter;
        int nOrderId;  // how deep it lies: going back leads to the last page above it
        E_BG_TYPE eBgType;
    };
    static const PageInfo& pageInfo(E_PAGE ePage);
    /// As templates and tours name a page: by its template or its number. None if there is no such page.
    static E_PAGE pageNamed(const Text& name);

    // --- pages ---
    void changePage(E_PAGE ePage, PageParams dicParam = {});
    void prevPage(PageParams dicParam = {});
    /// Shows a template as that page would be shown, but without a change of page: the present one waits unseen for the next.
    void layOver(E_PAGE eLook, const Text& path);
    E_PAGE getActivePage() const { return ePage; }
    void setActivePage(E_PAGE eActive) { ePrevPage = std::exchange(ePage, eActive); }  // for a view that is laid over the page
    E_PAGE getPrevPage() const { return ePrevPage; }
    E_PAGE getNextPage() const { return eNextPage; }

    // What taps on a page wait for.
    bool isPageDrawComplete() const;  // it is there
    bool isDialogEnd() const;         // all that opened at the entry is closed
    static std::vector<Text> bundles();  // the pictures that the whole scene shows
    bool isTutorialEnd() const { return !bTutorialNavi; }
    bool drawTutorialNavi(std::string_view trigger);

    void playSe_Button(bool bOK) const;  // silent while the page changes
    void setEnableMenuBtn(bool isEnable);  // of the header; a page change switches it off and on again

    // The windows that open at the entry tell that they close.
    void _onCloseLoginBonus();
    void _onCloseRookieBonus();
    void _onCloseComebackBonus();
    void _onClosePaymentLoginBonus();
    void _onClosePresentReserved();
    void _onCloseWebView();
    OPERATION(_onCloseWebView);

    // --- leaving ---
    void setNextScene(ZT_GameMain::E_SCENE eScene);
    /// By its number in ZT_GameMain::E_SCENE.
    void gotoScene(int eScene) { setNextScene(ZT_GameMain::E_SCENE(eScene)); }
    OPERATION(gotoScene);
    void cbTouchStart();  // into the quest
    void drawGotoTitleWindow();
    void onClickEscape() override;
    /// Sends players whose tables are older than the server wants back to the title, without them. False if they can stay.
    bool checkForceRefresh();
    bool forceRefresh(const Text& sDate);

    // --- header ---
    void UpdateUserStatus();  // after anything that changes it
    void SetStaminaBarUpdates(int nStamina, int nStaminaMax);
    void SetStaminaIni();  // lets it grow back from now on, unless it is full
    void drawBatch();  // something at the guild waits
    void setHomeUnderIcon();  // covers of the season on the footer
    static void PlayHomeBGM();
    void setHeaderUI(bool shown);

    // --- the view without anything in front of it ---
    void setEnableUI(bool shown);
    void changeHomeMode();
    OPERATION(changeHomeMode);
    Routine createScreenShot();

    Ref<ZT_HomeAvatar> cHomeAvatar;
    bool bReloadAvatar = false;  // the avatars are built anew when my page is next seen

    ZT_HomeBg& background() const;
    bool isQuestBGM = false;      // the music of the quest pages plays on
    bool isPlayQuestBGM = false;  // those pages have started it

    void wake() override;
    void update() override;

private:
    enum E_PHASE { LOADING, FADE_IN, PLAY, SCREEN_SHOT, FADE_OUT };
    enum E_PAGE_PHASE { LOAD, TUTORIAL, DRAW_WAIT, DRAW, DELETE };

    // --- the entry, from top to bottom ---
    Routine enter();
    E_PAGE firstPage();
    void setFrameRate();
    Routine downloadTables();
    void loadTables();
    Routine downloadUser();
    Routine downloadBundles();
    RoutineOf<bool> resumeBattle();
    RoutineOf<bool> askToResume(const char* sName, const char* sTitle, const char* sMessage);

    // --- pages ---
    void updatePage();
    void loadPage();
    void showPage();
    void showSurroundings();
    bool isQuiet() const;  // nothing lies above the page, nothing is under way

    // --- what opens at the entry ---
    enum class E_SUB_PHASE_DIALOG {
        WAIT, SETUP, API_CHECK_ALL_LOGIN_BONUS, HOME_TALVEK, API_GET_ASSET_BUNDLE_PAYMENT_LOGIN_BONUS, API_CHECK_PAYMENT_LOGIN_BONUS,
        API_GET_ASSET_BUNDLE_ROOKIE_BONUS, API_CHECK_ROOKIE_BONUS, API_GET_ASSET_BUNDLE_COMEBACK_BONUS, API_CHECK_COMEBACK_BONUS,
        API_CHECK_LOGIN_BONUS, API_GET_ASSET_BUNDLE_LOGIN_BONUS, LOGIN_BONUS_DIALOG, API_CHECK_PRESENT_RESERVED,
        API_GET_ASSET_BUNDLE_PRESENT_RESERVED, PRESENT_RESERVED_DIALOG, ZANTRAPASS_LASTDAY_DIALOG, WEB_VIEW, TUTORIAL_NAVI, INFO, END,
    };
    void setupDialog();
    void _updateDialog();
    Routine _checkAllLoginBonus();
    Routine _fetchFor(E_SUB_PHASE_DIALOG eNext, std::vector<Text> bundles);
    void refreshBadges();
    void drawHomeTalk();
    void drawSheet(const Text& kind, const char* sWindow);
    bool isReservedDue() const;
    void drawReservedPresent();
    Routine _drawPassLastDay();
    void drawNotice();

    // --- the avatars, which are seen only while nothing covers my page ---
    enum class E_SUB_PHASE_AVATAR { WAIT, SETUP, RELOAD, WALK_WAIT, WALK, HIDDEN, DRAW, END };
    void _updateAvatar();
    void setupAvatars();

    // --- stamina that grows back ---
    void SetStaminaUpdates();
    void RemoveUpdateStamina();

    void onBackTitle(const Ref<Object>& goWindow, ZT_WindowMng::E_BTN_TYPE eType);

    E_PHASE ePhase = LOADING;
    ZT_GameMain::E_SCENE eNextScene = ZT_GameMain::QUEST;
    bool isTutorialDone = false;
    bool isQuestReturn = false;  // from a battle: the player's tables are fresh
    bool isQuestReturnAutoStamina = false;  // from a quest or match: stamina grows back only after the first change of page

    E_PAGE ePage{}, ePrevPage{}, eNextPage{};
    E_PAGE_PHASE ePagePhase = TUTORIAL;
    std::vector<E_PAGE> listPage;  // the way to the present one
    Ref<Object> goPage;
    Ref<Object> goCovered;       // the page over which goPage is laid
    E_PAGE eOverlayLook{};       // whose surroundings are shown meanwhile
    PageParams dicPageParam;
    bool bTutorialNavi = false;
    E_SUB_PHASE_DIALOG eSubPhaseDialog = E_SUB_PHASE_DIALOG::SETUP;
    bool isFirstOfDay = false;  // no sheet has been shown yet on the day of this entry

    Ref<Object> goHeader, goFooter, goAvatarUI;
    Ref<Footer> cFooter;
    Ref<ZT_HomeBg> cHomeBg;
    E_SUB_PHASE_AVATAR eSubPhaseAvatar = E_SUB_PHASE_AVATAR::SETUP;
    bool bUiEnable = true;
    std::optional<bool> shareResult_;
};
