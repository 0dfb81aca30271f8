#pragma once
#include "core/Enumerations.h"
#include "home/PageBase.h"
#include "ui/windows/ZT_WindowMng.h"

class Avatar;
class Footer;
struct L_FRIEND;

/// Another player's card and character, with the one action that fits how the player has come to him. The blackboard's
/// `TargetFriendId` and `TargetMode` tell whom and how. It is a page of the home scene, and is shown on a quest's result screen too.
class FriendInfo : public PageBase {
    COMPONENT(FriendInfo)
public:
    Ref<Object> favoriteButton, favoriteCancelButton;  // if the template has them
    FIELD(favoriteButton);
    FIELD(favoriteCancelButton);

    void onPageStart() override;
    void hideParts() override;
    void onDestroy() override;
    void OnEndTap(const Text& menuname);
    void onCardDetailBackButtonClick() { object().setActive(true); }
    OPERATION(onCardDetailBackButtonClick);
    /// A question with two buttons, or a result with one.
    void _createErrorDialog(const Text& sName, const Text& sTitle, const Text& sMessage, ZT_WindowMng::E_BTN_TYPE eType);
    void FinalizeScene();
    OPERATION(FinalizeScene);

    void OnBackButtonClick();
    OPERATION(OnBackButtonClick);
    void OnFavoriteButtonClick();
    OPERATION(OnFavoriteButtonClick);

    // Each asks first.
    void RequestFriend() { confirm("Message_ConfirmFriendApply", "Message_FriendApply"); }
    OPERATION(RequestFriend);
    void ApplyCancelUserFriend() { confirm("Message_ConfirmFriendCancel", "Message_CommonConfirm"); }
    OPERATION(ApplyCancelUserFriend);
    void PermitUserFriend() { confirm("Message_ConfirmFriendApproval", "Message_CommonConfirm"); }
    OPERATION(PermitUserFriend);
    void NGUserFriend() { confirm("Message_ConfirmFriendRemove", "Message_CommonConfirm"); }
    OPERATION(NGUserFriend);
    void RemoveFriend() { confirm("Message_ConfirmRemove", "Message_FriendReject"); }
    OPERATION(RemoveFriend);

    // Results of single actions, for templates; the page itself tells all of them by one dialog.
    void resultRequestFriend();
    OPERATION(resultRequestFriend);
    void resultApplyCancelUserFriend();
    OPERATION(resultApplyCancelUserFriend);
    void resuleNGUserFriend() { tell("Message_Done", "Message_CommonConfirm", "Message_Done"); }
    OPERATION(resuleNGUserFriend);

    // The leader's card has no detail here.
    void onShortTap(Object*) {}
    OPERATION(onShortTap);
    void onLongTap(Object*) {}
    OPERATION(onLongTap);
    void SetCardDetailCollider(bool) {}
    OPERATION(SetCardDetailCollider);

private:
    void Init();
    void InitLoad();
    void SetButtonActive();
    void SetFavoriteTextText(bool isFavorite);
    Routine setCardDetail();
    void removeAvatar();
    void forgetTarget();
    bool takesTaps() const;
    void goBack();

    void confirm(const char* sName, const char* titleId);
    void tell(const char* sName, const char* titleId, const char* messageId);
    void onWindowClick(const Ref<Object>& goWindow, ZT_WindowMng::E_BTN_TYPE eButton);

    void doRequestFriend();
    void doApplyCancelUserFriend();
    void doNGUserFriend();
    void doPermitUserFriend();
    void DoRemoveFriend();
    void sendRelation(int nStateId);
    void _onApplyUserFriendAPI(bool bConnect);
    void _onPermitUserFriendAPI(bool bConnect);
    void _onGetUserFriendAPI(bool bConnect);
    void resultPermitUserFriend();
    void resultRemoveFriend(bool bConnect);
    void _onGetUserFriendRemoveAPI(bool bConnect);
    void resultFavoriteFriend(bool bConnect, const char* refreshKey);

    Ref<Footer> cFooter;  // none on the result screen
    Ref<Avatar> mAvatar;
    Ref<Object> background, friendAvatar;
    Ref<L_FRIEND> lFriend;
    int TargetFriendId = 0;
    bool isBackButton = false;  // it is leaving, or the favourite mark is being changed
    bool isDestroy = false;
};
