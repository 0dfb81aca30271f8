/*
 * Takes the player from a chosen deck into a raid battle, or explains why not. The start button's
 * checks come first, then the windows close and prepareRaid sends the prepare and start requests
 * one after the other. Their verdict is read from ZT_Guild::RaidCode after each wait; a code
 * listed in raidRefusals opens a dialog, whose button comes back to onWindowClick and is told
 * apart by the window's name. The footer is locked while the requests run, so each refusal has to
 * unlock it again.
 */
#include "raid/map/RaidDeparture.h"

#include "cards/CardScreens.h"
#include "core/ZT_CommonText.h"
#include "core/ZT_Def.h"
#include "data/ZT_Guild.h"
#include "data/ZT_LocalData.h"
#include "data/ZT_User.h"
#include "data/records/Social.h"
#include "home/HomePages.h"
#include "home/ZT_User_limits.h"
#include "net/ZT_ApiMng.h"
#include "raid/UserSelectRaidInfo.h"
#include "raid/map/RaidResults.h"
#include "raid/requests/RaidRequests.h"
#include "ui/footer/Footer.h"
#include "ui/guidance/ZT_TipsMng.h"
#include "ui/windows/ZT_WinBase.h"

REGISTER(RaidDeparture)

namespace {
using RaidCode = ZT_GuildDef::E_RAID_CODE;

// The window is a prefab's name, while message and button are text ids that tellRaidCode looks up.
struct RaidRefusal {
    RaidCode code;
    const char *window, *message, *button;
};
// Codes that are not listed make tellRaidCode return false. The window names must match those in
// raidDialogExits, because onWindowClick finds the way out by name.
constexpr RaidRefusal raidRefusals[] = {
    {RaidCode::SYSTEM_MAINTENANCE, "Win_RaidErrorMaintenance", "RaidMessSystemMentenance", "Close"},
    {RaidCode::OUT_OF_EVENT_TIME, "Win_RaidErrorOutOfEventTime", "RaidMessOutOfEventTime", "Close"},
    {RaidCode::GUILD_NOT_JOIN, "Win_RaidErrorGuildNotJoin", "RaidMessGuildNotJoin", "SearchGuild"},
    {RaidCode::ALREADY_KILLED, "Win_RaidErrorAlreadyKilled", "RaidMessAlreadyKilled", "Close"},
    {RaidCode::NEXT_DAY, "Win_RaidErrorRaidMessNextDay", "RaidMessNextDay", "Close"},
};

/// Why no battle was laid out, from `LOGIC_ERROR_1` on.
constexpr const char* raidReasons[] = {"RaidMessUnfitDeck", "RaidMessTiredCard", "RaidMessNoChallenge", "RaidMessNoGuildMate", "RaidMessBossNotReached"};

const char* raidReason(RaidCode code) {
    // The order of raidReasons must follow the codes. LOGIC_ERROR_1 plus 2 gives index 2,
    // "RaidMessNoChallenge". A code below LOGIC_ERROR_1 wraps round to a huge unsigned index, and
    // so gets the outdated text like one past the end.
    const size_t index = size_t(code) - size_t(RaidCode::LOGIC_ERROR_1);
    return index < std::size(raidReasons) ? raidReasons[index] : "RaidMessOutdated";
}

/// The dialogs whose button closes all windows, and the page that it leads to.
constexpr std::pair<std::string_view, Home::E_PAGE> raidDialogExits[] = {
    {"Win_ErrorNotEnoughQuest", Home::QUEST_AREA_SELECT},     {"Win_ErrorNotEnoughLimit", Home::NONE},
    {"Win_RaidErrorMaintenance", Home::MY_PAGE},              {"Win_RaidErrorOutOfEventTime", Home::NONE},
    {"Win_RaidErrorGuildNotJoin", Home::GUILD_MENU},          {"Win_RaidErrorAlreadyKilled", Home::NONE},
    {"Win_RaidErrorRaidMessNextDay", Home::RAID_AREA_SELECT}, {RaidResults::memberWindow, Home::RAID_AREA_SELECT},
};

void setRaidFooter(bool isEnabled) {
    if (const Ref<Object> footer = Object::find("Footer")) footer->get<Footer>()->setButtonEnable(isEnabled);
}

void goToPage(Home::E_PAGE ePage) { Object::find("Home")->get<Home>()->changePage(ePage); }
}  // namespace

Ref<RaidDeparture> RaidDeparture::find() {
    const Ref<Object> home = Object::find("Home");
    if (!home) return {};
    const Ref<Object> page = home->get<Home>()->goLayout->child("RaidAreaSelect");  // also while a card list hides it
    const Ref<Object> owner = page ? page : home;
    // Made on first use and found again later, so that isRaidStart is shared by all callers that
    // reach the same owner.
    return owner->peek<RaidDeparture>() ? owner->get<RaidDeparture>() : owner->add<RaidDeparture>();
}

void RaidDeparture::OnClickQuestStart(int nDeckId, bool hasLeader) {
    // A second press while the requests run would send them twice.
    if (isRaidStart) return;
    // prepareRaid takes the deck from here, not from a parameter.
    UserSelectRaidInfo::SelectDeckId = nDeckId;
    ZT_TipsMng::closeTips();
    if (!hasLeader) return _createErrorDialog("", "Message_RaidDeck_NotExistLeaderCard", "Win_ErrorQuestStart");
    if (!hasChallenge()) return;
    // The checks before this one leave the deck window open under their dialogs; from here on it
    // is gone.
    ZT_WindowMng::closeWindow(0);
    if (ZT_User::CheckLimitOver()) prepareRaid();
}

bool RaidDeparture::hasChallenge() {
    const auto status = ZT_LocalData::loadFirst<L_GUILD_RAID_STATUS>();
    // With no status row the start is let through, and the server's code decides.
    if (!status || status->BATTLE_CNT != 0) return true;
    // The two windows differ in their exit: raidDialogExits gives the limit one no page, and the
    // other the quest area select.
    if (status->IS_BATTLE_LIMIT != 0)
        _createErrorDialog("GuildRaidChallengeCountNotEnough", "GuildRaidChallengeCountNotEnoughLimit", "Win_ErrorNotEnoughLimit");
    else
        _createErrorDialog("GuildRaidChallengeCountNotEnough", "GuildRaidChallengeCountNotEnoughQuest", "Win_ErrorNotEnoughQuest");
    return false;
}

Routine RaidDeparture::prepareRaid() {
    using namespace UserSelectRaidInfo;
    using namespace ZT_WindowMng;
    using ZT_CommonText::Get;
    // Copied before the first wait, since the shared selection can change while a request is under
    // way and both requests must name the same boss and deck.
    const int nEnemyId = SelectEnemyId, nDeckId = SelectDeckId, nFriendId = SelectFriendId;
    isRaidStart = true;
    setRaidFooter(false);
    co_await ZT_ApiMng::answer<PrepareGuildRaidAPI>(this, nEnemyId, nDeckId, nFriendId, 0);
    // A listed code gets its dialog from tellRaidCode, which also unlocks the footer. Any other
    // refusal is told here, and the routine itself waits for the press instead of onWindowClick.
    if (ZT_Guild::getInstance().RaidCode != RaidCode::SUCCESS) {
        isRaidStart = false;
        if (tellRaidCode()) co_return;
        const WinParams params{{KEY_TITLE, ""}, {KEY_MESSAGE, Get(raidReason(ZT_Guild::getInstance().RaidCode))}, {KEY_C_BTN, Get("Close")}};
        co_await pressIn(*this, "Win_RaidErrorRefused", params, ONE);
        closeWindow(0);
        // No tables have come: the map is out of date.
        setRaidFooter(true);
        co_return goToPage(Home::RAID_AREA_SELECT);
    }
    // Sent after a successful prepare, whose reply has already stored the battle's tables.
    co_await ZT_ApiMng::answer<StartGuildRaidAPI>(this, nEnemyId, nDeckId, 0);
    // The flag stays true when no refusal is told, so no second start can slip in while the scene
    // changes.
    isRaidStart = !tellRaidCode();
    if (!isRaidStart) co_return;
    if (const Ref<Object> page = Object::find("RaidAreaSelect")) page->call("moveToRaidScene");
}

bool RaidDeparture::tellRaidCode(const char* sButton) {
    using namespace ZT_WindowMng;
    const auto refusal = std::ranges::find(raidRefusals, ZT_Guild::getInstance().RaidCode, &RaidRefusal::code);
    if (refusal == std::end(raidRefusals)) return false;
    const OnButtonClick onClick = bind(this, &RaidDeparture::onWindowClick);
    // The escape key may close the dialog about the event's time, which leads nowhere. The others
    // lead to a page or to a result, so their button has to be pressed.
    const bool leadsOn = refusal->code != RaidCode::OUT_OF_EVENT_TIME;
    addCommonNoTitlePrefab(CHANGE, refusal->window,
                           {{KEY_SE_C_CLICK, ZT_Def::SE_CLICK_OK}, {KEY_SE_CLOSE, ZT_Def::SE_CLICK_CANCEL}, {KEY_TITLE, ""},
                            {KEY_C_BTN, ZT_CommonText::Get(sButton ? sButton : refusal->button)}, {KEY_MESSAGE, ZT_CommonText::Get(refusal->message)},
                            {KEY_ENABLE_ESCAPE, leadsOn ? "0" : "1"}},
                           ONE, {onClick, onClick, onClick});
    setRaidFooter(true);  // the back key closes a dialog without a word
    return true;
}

void RaidDeparture::_createErrorDialog(const char* sTitle, const char* sMessage, const char* sName) {
    using namespace ZT_WindowMng;
    using ZT_CommonText::Get;
    // An empty title is passed on as it is instead of being looked up as a text id. sTitle must
    // not be null, as its first character is read.
    addCommonPrefab(CHANGE, sName, {{KEY_TITLE, *sTitle ? Get(sTitle) : Text("")}, {KEY_MESSAGE, Get(sMessage)}, {KEY_C_BTN, Get("Close")}},
                    ONE, {.center = bind(this, &RaidDeparture::onWindowClick)});
}

void RaidDeparture::onWindowClick(const Ref<Object>& go, ZT_WindowMng::E_BTN_TYPE) {
    // Without a window the name is empty and matches no exit, so the footer is unlocked and
    // nothing else happens.
    const Text name = go ? go->name() : Text("");
    if (name != "Win_Deck_Error_No_Select") setRaidFooter(true);
    for (auto [dialog, ePage] : raidDialogExits) {
        if (name != dialog) continue;
        ZT_WindowMng::closeWindow(0);
        // A boss that others have beaten has no page in the table: the result window comes first,
        // and its own button then leads to the map.
        return name == "Win_RaidErrorAlreadyKilled" ? showAlreadyKilled() : goToPage(ePage);
    }
    if (!go) return;
    // Dialogs outside the table go back to the window they came from. If that is the deck list,
    // its filter is set to suit the error: off when no deck was selected, on when the leader was
    // missing.
    ZT_WindowMng::closeWindow(go->get<ZT_WinBase>()->getPrevWindowId());
    CardListWindow* decks = CardScreens::window(CardScreens::raidDeckSelect);
    if (decks && name == "Win_Deck_Error_No_Select") decks->SetFilter(false);
    if (decks && name == "Win_ErrorQuestStart") decks->SetFilter(true);
}

void RaidDeparture::showAlreadyKilled() {
    // The result window reports to the same handler, where its name leads to the raid map. With no
    // result waiting the map opens at once, so both ways end there.
    if (!RaidResults::showMember(bind(this, &RaidDeparture::onWindowClick))) goToPage(Home::RAID_AREA_SELECT);
}
