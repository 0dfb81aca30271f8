#pragma once
#include <functional>

/// Threads for work beside the frames: reading files, unpacking, decoding.
namespace Workers {
/// `work` runs on one of the threads, after it `finish` on the main thread in a frame step. Both are made and freed on the main
/// thread, so that they may hold references; `work` must leave these alone.
void run(std::function<void()> work, std::function<void()> finish);
}  // namespace Workers
