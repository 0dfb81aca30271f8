#pragma once
#include "data/records/Social.h"
#include "guild/GuildPage.h"

/// A guild that the player does not belong to. He applies to one that he has found, and follows or turns down one that scouts
/// him.
class GuildInfo : public GuildPage {
    COMPONENT(GuildInfo)
public:
    /// "GuildId", "Type", and "SearchName", which goes back to the page before.
    void setParam(const PageParams& dicParam) override;
    void onPageStart() override;

private:
    void onButton(const Text& name) override;
    void onWindowClick(const Ref<Object>& goWindow, E_BTN_TYPE eType) override;
    void onWindowClick_MemberSort(const Ref<Object>& goWindow, E_BTN_TYPE eType);
    void onWindowsGone() override;
    void _changeDrawMemberList();
    void _onGetGuildAPI();
    void _onApplyGuildAPI();
    void _onApprovalScoutGuildAPI();
    void _onRefuseScoutGuildAPI();

    int nGuildId = 0;
    Text sSearchName = "", sGuildName = "";
    int eMemberSort = int(ZT_GuildDef::E_MEMBER_SORT::MEMBER_ASCENDING);
    bool isDone_ = false;  // a reply has left nothing to do here
    bool isDeclined_ = false;
};
