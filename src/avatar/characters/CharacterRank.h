#pragma once
#include "avatar/characters/RankKinds.h"
#include "data/records/Gains.h"

/// What the stored tables say about one character at one rank: what is raised already, and what the rest costs.
class CharacterRank {
public:
    using Materials = Dict<int, Ref<L_ITEM_LIST>>;
    enum class State { lacking, ready, done };
    struct Price {
        int64_t gold = 0;
        Dict<int, int> needs;  // item to number, in the order of their lines
    };

    CharacterRank(int characterId, int rank);

    bool hasNext() const { return hasNext_; }
    bool isDone(const RankKinds::Kind& kind) const { return done_ && done_.get()->*kind.column != 0; }
    bool isFinished() const;  // the last rank, with all five raised
    /// Gold does not count here.
    bool lacksMaterial(int kind, const Materials& materials) const;
    State stateOf(const RankKinds::Kind& kind, const Materials& materials) const;
    /// Without the kinds that are done.
    Price priceOf(const std::vector<int>& kinds) const;

    static int held(const Materials& materials, int itemId);

private:
    ListOf<M_AVATAR_CHARACTER_RANK_UP> lines_;
    Ref<L_USER_AVATAR_CHARACTER_RANK_UP> done_;
    bool hasNext_ = false;
};
