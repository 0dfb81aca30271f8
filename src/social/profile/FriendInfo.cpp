/*
 * Shows one other player and carries out what can be done with him. Init looks up the target's row
 * and InitLoad fills the boxes from it, while the coroutine setCardDetail dresses the character
 * and opens the curtain. A tap on an action goes through confirm to a dialog, and onWindowClick
 * tells by the window's name whether to send a request or to leave the page. The requests run in
 * chains, the change first and then a fresh fetch of the relations; where a reply reports failure
 * the chain stops without a dialog from here. A null cFooter stands for the result screen.
 */
#include "social/profile/FriendInfo.h"

#include "avatar/model/AvatarModel.h"
#include "avatar/stage/Avatar.h"
#include "core/ZT_CommonText.h"
#include "core/ZT_Config.h"
#include "core/ZT_GameMaster.h"
#include "data/ZT_LocalData.h"
#include "home/HomePages.h"
#include "home/ZT_HomeBg.h"
#include "net/ZT_ApiMng.h"
#include "social/friends/FriendDialogs.h"
#include "social/friends/FriendList.h"
#include "social/friends/FriendRequests.h"
#include "social/friends/ZT_Friend.h"
#include "social/profile/PlayerCard.h"
#include "ui/footer/Footer.h"
#include "ui/widgets/UiParts.h"
#include "ui/windows/ZT_DrawStyle.h"

REGISTER(FriendInfo)

namespace {
FriendMode shownMode() { return ZT_GameMaster::getInstance().TargetMode; }

// Search is picked out first. The rest goes by the order of the enumeration, so the place of a new
// mode before or after QuestClear decides whether it leads back to the list or to the menu.
Home::E_PAGE pageBehind(FriendMode mode) {
    if (mode == FriendMode::Search) return Home::FRIEND_SEARCH;
    return mode <= FriendMode::QuestClear ? Home::FRIEND_LIST : Home::FRIEND_MENU;
}
}  // namespace

// --- showing ---

void FriendInfo::onPageStart() {
    mAvatar = object().get<Avatar>();
    // The id is copied once, while shownMode reads the mode afresh at each use. A change of
    // TargetMode while the page is open therefore changes where goBack leads.
    TargetFriendId = ZT_GameMaster::getInstance().TargetFriendId;
    if (ZT_Friend::isOnResultScreen()) {
        child("NavigationBar")->get<ZT_DrawStyle>()->setBasePos({0, -44, 0});  // there is no status header either
        drawParts();  // no home scene asks for them
    } else {
        cFooter = Object::findEvenHidden("Footer")->get<Footer>();
        cFooter->onEndTap = bind(this, &FriendInfo::OnEndTap);
    }
    PlayerCard::show(child("NavigationBar/OptionButton"), shownMode() == FriendMode::List);
    PlayerCard::show(PlayerCard::stand(), true);
    UiParts::dress(PlayerCard::stand(), "Costume_ChangeOfClothes_Stand");
    Init();
}

void FriendInfo::Init() {
    isBackButton = false;
    // Closes the curtain; within this class only the end of setCardDetail opens it again.
    mAvatar->NowChanging(true, {});
    lFriend = ZT_Friend::GetFriendData(TargetFriendId);
    // Of a passer-by there is only what the quest has told.
    if (!lFriend && shownMode() == FriendMode::QuestClear)
        lFriend = ZT_Friend::GetQuestClearFriend(INT32_MAX)->find(&L_FRIEND::USER_ID, TargetFriendId);
    // Without a row the page stays bare. lFriend is null then, which makes confirm and
    // OnFavoriteButtonClick ignore their taps.
    if (lFriend) return InitLoad();
    PlayerCard::show(child("NavigationBar/OptionButton"), false);
    if (cFooter) cFooter->setButtonEnable(true);  // the curtain, which locks it, will never open
}

void FriendInfo::InitLoad() {
    // The writes below look up their boxes from here, so it has to be set first.
    background = child("Background");
    SetButtonActive();
    UiParts::dress(favoriteButton, "Costume_Recycle_Icon_Lock");
    UiParts::dress(favoriteCancelButton, "Costume_Detail_Unlock");
    constexpr std::pair<const char*, const char*> captions[] = {
        {"RequestCancelButton/Text", "Refuse"}, {"RequestButton/Text", "Apply"},  {"RemoveButton/Text", "Revert"},
        {"CancelButton/Text", "Release"},       {"ApproveButton/Text", "Approve"}, {"AttBox/Text", "SongPower"},
        {"DefBox/Text", "Def"},                 {"HpBox/Text", "HP"},              {"LastLoginBox/Text", "LastLogin"},
    };
    for (auto [path, textId] : captions) PlayerCard::write(background, path, ZT_CommonText::Get(textId));
    PlayerCard::write(background, "FriendNameBox/Text", lFriend->FRIEND_NAME);
    PlayerCard::showTitle(child("Background/FriendNameBox/ClassText"), lFriend->USER_CLASS);
    PlayerCard::showLeader(child("Background/CardSprite"), lFriend->LEADER_CARD_ID, lFriend->CARD_ATTRIBUTE_TYPE);
    PlayerCard::write(background, "AttBox/Value", toText(lFriend->ATT));
    PlayerCard::write(background, "DefBox/Value", toText(lFriend->DEF));
    PlayerCard::write(background, "HpBox/Value", toText(lFriend->HP));
    PlayerCard::write(background, "LastLoginBox/Value", ZT_Friend::CalDate(lFriend->LAST_ACCESS_DATE));
    PlayerCard::show(background->child("LastLoginBox"), !lFriend->LAST_ACCESS_DATE.empty());  // a quest doesn't tell it
    PlayerCard::write(background, "CommentBox/Text", lFriend->COMMENT);
    setCardDetail();
}

// Shows the buttons of the current mode and hides the others. Reservation has two, to approve and
// to refuse, and a mode that isn't in the table has none. The favourite mark must come after the
// loop, which would otherwise show CancelButton again for a favourite.
void FriendInfo::SetButtonActive() {
    constexpr std::pair<const char*, FriendMode> buttons[] = {
        {"Background/CancelButton", FriendMode::List},         {"Background/RemoveButton", FriendMode::Apply},
        {"Background/ApproveButton", FriendMode::Reservation}, {"Background/RequestCancelButton", FriendMode::Reservation},
        {"Background/RequestButton", FriendMode::Search},
    };
    for (auto [path, mode] : buttons) PlayerCard::show(child(path), mode == shownMode());
    if (shownMode() == FriendMode::List) SetFavoriteTextText(lFriend->FAVORITE == 1);
}

// The caption names what a tap will do, not the present state: with FAVORITE at 1 it reads
// "FavoriteUnset". A favourite has no CancelButton, so the mark has to come off before that button
// can be used.
void FriendInfo::SetFavoriteTextText(bool isFavorite) {
    PlayerCard::write(&object(), "NavigationBar/OptionButton/Text", ZT_CommonText::Get(isFavorite ? "FavoriteUnset" : "FavoriteSet"));
    PlayerCard::show(child("Background/CancelButton"), !isFavorite);
}

/// She is dressed behind the curtain.
Routine FriendInfo::setCardDetail() {
    // Holds its own reference, because FinalizeScene may clear lFriend and resultFavoriteFriend
    // may replace it during the waits.
    const Ref<L_FRIEND> row = lFriend;
    co_await seconds(0.3f);
    // If the home scene is already on its way to another page, no model is built and the curtain
    // stays closed; onDestroy then frees the footer.
    if (cFooter && home().getNextPage() != Home::NONE) co_return;
    const ZT_Avatar::E_VERSION eVersion = AvatarModel::versionOf(row->HAIR_ID, row->CLOTHE_ID);
    // A model that can't be created only leaves the stand empty. The curtain still opens, about
    // 0.9 seconds after the start.
    if (const Ref<ZT_Avatar> model = PlayerCard::createModel(eVersion, row->TYPE)) {
        friendAvatar = &model->object();
        friendAvatar->setName(eVersion == ZT_Avatar::E_VERSION::FIRST ? Text("FriendAvatar") : row->AVATAR_ASSET_NAME);
        model->setPos({0, -0.2f, 0});
        model->setup(*row);
    }
    co_await seconds(0.6f);
    mAvatar->NowChanging(false, {});
}

// --- leaving ---

void FriendInfo::removeAvatar() {
    // hideParts, onDestroy and forgetTarget may all come here for the same model. Clearing the
    // reference leaves the later calls nothing to do.
    if (friendAvatar) friendAvatar->destroy();
    friendAvatar.clear();
}

void FriendInfo::hideParts() {
    removeAvatar();
    PageBase::hideParts();
}

void FriendInfo::onDestroy() {
    isDestroy = true;
    removeAvatar();
    if (!cFooter) return;
    cFooter->setButtonEnable(true);  // the page may go before its curtain has opened
    PlayerCard::show(PlayerCard::stand(), false);
}

// Needs the home scene for its background: goBack returns before this on the result screen, and
// OnEndTap is bound only where there is a footer. TargetMode is left as it is.
void FriendInfo::forgetTarget() {
    ZT_GameMaster::getInstance().TargetFriendId = TargetFriendId = 0;
    removeAvatar();
    home().background().drawStand(false);
}

// Once the page is destroyed, a late call must not wipe a target that has been set since.
void FriendInfo::OnEndTap(const Text&) {
    if (!isDestroy) forgetTarget();
}

void FriendInfo::FinalizeScene() {
    mAvatar->StandView(false);
    lFriend.clear();
}

// The flag locks the actions and the favourite button as well as the way back. On the result
// screen it decides alone, since canTap is asked only where there is a footer.
bool FriendInfo::takesTaps() const { return !isBackButton && (!cFooter || canTap()); }

void FriendInfo::OnBackButtonClick() {
    if (takesTaps()) goBack();
}

// Doesn't ask takesTaps itself, because onWindowClick comes here too when a result is closed. On
// the result screen the host on "QuestResult" does the leaving, and without it nothing happens.
void FriendInfo::goBack() {
    if (ZT_Friend::isOnResultScreen()) {
        const Ref<Object> result = Object::find("QuestResult");
        if (FriendListHost* host = result ? result->peek<FriendListHost>() : nullptr) host->OnBackButtonClick();
        return;
    }
    isBackButton = true;
    home().playSe_Button(true);
    home().changePage(pageBehind(shownMode()));
    forgetTarget();
}

// --- dialogs ---

void FriendInfo::_createErrorDialog(const Text& sName, const Text& sTitle, const Text& sMessage, ZT_WindowMng::E_BTN_TYPE eType) {
    // Questions and results share this handler, which knows them apart by sName alone. A new
    // question needs an entry in the table of onWindowClick, or its answer is taken for a closed
    // result and changes the page.
    const ZT_WindowMng::OnButtonClick onClick = bind(this, &FriendInfo::onWindowClick);
    if (eType == ZT_WindowMng::TWO) return FriendDialogs::confirm(sName, sTitle, sMessage, onClick);
    ZT_WindowMng::tell(sName, sTitle, sMessage, onClick, "Close", false);
}

// sName serves twice, as the name of the window and as the text id of the question.
void FriendInfo::confirm(const char* sName, const char* titleId) {
    if (takesTaps() && lFriend) _createErrorDialog(sName, ZT_CommonText::Get(titleId), ZT_CommonText::Get(sName), ZT_WindowMng::TWO);
}

void FriendInfo::tell(const char* sName, const char* titleId, const char* messageId) {
    _createErrorDialog(sName, ZT_CommonText::Get(titleId), ZT_CommonText::Get(messageId), ZT_WindowMng::ONE);
}

// A question runs its action on button ONE and merely closes on another. A result leads to the
// friend search, or back after a parting and on the result screen. For example,
// "Message_ConfirmRemove" answered with ONE runs DoRemoveFriend, whose chain ends in a window
// named "Message_DoneRemove", and closing that one calls goBack.
void FriendInfo::onWindowClick(const Ref<Object>& goWindow, ZT_WindowMng::E_BTN_TYPE eButton) {
    constexpr std::pair<std::string_view, void (FriendInfo::*)()> questions[] = {
        {"Message_ConfirmFriendApply", &FriendInfo::doRequestFriend},
        {"Message_ConfirmFriendCancel", &FriendInfo::doApplyCancelUserFriend},
        {"Message_ConfirmFriendApproval", &FriendInfo::doPermitUserFriend},
        {"Message_ConfirmFriendRemove", &FriendInfo::doNGUserFriend},
        {"Message_ConfirmRemove", &FriendInfo::DoRemoveFriend},
    };
    // The name is taken before closing, as the window may not outlast that call.
    const Text sName = goWindow->name();
    ZT_WindowMng::closeWindow(0);
    for (auto [question, action] : questions)
        if (sName == question) return eButton == ZT_WindowMng::ONE ? (this->*action)() : void();
    if (sName == "Message_DoneRemove" || !cFooter) return goBack();
    home().changePage(Home::FRIEND_SEARCH);
    if (sName != "Message_ApplyFriend") mAvatar->StandView(false);
}

// --- asking, accepting, refusing: each fetches the relations anew before it tells its result ---

void FriendInfo::doRequestFriend() { sendRelation(FriendState::Apply); }
void FriendInfo::doApplyCancelUserFriend() { sendRelation(FriendState::Cancel); }
void FriendInfo::doNGUserFriend() { sendRelation(FriendState::NG); }

// Apply, Cancel and NG differ only in the state that is sent. All three pass through
// _onApplyUserFriendAPI and _onGetUserFriendAPI to resultPermitUserFriend, which tells the
// outcome.
void FriendInfo::sendRelation(int nStateId) {
    ZT_ApiMng::send(make<ApplyUserFriendAPI>(TargetFriendId, nStateId, bind(this, &FriendInfo::_onApplyUserFriendAPI)));
}

void FriendInfo::_onApplyUserFriendAPI(bool bConnect) {
    if (bConnect) ZT_ApiMng::send(make<GetUserFriendAPI>(bind(this, &FriendInfo::_onGetUserFriendAPI)));
}

void FriendInfo::doPermitUserFriend() {
    ZT_ApiMng::send(make<PermitUserFriendAPI>(std::vector{TargetFriendId}, bind(this, &FriendInfo::_onPermitUserFriendAPI)));
}

// An approval joins the common chain here, after the home scene has been told to update the
// player's status.
void FriendInfo::_onPermitUserFriendAPI(bool bConnect) {
    if (bConnect) home().UpdateUserStatus();
    _onApplyUserFriendAPI(bConnect);
}

void FriendInfo::_onGetUserFriendAPI(bool bConnect) {
    if (bConnect) resultPermitUserFriend();
}

void FriendInfo::resultPermitUserFriend() {
    constexpr char title[] = "Message_CommonConfirm";
    if (!ZT_LocalData::loadData<L_FRIEND>()) return tell("Message_Miss", title, "Message_Miss");
    // STATUS is read at the end of the chain, not when the first reply arrives. It chooses the
    // window's name and the message separately; in the home scene each of these names leads
    // onWindowClick to the friend search.
    const int status = ZT_Config::getInstance().STATUS;
    const char* sName = status == FriendStatus::Withdrawn      ? "Message_DoneFriendCancel"
                        : status == FriendStatus::OtherLimited ? "Message_FriendLimited"
                        : status == FriendStatus::Limited      ? "Message_FriendCancel"
                                                               : "Message_FriendDone";
    tell(sName, title, FriendStatus::messageOf(status));
}

// OtherLimited gets no dialog. The window is named after its message, except that Limited is named
// "Message_Applied". The name matters on closing: among the windows that lead to the search, only
// "Message_ApplyFriend" keeps onWindowClick from turning the stand view off.
void FriendInfo::resultRequestFriend() {
    const int status = ZT_Config::getInstance().STATUS;
    if (status == FriendStatus::OtherLimited) return;
    const char* message = FriendStatus::messageOf(status, "Message_ApplyFriend");
    tell(status == FriendStatus::Limited ? "Message_Applied" : message, "Message_FriendApply", message);
}

void FriendInfo::resultApplyCancelUserFriend() {
    if (ZT_Config::getInstance().STATUS == FriendStatus::FriendAlready) tell("Message_FriendAlready", "Message_CommonConfirm", "Message_FriendAlready");
}

// --- parting ---

void FriendInfo::DoRemoveFriend() {
    // Parting has a chain of its own because it must end in "Message_DoneRemove", the one result
    // that leads back instead of to the search.
    ZT_ApiMng::send(make<RefuseUserFriendAPI>(std::vector{TargetFriendId}, bind(this, &FriendInfo::resultRemoveFriend)));
}

void FriendInfo::resultRemoveFriend(bool bConnect) {
    if (bConnect) ZT_ApiMng::send("GetUserFriendRemoveAPI", make<GetUserFriendAPI>(bind(this, &FriendInfo::_onGetUserFriendRemoveAPI)));
}

void FriendInfo::_onGetUserFriendRemoveAPI(bool bConnect) {
    if (bConnect) tell("Message_DoneRemove", "Message_FriendReject", "Message_DoneRemove");
}

// --- the favourite mark ---

void FriendInfo::OnFavoriteButtonClick() {
    if (!takesTaps() || !lFriend) return;
    // Any value but 1 counts as unmarked: a 0 sends 1, and a 1 sends 0.
    const bool isSetting = lFriend->FAVORITE != 1;
    const char* refreshKey = isSetting ? "GetUserFriendFavoriteAPI" : "_onGetUserFriendFavoriteCancelAPI";
    // The lock takes the result of send, so the page stays free to tap if that is false.
    isBackButton = ZT_ApiMng::send(make<SetUserFriendFavoriteAPI>(
        TargetFriendId, int(isSetting), bind(this, [this, refreshKey](bool bConnect) { resultFavoriteFriend(bConnect, refreshKey); })));
}

/// The back button is free again however this ends.
void FriendInfo::resultFavoriteFriend(bool bConnect, const char* refreshKey) {
    isBackButton = false;
    if (!bConnect) return;
    // If the registry has no changed row, the old one stays, and the caption with it.
    if (const auto& changed = ZT_GameMaster::getInstance().lFriend; changed && !changed->empty()) {
        lFriend = make<L_FRIEND>();  // the list is the registry's, and the next reply fills it anew
        lFriend->copy(*changed->front());
    }
    SetFavoriteTextText(lFriend && lFriend->FAVORITE == 1);
    // Locks the page again for the second fetch. The callback ignores its success flag, so a
    // failed fetch unlocks it too.
    isBackButton = ZT_ApiMng::send(refreshKey, make<GetUserFriendAPI>(bind(this, [this](bool) { isBackButton = false; })));
}
