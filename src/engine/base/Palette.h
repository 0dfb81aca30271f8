#pragma once
#include "engine/base/Vector.h"

/// What red, yellow and black mean in texts, templates and code: tones that go with all others.
namespace Palette {
inline constexpr Color red{224 / 255.f, 69 / 255.f, 123 / 255.f}, yellow{1, 200 / 255.f, 61 / 255.f}, black{59 / 255.f, 53 / 255.f, 102 / 255.f};
/// The plain red of numbers that run short, come to an end or are raised.
inline constexpr Color alarm{1, 0, 0};
}
