#pragma once
#include "data/records/Gains.h"
#include "home/ListPage.h"

struct U_STATUS;

/// The page where an exploration begins: the places that are open, each with three lengths of time.
class ExploreMenu : public ListPage {
    COMPONENT(ExploreMenu)
public:
    /// The choice, plus 3 if the stamina is short now, plus 6 if it can never be enough.
    enum class DialogType {
        None, LeftExploreEnough, CenterExploreEnough, RightExploreEnough, LeftExplorePointShort, CenterExplorePointShort,
        RightExplorePointShort, LeftExploreStaminaShort, CenterExploreStaminaShort, RightExploreStaminaShort,
    };
    static constexpr char BannerPath[] = "Graphics/Explore/Prefab/ExploreBanner";

    void onPageStart() override;
    void onPageIn() override { GetExploreBannerList(); }

    void OnBackButtonClick();
    OPERATION(OnBackButtonClick);
    void OnEndTap(const Text&) { ePhase = ACT_OUT; }  // of the footer
    /// A place's choice, or a button of the window that follows it.
    void onClick(Object* go);
    void onWindowClick(const Ref<Object>& go, ZT_WindowMng::E_BTN_TYPE eBtnType);
    void _createErrorDialog(const Text& name, const Text& title, const Text& message, ZT_WindowMng::E_BTN_TYPE type, const WinParams& buttons);

    /// A coin for stamina; the latest choice then sets out, if it is enough.
    Routine RecoveryUserStaminaAPI();

    static Ref<U_STATUS> getYourUserStatus();
    static Ref<ListOf<L_EXPLORE_LIST>> getAvailableExploreEvents();  // in the order of the page
    /// Both ends included; what is no date sets no bound.
    static bool judgeGachaAvailable(const Text& startDate, const Text& endDate);
    static Ref<L_EXPLORE_LIST> getExploreMenu(int exploreID);  // none if it is no longer stored
    /// Has the device tell when the running exploration ends.
    static void planReminder();

private:
    Routine GetAssetBundle();
    void GetExploreBannerList();
    void _onGetExploreMenuAPI(bool bConnect);
    void InitLoad();
    void ShowExploreBannerAndButtons(Object& banner, const L_EXPLORE_LIST& place);
    void listenTo(const Ref<Object>& button);
    void onChoice(Object& button);
    void ShowExploreDetailWindow(DialogType type, const L_EXPLORE_LIST& place);
    void setTextToLabelAndEventToButtons(const L_EXPLORE_LIST& place, Object& parentObj, DialogType type);
    Routine OpenStaminaLackWindow();
    void ExecExploreAPI();
    void _onExecExploreAPI(bool bConnect);

    int useStamina = 1;  // of the latest choice
};
