#pragma once
#include <coroutine>
#include <functional>
#include <optional>
#include <vector>

#include "engine/object/Ref.h"

/// What a running routine shares with those who hold or await it.
class RoutineState : public Asset {
public:
    enum class Wait { frame, endOfFrame, seconds, routine, condition };

    bool ended = false;

private:
    friend class Routine;
    friend class Routines;
    friend struct RoutineWait;
    friend struct RoutinePromise;

    std::coroutine_handle<> frame_;
    Ref<Tracked> owner_;
    const Tracked* ownerKey_ = nullptr;  // tells that it had one
    uint64_t serial_ = 0;
    bool listed_ = false;
    bool inside_ = true;  // its code is running right now
    bool stopped_ = false;
    Wait wait_ = Wait::frame;
    int since_ = 0;      // the frame in which the wait began
    double until_ = 0;
    std::function<bool()> condition_;
    std::vector<Ref<RoutineState>> waiters_;
};

/// A road that waits across frames: a coroutine written as a member function, arguments by value, never a capturing lambda.
/// It runs at once up to its first wait, belongs to the component it is called on and ends with it.
///
///     Routine Title::_open() {
///         co_await seconds(0.5f);
///         panel->setActive(true);
///     }
class Routine {
public:
    using promise_type = struct PlainPromise;

    Routine() = default;
    explicit Routine(RoutineState* state) : state_(state) {}

    bool running() const { return state_ && !state_->ended; }
    void stop();
    /// Hands it to another component, with which it then ends.
    Routine& on(Tracked* owner);
    /// Ends all routines of a component. One that calls this runs on to its next wait.
    static void stopAll(const Tracked* owner);

protected:
    friend struct RoutinePromise;
    Ref<RoutineState> state_;
};

/// A routine with a result: `if (!co_await downloadBundle(name)) co_return;`
/// Without one (it was stopped or lost its owner) the result is the type's default.
template <class T>
class RoutineOf : public Routine {
public:
    struct promise_type;
    struct State : RoutineState {
        std::optional<T> result;
    };
    using Routine::Routine;
    T result() const {
        auto& result = static_cast<State*>(state_.get())->result;
        return result ? *result : T();
    }
};

/// What a routine awaits.
struct RoutineWait {
    RoutineState::Wait kind;
    double seconds = 0;
    std::function<bool()> condition;
    Ref<RoutineState> other;

    bool await_ready() const {
        return (kind == RoutineState::Wait::routine && (!other || other->ended)) ||
               (kind == RoutineState::Wait::condition && condition());
    }
    template <class P>
    void await_suspend(std::coroutine_handle<P> handle) {
        suspend(Ref<RoutineState>(handle.promise().state));
    }
    void await_resume() const {}

private:
    void suspend(Ref<RoutineState> state);  // may end the routine and with it this object
};

inline RoutineWait nextFrame() { return {RoutineState::Wait::frame}; }
/// Goes on in this frame, after layout and drawing.
inline RoutineWait endOfFrame() { return {RoutineState::Wait::endOfFrame}; }
/// Game time; at least until the next frame.
inline RoutineWait seconds(float seconds) { return {RoutineState::Wait::seconds, seconds}; }
/// Tested at once and then every frame. Written inside of a co_await it captures `this` or plain values only: GCC 12 never frees
/// what else such a capture holds.
inline RoutineWait until(std::function<bool()> condition) { return {RoutineState::Wait::condition, 0, std::move(condition)}; }

/// The frame step's side.
class Routines {
public:
    static void run(bool endOfFrame);
    static int count();
    static void clear();

private:
    friend class Routine;
    friend struct RoutineWait;
    friend struct RoutinePromise;
    static void resume(RoutineState& state);
    static void end(RoutineState& state);
    static void runReady();
};

// --- coroutine machinery -----------------------------------------------------------------------------------------------------

struct RoutinePromise {
    Ref<RoutineState> state;

    RoutinePromise(Ref<RoutineState> made, const Tracked* owner);
    std::suspend_never initial_suspend() const { return {}; }
    std::suspend_never final_suspend() noexcept;
    void unhandled_exception();
    void attach(std::coroutine_handle<> handle) { state->frame_ = handle; }

    RoutineWait await_transform(RoutineWait wait) { return wait; }
    RoutineWait await_transform(const Routine& other) { return {RoutineState::Wait::routine, 0, {}, other.state_}; }
    template <class T>
    auto await_transform(RoutineOf<T> other) {
        struct Wait : RoutineWait {
            RoutineOf<T> routine;
            T await_resume() const { return routine.result(); }
        };
        RoutineWait plain = await_transform(static_cast<const Routine&>(other));
        return Wait{std::move(plain), std::move(other)};
    }
};

namespace detail {
template <class... Args>
const Tracked* routineOwner(const Args&... args) {
    if constexpr (sizeof...(Args) > 0) {
        return []<class First, class... Rest>(const First& first, const Rest&...) -> const Tracked* {
            if constexpr (std::is_base_of_v<Tracked, First>)
                return &first;
            else
                return nullptr;
        }(args...);
    } else {
        return nullptr;
    }
}
}  // namespace detail

struct PlainPromise : RoutinePromise {
    template <class... Args>
    PlainPromise(const Args&... args) : RoutinePromise(make<RoutineState>(), detail::routineOwner(args...)) {}
    Routine get_return_object() {
        return attach(std::coroutine_handle<PlainPromise>::from_promise(*this)), Routine(state);
    }
    void return_void() {}
};

template <class T>
struct RoutineOf<T>::promise_type : RoutinePromise {
    template <class... Args>
    promise_type(const Args&... args) : RoutinePromise(make<State>(), detail::routineOwner(args...)) {}
    RoutineOf get_return_object() {
        return attach(std::coroutine_handle<promise_type>::from_promise(*this)), RoutineOf(state);
    }
    void return_value(T value) { static_cast<State*>(state.get())->result = std::move(value); }
};
