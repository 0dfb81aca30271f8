#pragma once
#include <array>

#include "avatar/characters/CharacterPage.h"
#include "avatar/costumes/ChangeItem.h"
#include "avatar/list/CostumeListPage.h"
#include "engine/draw/Texture.h"

class ZT_AvatarList;

/// The fitting room. A tap on a cell of its list puts that item on the character in view; nothing is sent before the player
/// commits, and whoever leaves with a change pending is asked first. See docs/costumes.md.
class AvatarChange : public CharacterRowPage, public CostumeChanger, public CostumeListPage {
    COMPONENT(AvatarChange)
public:
    using Items = ListOf<L_USER_AVATAR_ITEM>;
    /// What the page knows of head, clothes or a hand. Ids are those of the player's items, 0 for none.
    struct Part {
        int type;         // as the tables have it
        const char* tab;  // in the names of sprites
        Items costumes = {};
        int selector = 0;
        int wearOn = 0;    // as stored
        int addCost = -1;  // of the last try; -1 before the first
    };

    // Who has asked the question about a pending change, and is served after the commit.
    bool isBack = false, isHome = false, isCharachange = false;

    void onPageStart() override;
    void onPageIn() override;
    void hideParts() override;
    void Init();
    void InitLoad(bool isReload);
    bool checkStatus() const { return OnTapping; }
    void OnBackButtonClick();
    OPERATION(OnBackButtonClick);
    static bool SetEndDetails(bool /*isFinalize*/) { return bool(Object::find("AvatarDetail")); }

    // --- the character in view ---
    int characterInView() const override { return nCharacterId; }
    void OnEndSnap(int screen) override;
    void OnButtonCharacterIconClick(int characterId);
    OPERATION(OnButtonCharacterIconClick);
    void OnRightButtonCharacterIconClick() { step(1); }
    OPERATION(OnRightButtonCharacterIconClick);
    void OnLeftButtonCharacterIconClick() { step(-1); }
    OPERATION(OnLeftButtonCharacterIconClick);
    void OnCommitAvatarButtonClick();
    OPERATION(OnCommitAvatarButtonClick);
    void SetCharacterExecButton(bool isView) { setPressable("CommitAvatarButton", isView); }
    OPERATION(SetCharacterExecButton);

    // --- tabs and lists ---
    void TabChange(Object* tab);
    OPERATION(TabChange);
    void SetTabPageView(int tabPage);
    void SetItemLabel(int itemId);
    void SetCostumeItems();
    Items SetSort();
    void SetCostumeBoxSort() override;
    static void CopyCostumeBoxSort(AvatarBoxSort& newData, const AvatarBoxSort& oldData);
    void SetLavelOnSort(const Text& label) { write("ListBox/Text", label); }
    void ViewOptionButton();
    const Text& getOptionButtomLabel() const { return OptionButtomLabel; }
    void OnOptionButtonClick();
    OPERATION(OnOptionButtonClick);
    void SetSortMenuClose(bool isSort) override;
    void SetLockData(int itemId, bool isLock) override;
    void SetLockView(int itemId, bool isView);
    void SetOffNew(int itemId);  // in memory only
    void turnItemDisplay(const Ref<Object>& target, bool enableFlag) override { turnDisplay(*target, enableFlag); }

    // --- trying on ---
    void ChangeCostume(int tabPage, int cnt, bool isList) override;
    /// Takes the part's last try, or else what she wears there, out of the cost and puts its selection in. Gives what that adds.
    int CalcCost(const Part& part);
    void SetCoitWindowText(int min, int max);
    void SetTabPageSelector(int cnt, int SelectId, bool isOff);
    void IsSetExecButton();
    /// Whether another character wears one of these: head, clothes, left hand, right hand.
    bool checkItemWearOn(const std::array<int, 4>& setOnIds) const;

    // --- the two looks of an item of the highest rank ---
    void SetChange();
    void SetChangeExec();
    OPERATION(SetChangeExec);
    void SetChangeExecButton(bool isView);
    void SetImageChangeExecButton(bool isView);

    // --- committing ---
    void SetExecButton(bool isView);
    bool checkSetExecButton() const;  // a change is pending
    void SetExec();
    OPERATION(SetExec);
    void Reload();  // the server has answered
    void createDialog() { askToCommit(windowButtons(), false); }
    /// The question about a pending change, for the footer too. Yes is the right button.
    static void askToCommit(const ZT_WindowMng::Buttons& buttons, bool mayEscape);
    void onWindowClick(const Ref<Object>& go, ZT_WindowMng::E_BTN_TYPE eType) override;

private:
    static constexpr int tabs = 4, bodyTab = 2;

    void placeStage();
    void loadSortRecord();
    Routine waitForGuidance();
    Routine doGoToScreen();
    void leave();

    void step(int by);
    bool askBeforeSwitch(int characterId);
    void switchCharacter(int characterId);
    void refreshCharacter();
    void showLeader();

    static bool isTab(int tabPage) { return tabPage >= 1 && tabPage <= tabs; }
    Part& chosenPart() { return parts_[TabPage - 1]; }
    static Ref<L_USER_AVATAR_ITEM> ownedItem(int itemId);
    void showTab();
    void frameSelected(const Part& part);
    void sortList();

    Ref<Object> cellOf(int cnt) const;
    void recordTry(const Part& part);
    void dressModel(int type, const Ref<L_USER_AVATAR_ITEM>& item);
    void refuseOverCost();
    void onPendingAnswer(bool isYes);
    void onCommitted();
    void goOnToCharacter();

    std::array<Part, tabs> parts_{{{1, "head"}, {2, "body"}, {4, "ItemR"}, {3, "ItemL"}}};  // by tab
    int TabPage = bodyTab;
    int itemId = 0;  // selected in that tab
    int userId = 0, avatarId = 0;
    int SetOncharacterId = 0;   // who leads
    int ChangeCharacterId = 0;  // who is to be shown once the question is answered
    int isSelect = 0;           // tries since the last commit
    int nowCost = 0, maxCost = 0;
    bool isInitEnd = false;
    bool isChange = false;     // there is something to commit
    bool isTapStatus = false;  // a commit is under way, or the sort window is open
    bool isBackButton = false;
    Text OptionButtomLabel;
    Ref<ListOf<L_USER_AVATAR>> allAvatarList;
    Ref<AvatarBoxSort> costumeBoxSortSaveData;
    Ref<ZT_AvatarItem> AvatarItemModel;
    Ref<ZT_AvatarList> list_;
    Ref<Object> worldObj, CostumeBoxSortMenu;
    std::vector<Ref<Texture>> plainSheets_;  // any try may need a model of the other rig
};
