#pragma once
#include "data/records/Gains.h"

class Definitions;

/// Box gachas: draws out of a box whose prizes are known and get fewer.
namespace Boxes {
/// In the order of the table, with the dates of their latest rounds.
ListOf<L_BOX_GACHA_LIST> offers(Definitions& tables);
}  // namespace Boxes
