#pragma once

/// The effects of the result scene, which the program brings along.
namespace ResultSounds {
inline constexpr char gauge[] = "se_result_gauge", levelUp[] = "se_result_level_up", chest[] = "se_result_chest",
                      rareChest[] = "se_result_chest_rare", news[] = "se_result_news";
inline constexpr const char* all[] = {gauge, levelUp, chest, rareChest, news};
}  // namespace ResultSounds
