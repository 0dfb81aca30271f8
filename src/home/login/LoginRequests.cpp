/*
 * Takes the replies of the login checks apart and leaves them in the stored tables and on
 * ZT_GameMaster. There is one reader for each kind of bonus, and each request hands takeLoginReply
 * the readers it needs with the prefix of their keys. The joint request and the single ones share
 * these readers, so a key changed in a reader changes for both.
 */
#include "home/login/LoginRequests.h"

#include "core/ZT_GameMaster.h"
#include "data/OptionalReply.h"
#include "data/records/Gains.h"
#include "data/records/Player.h"
#include "data/records/Quests.h"
#include "data/records/System.h"

namespace {
// The enabled flag is read at once, while the prefix of the pass is set, and only its assignment
// is left to the lambda. Without the key it becomes 0. Despite its general name,
// nLoginBonusEnabled is written here from the pass's key alone.
void readPass(OptionalReply& reply, ZT_GameMaster& master) {
    reply.table<L_PAYMENT_LOGIN_BONUS>("L_PAYMENT_LOGIN_BONUS");
    reply.table<L_PAYMENT_LOGIN_BONUS_ITEM_INFO>("L_ITEM_INFO");
    reply.value("LOGIN_COUNT", master.nPaymentLoginBonusLoginCount);
    reply.value("BACKGROUND", master.sPaymentLoginBonusBackground);
    reply.value("IS_LAST_DAY", master.nPaymentLoginBonusIsLasyDay);
    reply.then([&master, enabled = intOf(reply["PAYMENT_LOGIN_BONUS_ENABLED"], 0)] { master.nLoginBonusEnabled = enabled; });
}

// Uses the same keys as readComeback but other tables and fields. A change to the form of these
// sheets has to be made in both.
void readRookie(OptionalReply& reply, ZT_GameMaster& master) {
    reply.table<L_ROOKIE_BONUS>("L_ROOKIE_BONUS");
    reply.table<L_ROOKIE_LOGIN_BONUS_ITEM_INFO>("L_ITEM_INFO");
    reply.table<L_ROOKIE_LOGIN_BONUS_ITEM_INFO_NEXT>("L_ITEM_INFO_NEXT");
    reply.value("LOGIN_COUNT", master.nRookieBonusLoginCount);
    reply.value("BACKGROUND", master.sRookieBonusBackground);
    reply.value("BACKGROUND_TODAY", master.sRookieBonusBackgroundToday);
    reply.value("BACKGROUND_TOMORROW", master.sRookieBonusBackgroundTomorrow);
}

void readComeback(OptionalReply& reply, ZT_GameMaster& master) {
    reply.table<L_COMEBACK_BONUS>("L_COMEBACK_BONUS");
    reply.table<L_COMEBACK_LOGIN_BONUS_ITEM_INFO>("L_ITEM_INFO");
    reply.table<L_COMEBACK_LOGIN_BONUS_ITEM_INFO_NEXT>("L_ITEM_INFO_NEXT");
    reply.value("LOGIN_COUNT", master.nComebackBonusLoginCount);
    reply.value("BACKGROUND", master.sComebackBonusBackground);
    reply.value("BACKGROUND_TODAY", master.sComebackBonusBackgroundToday);
    reply.value("BACKGROUND_TOMORROW", master.sComebackBonusBackgroundTomorrow);
}

// Reads two sheets in one go, the monthly one and that of seven days, with the totals of the
// month. The keys of the second sheet carry 7DAYS in their names, which keeps its count and item
// table apart from LOGIN_COUNT and L_ITEM_INFO under the same prefix.
void readRegular(OptionalReply& reply, ZT_GameMaster& master) {
    reply.table<L_LOGIN_BONUS>("L_LOGIN_BONUS");
    reply.table<L_LOGIN_BONUS_ITEM_INFO>("L_ITEM_INFO");
    reply.value("LOGIN_MONTH", master.nLoginBonusLoginMonth);
    reply.value("LOGIN_COUNT", master.nLoginBonusLoginCount);
    reply.value("BACKGROUND", master.sLoginBonusBackground);
    reply.value("IS_LOGIN_BONUS_7DAYS", master.bLoginBonusIs7days);
    reply.table<L_LOGIN_BONUS_7DAYS>("L_LOGIN_BONUS_7DAYS");
    reply.table<L_LOGIN_BONUS_7DAYS_ITEM_INFO>("L_LOGIN_BONUS_7DAYS_ITEM_INFO");
    reply.value("LOGIN_BONUS_7DAYS_SEAT_ID", master.nLoginBonus7DaysSeatId);
    reply.value("LOGIN_BONUS_7DAYS_COUNT", master.nLoginBonus7DaysCount);
    reply.value("LOGIN_BONUS_7DAYS_BACKGROUND", master.sLoginBonus7DaysBackground);
    reply.value("LOGIN_COMBO_COUNT", master.nLoginComboCount);
    reply.value("LOGIN_MONTH_TOTAL_COUNT", master.nLoginMonthTotalCount);
    reply.value("LOGIN_MONTH_TOTAL_REWARD_DAYS", master.nLoginMonthTotalRewardDays);
    reply.value("LOGIN_MONTH_TOTAL_REWARD_NAME", master.sLoginMonthTotalRewardName);
    reply.value("LOGIN_MONTH_TOTAL_REWARD_ASSET_PATH", master.sLoginMonthTotalRewardAssetPath);
    reply.value("LOGIN_MONTH_TOTAL_REWARD_ASSET_NAME", master.sLoginMonthTotalRewardAssetName);
    reply.value("LOGIN_MONTH_TOTAL_REWARD_CARD_ATTRIBUTE_TYPE", master.nLoginMonthTotalRewardCardAttributeType);
}

void readReserved(OptionalReply& reply, ZT_GameMaster&) {
    reply.table<L_PRESENT_RESERVED>("L_PRESENT_RESERVED");
    reply.table<L_PRESENT_RESERVED_ITEM>("L_PRESENT_RESERVED_ITEM");
}

void readYells(OptionalReply& reply, ZT_GameMaster& master) {
    reply.value("FRIEND_NUM", master.nFriendYellBonusFriendNum);
    reply.value("OTHER_NUM", master.nFriendYellBonusOtherNum);
    reply.value("TOTAL_POINT", master.nFriendYellBonusTotalPoint);
}

// A reply without the key hands on -1, so the id of an earlier talk doesn't stay behind.
void readTalk(OptionalReply& reply, ZT_GameMaster& master) {
    reply.then([&master, id = intOf(reply["NEXT_TALK_ID"], -1)] { master.nNextUserTalkId = id; });
    reply.table<L_TALK>("L_TALK");
}

// These items are merged by ITEM_ID, unlike the tables above, and a reply without the list leaves
// out the merge altogether.
void readItems(OptionalReply& reply, ZT_GameMaster&) {
    if (!reply["L_ITEM_LIST"].isNone()) reply.merge<L_ITEM_LIST>(&L_ITEM_LIST::ITEM_ID);
}

// A plain function pointer is enough, as the readers capture nothing. Those that need no master
// still take one to fit this signature.
struct LoginKeys {
    const char* prefix;
    void (*read)(OptionalReply&, ZT_GameMaster&);
};

void takeLoginReply(const JsonValue& json, std::initializer_list<LoginKeys> kinds) {
    OptionalReply reply(json);
    for (auto [prefix, read] : kinds) {
        // Has to be set before the reader runs: several kinds share names such as LOGIN_COUNT and
        // L_ITEM_INFO, and only the prefix tells them apart.
        reply.prefix = prefix;
        read(reply, ZT_GameMaster::getInstance());
    }
    // The prefix of the last kind still stands here, and every list below ends with the empty one.
    // apply comes last, once each reader has named its targets.
    reply.status();
    reply.apply();
}
}  // namespace

// The count of the pass comes as PL_LOGIN_COUNT and that of the beginners as RL_LOGIN_COUNT. The
// item list has no prefix.
void CheckAllLoginBonusAPI::onReply(const JsonValue& reply) {
    takeLoginReply(reply, {{"PL_", readPass}, {"RL_", readRookie}, {"CL_", readComeback}, {"NL_", readRegular}, {"PR_", readReserved},
                           {"FY_", readYells}, {"HT_", readTalk}, {"", readItems}});
}

// A single request has one kind in its reply and so needs no prefix. It writes to the same places
// as the joint one.
void CheckLoginBonusAPI::onReply(const JsonValue& reply) { takeLoginReply(reply, {{"", readRegular}}); }
void CheckRookieBonusAPI::onReply(const JsonValue& reply) { takeLoginReply(reply, {{"", readRookie}}); }
void CheckComebackBonusAPI::onReply(const JsonValue& reply) { takeLoginReply(reply, {{"", readComeback}}); }
void CheckPaymentLoginBonusAPI::onReply(const JsonValue& reply) { takeLoginReply(reply, {{"", readPass}}); }
void CheckPresentReservedAPI::onReply(const JsonValue& reply) { takeLoginReply(reply, {{"", readReserved}}); }
