/*
 * Sorts the rows of one skill into steps and walks through them: `pick` gives the row to act,
 * `advance` counts its use. Ask `isOver` before `pick` or `current`, which index the steps
 * unchecked.
 */
#include "battle/SkillSteps.h"

#include <map>

#include "core/ZT_Master.h"
#include "engine/base/Format.h"

SkillSteps::SkillSteps(const Ref<ListOf<L_TEMP_SKILL>>& rows, int nSkillId, int nSkillLv) {
    // The map sorts the steps and closes gaps: orders 1 and 3 become steps 0 and 1.
    std::map<int, Step> byOrder;
    for (auto& row : rows) {
        if (row->SKILL_ID != float(nSkillId) || row->SKILL_LV != float(nSkillLv) || row->SKILL_ORDER < 1) continue;
        byOrder[row->SKILL_ORDER].rows.push_back(row);
        byOrder[row->SKILL_ORDER].weights.push_back(row->ORDER_WEIGHT);
    }
    for (auto& [order, step] : byOrder) steps_.push_back(std::move(step));
}

const Ref<L_TEMP_SKILL>& SkillSteps::pick() {
    Step& step = steps_[nUsedSkill];
    if (!isRepeat() && step.rows.size() > 1) {
        const int drawn = ZT_Master::getWinningNumber(step.weights);
        step.nPicked = drawn < int(step.rows.size()) ? drawn : 0;  // no row has any weight
    }
    return step.picked();
}

void SkillSteps::advance(bool bAnyTarget) {
    // With a FREQUENCY of 3, two calls stay on the row and the third moves on; an unreadable one
    // counts as a single use.
    if (++nFrequencyCount < frequency() && bAnyTarget) return;
    nFrequencyCount = 0;
    ++nUsedSkill;
}

int SkillSteps::frequency() const {
    return isOver() ? 0 : readInt(steps_[nUsedSkill].picked()->FREQUENCY).value_or(0);
}
