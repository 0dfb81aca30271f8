/*
 * Holds the player's status as one object shared by a static here and the game data, with a copy
 * in the local table. New statuses pass through SetU_Status, which replaces them together or,
 * without a valid user id, goes back to the stored one. The getters and limit checks read through
 * Status(), which loads the table when nothing is held yet.
 */
#include "data/ZT_User.h"

#include <algorithm>

#include "core/PushMng.h"
#include "core/ZT_CommonText.h"
#include "core/ZT_Config.h"
#include "core/ZT_Def.h"
#include "core/ZT_GameMaster.h"
#include "data/Filler.h"
#include "data/ZT_GameData.h"
#include "data/ZT_LocalData.h"
#include "data/ZT_PlayerPrefs.h"
#include "data/records/Avatar.h"
#include "data/records/Cards.h"
#include "engine/base/Format.h"

namespace {
// Null until the first load; handed out by reference so that callers can replace it.
Ref<U_STATUS>& current() {
    static Ref<U_STATUS> status;
    return status;
}

int configuredId() { return readInt(ZT_Config::getInstance().sUserId).value_or(0); }
}  // namespace

namespace ZT_User {
Ref<U_STATUS> Status() { return current() ? current() : loadUserStatus(); }

// A fresh status is not written to the table, so it lasts only until a valid one is set or the
// next load.
Ref<U_STATUS> loadUserStatus() {
    const auto stored = ZT_LocalData::loadFirst<U_STATUS>();
    current() = stored ? stored : make<U_STATUS>();
    return ZT_GameData::getInstance().cU_Status = current();
}

bool SetU_Status(const JsonValue& reply) {
    const JsonValue row = reply["U_STATUS"];
    if (row.isList() && row.size() == 0) return false;  // so servers write one without columns
    // A row that converts to none leaves the present status as it is; only one without a positive
    // USER_ID makes the other overload reload the table.
    auto status = ZT_Master::convartClass_fromDic<U_STATUS>(row);
    return status && SetU_Status(status);
}

void takeStatusAfterBattle(const JsonValue& reply) {
    ZT_GameMaster& master = ZT_GameMaster::getInstance();
    master.cUserEventQuestUStatus = ZT_Master::convartClass_fromDic<U_STATUS>(reply["U_STATUS"]);
    if (!master.cBeforeUStatus) master.cBeforeUStatus = make<U_STATUS>();
    // Copied before SetU_Status puts the new status in its place; cU_Status must already be set
    // here.
    master.cBeforeUStatus->copy(*ZT_GameData::getInstance().cU_Status);
    SetU_Status(reply);
}

// True means that the status was accepted, not that it was written: the result of saveData is
// dropped.
bool SetU_Status(const Ref<U_STATUS>& status) {
    if (!status || status->USER_ID <= 0) return loadUserStatus(), false;
    ZT_GameData::getInstance().cU_Status = current() = status;
    ZT_LocalData::saveData(status);
    SetLocalPushStaminaMax(*status);
    return true;
}

void setAccount(const Ref<U_STATUS>& status) {
    // Saves a second time because SetU_Status doesn't tell whether its own save worked.
    if (!SetU_Status(status) || !ZT_LocalData::saveData(status)) throw ConversionError("the account can't be stored");
}

void SetLocalPushStaminaMax(const U_STATUS& status) {
    auto push = PushMng::getInstance();
    if (!push) return;
    // Without a stored setting the reminder is on. Stamina that is already full cancels a pending
    // one.
    if (ZT_PlayerPrefs::getData(ZT_PlayerPrefs::CONFIG_STAMINA_NOTICE, 1) != 1 || status.STM >= status.STM_MAX)
        return push->OnLocalNotificationCancel(ZT_Def::STAMINA);
    // Minutes per point times the missing points: at 5 minutes, 10 of 30 gives 100 minutes. An
    // unreadable setting counts as 1.
    const int minutes = readInt(ZT_CommonSetting::Get("STM_HEAL_MINUTE")).value_or(1) * (status.STM_MAX - status.STM);
    push->OnLocalNotification(ZT_Def::STAMINA, ZT_CommonText::Get("LocalPushTag_StaminaMax"),
                              ZT_CommonText::Get("LocalPushMessage_StaminaMax"), TimeSpan::ofSeconds(minutes * 60.0));
}

int GetUserStone() { return Status()->PURCHASE_STONE + Status()->FREE_STONE; }
int GetUserPoint() { return Status()->YELL_POINT; }
int GetUserGold() { return Status()->GOLD; }
int GetUserLevel() { return Status()->LV; }
int GetUserStamina() { return Status()->STM; }
int GetUserStaminaMax() { return Status()->STM_MAX; }
int GetUserCardMax() { return Status()->CARD_MAX; }
int GetUserCostumeMax() { return Status()->COSTUME_MAX; }
bool GetIsInvited() { return Status()->IS_INVITED > 0; }
Text GetShortNews() { return Status()->MY_ROOM_SHORT_NEWS; }

int GetCharaId() {
    // Starts at 1 because 0 is the answer for no match.
    for (int id = 1; id < int(std::size(ZT_Def::CHARA_NAME)); ++id)
        if (Status()->AVATAR_IMG == Text("_UI_Header_AvatarIcon_") + ZT_Def::CHARA_NAME[id]) return id;
    return 0;
}

// A max of 0 counts as full and avoids the division; 3 of 4 gives 0.75, 5 of 4 gives 1. Negative
// values are not raised to 0.
float GatProgressValue(float now, float max) { return max == 0 ? 1 : std::min(now / max, 1.f); }

bool isCardCountcheck() {
    auto cards = ZT_LocalData::loadData<L_CARD>();
    return !cards || int(cards->size()) <= Status()->CARD_MAX;
}

bool isAvatarItemCountcheck() {
    auto items = ZT_LocalData::loadData<L_USER_AVATAR_ITEM>({{"USER_ID", configuredId()}});
    if (!items) return true;
    // Lost and sold items stay out of the count, though the table can hold them.
    auto owned = std::count_if(items->begin(), items->end(), [](auto& item) { return item->STATUS == 1 || item->STATUS == 2; });
    return owned <= Status()->COSTUME_MAX;
}

bool isCardDeckCostcheck() {
    auto deck = ZT_GameData::getInstance().listU_DeckStatus->find(&U_DECK_STATUS::DECK_ID, Status()->MAIN_DECK_ID);
    // No such deck passes, and so does a cost equal to the limit.
    return !deck || deck->COST_TOTAL <= Status()->CARD_COST_MAX;
}

bool isAvatarCostcheck() {
    // The first active avatar of the configured user decides; with none the check fails, unlike
    // the checks above.
    for (auto& avatar : ZT_GameData::getInstance().listL_UserAvatar)
        if (avatar->IS_ACTIVE == 1 && avatar->USER_ID == configuredId()) return avatar->AVATAR_COSTS <= Status()->AVATAR_COST_MAX;
    return false;
}
}  // namespace ZT_User
