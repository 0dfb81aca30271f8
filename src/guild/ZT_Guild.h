#pragma once
#include "core/Singleton.h"
#include "data/Record.h"

struct L_CHAT_STAMP;
struct L_GUILD;
struct L_GUILD_MEMBER;
struct U_GUILD;
struct U_GUILD_MEMBER;

namespace ZT_GuildDef {
enum E_CODE { SUCCESS = 200 };
enum E_RAID_CODE { SYSTEM_MAINTENANCE = 586, OUT_OF_EVENT_TIME = 587 };
}  // namespace ZT_GuildDef

/// What the client knows of the player's guild.
class ZT_Guild : public Singleton<ZT_Guild> {
public:
    int Code = ZT_GuildDef::SUCCESS;  // the last result of a guild request
    int RaidCode = ZT_GuildDef::SUCCESS;
    bool IsChatUpdate = false;  // new chat is waiting
    Ref<ListOf<L_GUILD>> listGuild;
    Ref<ListOf<L_GUILD_MEMBER>> listMember;
    Ref<ListOf<L_CHAT_STAMP>> Stamp;

    const Ref<U_GUILD>& guild() const { return guild_; }
    const Ref<U_GUILD_MEMBER>& user() const { return user_; }
    void setGuild(const Ref<U_GUILD>& guild);
    /// What the player has read and how the list is sorted stays.
    void setUser(const Ref<U_GUILD_MEMBER>& user);

    void save() const;
    void load();
    bool isHomeBatch() const;  // something at the guild waits for the player

private:
    Ref<U_GUILD> guild_;
    Ref<U_GUILD_MEMBER> user_;
};
