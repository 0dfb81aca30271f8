#pragma once
#include <gtest/gtest.h>

#include "engine/base/Text.h"

/// Without it a failed test shows a `Text` as a list of numbers. Every test is compiled behind this file.
inline void PrintTo(const Text& text, std::ostream* out) { *out << testing::PrintToString<std::string>(text); }
