/*
 * Holds the guild data of the running game and carries the player's guild, membership and chat log
 * to and from files. Setters take over replies. The log hangs on the membership's LAST_CHAT_ID:
 * while that is 0, the next setChatList starts a new log. isChatStored_ ties memory to the file: a
 * change of the log clears it, load sets it, and save writes the log only while it is false.
 */
#include "data/ZT_Guild.h"

#include <algorithm>

#include "core/ZT_Master.h"
#include "data/ZT_LocalData.h"

using namespace ZT_GuildDef;

namespace {
template <class T>
int countOf(const Ref<ListOf<T>>& rows, E_SUBSCRIPTION_STATE state) {
    return int(std::count_if(begin(rows), end(rows), [state](auto& row) { return row->SUBSCRIBE_STATE == state; }));
}
}  // namespace

void ZT_Guild::setUser(const Ref<U_GUILD_MEMBER>& user) {
    const auto former = std::exchange(cGuildUser, user);
    if (!user) return;
    user->LAST_CHAT_ID = former ? former->LAST_CHAT_ID : 0;
    user->SORT_TYPE = former ? former->SORT_TYPE : 0;
    // Comes after the exchange, so the 0 goes into the new row, over the id that was just copied.
    if (former && former->GUILD_ID != user->GUILD_ID) forgetChat();  // it was another guild's
}

void ZT_Guild::setLastChatId(int id) {
    if (cGuildUser) cGuildUser->LAST_CHAT_ID = id;
}

void ZT_Guild::setSortType(int type) {
    if (cGuildUser) cGuildUser->SORT_TYPE = type;
}

void ZT_Guild::setChatList(const Ref<ListOf<L_GUILD_CHAT>>& chat) {
    isChatStored_ = false;
    // LAST_CHAT_ID is read as it stood before these messages, so a caller sets the new id
    // afterwards.
    if (!listChat || !cGuildUser || !cGuildUser->LAST_CHAT_ID) listChat = make<ListOf<L_GUILD_CHAT>>();
    int64_t day = listChat->empty() ? 0 : ZT_Master::convertDateDay(listChat->back()->CHAT_DATE);
    for (auto& message : chat) {
        // The exchange puts this message's day into day and hands out the previous one. After a
        // log that ends on day 5, messages of days 5, 6 and 6 get one date row, before the second.
        if (int64_t former = std::exchange(day, ZT_Master::convertDateDay(message->CHAT_DATE)); former != day) {
            auto& date = *listChat->emplace_back(make<L_GUILD_CHAT>());
            date.CHAT_TYPE = int(E_CHAT_TYPE::DATE);
            date.CHAT_DATE = message->CHAT_DATE;
        }
        listChat->push_back(message);
    }
}

void ZT_Guild::forgetChat() {
    // The id goes first: with any value but 0, setChatList would append nothing and leave the old
    // log.
    setLastChatId(0);
    setChatList(nullptr);
}

void ZT_Guild::beginAnew() {
    setSortType(0);
    forgetChat();
}

bool ZT_Guild::isMember() const { return cGuild && cGuildUser && cGuildUser->SUBSCRIBE_STATE == E_SUBSCRIPTION_STATE::SUBSCRIDE; }

bool ZT_Guild::updateGuildList(const Ref<L_GUILD>& guild) {
    for (auto& row : listGuild)
        if (row->ID == guild->ID) {
            guild->SUBSCRIBE_STATE = row->SUBSCRIBE_STATE;
            row = guild;
            return true;
        }
    return false;
}

void ZT_Guild::updateGuildSearchList(const Ref<L_GUILD>& guild) {
    for (auto& list : {listGuildSearch, listGuildRecommend})
        for (auto& row : list)
            if (row->ID == guild->ID) row = guild;
}

void ZT_Guild::load() {
    if (const auto guild = ZT_LocalData::loadFirst<U_GUILD>()) cGuild = guild;
    if (const auto user = ZT_LocalData::loadFirst<U_GUILD_MEMBER>()) cGuildUser = user;
    listChat = ZT_LocalData::loadData<L_GUILD_CHAT>();
    isChatStored_ = true;
    if (!listChat) setLastChatId(0);  // a lost log is fetched anew
}

/// A changed log and the number of its last message belong together. Should only one of them be stored, there is no log.
void ZT_Guild::save() const {
    const bool isChatNew = listChat && !isChatStored_;
    // The old log goes before the new id is written. If the game stops in between, load finds no
    // log and sets the id to 0.
    if (isChatNew) ZT_LocalData::removeData<L_GUILD_CHAT>();
    ZT_LocalData::saveData(cGuild);
    const bool isUserStored = ZT_LocalData::saveData(cGuildUser);
    if (isChatNew) isChatStored_ = isUserStored && ZT_LocalData::saveData(listChat);
}

void ZT_Guild::deleteFiles() const {
    ZT_LocalData::removeData<U_GUILD>();
    ZT_LocalData::removeData<U_GUILD_MEMBER>();
    ZT_LocalData::removeData<L_GUILD_CHAT>();
    // The log in memory has no file now, so the next save has to write it.
    isChatStored_ = false;
}

bool ZT_Guild::isHomeBatch() const {
    if (!cGuildUser || !(cGuildUser->SUBSCRIBE_STATE == E_SUBSCRIPTION_STATE::SUBSCRIDE)) return scoutCount() > 0;
    if (Code == E_CODE::WELCOME_GUILD || IsChatUpdate) return true;
    return cGuildUser->POSITION == E_POSITION::LERDER && applyMemberCount() + scoutMemberCount() > 0;
}

int ZT_Guild::scoutCount() const {
    return countOf(listGuild, E_SUBSCRIPTION_STATE::SCOUT);
}
int ZT_Guild::applyMemberCount() const {
    return countOf(listMember, E_SUBSCRIPTION_STATE::APPLYING);
}
int ZT_Guild::scoutMemberCount() const {
    return countOf(listMember, E_SUBSCRIPTION_STATE::SCOUT);
}
