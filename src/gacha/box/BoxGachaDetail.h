#pragma once
#include "data/Record.h"
#include "home/PageBase.h"

struct L_BOX_GACHA;
struct L_BOX_GACHA_LIST;

/// The page of a box gacha: what is left in the player's present box, and the buttons that draw from it or leave it behind. The server
/// decides all of that; the page is built anew after every draw and reset.
class BoxGachaDetail : public PageBase {
    COMPONENT(BoxGachaDetail)
public:
    static constexpr int eventGachaLimitTime = 100;  // the most draws of one run

    enum class DialogType { None, BoxGachaEnough, BoxGachaPointShort, TenTimeBoxGachaEnough, TenTimeBoxGachaPointShort };

    struct Buttons {
        bool single, run;  // can be pressed
        int count;         // that the second one shows
        bool operator==(const Buttons&) const = default;
    };
    static int runLength(int tickets, int price, int prizesLeft);
    static Buttons buttonsFor(int tickets, int price, int prizesLeft, bool hasNextBox);

    void OnBackButtonClick();
    OPERATION(OnBackButtonClick);
    void GachaLineUpButtonClick();
    OPERATION(GachaLineUpButtonClick);
    void resetBoxGacha();
    OPERATION(resetBoxGacha);
    /// Either draw button.
    void _onClick(Object* go);
    OPERATION(_onClick);
    /// The question before a draw, or the notice that the tickets fall short.
    void ShowGachaDetailWindow(DialogType type, const Ref<L_BOX_GACHA_LIST>& row);

    // From the stored table.
    static ListOf<L_BOX_GACHA_LIST> getBoxGachaList();
    static ListOf<L_BOX_GACHA_LIST> getAvailableBoxGachaEvents();
    static Ref<L_BOX_GACHA_LIST> getBoxGachaEvent(int gachaID);  // a blank one if there is none

    void onPageStart() override { connect(GetAssetBundle()); }
    void update() override { ePhase == ACT_OUT ? hideNatural() : PageBase::update(); }  // it goes at once: a draw brings it back anew

private:
    Routine GetAssetBundle();
    Routine GetBoxGachaList();
    void _onGetBoxGachaList();
    void InitLoad();
    void GachaItemLoad();
    static void showPrize(Object& node, const L_BOX_GACHA& prize);
    void BannerSpriteLoad();
    void showDrawButtons();
    void setText(std::string_view path, const Text& text) const;

    // --- the draw ---
    bool isItEnoughForGacha(bool isRun) const;
    void askToDraw(int nGachaTimes, bool isRun);
    void tellShortage(bool isRun);
    void onCancel();
    void ExecBoxGachaAPI(int gachaTimes);
    void _onExecGachaAPI(bool bConnect);
    Routine askToReset();
    void _onResetBoxGachaAPI(bool bConnect);
    void Dialog(int apiErrCode);

    Ref<L_BOX_GACHA_LIST> listBoxGachaEvent;  // none while no offer is running
    int nBoxMin = 0, nBoxMax = 0;             // prizes drawn, and put into the box
    int nBoxCount = 0;                        // its number
};
