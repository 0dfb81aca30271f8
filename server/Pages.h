#pragma once
#include "engine/base/Text.h"

/// The web pages that the game opens.
namespace Pages {
/// By its address, as in "policy/index", and by the notice that it asks for.
Text page(std::string_view address, std::string_view notice);
}  // namespace Pages
