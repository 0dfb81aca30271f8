/*
 * Holds the player's guild and membership and moves both to and from the device's storage, where
 * each is a list of which the first row counts.
 */
#include "guild/ZT_Guild.h"

#include "data/ZT_LocalData.h"
#include "data/records/Social.h"

namespace {
template <class T>
Ref<T> first(const Ref<ListOf<T>>& rows) { return rows && !rows->empty() ? rows->front() : nullptr; }
}  // namespace

void ZT_Guild::setGuild(const Ref<U_GUILD>& guild) { guild_ = guild; }

void ZT_Guild::setUser(const Ref<U_GUILD_MEMBER>& user) {
    if (user) {
        // Both values are taken from the old row before it is replaced. A membership that follows
        // none starts with 0 for each.
        user->LAST_CHAT_ID = user_ ? user_->LAST_CHAT_ID : 0;
        user->SORT_TYPE = user_ ? user_->SORT_TYPE : 0;
    }
    user_ = user;
}

void ZT_Guild::save() const {
    ZT_LocalData::saveData(guild_);
    ZT_LocalData::saveData(user_);
}

void ZT_Guild::load() {
    guild_ = first(ZT_LocalData::loadData<U_GUILD>());
    user_ = first(ZT_LocalData::loadData<U_GUILD_MEMBER>());
}

bool ZT_Guild::isHomeBatch() const { return guild_ && IsChatUpdate; }
