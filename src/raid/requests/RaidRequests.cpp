/*
 * Sends the raid's requests and files their replies in the local tables. Apart from the battle
 * log's, each reply first sets the shared raid code, which callers read once the request is
 * answered. Preparing comes before starting: the first brings the battle's tables, while the
 * second updates only the raid status and the player's.
 */
#include "raid/requests/RaidRequests.h"

#include "data/ReplyTables.h"
#include "data/ZT_Guild.h"
#include "data/ZT_LocalData.h"
#include "data/ZT_User.h"
#include "data/records/Battle.h"

namespace {
/// A reply without one counts as no success.
ZT_GuildDef::E_RAID_CODE takeRaidCode(const JsonValue& reply) {
    // Stored and returned in one step, so that a caller can both publish the code and branch on
    // it.
    return ZT_Guild::getInstance().RaidCode = ZT_GuildDef::E_RAID_CODE(intOf(reply["RESULT"]["RAID_CODE"], 0));
}

/// Only the columns that the reply has change.
void storeRaidStatus(const JsonValue& reply) {
    // A reply without this table must not touch the saved status.
    if (reply["L_TEMP_RAID_STATUS"].isNone()) return;
    // Merged into the row in memory first; that whole row is then saved, together with the columns
    // that the reply left out.
    gameData().setParam<L_TEMP_RAID_STATUS>(reply["L_TEMP_RAID_STATUS"]);
    ZT_LocalData::saveData(gameData().cL_TempRaidStatus);
}
}  // namespace

void GetGuildRaidAPI::onReply(const JsonValue& reply) {
    takeRaidCode(reply);
    storeTables(reply, {"L_GUILD_RAID_STATUS", "L_GUILD_RAID_ENEMY", "L_GUILD_RAID_ENEMY_BATTLE_LOG", "L_GUILD_RAID_USE_CARD",
                        "L_GUILD_RAID_RESULT", "L_GUILD_RAID_RESULT_MEMBER", "L_GUILD_RAID_REWARD", "L_GUILD_FRIEND"});
}

void GetGuildRaidBattleLogAPI::onReply(const JsonValue& reply) { storeTable(reply, "L_GUILD_RAID_ENEMY_BATTLE_LOG"); }

PrepareGuildRaidAPI::PrepareGuildRaidAPI(int nRaidEnemyId, int nRaidDeckId, int nFriendId, int nIsPlaying, OnSuccess onSuccess)
    : ZT_ApiBase("/guildraid", "PrepareGuildRaidAPI", std::move(onSuccess)) {
    addParam("RAID_ENEMY_ID", nRaidEnemyId);
    addParam("RAID_DECK_ID", nRaidDeckId);
    addParam("FRIEND_ID", nFriendId);
    addParam("IS_PLAYING", nIsPlaying);
}

void PrepareGuildRaidAPI::onReply(const JsonValue& reply) {
    // A refusal leaves the tables of an earlier battle as they are, since both the clearing and
    // the storing wait for success.
    if (takeRaidCode(reply) == ZT_GuildDef::E_RAID_CODE::SUCCESS) {
        // A battle writes these itself, so those of an older one would count for this one.
        ZT_LocalData::removeData<L_TEMP_BATTLE_DAMAGED>();
        ZT_LocalData::removeData<L_TEMP_CAST_STATUS>();
        ZT_LocalData::removeData<L_TEMP_BATTLE_SYMBOL>();
        // Kept out of the list below, because this row is merged column by column.
        storeRaidStatus(reply);
        storeTables(reply, {"L_TEMP_FRIEND", "L_TEMP_DECK", "L_TEMP_AVATAR_SKILL", "L_TEMP_BATTLE_SKILL",
                            "L_TEMP_SKILL_UPPER", "L_TEMP_SKILL", "L_TEMP_SKILL_FLOOR", "L_TEMP_ENEMY", "L_TEMP_ENEMY_DETAIL",
                            "L_TEMP_ENEMY_DROP", "L_TEMP_GP", "L_TEMP_TREASURE", "L_TEMP_NOTE", "L_TEMP_BONUS_CHARACTER",
                            "L_TEMP_BONUS_SYMBOL", "L_TEMP_BONUS_VOLUME", "L_TEMP_SIGNBOARD", "L_TEMP_GOAL", "L_TEMP_RECOVERY",
                            "L_TEMP_DOOR", "L_TEMP_SWITCH", "L_TEMP_NPC", "L_TEMP_DAMAGE_EFFECT", "L_TEMP_EFFECT_TILE",
                            "L_TEMP_BREAK_TILE", "L_TEMP_WARP"});
    }
    // Taken after a refusal as well.
    ZT_User::SetU_Status(reply);
}

StartGuildRaidAPI::StartGuildRaidAPI(int nRaidEnemyId, int nRaidDeckId, int nIsPlaying, OnSuccess onSuccess)
    : ZT_ApiBase("/guildraid", "StartGuildRaidAPI", std::move(onSuccess)) {
    addParam("RAID_ENEMY_ID", nRaidEnemyId);
    addParam("RAID_DECK_ID", nRaidDeckId);
    addParam("IS_PLAYING", nIsPlaying);
}

void StartGuildRaidAPI::onReply(const JsonValue& reply) {
    takeRaidCode(reply);
    // Not tied to the code: whatever status the reply carries is stored.
    storeRaidStatus(reply);
    ZT_User::SetU_Status(reply);
}
