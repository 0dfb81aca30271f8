#pragma once
#include <vector>

#include "engine/base/Text.h"

/// Starts another program beside the game, never through a shell: each part of the command arrives as it is.
/// False if there is no such program.
bool launch(const std::vector<Text>& command);
