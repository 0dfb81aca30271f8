#pragma once

/// How raising the rank of a costume, or recycling some, has ended: `ERR_CODE` of the reply.
namespace CostumeCode {
enum Code : int {
    done = 0, noMaterial = 602, noGold = 603, overCost = 604, highestRank = 605, unknown = 606, isWorn = 608, isLocked = 609, outOfDate = 610,
};
}
