#pragma once
#include "core/Singleton.h"
#include "data/ZT_GuildDef.h"
#include "data/records/Social.h"

/// All that is known of guilds: replies leave it here, pages read it. The player's own guild, membership and chat log are also
/// kept on the device.
class ZT_Guild : public Singleton<ZT_Guild> {
public:
    using Guilds = Ref<ListOf<L_GUILD>>;
    using Members = Ref<ListOf<L_GUILD_MEMBER>>;

    ZT_GuildDef::E_CODE Code{};           // of the last reply about guilds
    ZT_GuildDef::E_RAID_CODE RaidCode{};  // of the last one about guild raids
    bool IsChatUpdate = false;            // there are messages to fetch

    // Each may be none.
    const Ref<U_GUILD>& Guild() const { return cGuild; }  // the player's own
    void setGuild(const Ref<U_GUILD>& guild) { cGuild = guild; }
    /// Of it, with those who apply and those who are scouted.
    const Members& Member() const { return listMember; }
    void setMember(const Members& members) { listMember = members; }
    const Guilds& GuildList() const { return listGuild; }  // that the player applies to or is scouted by
    void setGuildList(const Guilds& guilds) { listGuild = guilds; }
    const Guilds& GuildSearchList() const { return listGuildSearch; }
    void setGuildSearchList(const Guilds& guilds) { listGuildSearch = guilds; }
    const Guilds& GuildRecommendList() const { return listGuildRecommend; }
    void setRecommendGuildList(const Guilds& guilds) { listGuildRecommend = guilds; }
    const Ref<L_GUILD>& GuildInfo() const { return cGuildInfo; }  // the other guild that is looked at
    void setGuildInfo(const Ref<L_GUILD>& guild) { cGuildInfo = guild; }
    const Members& GuildInfoMember() const { return listGuildInfoMember; }
    void setGuildInfoMember(const Members& members) { listGuildInfoMember = members; }
    const Ref<ListOf<L_CHAT_STAMP>>& Stamp() const { return listStamp; }  // that the player may send
    void setStampList(const Ref<ListOf<L_CHAT_STAMP>>& stamps) { listStamp = stamps; }

    /// The player's membership; none outside guilds.
    const Ref<U_GUILD_MEMBER>& User() const { return cGuildUser; }
    /// Which messages the device has and how members are sorted is known here alone: a new row takes both over. With that of another
    /// guild the chat is forgotten.
    void setUser(const Ref<U_GUILD_MEMBER>& user);
    void setLastChatId(int id);
    void setSortType(int type);
    bool isMember() const;  // of a guild that is known

    /// The newest message last. A row with only a date stands before the first message of each day.
    const Ref<ListOf<L_GUILD_CHAT>>& Chat() const { return listChat; }
    /// Appends messages. While the membership's last one is 0 the log starts anew.
    void setChatList(const Ref<ListOf<L_GUILD_CHAT>>& chat);
    void forgetChat();
    void beginAnew();  // that, and the order of members: the player has come to a guild or lost one

    /// Puts a fresher row in the place of the one with its id, which hands on the player's standing. False if there is none.
    bool updateGuildList(const Ref<L_GUILD>& guild);
    void updateGuildSearchList(const Ref<L_GUILD>& guild);  // among found and recommended ones

    void load();
    void save() const;
    void deleteFiles() const;  // what is in memory stays

    bool isHomeBatch() const;      // something waits for the player
    int scoutCount() const;        // guilds that scout the player
    int applyMemberCount() const;  // players who apply to the own guild
    int scoutMemberCount() const;  // players whom it scouts

private:
    Ref<U_GUILD> cGuild;
    Ref<U_GUILD_MEMBER> cGuildUser;
    Ref<L_GUILD> cGuildInfo;
    Members listMember, listGuildInfoMember;
    Guilds listGuild, listGuildSearch, listGuildRecommend;
    Ref<ListOf<L_CHAT_STAMP>> listStamp;
    Ref<ListOf<L_GUILD_CHAT>> listChat;
    mutable bool isChatStored_ = false;  // a long log is not written anew with every reply
};
