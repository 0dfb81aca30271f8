/*
 * Builds the requests of the home scene and files what comes back. The constructors add the
 * parameters; onReply puts lists into their tables and single values into ZT_GameMaster, where the
 * code that waited for the answer finds them. Giving up a match only sends and has no onReply of
 * its own.
 */
#include "home/HomeRequests.h"

#include "core/ZT_Config.h"
#include "core/ZT_Def.h"
#include "core/ZT_GameMaster.h"
#include "core/ZT_Master.h"
#include "data/ZT_User.h"
#include "data/records/Battle.h"
#include "data/records/Cards.h"
#include "data/records/Gains.h"
#include "data/records/Player.h"
#include "data/records/Social.h"
#include "data/ReplyTables.h"
#include "engine/base/Format.h"

namespace {
ZT_GameMaster& master() { return ZT_GameMaster::getInstance(); }

/// A background that is over, or unknown, gives way to the first one.
int validBackground(int nBgId) {
    // Needs M_BACKGROUND to be loaded, since without its row even a valid id falls back to the
    // default.
    Ref<M_BACKGROUND> row = ZT_GameData::getInstance().dicM_Background->get(toText(nBgId));
    return row && ZT_Master::isInTime(row->START_DATE, row->END_DATE) ? nBgId : ZT_Def::DEFAULT_BG_ID;
}
}  // namespace

GetEventPointListAPI::GetEventPointListAPI(int tab, OnSuccess onSuccess) : ZT_ApiBase("/item", "GetEventPointListAPI", std::move(onSuccess)) {
    master().nEventPointTabNo = tab;
    addParam("TAB_NO", tab);
    putTransactionLast();
}

void GetEventPointListAPI::onReply(const JsonValue& reply) {
    master().sEventPointNowDate = reply["NOW_DATE"].text();
    storeTable(reply, "L_EVENT_POINT", "EVENT_POINT_LIST");
    // An empty item list leaves the stored items alone, while the event points are stored in
    // either case.
    if (reply["ITEM_LIST"].size() > 0) storeTable(reply, "L_ITEM_LIST", "ITEM_LIST");
}

void GetBackgroundListAPI::onReply(const JsonValue& reply) {
    storeTable(reply, "U_BACKGROUND", "BG_LIST");
    // Without an id in the reply the present one is kept, but it is checked too, so a background
    // whose time has run out is replaced.
    master().nBgId = validBackground(intOf(reply["SET_BG_ID"], master().nBgId));
}

SetUserBackgroundAPI::SetUserBackgroundAPI(int nBgId, OnSuccess onSuccess)
    : ZT_ApiBase("/background", "SetUserBackgroundAPI", std::move(onSuccess)) {
    addParam("BG_ID", nBgId);
}

void SetUserBackgroundAPI::onReply(const JsonValue& reply) {
    storeTable(reply, "U_BACKGROUND", "BG_LIST");
    // A reply without an id leaves the present background in use.
    master().nBgId = intOf(reply["SET_BG_ID"], master().nBgId);
}

CheckResumeRaidAPI::CheckResumeRaidAPI(int raidEnemyId, OnSuccess onSuccess)
    : ZT_ApiBase("/guildraid", "CheckResumeRaidAPI", std::move(onSuccess)) {
    addParam("RAID_ENEMY_ID", raidEnemyId);
    putTransactionLast();
}

// No answer to the question counts as 0, and Home::resumeBattle then drops the raid without asking
// the player.
void CheckResumeRaidAPI::onReply(const JsonValue& reply) { master().nResumeRaidIsPlaying = intOf(reply["IS_PLAYING"], 0); }

SetLoseForcePvpAPI::SetLoseForcePvpAPI(const L_TEMP_PVP_STATUS& match, OnSuccess onSuccess)
    : ZT_ApiBase("/pvp", "SetLoseForcePvpAPI", std::move(onSuccess)) {
    addParam("L_TEMP_PVP_STATUS", match);
}
