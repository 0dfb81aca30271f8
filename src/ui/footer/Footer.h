#pragma once
#include "home/Home.h"

class ZT_WinBgMenu;
class ZT_WinCharaMenu;

/// The row of buttons below the pages of the home scene, with the menus that open from it. Pages find it by its name, lock its
/// buttons, and may listen to what is pressed.
class Footer : public Component {
    COMPONENT(Footer)
public:
    using OnEndTapCallback = Callback<void(const Text&)>;
    OnEndTapCallback onEndTap;  // a press has changed the page; gets the button's name
    bool bMenuButton = true;               // takes presses of the menu button
    bool bFooterButton = true;             // takes presses at all
    Text bFooterButtonName;                // pressed last while costumes were tried on

    void start() override;

    void SetFocus(Home::E_PAGE page);  // lights up the icon that a page belongs to
    void setButtonFocus(std::string_view buttonName);
    void setButtonEnable(bool isEnable);
    void pressAgain();  // the button of `bFooterButtonName`
    void onBgChange();  // the chosen background is there

    void cbFooterButton(Object* obj);
    OPERATION(cbFooterButton);
    void onEquipmentMenuClose();
    OPERATION(onEquipmentMenuClose);

    // --- the testers' menu, in debug/ingame; the handlers of its lists get the tapped row ---
    void onLongTap(const Ref<Object>& go);
    void onDebugWindowClick(const Ref<Object>& go, ZT_WindowMng::E_BTN_TYPE eBtnType);
    void onDebugRenewalQuestWindowClick(const Ref<Object>& go, ZT_WindowMng::E_BTN_TYPE eBtnType);
    void onDebugNaviWindowClick(const Ref<Object>& go, ZT_WindowMng::E_BTN_TYPE eBtnType);
    void onDebugItemReleaseWindowClick(const Ref<Object>& go, ZT_WindowMng::E_BTN_TYPE eBtnType);
    void onDebugDrawTalvekWindowClick(const Ref<Object>& go, ZT_WindowMng::E_BTN_TYPE eBtnType);
    void onDebugCharacterWindowClick(const Ref<Object>& go, ZT_WindowMng::E_BTN_TYPE eBtnType);
    void onDebugMinigameWindowClick(const Ref<Object>& go, ZT_WindowMng::E_BTN_TYPE eBtnType);
    void _onDebugUserRenewalQuestAPI(bool bConnect);
    void _onItemReleaseAPI(bool bConnect);
    void _onCharaReleaseAPI(bool bConnect);
    void _onReleaseQuestAPI(bool bConnect);

private:
    void press(const Text& name);
    void openEquipmentMenu();
    bool closeEquipmentMenu();
    bool guardCostume(const Text& name);
    void openOptionMenu();
    void changePage(Home::E_PAGE page, const Text& name);
    void onWinMenuClick(const Ref<Object>& go, ZT_WindowMng::E_BTN_TYPE eBtnType);
    void onCostumeAnswer(const Ref<Object>& go, ZT_WindowMng::E_BTN_TYPE eBtnType);
    void tellTester(const Text& sName, const Text& sMessage, bool bBackToList);

    // --- the player's room ---
    void openAvatarMenu();
    void setHomeIcon(const char* sSprite);  // while it is lit
    void onAvatarMenuCkick(const Ref<Object>& go, ZT_WindowMng::E_BTN_TYPE eBtnType);
    void onBgMenuCkick(const Ref<Object>& go, ZT_WindowMng::E_BTN_TYPE eBtnType);
    void onChangeError(const Ref<Object>& go, ZT_WindowMng::E_BTN_TYPE eBtnType);
    void requestBackground(int nBgId);
    void onSetUserBackgroundAPI(bool bConnect);
    void onBgEnd(const Ref<Object>& go, ZT_WindowMng::E_BTN_TYPE eBtnType);

    Ref<Home> cHome;
    Ref<Object> goEquipment;
    Ref<ZT_WinCharaMenu> cWinCharaMenu;
    Ref<ZT_WinBgMenu> cWinBgMenu;
};
