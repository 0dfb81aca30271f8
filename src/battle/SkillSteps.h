#pragma once
#include "data/records/Battle.h"

/// A skill, and how far its use has come. Its steps act one after the other, each with one of its rows by chance, and that row as
/// often as its FREQUENCY says.
class SkillSteps {
public:
    SkillSteps() = default;
    /// Out of all skills of a battle. Rows without a place in the order are left out, and so are steps without a row.
    SkillSteps(const Ref<ListOf<L_TEMP_SKILL>>& rows, int nSkillId, int nSkillLv);

    bool empty() const { return steps_.empty(); }
    const L_TEMP_SKILL& first() const { return *steps_[0].rows[0]; }  // it bears name and explanation
    const L_TEMP_SKILL& lastOpening() const { return *steps_[0].picked(); }

    void restart() { nUsedSkill = nFrequencyCount = 0; }
    bool isOver() const { return nUsedSkill >= int(steps_.size()); }
    bool isRepeat() const { return nFrequencyCount > 0; }  // the present row has acted before
    bool isRepeating() const { return frequency() > 1; }   // it acts more than once

    /// The row that acts now; for a new step it is drawn.
    const Ref<L_TEMP_SKILL>& pick();
    /// The same without drawing: the first of its step, or the one that was drawn last.
    const Ref<L_TEMP_SKILL>& current() const { return steps_[nUsedSkill].picked(); }
    /// The row has acted once more. Repeats end early when nobody is left to hit.
    void advance(bool bAnyTarget = true);

private:
    struct Step {
        std::vector<Ref<L_TEMP_SKILL>> rows;
        std::vector<int> weights;
        int nPicked = 0;

        const Ref<L_TEMP_SKILL>& picked() const { return rows[nPicked]; }
    };

    int frequency() const;

    std::vector<Step> steps_;
    int nUsedSkill = 0, nFrequencyCount = 0;
};
