#pragma once
#include <algorithm>
#include <array>
#include <cmath>
#include <cstdint>

/// What cards need to grow and what materials give. The game server counts with the same figures, so a preview tells the truth.
namespace CardLevels {
inline constexpr int highest = 140;

/// The experience that leads from a level to the next.
constexpr int width(int level) {
    constexpr int first[] = {5,   5,   8,   11,  15,  20,  27,  34,  44,  50,  63,  76,  89,  106, 124,
                             144, 165, 190, 215, 242, 273, 306, 339, 376, 416, 456, 499, 545, 592, 615};
    constexpr std::pair<int, int> upTo[] = {{44, 650}, {53, 750}, {68, 850}, {104, 1000}, {114, 1500}, {134, 2000}, {139, 3000}};
    if (level < 1) return 0;
    if (level <= 30) return first[level - 1];
    for (auto [last, exp] : upTo)
        if (level <= last) return exp;
    return 0;
}

inline constexpr auto starts = [] {
    std::array<int, highest + 1> sums{};
    for (int level = 2; level <= highest; ++level) sums[level] = sums[level - 1] + width(level - 1);
    return sums;
}();

/// The first and the last total of experience that belong to a level. One outside the table counts as the nearest in it.
constexpr int start(int level) { return starts[std::clamp(level, 1, highest)]; }
constexpr int end(int level) { return level >= highest ? start(highest) : start(std::max(level, 1) + 1) - 1; }
/// 0 for a total outside the table.
constexpr int levelOf(int64_t total) {
    if (total < 0 || total > start(highest)) return 0;
    return int(std::upper_bound(starts.begin() + 1, starts.end(), total) - starts.begin()) - 1;
}

constexpr int clamped(int64_t sum) { return int(std::clamp<int64_t>(sum, INT32_MIN, INT32_MAX)); }

/// Rounded down as on paper: 100 times 1.15 is 115.
inline int boosted(int64_t exp, double factor) {
    constexpr int64_t million = 1'000'000;
    return clamped(clamped(exp) * std::llround(std::clamp(factor, 0.0, 1000.0) * million) / million);
}
}  // namespace CardLevels

enum class ReinforcedMaterialItem {
    MetalZuri = 810, HighMetalZuri, KingMetalZuri, GodMetalZuri,
    GoldZuri = 820, HighGoldZuri, KingGoldZuri,
    SrHighAngelZuri = 830, SrPlusHighAngelZuri, SsrQueenAngelZuri, SsrPlusQueenAngelZuri,
};
enum class ReinforcedMaterialCard {
    GoldZuri = 1000004, HighGoldZuri, KingGoldZuri, MetalZuri, HighMetalZuri, KingMetalZuri,
    SrHighAngelZuri, SrPlusHighAngelZuri, SsrQueenAngelZuri, SsrPlusQueenAngelZuri, GodMetalZuri = 1000018,
};
enum class ReinforcedMaterialExp {
    MetalZuri = 360, HighMetalZuri = 720, KingMetalZuri = 1800, GodMetalZuri = 18000,
    GoldZuri = 192, HighGoldZuri = 428, KingGoldZuri = 1713,
    SrHighAngelZuri = 720, SrPlusHighAngelZuri = 1080, SsrQueenAngelZuri = 1800, SsrPlusQueenAngelZuri = 7200,
};

/// The items that serve as material. Lists show each as the card that stands for it.
struct CardMaterial {
    enum Kind { metal, gold, angel };  // to strengthen; to sell; to break the limit

    int itemId, cardId;
    int exp;  // of one
    Kind kind;
    int rarity = 0;  // whose limit an angel breaks

    static constexpr const CardMaterial* ofItem(int itemId);
    static constexpr const CardMaterial* ofCard(int cardId);
};

#define MATERIAL(name, ...) \
    {int(ReinforcedMaterialItem::name), int(ReinforcedMaterialCard::name), int(ReinforcedMaterialExp::name), CardMaterial::__VA_ARGS__}
inline constexpr CardMaterial cardMaterials[] = {
    MATERIAL(MetalZuri, metal), MATERIAL(HighMetalZuri, metal), MATERIAL(KingMetalZuri, metal), MATERIAL(GodMetalZuri, metal),
    MATERIAL(GoldZuri, gold), MATERIAL(HighGoldZuri, gold), MATERIAL(KingGoldZuri, gold),
    MATERIAL(SrHighAngelZuri, angel, 5), MATERIAL(SrPlusHighAngelZuri, angel, 6),
    MATERIAL(SsrQueenAngelZuri, angel, 7), MATERIAL(SsrPlusQueenAngelZuri, angel, 8),
};
#undef MATERIAL

constexpr const CardMaterial* CardMaterial::ofItem(int itemId) {
    const auto found = std::ranges::find(cardMaterials, itemId, &CardMaterial::itemId);
    return found == std::end(cardMaterials) ? nullptr : found;
}

constexpr const CardMaterial* CardMaterial::ofCard(int cardId) {
    const auto found = std::ranges::find(cardMaterials, cardId, &CardMaterial::cardId);
    return found == std::end(cardMaterials) ? nullptr : found;
}
