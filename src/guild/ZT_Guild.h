#pragma once
#include "core/Singleton.h"
#include "guild/ZT_GuildDef.h"
#include "data/records/Social.h"

/// All that is known of guilds: replies leave it here, pages read it. The player's own guild, membership and chat log are also
/// kept on the device.
class ZT_Guild : public Singleton<ZT_Guild> {
public:
    ZT_GuildDef::E_CODE Code{};           // of the last reply about guilds
    ZT_GuildDef::E_RAID_CODE RaidCode{};  // of the last one about guild raids
    bool IsChatUpdate = false;            // there are messages to fetch

    Ref<U_GUILD> Guild;                 // the player's own
    Ref<ListOf<L_GUILD_MEMBER>> Member;  // of it, with those who apply and those who are scouted
    Ref<ListOf<L_GUILD>> GuildList;     // that the player applies to or is scouted by
    Ref<ListOf<L_GUILD>> GuildSearchList, GuildRecommendList;
    Ref<L_GUILD> GuildInfo;  // the other guild that is looked at
    Ref<ListOf<L_GUILD_MEMBER>> GuildInfoMember;
    Ref<ListOf<L_CHAT_STAMP>> Stamp;  // that the player may send

    /// The player's membership; none outside guilds.
    const Ref<U_GUILD_MEMBER>& User() const { return cGuildUser; }
    /// Which messages the device has and how members are sorted is known here alone: a new row takes both over.
    void setUser(const Ref<U_GUILD_MEMBER>& user);
    void setLastChatId(int id);
    void setSortType(int type);

    /// The newest message last. A row with only a date stands before the first message of each day.
    const Ref<ListOf<L_GUILD_CHAT>>& Chat() const { return listChat; }
    /// Appends messages. While the membership's last one is 0 the log starts anew.
    void setChatList(const Ref<ListOf<L_GUILD_CHAT>>& chat);

    /// Puts a fresher row in the place of the one with its id, which hands on the player's standing. False if there is none.
    bool updateGuildList(const Ref<L_GUILD>& guild);
    void updateGuildSearchList(const Ref<L_GUILD>& guild);  // among found and recommended ones

    void load();
    void save() const;

    bool isHomeBatch() const;      // something waits for the player
    int scoutCount() const;        // guilds that scout the player
    int applyMemberCount() const;  // players who apply to the own guild
    int scoutMemberCount() const;  // players whom it scouts

private:
    Ref<U_GUILD_MEMBER> cGuildUser;
    Ref<ListOf<L_GUILD_CHAT>> listChat;
};
