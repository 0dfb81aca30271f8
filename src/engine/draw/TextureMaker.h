#pragma once
#include <cstdint>
#include <future>

/// Makes empty textures on a thread with a GL context of its own. A driver without hardware clears the memory of a new texture at
/// once, which can take longer than a frame.
namespace TextureMaker {
uint32_t make(int width, int height, bool hasMipmaps);  // at once, on this thread; gives its name
/// The first order starts the thread. Where no second context is to be had, the texture is made when it is asked for.
std::future<uint32_t> order(int width, int height, bool hasMipmaps);
/// Whether asking for it means waiting for the thread.
bool isBusyWith(const std::future<uint32_t>& order);
void stop();  // what was ordered is made first
}  // namespace TextureMaker
