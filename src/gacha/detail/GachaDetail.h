#pragma once
#include "core/Enumerations.h"
#include "data/Record.h"
#include "home/ListPage.h"

class RewardDialog;
struct L_GACHA_LIST;
struct L_REWARD;
struct L_SPECIAL_GACHA;
struct U_EVENT_POINT;
struct U_STATUS;

/// The page of one entry of the gacha menu: the banners of its draws with their buttons, the question before a draw, the draw itself,
/// and around it the stamp sheet, the gauge and the fever. It is built anew after every draw.
class GachaDetail : public ListPage {
    COMPONENT(GachaDetail)
public:
    enum class GachaType { Normal, Rare, Event, Step, Rank, Ticket, Voltage, StepUp };
    enum class GachaTimesType { None, Single, Multi, Both };
    using LimitType = GachaTimesType;  // of LIMIT_TYPE: the draws that are offered
    using GachaTicketType = GachaTimesType;
    using DialogType = ZT_Def::GachaDialogType;

    GachaTimesType gachaTimesType = GachaTimesType::None;  // of the latest draw

    /// Every button of the banners and of the question comes here, and is told by its name. Any other only closes the window.
    void _onClick(Object* go);
    OPERATION(_onClick);
    /// Opens the question, unless a window is there.
    void ShowGachaDetailWindow(DialogType type, const Ref<L_GACHA_LIST>& mGachaEvent, const Ref<U_STATUS>& userStatus,
                               const Ref<U_EVENT_POINT>& uEventPoint);
    void GachaDetailButtonClick(Object* obj);  // the rates of the latest draw that was pressed
    OPERATION(GachaDetailButtonClick);
    void GachaSheetDetailButtonClick(Object* obj);  // the window for the sheets of this banner, still empty
    void goToStoneShop();
    void OnBackButtonClick();
    OPERATION(OnBackButtonClick);
    void OnChangeValue();  // of the scroll bar
    OPERATION(OnChangeValue);

    Ref<RewardDialog> CreateRewardDialogLarge(const Ref<ListOf<L_REWARD>>& lRewardList);
    void RemoveUpdateFever();
    void VoltagePointScroll(const Ref<Object>& obj, vec2 from, vec2 to);
    // Place what is sliding in: the gauge, and a banner's sheet.
    void MoveVoltagePointElement(vec2 position);
    void MoveSheetElement(vec2 position);

    // From the stored tables.
    static ListOf<L_GACHA_LIST> getGachaList();
    static Ref<U_STATUS> getYourUserStatus();
    static Ref<U_EVENT_POINT> getYourEventPoint(int eventId);  // none if the player has no such row
    static Ref<L_GACHA_LIST> getGachaEvent(int gachaID);       // a blank one if there is none

    /// Until when a draw runs; empty for what is no date or 60 days away.
    static Text setGachaTime(std::string_view endDate);
    /// Minutes and seconds of a fever that began so many seconds ago; nothing if it is over or has not begun.
    static std::optional<Text> CalculateRecoveryTime(int64_t elapsed);

    void onPageStart() override { connect(GetAssetBundle()); }
    void update() override { ePhase == ACT_OUT ? hideNatural() : PageBase::update(); }  // it goes at once: a draw brings it back anew
    void onDestroy() override;

private:
    Routine GetAssetBundle();
    Routine GetGachaList();
    void _onGetGachaListAPI();
    void InitLoad();

    // --- banners ---
    void ShowGachaBannerAndButtons(const L_GACHA_LIST& gacha);
    void BannerSpriteLoad(const L_GACHA_LIST& gacha);
    void showGachaTypeButton();
    void setGachaBannerSlide(const std::vector<Text>& pictures);
    void showGauge();
    void showButtons(const L_GACHA_LIST& gacha);
    void showRareButtons(const L_GACHA_LIST& gacha);
    void showPaidButton(const L_GACHA_LIST& gacha, const Ref<Object>& paid);
    void showRarePrices(const L_GACHA_LIST& gacha);
    void ShowGachaButtonType(const L_GACHA_LIST& gacha);
    Ref<Object> drawButton(GachaTimesType side) const;  // of the banner's kind
    void dressButton(const L_GACHA_LIST& gacha, GachaTimesType side, bool isFever = false) const;
    void offer(const L_GACHA_LIST& gacha, GachaTimesType sides, bool hidesOther) const;
    void putOn(const Ref<Object>& button, const L_GACHA_LIST& gacha) const;
    bool usesTickets(const L_GACHA_LIST& gacha) const;
    bool showsTicketButton(const L_GACHA_LIST& gacha) const;

    // --- presses ---
    void onBannerButton(Object* go);
    void onRatesButton(const Object& button);
    void onDrawButton(const Object& button);
    DialogType dialogFor(const Text& button) const;
    void onAnswer(const Text& name);
    void showRates(const Text& id);
    void openCardList(const Text& purpose);

    // --- the draw ---
    void ExecGachaAPI(int gachaId, int gachaTimes);
    void _onExecGachaAPI(bool bConnect);
    Routine _loadCardImage();
    void Dialog(int apiErrCode);
    void _createErrorDialog(const Text& name, const Text& title, const Text& message, ZT_WindowMng::E_BTN_TYPE type, WinParams buttons);
    void onWindowClick(const Ref<Object>& go, ZT_WindowMng::E_BTN_TYPE eBtnType);

    // --- stamp sheets ---
    void showSpecialGachaSheet(const L_GACHA_LIST& gacha, GachaTimesType side);
    void _onGetSpecialGachaListAPI(bool bConnect);
    void GachaSheetScroll(const Ref<Object>& obj);
    void chooseSheet(const Object& button, GachaTimesType side);
    void openSheetWindow(const Object& button);
    void _onGetSpecialGachaListAPIAll(bool bConnect);
    void _onGetSpecialGachaListAPISheetCount(bool bConnect);
    void resetSpecialGachaSheet(const Object& button);
    void skipSheet();
    void _onResetSpecialGachaListAPI(bool bConnect);
    static GachaTimesType sideOfMenu();
    static int sheetIdOf(const L_GACHA_LIST& gacha);  // 0: it has none

    // --- gauge and fever ---
    Routine SetVoltagePoint(Ref<Object> gauge);
    Routine showIncrease(Ref<Object> gauge, bool withCounter);
    Routine showPresents();
    void showVoltageRewards();
    void setVeil(bool isShown);
    void SetFeverIni();
    void SetFeverUpdates();
    void StopFeverButton(GachaTimesType side);

    Dict<int, Ref<L_GACHA_LIST>> dicGachaList;  // all that are on the page
    Ref<L_GACHA_LIST> listGachaEvent;           // of the latest press
    Ref<Object> currentGachaEventObj;           // the banner that was built last
    GachaType nGachaType = GachaType::Normal;   // its kind
    int nGachaId = 0;                           // its draw, and later that of the latest press
    int nGachaGroupId = 0;                      // once a group has a banner, all further draws go onto that
    int nGachaStepId = 0;                       // the last of these
    int nGachaSpecial = 0;                      // the sheet of the last draw that has one
    bool isView = false;                        // the page has left its top once

    int nGachaTimes = 0;    // that the question offers
    int nPurchaseFlag = 0;  // 1 after the button for paid coins
    bool isExec = false;    // a draw is under way

    Dict<int, Ref<Object>> dicSpecialGachaList;  // the banners' sheets by their ids
    Ref<Object> objSheet, sheetWindow;
    int nSpecialGachaId = 0, nSpecialCount = 0;  // the sheet that is listed or skipped, and the number that the player is at
    GachaTimesType gachaSheetButtonType = GachaTimesType::None;
    int SpecialCount = 1;        // the sheet that the window waits for
    bool isButtonClick = false;  // the window waits for its first one

    Ref<Object> voltageShow;  // the bar or the presents, which lie outside of the page
    Ref<Object> objVoltageGuage;
    bool isVeiled = false;
    bool bSingleFeverUpdate = false, bNTimesFeverUpdate = false;
    Ref<Object> objFeverTimeSingle, objFeverTimeNTimes;
};
