#pragma once
#include "home/PageBase.h"
#include "ui/windows/ZT_WindowMng.h"

class InputField;

/// Shows the player's own number, and finds another player by his.
class FriendSearch : public PageBase {
    COMPONENT(FriendSearch)
public:
    void onPageStart() override;

    void OnSearch();
    OPERATION(OnSearch);
    void OnInputField();
    OPERATION(OnInputField);
    void OnBackButtonClick();
    OPERATION(OnBackButtonClick);
    void onWindowClick(const Ref<Object>&, ZT_WindowMng::E_BTN_TYPE) { ZT_WindowMng::closeWindow(0); }

    /// Brings the player's relations back into the friend table, which a search has filled with its result.
    void GetUserFriend();
    void _onGetUserFriendAPI(bool) {}
    void _onApplyUserFriendAPI(bool) {}
    Ref<InputField> getSearchTextUIInput() const;
    /// The id of the text that tells why this is no number to search for; none if it is one.
    static const char* faultOf(std::string_view typed, int ownId);

private:
    void _onSearchUserFriendAPI(bool success);
    void resultSearch();
    void tell(const char* textId);
};
