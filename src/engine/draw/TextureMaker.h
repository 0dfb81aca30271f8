#pragma once
#include <atomic>
#include <cstdint>
#include <memory>
#include <mutex>

/// Makes empty textures on a thread with a GL context of its own. A driver without hardware clears the memory of a new texture at
/// once, which can take longer than a frame.
namespace TextureMaker {
uint32_t make(int width, int height, bool hasMipmaps);  // at once, on this thread; gives its name

/// A texture that will be wanted soon. Whoever comes first makes it, the thread or its user, who so never waits for other orders.
class Order {
public:
    Order(int width, int height, bool hasMipmaps) : width_(width), height_(height), hasMipmaps_(hasMipmaps) {}
    ~Order();  // with the texture, if nobody has taken it
    void prepare();  // on the thread
    bool isMade() const { return id_; }
    uint32_t take();

private:
    const int width_, height_;
    const bool hasMipmaps_;
    std::once_flag once_;
    std::atomic<uint32_t> id_ = 0;
};

/// The first order starts the thread. None where no second context is to be had: there the user makes it.
std::shared_ptr<Order> order(int width, int height, bool hasMipmaps);
void stop();  // what still waits is left to its users
}  // namespace TextureMaker
