#pragma once
#include <vector>

#include "data/records/Quests.h"

struct AreaInfo;

/// What the page of areas works out of its tables.
namespace AreaRules {
struct Front {
    int nNextNum = 1;  // the area with the marker; 0: none
    int nTalkNum = 1;  // the area whose talk is offered
    int nTopArea = 1;  // the highest that is shown
};
Front frontOf(const ListOf<L_AREA_STATUS>& areas);

/// The open areas that have not been born on this device; from now on they count as born.
std::vector<int> takeUnborn(const ListOf<L_AREA_STATUS>& areas);

bool isListed(const AreaInfo& event);  // now
}  // namespace AreaRules
