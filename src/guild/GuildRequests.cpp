/*
 * Moves the replies to guild requests into the one ZT_Guild object that the pages read. A
 * request's step flags choose which common tables are taken, and its takeOwn adds what is special
 * to it. The order is fixed: outcome first, then the tables, the request's own part, chat and
 * news, and saving at the end so that it covers all of them.
 */
#include "guild/GuildRequests.h"

#include "core/ZT_Master.h"
#include "data/ReplyTables.h"
#include "data/ZT_Guild.h"

namespace {
template <class T>
Ref<ListOf<T>> rowsOf(const JsonValue& table) {
    return ZT_Master::convartClass_fromDics<T>(table);
}

/// None in the place of an empty list.
template <class T>
Ref<ListOf<T>> someRowsOf(const JsonValue& table) {
    const auto list = rowsOf<T>(table);
    // Lets callers treat a missing table and an empty one alike, with a single null check.
    return list && !list->empty() ? list : nullptr;
}

template <class T>
Ref<T> firstRowOf(const JsonValue& table) {
    const auto list = someRowsOf<T>(table);
    return list ? list->front() : nullptr;
}

/// The log hears of the messages while the former last one still counts.
void takeChat(const JsonValue& reply) {
    ZT_Guild& guild = ZT_Guild::getInstance();
    const auto messages = someRowsOf<L_GUILD_CHAT>(reply["L_GUILD_CHAT"]);
    // Here -1 means that the reply has no such id, so an id of 0 is still stored. Without new
    // messages the chat list is left as it is.
    const int last = hasKey(reply, "LAST_CHAT_ID") ? requiredInt(reply, "LAST_CHAT_ID") : -1;
    if (messages) guild.setChatList(messages);
    if (last >= 0) guild.setLastChatId(last);
}
}  // namespace

void GuildApi::onReply(const JsonValue& reply) {
    ZT_Guild& guild = ZT_Guild::getInstance();
    // Stored before the steps, since forgetting the chat depends on this reply's code and not on
    // the former one.
    guild.Code = ZT_GuildDef::E_CODE(requiredInt(reply["RESULT"], "GUILD_CODE"));
    if (steps_ & farewell && guild.Code == ZT_GuildDef::E_CODE::SUCCESS) guild.forgetChat();
    // These two are set even when the reply has no row, which clears the former guild or
    // membership. The lists below are touched when their key is present; an empty list then
    // replaces the old one.
    if (steps_ & ownGuild) guild.setGuild(firstRowOf<U_GUILD>(reply["U_GUILD"]));
    if (steps_ & membership) guild.setUser(firstRowOf<U_GUILD_MEMBER>(reply["U_GUILD_MEMBER"]));
    if (steps_ & lists && hasKey(reply, "L_GUILD")) guild.setGuildList(rowsOf<L_GUILD>(reply["L_GUILD"]));
    if (steps_ & lists && hasKey(reply, "L_GUILD_MEMBER")) guild.setMember(rowsOf<L_GUILD_MEMBER>(reply["L_GUILD_MEMBER"]));
    // Runs after the common tables, so a request can override them, and before saving, so its
    // changes are kept.
    takeOwn(reply);
    if (steps_ & chat) takeChat(reply);
    // A reply without the key leaves the former mark standing.
    if (steps_ & news && hasKey(reply, "IS_UPDATE_CHAT")) guild.IsChatUpdate = intOf(reply["IS_UPDATE_CHAT"], 0) == 1;
    if (steps_ & saved) guild.save();
}

// The ownGuild step is left out on purpose of the flags: takeOwn stores the guild when the reply
// has one and otherwise leaves the present one alone.
CreateGuildAPI::CreateGuildAPI(const Text& sGuildName, int nPolicyType, int nConditionType, const Text& sComment,
                               OnSuccess onSuccess)
    : GuildApi("CreateGuildAPI", membership | lists | saved, std::move(onSuccess)) {
    addParam("GUILD_NAME", sGuildName);
    addParam("POLICY", nPolicyType);
    addParam("CONDITION_TYPE", nConditionType);
    addParam("COMMENT", sComment);
}

void CreateGuildAPI::takeOwn(const JsonValue& reply) {
    ZT_Guild& guild = ZT_Guild::getInstance();
    if (hasKey(reply, "U_GUILD")) guild.setGuild(firstRowOf<U_GUILD>(reply["U_GUILD"]));
    guild.setSortType(0);
    // A chat request asks for what follows the last id, so 0 makes the new guild's chat start from
    // its beginning.
    guild.setLastChatId(0);
}

CustomGuildAPI::CustomGuildAPI(int nPolicyType, int nConditionType, const Text& sComment, OnSuccess onSuccess)
    : GuildApi("CustomGuildAPI", ownGuild | news | saved, std::move(onSuccess)) {
    addParam("POLICY", nPolicyType);
    addParam("CONDITION_TYPE", nConditionType);
    addParam("COMMENT", sComment);
}

void GetGuildAPI::takeOwn(const JsonValue& reply) {
    ZT_Guild& guild = ZT_Guild::getInstance();
    // The player's own guild has come in through the common steps, which leaves the
    // recommendations; an empty list becomes null. For another guild the flags are 0, so the rows
    // below go into the separate guild info and the player's own tables stay untouched.
    if (bMode) return guild.setRecommendGuildList(someRowsOf<L_GUILD>(reply["L_GUILD_RECOMMEND"]));
    if (hasKey(reply, "L_GUILD")) guild.setGuildInfo(firstRowOf<L_GUILD>(reply["L_GUILD"]));
    if (hasKey(reply, "L_GUILD_MEMBER")) guild.setGuildInfoMember(someRowsOf<L_GUILD_MEMBER>(reply["L_GUILD_MEMBER"]));
}

// Builds on the search by id with an id of 0 and adds the three criteria to it.
SearchGuildAPI::SearchGuildAPI(const Text& sGuildName, int nPolicyType, int nConditionType, OnSuccess onSuccess)
    : SearchGuildAPI(0, std::move(onSuccess)) {
    addParam("GUILD_NAME", sGuildName);
    addParam("POLICY", nPolicyType);
    addParam("CONDITION_TYPE", nConditionType);
}

void SearchGuildAPI::takeOwn(const JsonValue& reply) {
    ZT_Guild& guild = ZT_Guild::getInstance();
    // An empty result is stored as an empty list, so a search that finds nothing replaces the hits
    // of the one before.
    if (hasKey(reply, "L_GUILD_SEARCH")) guild.setGuildSearchList(rowsOf<L_GUILD>(reply["L_GUILD_SEARCH"]));
    if (hasKey(reply, "L_GUILD_MEMBER_SEARCH")) guild.setGuildInfoMember(rowsOf<L_GUILD_MEMBER>(reply["L_GUILD_MEMBER_SEARCH"]));
}

void GetGuildChatAPI::takeOwn(const JsonValue& reply) {
    // Stamps are replaced when the reply brings some; otherwise the known ones remain.
    if (const auto stamps = someRowsOf<L_CHAT_STAMP>(reply["L_CHAT_STAMP"])) ZT_Guild::getInstance().setStampList(stamps);
}

// A stamp and a written message use the same request and differ in one parameter, STAMP_ID or
// COMMENT. Both send the last known id, and the chat step takes the messages that come back.
SendGuildChatAPI::SendGuildChatAPI(int nStampId, int nLastChatId, OnSuccess onSuccess)
    : GuildApi("SendGuildChatAPI", "STAMP_ID", nStampId, chat | news | saved, std::move(onSuccess)) {
    addParam("LAST_CHAT_ID", nLastChatId);
}

SendGuildChatAPI::SendGuildChatAPI(const Text& sMess, int nLastChatId, OnSuccess onSuccess)
    : GuildApi("SendGuildChatAPI", chat | news | saved, std::move(onSuccess)) {
    addParam("COMMENT", sMess);
    addParam("LAST_CHAT_ID", nLastChatId);
}
