#pragma once
#include <algorithm>
#include <functional>
#include <memory>
#include <vector>

#include "engine/object/Ref.h"

/// A call that belongs to an owner and does nothing once that owner is gone. Made by `bind`. Copies are cheap.
template <class Signature>
class Callback;

template <class R, class... Args>
class Callback<R(Args...)> {
public:
    Callback() = default;
    Callback(std::nullptr_t) {}
    Callback(Tracked* owner, std::function<R(Args...)> call)
        : owner_(owner), call_(std::make_shared<std::function<R(Args...)>>(std::move(call))) {}
    /// What code has bound does not come along when a tree is copied: it would act on the original.
    Callback(const Callback& other) {
        if (!detail::copyingTree) owner_ = other.owner_, call_ = other.call_;
    }
    Callback(Callback&&) = default;
    Callback& operator=(Callback other) {
        std::swap(owner_, other.owner_);
        std::swap(call_, other.call_);
        return *this;
    }

    explicit operator bool() const { return call_ && owner_; }
    Tracked* owner() const { return owner_; }

    R operator()(Args... args) const {
        if (!*this) return R();
        auto call = call_;  // the call may fill this very slot anew
        return (*call)(std::forward<Args>(args)...);
    }

private:
    Ref<Tracked> owner_;
    std::shared_ptr<std::function<R(Args...)>> call_;
};

namespace detail {
template <class F>
struct Signature : Signature<decltype(&F::operator())> {};
template <class C, class R, class... Args>
struct Signature<R (C::*)(Args...) const> { using type = R(Args...); };
template <class C, class R, class... Args>
struct Signature<R (C::*)(Args...)> { using type = R(Args...); };
}  // namespace detail

/// `bind(this, &Home::onClick)`
template <class Owner, class C, class R, class... Args>
Callback<R(Args...)> bind(Owner* owner, R (C::*method)(Args...)) {
    return {owner, [owner, method](Args... args) -> R { return (owner->*method)(std::forward<Args>(args)...); }};
}

/// `bind(this, [this](int page) { … })`
template <class Owner, class F>
    requires(!std::is_member_function_pointer_v<F>)
auto bind(Owner* owner, F call) {
    return Callback<typename detail::Signature<F>::type>(owner, std::move(call));
}

/// Callbacks that are called in the order in which they were added. Those added during a call take part from the next one
/// on, those removed during it no more.
template <class... Args>
class Listeners {
public:
    Listeners() = default;
    Listeners(const Listeners&) {}  // see Callback
    Listeners& operator=(const Listeners&) { return *this; }

    /// Returns a number by which `remove` finds the listener again.
    int add(Callback<void(Args...)> listener) {
        list_.push_back({++lastId_, std::move(listener)});
        return lastId_;
    }
    void remove(int id) { drop([id](const Entry& entry) { return entry.id == id; }); }
    void removeAll() { drop([](const Entry&) { return true; }); }
    bool empty() const { return list_.empty(); }

    void operator()(Args... args) {
        if (list_.empty()) return;
        auto snapshot = list_;
        for (auto& entry : snapshot)
            if (has(entry.id)) entry.call(args...);
    }

private:
    struct Entry {
        int id;
        Callback<void(Args...)> call;
    };
    bool has(int id) const {
        return std::any_of(list_.begin(), list_.end(), [id](const Entry& entry) { return entry.id == id; });
    }
    template <class F>
    void drop(F which) {
        list_.erase(std::remove_if(list_.begin(), list_.end(), which), list_.end());
    }
    std::vector<Entry> list_;
    int lastId_ = 0;
};
