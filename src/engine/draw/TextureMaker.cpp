/*
 * Makes textures ahead of time on a thread whose GL context shares its objects with the first one.
 * An order waits in a queue until the thread prepares it or its user takes it; a once-flag lets
 * just one of them make the texture. The first order must come from a thread with a current GL
 * context, as the new context is created to share with that one.
 */
#include "engine/draw/TextureMaker.h"

#include <SDL.h>
#include <epoxy/gl.h>

#include <algorithm>
#include <bit>
#include <condition_variable>
#include <deque>
#include <future>
#include <thread>
#include <utility>

namespace {
using OrderPtr = std::shared_ptr<TextureMaker::Order>;

class MakerThread {
public:
    MakerThread() {
        // Creating a context makes it current, so the caller's window, context and swap interval
        // are noted here and put back below.
        SDL_Window* shown = SDL_GL_GetCurrentWindow();
        const SDL_GLContext first = SDL_GL_GetCurrentContext();
        const int swapInterval = SDL_GL_GetSwapInterval();
        SDL_GL_SetAttribute(SDL_GL_SHARE_WITH_CURRENT_CONTEXT, 1);
        if (window_) context_ = SDL_GL_CreateContext(window_);
        SDL_GL_SetAttribute(SDL_GL_SHARE_WITH_CURRENT_CONTEXT, 0);
        SDL_GL_MakeCurrent(shown, first);
        SDL_GL_SetSwapInterval(swapInterval);  // which a new context can put back to 0

        std::promise<bool> hasContext;
        std::future<bool> told = hasContext.get_future();
        thread_ = std::thread(&MakerThread::run, this, std::move(hasContext));
        // Waits until the thread has tried its context, so `works` is settled before the first
        // order is added.
        works = told.get();
    }
    ~MakerThread() {
        {
            const std::lock_guard lock(mutex_);
            // Drops all waiting orders and leaves a single null, which ends the loop in `run`. The
            // dropped ones are made by `take`.
            orders_.assign(1, nullptr);
            ordered_.notify_one();
        }
        thread_.join();
        if (context_) SDL_GL_DeleteContext(context_);
        if (window_) SDL_DestroyWindow(window_);
    }
    void add(OrderPtr order) {
        const std::lock_guard lock(mutex_);
        orders_.push_back(std::move(order));
        ordered_.notify_one();
    }

    bool works = false;

private:
    void run(std::promise<bool> hasContext) {
        const bool isCurrent = context_ && SDL_GL_MakeCurrent(window_, context_) == 0;
        hasContext.set_value(isCurrent);
        if (isCurrent) {
            // If the queue held the last pointer, nobody wants the texture any more and it is not
            // made. If the user lets go during `prepare`, the order dies here and deletes its
            // texture while this context is current.
            while (const OrderPtr order = next())
                if (order.use_count() > 1) order->prepare();
            SDL_GL_MakeCurrent(window_, nullptr);
        }
        SDL_TLSCleanup();  // the library notes each thread's context
    }
    /// None ends the thread.
    OrderPtr next() {
        std::unique_lock lock(mutex_);
        ordered_.wait(lock, [this] { return !orders_.empty(); });
        OrderPtr order = std::move(orders_.front());
        orders_.pop_front();
        return order;
    }

    SDL_Window* window_ = SDL_CreateWindow("", 0, 0, 1, 1, SDL_WINDOW_OPENGL | SDL_WINDOW_HIDDEN);  // not every driver does without
    SDL_GLContext context_ = nullptr;
    std::mutex mutex_;
    std::condition_variable ordered_;
    std::deque<OrderPtr> orders_;
    std::thread thread_;
};

MakerThread* makerThread = nullptr;  // left running if the program ends without `stop`
}  // namespace

namespace TextureMaker {
uint32_t make(int width, int height, bool hasMipmaps) {
    GLuint id = 0;
    glGenTextures(1, &id);
    glBindTexture(GL_TEXTURE_2D, id);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, hasMipmaps ? GL_LINEAR_MIPMAP_NEAREST : GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
    // The full chain down to one pixel: 1024 has a bit width of 11, for the levels 1024, 512 and
    // so on to 1.
    glTexStorage2D(GL_TEXTURE_2D, hasMipmaps ? int(std::bit_width(unsigned(std::max(width, height)))) : 1, GL_RGBA8, width, height);
    return id;
}

Order::~Order() {
    // The name is 0 if the texture was never made or has been taken.
    if (const GLuint id = id_) glDeleteTextures(1, &id);
}

void Order::prepare() {
    std::call_once(once_, [this] {
        const uint32_t id = make(width_, height_, hasMipmaps_);
        glBindTexture(GL_TEXTURE_2D, 0);  // or this context would keep it beyond its deletion
        glFinish();                       // only then may the other one use it
        id_ = id;
    });
}

uint32_t Order::take() {
    // If the thread is just making this one, the call waits for it; if it is done, nothing is made
    // again.
    std::call_once(once_, [this] { id_ = make(width_, height_, hasMipmaps_); });
    // Leaving 0 behind hands the texture to the caller, who now has to delete it. A second call
    // would give 0.
    return id_.exchange(0);
}

std::shared_ptr<Order> order(int width, int height, bool hasMipmaps) {
    // The maker is kept even if it doesn't work, so later orders don't try for a context again.
    if (!makerThread) makerThread = new MakerThread;
    if (!makerThread->works) return {};
    auto order = std::make_shared<Order>(width, height, hasMipmaps);
    makerThread->add(order);
    return order;
}

// The pointer is cleared too, so an order after this starts a new thread.
void stop() { delete std::exchange(makerThread, nullptr); }
}  // namespace TextureMaker
