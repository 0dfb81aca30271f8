#pragma once
#include <algorithm>

/// How well it went, as the server tells it: a success, and two grades of a great one.
enum class CardEnhanceResultType { Small, Medium, Large };
enum class CardStrengthenResultMode { Mix, LimitBreak, Power };

/// The figures of strengthening that the pages share with the game server.
namespace EnhanceRules {
inline constexpr int mostMaterials = 20;  // cards and kinds of items in one mix
inline constexpr int mostLimitBreaks = 4;

inline constexpr int firstPowerItem = 801, powerItems = 3;  // for attack, defence and HP
inline constexpr int powerStep = 10;                        // what one adds
inline constexpr int fullPower = 1000;

constexpr bool isPowerItem(int itemId) { return itemId >= firstPowerItem && itemId < firstPowerItem + powerItems; }
/// Of each of the three kinds.
constexpr int powerItemsAllowed(int limitBreaks) { return 20 * (std::clamp(limitBreaks, 0, mostLimitBreaks) + 1); }
}  // namespace EnhanceRules
