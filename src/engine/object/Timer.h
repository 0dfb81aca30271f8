#pragma once
#include "engine/base/Text.h"
#include "engine/object/Callback.h"

/// Repeating calls in game time, at most one a frame each. They go on while their owner is hidden and end with it.
namespace Timer {
/// First after `first` seconds, then every `period` seconds. A running one of the same owner and name is replaced.
void repeat(Tracked* owner, std::string_view name, float first, float period, Callback<void()> call);
void cancel(Tracked* owner, std::string_view name);
bool running(Tracked* owner, std::string_view name);
}  // namespace Timer
