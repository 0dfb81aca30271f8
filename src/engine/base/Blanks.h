#pragma once
#include <algorithm>
#include <span>

struct LetterRange {
    char32_t first, last;

    static bool holds(std::span<const LetterRange> ranges, char32_t letter) {
        const auto range = std::ranges::lower_bound(ranges, letter, {}, &LetterRange::last);
        return range != ranges.end() && letter >= range->first;
    }
};

/// Whether a letter has no look of its own, such as a joiner, a variation selector or a control.
inline bool showsNothing(char32_t letter) {
    static constexpr LetterRange ranges[] = {
        {0, 0x1F},        {0x7F, 0x9F},       {0xAD, 0xAD},       {0x34F, 0x34F},     {0x61C, 0x61C},
        {0x115F, 0x1160}, {0x17B4, 0x17B5},   {0x180B, 0x180F},   {0x200B, 0x200F},   {0x2028, 0x202E},
        {0x2060, 0x206F}, {0x3164, 0x3164},   {0xFE00, 0xFE0F},   {0xFEFF, 0xFEFF},   {0xFFA0, 0xFFA0},
        {0xFFF0, 0xFFF8}, {0x1BCA0, 0x1BCA3}, {0x1D173, 0x1D17A}, {0xE0000, 0xE0FFF},
    };
    return LetterRange::holds(ranges, letter);
}

/// That, or a space of any width.
inline bool isBlank(char32_t letter) {
    static constexpr LetterRange spaces[] = {{0x20, 0x20},     {0xA0, 0xA0},     {0x1680, 0x1680}, {0x2000, 0x200A},
                                             {0x202F, 0x202F}, {0x205F, 0x205F}, {0x2800, 0x2800}, {0x3000, 0x3000}};
    return LetterRange::holds(spaces, letter) || showsNothing(letter);
}
