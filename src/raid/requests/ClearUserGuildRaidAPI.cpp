/*
 * Packs a battle's outcome into one request and takes the server's verdict and the player's status
 * from the reply. The code is stored first, whether or not a status came along.
 */
#include "raid/requests/ClearUserGuildRaidAPI.h"

#include "data/ReplyTables.h"
#include "data/ZT_Guild.h"
#include "data/ZT_User.h"

ClearUserGuildRaidAPI::ClearUserGuildRaidAPI(int nId, int nTotalDamaged, const Ref<ListOf<L_TEMP_ENEMY_DETAIL>>& listEnemyDetail,
                                             OnSuccess onSuccess)
    : ZT_ApiBase("/guildraid", "ClearUserGuildRaidAPI", std::move(onSuccess)) {
    addParam("RAID_ENEMY_ID", nId);
    addParam("TOTAL_DAMAGED", nTotalDamaged);
    std::vector<Text> rows;  // each travels as a text of its own
    for (auto& row : listEnemyDetail) rows.push_back(row->toJson());
    addParam("L_TEMP_ENEMY_DETAIL", rows);
}

void ClearUserGuildRaidAPI::onReply(const JsonValue& reply) {
    ZT_Guild::getInstance().RaidCode = ZT_GuildDef::E_RAID_CODE(intOf(reply["RESULT"]["RAID_CODE"], 0));
    // A reply without a status object leaves the player's status as it was.
    if (reply["U_STATUS"].isObject()) ZT_User::takeStatusAfterBattle(reply);
}
