#pragma once
#include "quest/select/windows/SupporterList.h"

/// The guild mates who would come along into a raid, as the stored table lists them for each deck. The choice stands in
/// `UserSelectRaidInfo` and on the blackboard.
class GuildMateList : public SupporterList {
    COMPONENT(GuildMateList)
protected:
    ListOf<L_FRIEND> offered(int nDeckId) const override;
    ListOf<L_FRIEND> counted() const override;  // all that are stored
    int chosenId() const override;
    void take(const L_FRIEND& other) override;
    const char* nobodyText() const override { return "NoGuildMember"; }
};
