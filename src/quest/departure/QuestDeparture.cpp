/*
 * Takes the player from a selected quest to the quest scene. The selection in UserSelectQuestInfo
 * becomes one record, choice, which the checks and both requests read. After the prepare request
 * the verdict is read from ZT_GameMaster, and a refusal becomes a window. setOff() runs the steps
 * in the order they need: choose, check, remember, prepare, start, leave. Two flags, for a request
 * on its way and for a started quest, keep a second departure from beginning.
 */
#include "quest/departure/QuestDeparture.h"

#include <algorithm>

#include "battle/ZT_BattleMaster.h"
#include "core/AnalyticsMng.h"
#include "core/AudioMng.h"
#include "core/UserSelectQuestInfo.h"
#include "core/ZT_CommonText.h"
#include "core/ZT_Config.h"
#include "core/ZT_Def.h"
#include "core/ZT_GameMaster.h"
#include "core/ZT_Sound.h"
#include "data/ZT_GameData.h"
#include "data/ZT_LocalData.h"
#include "data/ZT_PlayerPrefs.h"
#include "data/ZT_User.h"
#include "data/records/Avatar.h"
#include "data/records/Cards.h"
#include "data/records/Quests.h"
#include "data/records/System.h"
#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/base/Preferences.h"
#include "home/Home.h"
#include "home/ZT_User_limits.h"
#include "net/ZT_ApiAssetMng.h"
#include "net/ZT_ApiMng.h"
#include "quest/board/Quest.h"
#include "quest/requests/QuestRequests.h"

REGISTER(QuestDeparture)

namespace {
struct Refusal {
    E_PREPARE_STATUS status;
    const char *window, *title, *message;
};

// READY and NO_STAMINA are dealt with before this table is searched; a status without a row ends
// in the general window at the end of resultCheckPrepareQuest().
constexpr Refusal refusals[] = {
    {E_PREPARE_STATUS::EVENT_ENDED, "Win_EndEvent", "EndEvent", "OverTimeEvent"},
    {E_PREPARE_STATUS::RAID_BEATEN, "Win_Message_RaidTitle", "Message_RaidTitle", "Message_RaidBeatDown"},
    {E_PREPARE_STATUS::RAID_TIME_OVER, "", "Message_RaidTitle", "Message_RaidTimeOver"},
    {E_PREPARE_STATUS::LIMIT_REACHED, "Message_QuestLimitNg", "MessageQuestLimitTitle", "MessageQuestLimitError"},
    {E_PREPARE_STATUS::DAY_LIMIT_REACHED, "Message_QuestOneDayLimitNg", "MessageQuestOneDayLimitTitle", "MessageQuestOneDayLimitError"},
};
constexpr int DECK_BREAKS_LIMIT = 2;  // of nQuestLimitFlag

bool hasLeader(int nDeckId) {
    const auto slots = ZT_LocalData::loadData<U_DECK>({{"DECK_ID", nDeckId}, {"IS_LEADER", 1}});
    // A leader slot without a card counts as no leader.
    return std::any_of(begin(slots), end(slots), [](auto& slot) { return slot->ID_CARD_ID > 0; });
}

int countCostumes() {
    const int user = readInt(ZT_Config::getInstance().sUserId).value_or(0);
    const auto& items = ZT_GameData::getInstance().listL_UserAvatarItem;
    return int(std::count_if(begin(items), end(items), [user](auto& item) { return item->USER_ID == user && (item->STATUS == 1 || item->STATUS == 2); }));
}

bool isExtraEvent(int nEventId) {
    const Ref<M_EVENT> event = ZT_LocalData::loadFirst<M_EVENT>({{"EVENT_ID", nEventId}});
    return event && event->EVENT_TYPE == int(ZT_Def::E_EVENT_QUEST_TYPE::ExtraQuest);
}

// A quest without a record costs 0, so lack of stamina can't stop it in checkDeck().
template <class Quest>
int costOf(const Ref<Quest>& quest) { return quest ? quest->STM_USE : 0; }

/// Plays it and returns its name.
Text playDepartureVoice() {
    const Text character = lower(ZT_Def::CHARA_NAME[ZT_User::GetCharaId()]);
    if (!UserSelectQuestInfo::sStartVoice.empty()) {
        const Text name = replaceAll(UserSelectQuestInfo::sStartVoice, "{0}", character);
        ZT_Sound::loadPlaySE(name);
        return name;
    }
    // The sound is played here; the name to return is built separately from its record and is
    // empty if there is none.
    ZT_Sound::loadPlayCharaSE("vo_departure");
    const Ref<M_CHARA_SOUND> voice = ZT_GameData::getInstance().dicM_CharaSound->get("vo_departure");
    return voice ? Text(replaceAll(voice->SE_NAME, "{0}", character)) : Text("");
}
}  // namespace

void QuestDeparture::chooseSelected(int nDeckId) {
    using namespace UserSelectQuestInfo;
    // A new record each time, since rememberChoice() puts the current one into the list of the
    // game data.
    choice = make<L_TEMP_PREPARE>();
    choice->AREA_ID = SelectAreaId;
    choice->STAGE_ID = SelectStageId;
    choice->QUEST_ID = SelectQuestId;
    choice->QUEST_SUB_ID = SelectQuestSubId;
    choice->DECK_ID = nDeckId;
    choice->FRIEND_ID = SelectFriendId;
    choice->FIRST_USER_ID = FirstUserId;
    choice->USER_RAID_BOSS_ID = UserRaidBossId;
    choice->IS_EVENT = QuestType;
    // isEvent() reads IS_EVENT, so that field must be set by now. For an event the three numbers
    // mean something else: 2, 1, 3 is event 2, its quest 1 and sub-quest 3, not area 2, stage 1,
    // quest 3.
    choice->USE_STAMINA =
        isEvent() ? costOf(ZT_LocalData::loadFirst<M_EVENT_QUEST>(
                        {{"EVENT_ID", SelectAreaId}, {"EVENT_QUEST_ID", SelectStageId}, {"EVENT_QUEST_SUB_ID", SelectQuestId}}))
                  : costOf(ZT_LocalData::loadFirst<M_QUEST>({{"AREA_ID", SelectAreaId}, {"STAGE_ID", SelectStageId}, {"QUEST_ID", SelectQuestId}}));
}

bool QuestDeparture::checkDeck() {
    if (!hasLeader(choice->DECK_ID)) return createErrorDialog("Win_ErrorQuestStart", nullptr, "Message_Deck_NotExistLeaderCard"), false;
    const Ref<U_STATUS> status = ZT_User::Status();
    // The larger of full and current stamina counts. A cost of 30 with 5 left and a maximum of 40
    // passes here; it is left to prepare() to report NO_STAMINA.
    if (choice->USE_STAMINA <= std::max(status->STM_MAX, status->STM)) return true;
    return createErrorDialog("Win_ErrorStamina", "Message_NonStamina", "Message_User_StaminaError"), false;
}

RoutineOf<QuestDeparture::E_MATCH> QuestDeparture::checkCharacter() {
    using namespace ZT_WindowMng;
    using ZT_CommonText::Get;
    const auto& singers = UserSelectQuestInfo::AreaCharacterTypes;
    if (ZT_CommonSetting::Get("CHECK_STAGE_AVATAR_MATCH") != "1" || !singers) co_return GO_ON;
    if (std::ranges::count(*singers, CharacterType(ZT_User::GetCharaId())) > 0) co_return GO_ON;
    const WinParams question{{KEY_TITLE, Get("Message_CommonConfirm")}, {KEY_MESSAGE, Get("Message_ConfirmStageAvatarMatch")},
                             {KEY_L_BTN, Get("Message_Change")}, {KEY_R_BTN, Get("Yes")}};
    const E_BTN_TYPE answer = co_await pressIn(*this, "Win_Difference_Chara", question, TWO);
    closeWindow(0);
    // An answer other than the two buttons counts as giving up.
    co_return answer == ONE ? GO_ON : answer == TWO ? CHANGE_CHARACTER : GIVE_UP;
}

void QuestDeparture::rememberChoice() {
    // Removed before the kind of quest is looked at, so a normal quest leaves no older event
    // choice behind.
    ZT_LocalData::removeData<L_TEMP_PREPARE>();
    if (!isEvent()) return;
    ZT_GameData& data = ZT_GameData::getInstance();
    // Both counts are taken before the quest, so they show what the player owned on setting off.
    choice->USER_CARD_CNT = int(data.listL_Card->size());
    choice->USER_COSTUME_CNT = countCostumes();
    data.listL_TempPrepare->assign(1, choice);
    ZT_LocalData::saveData(data.listL_TempPrepare);
}

RoutineOf<QuestDeparture::E_OUTCOME> QuestDeparture::prepare() {
    if (isUnderWay()) co_return REFUSED;
    ZT_BattleMaster::removeQuestLocalData();
    // This refers into choice across the wait, so choice must not be replaced until the answer is
    // in. setOff() sees to that by asking isUnderWay() before it chooses.
    const L_TEMP_PREPARE& c = *choice;
    isRequestOut = true;
    if (isEvent())
        co_await ZT_ApiMng::answer<PrepareEventQuestAPI>(this, c.AREA_ID, c.STAGE_ID, c.QUEST_ID, c.DECK_ID, c.FRIEND_ID, c.FIRST_USER_ID,
                                                         c.USER_RAID_BOSS_ID, 0);
    else
        co_await ZT_ApiMng::answer<PrepareQuestAPI>(this, c.AREA_ID, c.STAGE_ID, c.QUEST_ID, c.QUEST_SUB_ID, c.DECK_ID, c.FRIEND_ID,
                                                    UserSelectQuestInfo::TIMEZONE, 0);
    isRequestOut = false;
    co_return resultCheckPrepareQuest();
}

QuestDeparture::E_OUTCOME QuestDeparture::resultCheckPrepareQuest() {
    const ZT_GameMaster& master = ZT_GameMaster::getInstance();
    // Comes before the status, so for an event this limit refuses even a READY.
    if (isEvent() && master.nQuestLimitFlag == DECK_BREAKS_LIMIT)
        return createErrorDialog("MessageQuestLimitTitle", "MessageQuestLimitTitle", "MessageQuestLimitError"), REFUSED;
    const auto status = E_PREPARE_STATUS(isEvent() ? master.nEventQuestStatus : master.nQuestStatus);
    if (status == E_PREPARE_STATUS::READY) return READY;
    if (status == E_PREPARE_STATUS::NO_STAMINA) return NO_STAMINA;
    // Must stand before the search of the table, whose row for EVENT_ENDED would otherwise open
    // the common window.
    if (status == E_PREPARE_STATUS::EVENT_ENDED && tellsExtraEventsApart && isExtraEvent(choice->AREA_ID))
        return createErrorDialog(extraEventEnded, "EndEvent", "OverTimeEvent"), REFUSED;
    for (auto& refusal : refusals)
        if (refusal.status == status) return createErrorDialog(refusal.window, refusal.title, refusal.message), REFUSED;
    return createErrorDialog("Win_ErrorQuestStart", nullptr, "Message_QuestNotStarted"), REFUSED;
}

void QuestDeparture::rememberPlace() {
    Preferences::setInt("QuestSelectAreaId", choice->AREA_ID);
    Preferences::setInt("QuestSelectType", choice->IS_EVENT);
    Preferences::save();
}

Routine QuestDeparture::startApi() {
    // Nothing sets this back, so the component can prepare no second quest, whatever the answer.
    isQuestStart = true;
    // Stored first, since the answer may never come: before it offers to go on, the home scene asks the server whether the run lives.
    if (const auto status = ZT_LocalData::loadFirst<L_TEMP_STATUS>()) {
        status->QUEST_START_FLAG = 1;
        ZT_GameData::getInstance().copyParam(status);
        ZT_LocalData::saveData(status);
    }
    const L_TEMP_PREPARE& c = *choice;
    if (isEvent())
        co_await ZT_ApiMng::answer<StartEventQuestAPI>(this, c.AREA_ID, c.STAGE_ID, c.QUEST_ID, c.FIRST_USER_ID, c.USER_RAID_BOSS_ID, 0);
    else
        co_await ZT_ApiMng::answer<StartQuestAPI>(this, c.AREA_ID, c.STAGE_ID, c.QUEST_ID, c.QUEST_SUB_ID, 0);
    if (!isEvent()) AnalyticsMng::SendAnalytics(AnalyticsMng::TutorialStart);
}

Routine QuestDeparture::leave(Home& home, bool withVoice) {
    home.setEnableMenuBtn(false);
    AudioMng::stopBGM(0);
    if (withVoice) {
        ZT_PlayerPrefs::setData(ZT_PlayerPrefs::QUEST_START_VOICE, playDepartureVoice());
        // Holds the departure until no asset connection is open. Without a voice there is no such
        // wait.
        co_await until([] { return !ZT_ApiAssetMng::isConnect(); });
    }
    Quest::openBundlesAhead(this);
    home.cbTouchStart();
}

Routine QuestDeparture::setOff(Home& home, Text sQuest, bool isEvent) {
    const std::vector<Text> ids = split(sQuest, "-");
    if (ids.size() < 3) co_return logError("there is no quest " + sQuest);
    if (isUnderWay()) co_return;
    using namespace UserSelectQuestInfo;
    SelectAreaId = ZT_GameMaster::getInstance().nSelectAreaId = readInt(ids[0]).value_or(0);
    SelectStageId = readInt(ids[1]).value_or(0);
    SelectQuestId = readInt(ids[2]).value_or(0);
    const bool hasBoards = !isEvent && SelectQuestId >= 1 && SelectQuestId <= 4;
    // Without a fourth number, a normal quest from 1 to 4 gets board 1 and the others get 0:
    // "2-1-3" gives 1, "2-1-7" gives 0, "2-1-3-2" gives 2. The parameter isEvent hides the method
    // of that name here.
    SelectQuestSubId = ids.size() > 3 ? readInt(ids[3]).value_or(0) : hasBoards;
    QuestType = isEvent ? EventQuest : NormalQuest;
    SelectFriendId = ZT_User::Status()->USER_ID;
    // Copies the selection, so all the fields above must be set before it.
    chooseSelected(ZT_User::Status()->MAIN_DECK_ID);

    if (!checkDeck() || !ZT_User::CheckLimitOver()) co_return;
    // Stored before the server is asked, so an event quest that it refuses is remembered as well.
    rememberChoice();
    const E_OUTCOME outcome = co_await prepare();
    if (outcome == NO_STAMINA) createErrorDialog("Win_ErrorStamina", "Message_NonStamina", "Message_User_StaminaError");
    if (outcome != READY) co_return;
    rememberPlace();
    co_await startApi();
    co_await leave(home, isEvent);
}

// A null title is shown as an empty one. The button's handler is chosen here, so onWindowClick has
// to be set before the window opens.
void QuestDeparture::createErrorDialog(const Text& sName, const char* sTitle, const char* sMessage) {
    using namespace ZT_WindowMng;
    sRefusal = sName;
    const OnButtonClick close = bind(this, [](const Ref<Object>&, E_BTN_TYPE) { closeWindow(0); });
    addCommonPrefab(CHANGE, sName,
                    {{KEY_TITLE, sTitle ? ZT_CommonText::Get(sTitle) : Text("")}, {KEY_MESSAGE, ZT_CommonText::Get(sMessage)},
                     {KEY_C_BTN, ZT_CommonText::Get("Close")}},
                    ONE, {.center = onWindowClick ? onWindowClick : close});
}
