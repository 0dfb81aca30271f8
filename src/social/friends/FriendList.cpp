/*
 * Fetches a list of players and builds their rows, with buttons that depend on the mode. As a page
 * it runs through phases: onPageIn() sets CONNECTING, update() repeats requestList() until the
 * queue takes it, WAIT lasts until the reply, and DRAW hands over to PageBase while Init() fills
 * the rows. On the result screen start() goes straight to Init() without a request. Init() loads
 * the list for the mode, drops relations that are over and creates the rows. What the buttons do
 * is in FriendList_actions.cpp.
 */
#include "social/friends/FriendList.h"

#include "cards/CardScreens.h"
#include "core/UserSelectQuestInfo.h"
#include "core/ZT_Clock.h"
#include "core/ZT_CommonText.h"
#include "core/ZT_GameMaster.h"
#include "core/ZT_Sound.h"
#include "data/ZT_Guild.h"
#include "data/ZT_User.h"
#include "engine/ui/controls/Button.h"
#include "home/Home.h"
#include "net/ZT_ApiMng.h"
#include "social/friends/FriendRequests.h"
#include "social/friends/FriendRow.h"
#include "social/friends/ZT_Friend.h"

REGISTER(FriendList)

namespace {
constexpr char friendRowPath[] = "Graphics/Friend/Prefab/FriendListObj_L";
constexpr float valuesHeight = 38;  // a supporter's row has them below the comment

// The member record may be missing, so it is checked before its position is read.
bool mayScout(const L_FRIEND& other) {
    const auto& member = ZT_Guild::getInstance().User();
    return member && member->POSITION == int(ZT_GuildDef::E_POSITION::LERDER) && other.GUILD_NAME.empty();
}

void swapPlaces(Object& one, Object& other) {
    const vec2 place = one.anchoredPosition();
    one.setAnchoredPosition(other.anchoredPosition());
    other.setAnchoredPosition(place);
}
}  // namespace

bool FriendList::isOnResultScreen() const {
    // Players met in a quest are listed there alone; supporters can be listed both there and on a
    // page.
    return TargetMode == FriendMode::QuestClear || (TargetMode == FriendMode::StageSelect && ZT_Friend::isOnResultScreen());
}

void FriendList::start() {
    TargetMode = ZT_GameMaster::getInstance().TargetMode;
    showTitle();
    // Here neither the footer nor PageBase is started; the rows are made at once.
    if (isOnResultScreen()) return Init();
    CardScreens::takeFooter(bind(this, &FriendList::OnEndTap));
    PageBase::start();
}

void FriendList::update() {
    if (ePhase == CONNECTING) requestList();
    else PageBase::update();
}

/// A page that waits for its list may leave all the same.
void FriendList::hideParts() {
    isLeaving_ = true;
    // While CONNECTING, update() does not reach PageBase and would go on sending, so the phase has
    // to move on. isLeaving_ keeps a later reply from building rows.
    if (ePhase == CONNECTING || ePhase == WAIT) ePhase = DRAW;
    PageBase::hideParts();
}

// Resets the blackboard, not this page's own TargetMode, so that leaving by the footer does not
// carry a special mode into the next list.
void FriendList::OnEndTap(const Text&) { ZT_GameMaster::getInstance().TargetMode = FriendMode::List; }

/// The queue takes no request while the page before still waits for its like: then it is sent in a later frame.
void FriendList::requestList() {
    using namespace UserSelectQuestInfo;
    // Supporters depend on the chosen quest, so its area, stage, quest and type go along; the
    // other modes share one request.
    const bool isSent = TargetMode == FriendMode::StageSelect
                            ? ZT_ApiMng::send(make<GetUserFriendQuestAPI>(SelectAreaId, SelectStageId, SelectQuestId, int(QuestType),
                                                                          bind(this, &FriendList::_onGetUserFriendQuestAPI)))
                            : ZT_ApiMng::send(make<GetUserFriendAPI>(bind(this, &FriendList::_onGetUserFriendAPI)));
    if (isSent) ePhase = WAIT;
}

void FriendList::_onGetUserFriendAPI(bool success) {
    // Only this reply is followed by a refresh of the status; the one for supporters goes straight
    // to the shared handler.
    if (success) home().UpdateUserStatus();
    _onGetUserFriendQuestAPI(success);
}

void FriendList::_onGetUserFriendQuestAPI(bool success) {
    if (!success) return;
    // rebuild() leads here too, with the phase already past WAIT; then just the rows are made
    // anew.
    if (ePhase == WAIT) ePhase = DRAW;
    if (!isLeaving_) Init();
}

void FriendList::showTitle() {
    constexpr const char* titles[] = {"FriendList", "FriendApply", "FriendRequest", "FriendSearch", "FriendSelect"};
    // Indexed by mode, so the order of FriendMode counts. A mode beyond the table leaves the title
    // as it is.
    if (size_t(TargetMode) < std::size(titles))
        ZT_Friend::SetLabelText(&object(), "NavigationBar/Text", ZT_CommonText::Get(titles[size_t(TargetMode)]));
    ZT_Friend::SetLabelText(&object(), "NavigationBar/BackButton/Text", ZT_CommonText::Get("Back"));
}

void FriendList::getFriendList() { listFriend = ZT_Friend::GetLocalUserFriend(FriendState::Friend); }
// Apply marks requests the player has sent and may take back; Applied marks those he has received
// and may approve or refuse.
void FriendList::getFriendApprove() { listFriend = ZT_Friend::GetLocalUserFriend(FriendState::Apply); }
void FriendList::getFriendReservation() { listFriend = ZT_Friend::GetLocalUserFriend(FriendState::Applied); }
void FriendList::getStageSelectFriend() { listFriend = ZT_Friend::getStageSelectFriend(); }

void FriendList::loadFriendData() {
    switch (TargetMode) {
        case FriendMode::List: return getFriendList();
        case FriendMode::Apply: return getFriendApprove();
        case FriendMode::Reservation: return getFriendReservation();
        case FriendMode::StageSelect: return getStageSelectFriend();
        default:
            // Other modes load nothing and keep the list that was handed in. An empty one replaces
            // a null, since Init() uses the list unchecked.
            if (!listFriend) listFriend = make<ListOf<L_FRIEND>>();
    }
}

void FriendList::Init() {
    // Arms the back button again, which OnBackButtonClick() otherwise lets work once.
    isBackButton = false;
    loadFriendData();
    SetFriendCountLabel(ZT_User::Status()->FRIEND_MAX, listFriend);
    // Has to come before the rows are made, since they take their players from the list by index.
    std::erase_if(*listFriend, [](auto& other) { return FriendState::isOver(other->STATE_ID); });
    const int count = int(listFriend->size());
    if (const Ref<Object> label = CardScreens::part(object(), "FriendCountText"))
        label->setActive(TargetMode == FriendMode::List && count > 0);
    // 130 received requests give 100 rows, while 130 friends give 130.
    createFriendList(TargetMode == FriendMode::List ? count : std::min(count, MAXFRIENDLIST));
    showEmptyNotice();
    isInitEnd = true;
}

void FriendList::SetFriendCountLabel(int max, const Ref<ListOf<L_FRIEND>>& cnt) {
    const Text text = ZT_CommonText::Get("Message_Friend_Count", cnt ? int(cnt->size()) : 0, max);
    ZT_Friend::SetLabelText(CardScreens::part(object(), "FriendCountText"), "Text", text);
}

void FriendList::showEmptyNotice() {
    const Ref<Object> notice = CardScreens::part(object(), "NoFriendDialog");
    if (!notice) return;
    notice->setActive(listFriend->empty() && TargetMode != FriendMode::QuestClear);
    constexpr const char* texts[] = {"NoFriend", "NoFriendApply", "NoFriendReservation", nullptr, "NoFriend"};
    // A nullptr leaves the text as it is, and so does a mode beyond the table.
    if (const char* text = size_t(TargetMode) < std::size(texts) ? texts[size_t(TargetMode)] : nullptr)
        ZT_Friend::SetLabelText(notice, "Text", ZT_CommonText::Get(text));
}

void FriendList::FinalizeScene() {
    child("FriendListObj/FriendListScrollView/Content")->destroyChildren();
    // The references go together with the destroyed rows. listFriend stays and still serves
    // lookups such as scoutedName().
    friendRowObjectList.clear();
}

void FriendList::createFriendList(int count) {
    FinalizeScene();
    const Ref<Object> content = child("FriendListObj/FriendListScrollView/Content");
    // A list that is built anew starts at its top, wherever the old one was scrolled to.
    content->setAnchoredPosition(vec2(0));
    for (int i = 0; i < count; ++i)
        if (const Ref<Object> row = FriendRow::create(friendRowPath, *content, *(*listFriend)[i])) {
            friendRowObjectList.push_back(row);
            loadFriendObj(*row, i);
        }
}

void FriendList::loadFriendObj(Object& row, int index) {
    const L_FRIEND& other = *(*listFriend)[index];
    FriendRow::fill(row, other);
    OnCardClick(row.child("CardSprite"), index);
    arrangeRow(row, other);
}

/// The template shows what all modes share.
void FriendList::arrangeRow(Object& row, const L_FRIEND& other) {
    using ZT_CommonText::Get;
    const auto show = [&row](std::initializer_list<const char*> names, bool shown = true) {
        for (const char* name : names) row.child(name)->setActive(shown);
    };
    // Shows a button and wires it to an action, which gets the row unless `with` names another
    // object.
    const auto offer = [&](const char* name, const Text& label, void (FriendList::*action)(Ref<Object>), Ref<Object> with = {}) {
        show({name});
        settingUIButton(row.child(name), label, [this, action, obj = with ? with : Ref<Object>(&row)] { (this->*action)(obj); });
    };
    switch (TargetMode) {
        case FriendMode::List:
            // The comma puts show() under the condition as well.
            if (mayScout(other)) offer("Button1", Get("GuildLabelScout"), &FriendList::onScoutButtonClick), show({"Button1/Warm"});
            // A favourite gets no button for release.
            if (other.FAVORITE != 1) offer("Button2", Get("Release"), &FriendList::onCancelButtonClick);
            return show({other.FAVORITE == 1 ? "FavoriteSprite" : "UnFavoriteSprite"});
        case FriendMode::Apply: return offer("Button2", Get("Revert"), &FriendList::onRemoveButtonClick);
        case FriendMode::Reservation:
            offer("Button1", Get("Approve"), &FriendList::onApproveButtonClick);
            offer("Button2", Get("Refuse"), &FriendList::onRejectButtonClick);
            swapPlaces(*row.child("Button1"), *row.child("Button2"));  // yes stands on the right
            return show({"Button1/Warm"});
        case FriendMode::StageSelect:
            // The background chooses the supporter just as the button does.
            for (const char* name : {"Button2", "Background"})
                offer(name, isOnResultScreen() ? Text("スタート") : Get("Select"), &FriendList::onSelectButtonClick);
            show({"LastLoginText"}, false);
            show({"LastLoginShortText", "YellSprite", "ATT", "DEF", "HP", "Button2/Warm"});
            row.setSizeDelta(row.sizeDelta() + vec2(0, valuesHeight));
            FriendRow::markSupporter(row, other);
            return;
        case FriendMode::QuestClear:
            // This action hides the button, so it gets the button itself and finds the row as its
            // parent.
            offer("Button2", Get("Apply"), &FriendList::onRequestButtonClick, row.child("Button2"));
            show({"LastLoginText", "UserComment"}, false);
            return show({"ATT", "DEF", "HP", "Button2/Warm"});
        default: return;
    }
}

void FriendList::settingUIButton(const Ref<Object>& obj, const Text& buttonLabelText, std::function<void()> onClickEvent) {
    // An empty label leaves the text alone; the card passes one.
    if (!buttonLabelText.empty()) ZT_Friend::SetLabelText(obj, "Text", buttonLabelText);
    const Ref<Button> button = obj->get<Button>();
    if (!button) return;
    button->onClick.add(bind(this, [this, onClickEvent] {
        // canTap() belongs to the page, which is not started on the result screen; there an open
        // window is what blocks taps.
        if (isOnResultScreen() ? ZT_WindowMng::isDrawWindow() : !canTap()) return;
        ZT_Sound::playClick();
        onClickEvent();
    }));
}

void FriendList::OnCardClick(const Ref<Object>& obj, int index) {
    // The id is captured rather than the index, which could mean someone else once the list is
    // loaded anew.
    settingUIButton(obj, "", [this, userId = (*listFriend)[index]->USER_ID] { ShowFriendInfo(toText(userId)); });
}

bool FriendList::CheckSameDay(std::string_view targetData) { return ZT_Clock::isToday(targetData); }
