#pragma once
#include "data/records/Player.h"
#include "social/profile/ProfilePage.h"

class DropDown;

/// The player's own card, with his character on the stand and the ways to his comment, name and title. It also fills the title
/// window and keeps what is chosen there, so that this outlasts the window.
///
/// A title in use is three ids joined by "-" (first, middle and last word), the id of an event title, or "0" for none.
class ProfileSetting : public ProfilePage {
    COMPONENT(ProfileSetting)
public:
    static constexpr char LOCKED_NAME[] = "????";  // of a word that is not yet earned

    void onPageIn() override { GetClassList(); }
    void GetClassList();
    void InitializeScene();
    void SetClassText();

    void OnProfileEditButtonClick() { leaveBy(isProfileEdit); }
    OPERATION(OnProfileEditButtonClick);
    void OnUserNameEditButtonClick() { leaveBy(isUserNameChange); }
    OPERATION(OnUserNameEditButtonClick);
    void OnClassListButtonClick();
    OPERATION(OnClassListButtonClick);

    // --- the title window ---
    Routine SetClassList();
    void TabChange(int nTab);
    void OkButtonClick();
    void DropdownValueChanged(const DropDown& pullDown);
    void _onShortTapA(Object& row) { choose(subColumn, row); }
    void _onShortTapC(Object& row) { choose(mainColumn, row); }
    void _onShortTapD(Object& row) { choose(eventColumn, row); }
    void _onLongTap(const Text& nNote);
    void CloseNoteWindow();
    void _setLongAction(Object& row, const Text& note);
    void _setLongActionCon(Object& row, int nPointer);

private:
    enum Tab { normalTab, eventTab };
    /// The rows of any of the four tables; none if it was never stored.
    using Titles = Ref<ListOf<CLASS_SUB>>;
    /// One of the window's three lists.
    struct Column {
        const char *content, *header, *rowPrefix, *rowTemplate;
        int defaultId;  // outlined while no title is in use
        Titles ProfileSetting::*titles;
        int ProfileSetting::*chosenId;
        void (ProfileSetting::*onTap)(Object& row);
    };
    static const Column subColumn, mainColumn, eventColumn;

    Home::E_PAGE destination() const override;
    bool loadTitles();  // false if a table is missing
    static int indexOf(const Titles& titles, int classId);  // -1 if there is none
    static Text nameOf(const Titles& titles, int classId);
    Text eventName(const Text& setClassId);
    void _onGetUserClassListAPI2(bool bConnect);
    void showDeck(const U_STATUS& status);
    void placeAvatar();

    void _onGetUserClassListAPI(bool bConnect);
    void fillWords(const Column& column, std::optional<int> wornId);
    void fillRows(const Column& column, int outlined);
    void fillPullDown(std::optional<int> wornId);
    void fillEvents(const Text& setClassId);
    void choose(const Column& column, Object& row);
    int idToSend(const Column& column) const;
    int conIdToSend() const;
    Ref<DropDown> pullDown() const;
    void _onSetUserClassAPI(bool bConnect);

    bool isProfileEdit = false, isUserNameChange = false;
    Ref<Object> profileBox, gClassObj;
    Ref<Object> goWindow, gNormalObj, gEventObj, gClassNoteObj;
    Titles listClassSub, listClassCon, listClassMain, listClassEvent;
    int nSubId = 0, nConId = 0, nMainId = 0, nEventId = 0;  // chosen in the window
    int nTabId = normalTab;
    bool bisShow = false;  // a note is open
};
