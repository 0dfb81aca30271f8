/*
 * Gives the footer a testers' menu, opened by a long tap on its menu button. Every list is a
 * ZT_WinQuestDebug window, and the tapped row is known by the number in its object's name, counted
 * from 0. The first list leads to a second one or to a window of its own, and the choice made
 * there sends a request or starts something locally. Requests come back to the handlers that take
 * bConnect, which report success through tellTester.
 */
#include "avatar/requests/AvatarRequests.h"
#include "core/Debug.h"
#include "core/ZT_CommonText.h"
#include "core/ZT_Def.h"
#include "core/ZT_Master.h"
#include "data/ZT_LocalData.h"
#include "data/records/Quests.h"
#include "data/records/System.h"
#include "debug/ingame/DebugRequests.h"
#include "engine/ui/Label.h"
#include "home/HomePages.h"
#include "home/MyPage.h"
#include "net/ZT_ApiMng.h"
#include "story/ZT_TalvekMng.h"
#include "ui/footer/Footer.h"
#include "ui/guidance/ZT_Navigation.h"
#include "ui/windows/ZT_WinQuestDebug.h"

namespace {
// The values are the places of the labels in onLongTap, counted from 0, so a row added or moved
// there must be added or moved here too.
enum DebugMenuRow { questRow, folderRow, guidanceRow, itemRow, talkRow, timeMachineRow };

// Each string is both the label of a row and the scene handed to ZT_Navigation, so it can't be
// reworded for display alone.
const std::vector<Text> guidedScenes{"MyRoom", "GachaTypeSelection"};

// The row number is sent as the quest's key, which is its place in M_QUEST. Sorting or filtering
// the labels here would make a tap pick another quest.
std::vector<Text> questLabels() {
    std::vector<Text> labels;
    for (auto& quest : ZT_LocalData::loadData<M_QUEST>()) labels.push_back(quest->NAME);
    return labels;
}

// The id must stay in front of the first underscore: onDebugDrawTalvekWindowClick reads it back
// from the label.
std::vector<Text> talkLabels() {
    std::vector<Text> labels;
    for (auto& talk : ZT_LocalData::loadData<M_TALK>()) labels.push_back(format("{0}_{1}", talk->TALK_ID, talk->TITLE));
    return labels;
}
}  // namespace

void Footer::onLongTap(const Ref<Object>& go) {
    // Long taps on other objects end here, as do those in versions without debugging.
    if (go->name() != "MenuBtn" || !ZT_Master::isVersion_enableDebug()) return;
    ZT_WinQuestDebug::open({"リニューアルクエスト", "ローカルフォルダ", "ナビゲーション", "アイテム開放", "会話パート", "タイムマシン機能"}, {},
                           bind(this, &Footer::onDebugWindowClick));
}

void Footer::onDebugWindowClick(const Ref<Object>& go, ZT_WindowMng::E_BTN_TYPE eBtnType) {
    Debug::Log(format("{0} : {1}", go->name(), int(eBtnType)));
    const auto list = [this](const std::vector<Text>& labels, auto handler) { ZT_WinQuestDebug::open(labels, {}, bind(this, handler)); };
    switch (numberInName(go->name())) {
        case questRow: return list(questLabels(), &Footer::onDebugRenewalQuestWindowClick);
        case guidanceRow: return list(guidedScenes, &Footer::onDebugNaviWindowClick);
        case itemRow: return list({std::begin(DebugAPI::LABELS), std::end(DebugAPI::LABELS)}, &Footer::onDebugItemReleaseWindowClick);
        case talkRow: return list(talkLabels(), &Footer::onDebugDrawTalvekWindowClick);
        // This window reads and stores its own settings, so it gets neither parameters nor a
        // handler.
        case timeMachineRow: ZT_WindowMng::addLoadPrefab(ZT_WindowMng::CHANGE, "Win_DebugTimeMachine", ZT_WindowMng::COMMON_PREFAB_PATH, {});
    }
}

// --- the second lists --------------------------------------------------------------------------------------------------------

void Footer::onDebugRenewalQuestWindowClick(const Ref<Object>& go, ZT_WindowMng::E_BTN_TYPE) {
    Debug::Log("onDebugRenewalQuestWindowClick");
    ZT_ApiMng::send(make<DebugUserRenewalQuestAPI>(numberInName(go->name()), bind(this, &Footer::_onDebugUserRenewalQuestAPI)));
}

void Footer::onDebugNaviWindowClick(const Ref<Object>& go, ZT_WindowMng::E_BTN_TYPE) {
    const size_t nRow = numberInName(go->name());
    ZT_WindowMng::closeWindow(0);
    // The comparison is unsigned, so a negative number would become a huge one and be turned away
    // as well.
    if (nRow < guidedScenes.size()) ZT_Navigation::drawInfomation(guidedScenes[nRow], true);
}

void Footer::onDebugItemReleaseWindowClick(const Ref<Object>& go, ZT_WindowMng::E_BTN_TYPE) {
    // Rows count from 0 but the ids from 1: the first label, "GP MAX", is row 0 and is sent as
    // DEV_ID 1.
    ZT_ApiMng::send(make<DebugAPI>(numberInName(go->name()) + 1, bind(this, &Footer::_onItemReleaseAPI)));
}

void Footer::onDebugDrawTalvekWindowClick(const Ref<Object>& go, ZT_WindowMng::E_BTN_TYPE) {
    // The label belongs to the window, so it is read before the window closes. A label "12_A_B"
    // gives 12, as the parts after the first underscore are ignored.
    const int nTalkId = numberInName(split(go->getFirstBelow<Label>()->text(), "_").front());
    ZT_WindowMng::closeWindow(0);
    ZT_TalvekMng::drawTalvek(nTalkId, {}, false);
}

void Footer::onDebugCharacterWindowClick(const Ref<Object>& go, ZT_WindowMng::E_BTN_TYPE) {
    ZT_ApiMng::send(make<CreateUserAvatarAPI>(numberInName(go->name()) + 1, bind(this, &Footer::_onCharaReleaseAPI)));
}

void Footer::onDebugMinigameWindowClick(const Ref<Object>& go, ZT_WindowMng::E_BTN_TYPE) {
    const int nRow = numberInName(go->name());
    // Row 0 leads to the scratch game and row 1 to the lottery; a higher row just closes the
    // window.
    if (nRow <= 1) cHome->setNextScene(nRow == 0 ? ZT_GameMain::MINI_SCRATCH : ZT_GameMain::MINI_AMIDA_LOTTERY);
    ZT_WindowMng::closeWindow(0);
}

// --- what the server has done ------------------------------------------------------------------------------------------------

void Footer::_onDebugUserRenewalQuestAPI(bool bConnect) {
    if (bConnect) tellTester("Win_ReleasedStage", "進行状況を変更しました", false);
}

void Footer::_onItemReleaseAPI(bool bConnect) {
    if (!bConnect) return;
    // The change may have touched money, stamina or presents, so the displays are brought up to
    // date before the message appears. The page's count icon is refreshed only while that page is
    // the one being shown.
    cHome->UpdateUserStatus();
    cHome->SetStaminaIni();
    if (const Ref<MyPage> page = Object::findActive<MyPage>(); page && cHome->getActivePage() == Home::MY_PAGE) page->UpdateCountIcon();
    tellTester("Win_ItemRelease", "完了しました", true);
}

void Footer::_onCharaReleaseAPI(bool bConnect) {
    if (bConnect) tellTester("Win_ReleasedStage", "開放しました", true);
}

void Footer::_onReleaseQuestAPI(bool bConnect) {
    if (bConnect) tellTester("Win_ReleasedStage", "開放しました", false);
}

void Footer::tellTester(const Text& sName, const Text& sMessage, bool bBackToList) {
    using namespace ZT_WindowMng;
    // The id has to be taken before the message opens, since afterwards the current window would
    // no longer be the list. The callback runs later and therefore keeps its own copy. Without a
    // way back it passes 0, as the other handlers here do.
    const int nBackId = bBackToList ? getCurrentWindowId() : 0;
    addCommonPrefab(CHANGE, sName,
                    {{KEY_TITLE, ""}, {KEY_MESSAGE, sMessage}, {KEY_C_BTN, ZT_CommonText::Get("OK")}, {KEY_SE_C_CLICK, ZT_Def::SE_CLICK_OK}}, ONE,
                    {.center = bind(this, [nBackId](const Ref<Object>&, E_BTN_TYPE) { closeWindow(nBackId); })});
}
