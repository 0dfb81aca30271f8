/*
 * Shows one page of presents, turns pages and receives presents. The page number travels through
 * `ZT_GameMaster`: onPageStart takes it, turnPage writes it before the box opens anew, and the
 * server's answer may correct it. showPresentListScene fetches the list and then the player's
 * status, from which createPresentObjectList builds the rows. A receipt clears them and runs the
 * same scene again. Meanwhile two flags tell which taps count: canReceive_ for receiving,
 * isCompletedShowAll for turning.
 */
#include "home/presents/PresentBox.h"

#include "cards/rewards/RewardIcon.h"
#include "core/PageKey.h"
#include "core/ZT_CommonText.h"
#include "core/ZT_Config.h"
#include "core/ZT_Def.h"
#include "core/ZT_GameMaster.h"
#include "core/ZT_Sound.h"
#include "data/UserRequests.h"
#include "data/ZT_LocalData.h"
#include "data/ZT_User.h"
#include "data/records/Gains.h"
#include "engine/assets/Template.h"
#include "engine/ui/Label.h"
#include "engine/ui/controls/Button.h"
#include "home/HomePages.h"
#include "home/TryLink.h"
#include "home/presents/PresentRequests.h"
#include "home/presents/ReceiveItemInfoComponent.h"
#include "ui/widgets/UiParts.h"

REGISTER(PresentBox)

namespace {
// An unreadable setting gives 50, and anything below 1 becomes 1, as lastPage divides by it.
int presentsPerPage() { return std::max(readInt(ZT_CommonSetting::Get("PRESENT_LIST_COUNT_MAX_PER_PAGE")).value_or(50), 1); }
void writeBelow(const Object& parent, const Text& name, const Text& text) { parent.child(name + "/Text")->get<Label>()->setText(text); }
}  // namespace

void PresentBox::onPageStart() {
    nowPage = ZT_GameMaster::getInstance().nPresentListPageNum;
    writeBelow(object(), "PresentCountPanel/PresentHistoryButton", ZT_CommonText::Get("PresentBoxHistory"));
    connect(loadBundles({"material", "eventpoint"}));
}

// The answer's callback and this routine share the flag. A failed answer leaves it false, so the
// wait goes on until one succeeds.
Routine PresentBox::showPresentListScene(bool isAfterReceipt) {
    showPageButtons(false);
    const auto hasList = std::make_shared<bool>(false);
    askList<GetPresentListAPI>(bind(this, [hasList](bool success) { *hasList |= success; }), nowPage);
    co_await until([hasList] { return *hasList; });
    // The server may name another page than the one asked for; 0 or less keeps the old number.
    if (const int told = ZT_GameMaster::getInstance().nPresentListPageNum; told > 0) nowPage = told;
    lPresentList.clear();
    for (auto& present : ZT_LocalData::loadData<L_PRESENT>({{"ENABLE", 1}})) lPresentList.push_back(present);
    co_await ZT_ApiMng::answer<GetUserInfoAPI>(this);
    // An empty list counts as no presents at all, whatever the status says.
    createPresentObjectList(lPresentList.empty() ? 0 : std::max(ZT_User::Status()->PRESENT_COUNT, 0));
    if (isAfterReceipt && rows().count() == 0 && !isLeaving()) home().changePage(Home::MY_PAGE);
}

// The total is of all pages, the list only of this one: of 120 presents with 50 in the list, 50
// rows are built and 120 is written above them.
Routine PresentBox::createPresentObjectList(int total) {
    const int count = std::min(total, int(lPresentList.size()));
    PresentListNowCount = total;
    writeBelow(object(), "PresentCountPanel/PresentCount", ZT_CommonText::Get("PresentNowNumText", total));
    writeBelow(object(), "PresentListPageInfo", ZT_CommonText::Get("PresentPageText", nowPage, lastPage()));
    child("NavigationBar/OptionButton")->setActive(count > 0);
    // Set before the rows are complete, so that receiving need not wait for the last of them.
    canReceive_ = true;
    const Routine building = rows().reveal("Graphics/Home/Prefab/PresentNode", count,
                                           [this](Object& row, int index) { InitReceiveItemObject(row, index); }, Const_DisplayCountPerPage);
    if (count == 0) showNothing();
    co_await building;
    isCompletedShowAll = canReceive_;  // else a receipt has taken the rows away
    showPageButtons(isCompletedShowAll);
}

void PresentBox::showNothing() {
    const Ref<Object> node = instantiate("Graphics/Home/Prefab/PresentNothingNode", &rows().object());
    UiParts::dress(node, "_UI_Dialog_S_Background");
    node->child("Text")->get<Label>()->setText(ZT_CommonText::Get("Message_Present_Nothing"));
}

// With 50 a page, 120 presents give 119 / 50 + 1 = 3, and 100 give 99 / 50 + 1 = 2. Up to 50, the
// current page counts as the last, which hides the next button.
int PresentBox::lastPage() const {
    const int perPage = presentsPerPage();
    return PresentListNowCount > perPage ? (PresentListNowCount - 1) / perPage + 1 : nowPage;
}

void PresentBox::showPageButtons(bool isShown) {
    child("PresentListPageInfo/PrevButton")->setActive(isShown && nowPage > 1);
    child("PresentListPageInfo/NextButton")->setActive(isShown && nowPage < lastPage());
}

void PresentBox::InitReceiveItemObject(Object& row, int index) {
    const L_PRESENT& present = *lPresentList[index];
    // The first row with present 77 is named "0001_77_receiveItemObj".
    row.setName(format("{0:D4}_{1}_receiveItemObj", index + 1, present.ID));
    writeBelow(row, "Title", present.ITEM_NAME);
    writeBelow(row, "PostDate", present.POST_DATE);
    writeBelow(row, "Message", present.PRESENT_MESSAGE);
    writeBelow(row, "ReceiveBtn", ZT_CommonText::Get("Receive"));
    RewardIcon::show(row.child("ItemImg"), present);
    const Ref<Object> button = row.child("ReceiveBtn");
    button->get<ReceiveItemInfoComponent>()->presentId = present.ID;
    // The ID is copied into the handler, which thus does not depend on lPresentList; that is
    // refilled at each load.
    button->get<Button>()->onClick.add(bind(this, [this, id = present.ID] { OnClickReceiveButton(id); }));
}

void PresentBox::OnBackButtonClick() { gotoPage(Home::MY_PAGE); }

/// The box opens anew, on the page that the blackboard names.
void PresentBox::turnPage(int step) {
    if (!canTap() || !isCompletedShowAll) return;
    ZT_GameMaster::getInstance().nPresentListPageNum = nowPage + step;
    gotoPage(Home::PRESENT_BOX);
}

// The sound is played only if the request was accepted for sending.
void PresentBox::receive(const std::vector<int>& ids) {
    if (!canTap() || !canReceive_) return;
    if (!ZT_ApiMng::send(make<ReceivePresentAPI>(ids, nowPage, bind(this, [this](bool success) { _onReceivePresentAPI(success); })))) return;
    home().playSe_Button(true);
}

// After a failure the rows and flags stay as they were, so the player can tap again. The status is
// refreshed even if the page is being left, but the window and the reload are then skipped.
Routine PresentBox::_onReceivePresentAPI(bool success) {
    using namespace ZT_WindowMng;
    if (!success) co_return;
    home().UpdateUserStatus();
    if (isLeaving()) co_return;
    // Both fall before the rows go, so that no tap receives or turns until the list is loaded
    // again.
    canReceive_ = isCompletedShowAll = false;
    rows().clear();
    // ReceivePresentAPI::onReply has filled this in from the same answer.
    const bool isAllIn = ZT_GameMaster::getInstance().bPresentIsSuccess;
    if (isAllIn) ZT_Sound::loadPlaySE("SE_PresentOpen", "uiparts02");
    const WinParams params{{KEY_TITLE, ""}, {KEY_MESSAGE, ZT_CommonText::Get(isAllIn ? "Present_Receive_Complete" : "Present_Receive_Limit_Fail")},
                           {KEY_C_BTN, ZT_CommonText::Get("OK")}, {KEY_SE_C_CLICK, ZT_Def::SE_CLICK_OK}, {KEY_ENABLE_ESCAPE, "0"}};
    co_await ask(*this, "Win_Receive", params, ONE);
    co_await showPresentListScene(true);
}

void PresentBox::OnClickPresentBoxHistory() {
    if (!canTap()) return;
    home().playSe_Button(true);
    const ZT_Config& config = ZT_Config::getInstance();
    TryLink::openWebView(ZT_CommonSetting::Get("PRESENT_BOX_HISTORY_LIST_URL", config.sWebUrl + "/",
                                               ZT_User::ConvertDispUserID(ZT_User::Status()->USER_ID), pageKeyOf(config.sUuId)));
}
