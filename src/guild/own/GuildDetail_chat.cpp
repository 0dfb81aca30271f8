/*
 * Handles the chat tab: fetching, writing, and the balloon of stamps. Texts and stamps are sent
 * with the same request type and answered in `_onSendGuildChatAPI`; each request carries the id of
 * the last message that the device has. The handlers read the result from `ZT_Guild`, where `Code`
 * decides between drawing the log, reporting an error and leaving the guild. A stamp is chosen in
 * `nSelectStamp` by one tap and sent by the next.
 */
#include "data/ZT_GameData.h"
#include "data/ZT_Guild.h"
#include "engine/assets/Template.h"
#include "guild/GuildRequests.h"
#include "guild/GuildViews.h"
#include "guild/own/GuildChatLog.h"
#include "guild/own/GuildDetail.h"
#include "net/ZT_ApiMng.h"
#include "ui/widgets/ZT_MouseEvent.h"
#include "ui/windows/ZT_DrawStyle.h"

namespace {
int lastChatId() {
    const auto& user = ZT_Guild::getInstance().User();
    return user ? user->LAST_CHAT_ID : 0;
}

// Judges by the code of the last reply, so it has to be asked before another reply overwrites
// that.
bool hasLostGuild() {
    const auto code = ZT_Guild::getInstance().Code;
    return code == ZT_GuildDef::E_CODE::DISSOLVED || code == ZT_GuildDef::E_CODE::EXPULSION;
}
}  // namespace

void GuildDetail::onChatButton(const Text& name) {
    // These two names belong to the stamp window and are handled before the test of the tab, so
    // they work whichever tab is open.
    if (name == "Win_Stamp") return closeStamps();
    if (name == "StampCloce") return selectStamp(0);
    if (eTab != E_TAB::CHAT) return;
    if (name == "Button_Stamp") return openStamps();
    // The phase goes back to `CONNECTING` until `_onGetGuildChatAPI` moves it on.
    if (name == "Button_Reload") ePhase = CONNECTING, fetchChat();
    if (name == "Button_Send" && !sInputName.empty())
        ZT_ApiMng::send(make<SendGuildChatAPI>(sInputName, lastChatId(), answered(&GuildDetail::_onSendGuildChatAPI)));
}

void GuildDetail::InputMessage(const Text& text) {
    // Keeps what the field holds after cutting, so that the text sent is the text seen.
    sInputName = GuildViews::cutInput(goTabChat->child("InputField"), text, ZT_GuildDef::LENGTH_COMMENT_MAX);
}

void GuildDetail::fetchChat() {
    ZT_ApiMng::send(make<GetGuildChatAPI>(lastChatId(), answered(&GuildDetail::_onGetGuildChatAPI)));
}

/// Whatever else the server has answered, the page shows the lines that it has.
void GuildDetail::_onGetGuildChatAPI() {
    // If the guild is lost the log is left alone, and `update` takes the player to the menu.
    isShutOut_ = hasLostGuild();
    if (isShutOut_) return;
    _drawChat();
    // Ends the connecting phase, but does not set a page back that is already further on.
    if (ePhase <= ACT_IN) ePhase = ACT_IN;
}

void GuildDetail::_onSendGuildChatAPI() {
    using namespace ZT_GuildDef;
    if (ZT_Guild::getInstance().Code == E_CODE::SUCCESS) return _drawChat(), closeStamps();
    _drawBatch();
    // Set before the report, because `onWindowsGone` must find it when the dialog closes: it then
    // skips the redraw, and `update` changes the page.
    isShutOut_ = hasLostGuild();
    reportAndRedraw({{E_CODE::NG_WORD, "Win_Error", MESS_CHAT_SEND_NG},
                     {E_CODE::SPACE_WORD, "Win_Error", MESS_CHAT_SEND_NG},
                     {E_CODE::OVER_WORD, "Win_Error", MESS_CHAT_SEND_NG},
                     {E_CODE::CHAT_PENALTY_TIME, "Win_Error", MESS_CHAT_PENALTY_TIME},
                     {E_CODE::DISSOLVED, "Win_Dissolved", MESS_DISSOLVED},
                     {E_CODE::EXPULSION, "Win_Expulsion", MESS_EXPULSION_GUILD}});
}

void GuildDetail::_drawChat() {
    ZT_Guild& state = ZT_Guild::getInstance();
    goTabChat->child("Scroll_Chat")->get<GuildChatLog>()->draw(state.Chat(), state.User() ? state.User()->USER_ID : 0);
    // After any other answer the typed text stays in the field and the news stay marked. The
    // badges are drawn last so that they show the cleared flag.
    if (state.Chat() && state.Code == E_CODE::SUCCESS) {
        InputMessage("");
        state.IsChatUpdate = false;
    }
    _drawBatch();
}

// --- stamps ------------------------------------------------------------------------------------------------------------------

void GuildDetail::openStamps() {
    const Ref<Object> balloon = goWin_Stamp->child("Balloon"), grid = balloon->child("Scroll_Stamp/Grid");
    // A tap during the balloon's movement is ignored, so opening and closing cannot overlap.
    if (balloon->get<ZT_DrawStyle>()->isDrawAnim()) return;
    grid->destroyChildren();
    // A stamp without a master record would give an empty button and is left out.
    for (auto& stamp : ZT_Guild::getInstance().Stamp())
        if (gameData().dicM_ChatStamp->get(toText(stamp->STAMP_ID))) addStampButton(*grid, stamp->STAMP_ID);
    goWin_Stamp->setActive(true);
    goWin_Stamp->child("Filter")->setActive(true);
    // Clears the choice and the preview of the last visit.
    selectStamp(0);
    balloon->get<ZT_DrawStyle>()->startActIn();
}

void GuildDetail::closeStamps() {
    const Ref<ZT_DrawStyle> balloon = goWin_Stamp->child("Balloon")->get<ZT_DrawStyle>();
    if (balloon->isDrawAnim()) return;
    // Switched off before the balloon moves out: `_onClickStamp` tests the filter, so taps on the
    // stamps are ignored from here on.
    goWin_Stamp->child("Filter")->setActive(false);
    selectStamp(0);
    balloon->startActOut();
}

// Serves the grid and the large preview alike. Both buttons carry the same id, so a tap on the
// preview counts as the second one and sends the stamp.
void GuildDetail::addStampButton(Object& parent, int stampId) {
    const Ref<Object> button = instantiate(Text(GuildViews::PREFAB_PATH) + "Unit_Stamp", &parent);
    button->setName(format("Stamp_{0}", stampId));
    GuildChatLog::showStamp(*button, toText(stampId));
    button->get<ZT_MouseEvent>()->setup(INFINITY);  // however long it is held
    button->get<ZT_MouseEvent>()->onShortTap = bind(this, [this, stampId](const Ref<Object>&) { _onClickStamp(stampId); });
}

/// The first tap shows a stamp large, the second one sends it.
void GuildDetail::_onClickStamp(int stampId) {
    if (!goWin_Stamp->child("Filter")->activeInTree() || !canTap()) return;
    home().playSe_Button(true);
    // With nothing chosen, a tap on stamp 12 selects it and another on 12 sends it. A tap on 15 in
    // between moves the choice to 15 and sends nothing.
    if (stampId != nSelectStamp) return selectStamp(stampId);
    ZT_ApiMng::send(make<SendGuildChatAPI>(stampId, lastChatId(), answered(&GuildDetail::_onSendGuildChatAPI)));
}

void GuildDetail::selectStamp(int stampId) {
    const Ref<Object> select = goWin_Stamp->child("Select"), preview = select->child("Preview");
    nSelectStamp = stampId;
    select->setActive(stampId != 0);
    // The old preview is removed for every choice, so 0 leaves it empty and hidden.
    preview->destroyChildren();
    if (stampId) addStampButton(*preview, stampId);
}
