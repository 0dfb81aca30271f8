#include "guild/GuildRequests.h"

#include "core/ZT_Master.h"
#include "data/ReplyTables.h"
#include "guild/ZT_Guild.h"

namespace {
template <class T>
Ref<T> firstRowOf(const JsonValue& rows) {
    const auto list = ZT_Master::convartClass_fromDics<T>(rows);
    return list && !list->empty() ? list->front() : nullptr;
}
}  // namespace

void GuildRequest::onReply(const JsonValue& reply) {
    ZT_Guild& guild = ZT_Guild::getInstance();
    guild.Code = ZT_GuildDef::E_CODE(requiredInt(reply["RESULT"], "GUILD_CODE"));
    guild.setGuild(firstRowOf<U_GUILD>(reply["U_GUILD"]));
    guild.setUser(firstRowOf<U_GUILD_MEMBER>(reply["U_GUILD_MEMBER"]));
    if (hasKey(reply, "L_GUILD")) guild.setGuildList(ZT_Master::convartClass_fromDics<L_GUILD>(reply["L_GUILD"]));
    if (hasKey(reply, "L_GUILD_MEMBER")) guild.setMember(ZT_Master::convartClass_fromDics<L_GUILD_MEMBER>(reply["L_GUILD_MEMBER"]));
    if (hasKey(reply, "IS_UPDATE_CHAT")) guild.IsChatUpdate = intOf(reply["IS_UPDATE_CHAT"], 0) == 1;
    guild.save();
}
