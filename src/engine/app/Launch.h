#pragma once
#include <functional>
#include <vector>

#include "engine/base/Text.h"

/// Starts another program beside the game, never through a shell: each part of the command arrives as it is.
/// False if there is no such program. `onEnd` hears its exit code in a later frame.
bool launch(const std::vector<Text>& command, std::function<void(int)> onEnd = {});
