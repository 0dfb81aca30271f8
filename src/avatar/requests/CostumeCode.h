#pragma once

/// How raising the rank of a costume, or recycling some, has ended: `ERR_CODE` of the reply.
namespace CostumeCode {
enum Code : int { done, noMaterial = 602, noGold, overCost, highestRank, unknown, isWorn = 608, isLocked, outOfDate };
}
