#pragma once
#include <cstdint>
#include <type_traits>
#include <utility>

class Tracked;

/// What all references to one thing share. It outlives the thing, so that they can tell that it is gone.
struct Life {
    Tracked* target;
    Life* twin = nullptr;  // while a tree is copied: the life of this thing's copy
    uint32_t refs = 0;
    bool owned = false;    // an asset: the last reference frees it

    void release();
};

/// Base of everything that a Ref can point to.
class Tracked {
public:
    Tracked() = default;
    Tracked(const Tracked&) {}
    Tracked& operator=(const Tracked&) { return *this; }
    virtual ~Tracked();

    Life* life() const;

private:
    mutable Life* life_ = nullptr;  // made together with the first reference
    friend struct Life;
    friend class TreeCopy;
};

/// Base of textures, sprites, sounds, clips, fonts, templates, bundles: references keep them alive, nobody frees them by hand.
/// Make one with `make<T>(…)`.
class Asset : public Tracked {};

namespace detail {
inline constinit thread_local bool copyingTree = false;  // see TreeCopy; workers make references meanwhile
void noteCopied(Life** slot);
void forgetCopied(Life** slot);

[[noreturn]] void noStandIn(const char* type);
void reportStandIn(const char* type);

/// Takes the calls meant for something that is gone or was never found, so that a missing object costs its own effect only.
/// Records are made new at each use, else what was written to a missing one would be read from the next.
template <class T>
T* standIn() {
    if constexpr (std::is_default_constructible_v<T>) {
        static T* instance = new T;
        if constexpr (std::is_base_of_v<Asset, T> && std::is_copy_assignable_v<T>) *instance = T();
        reportStandIn(__PRETTY_FUNCTION__);
        return instance;
    } else {
        noStandIn(__PRETTY_FUNCTION__);
    }
}
}  // namespace detail

/// A reference that may be kept. To objects and components it is weak: it tests false once they are gone. To assets it is
/// an owner. A call through a reference that leads nowhere is logged once and does no harm.
template <class T>
class Ref {
public:
    Ref() = default;
    Ref(std::nullptr_t) {}
    Ref(T* target) : life_(target ? static_cast<const Tracked*>(target)->life() : nullptr) { hold(); }
    Ref(const Ref& other) : life_(other.life_) {
        hold();
        if (detail::copyingTree) [[unlikely]] detail::noteCopied(&life_);
    }
    Ref(Ref&& other) noexcept : life_(std::exchange(other.life_, nullptr)) {
        if (detail::copyingTree) [[unlikely]] { detail::forgetCopied(&other.life_); detail::noteCopied(&life_); }
    }
    template <class U>
        requires(!std::is_same_v<T, U> && std::is_convertible_v<U*, T*>)
    Ref(const Ref<U>& other) : Ref(other.get()) {}
    ~Ref() {
        if (detail::copyingTree) [[unlikely]] detail::forgetCopied(&life_);
        if (life_) life_->release();
    }
    Ref& operator=(Ref other) noexcept {
        std::swap(life_, other.life_);
        if (detail::copyingTree) [[unlikely]] detail::noteCopied(&life_);
        return *this;
    }

    T* get() const { return life_ ? static_cast<T*>(life_->target) : nullptr; }
    T* operator->() const {
        T* target = get();
        return target ? target : detail::standIn<T>();
    }
    T& operator*() const { return *operator->(); }
    operator T*() const { return get(); }
    explicit operator bool() const { return life_ && life_->target; }
    void clear() { *this = Ref(); }

private:
    void hold() const { if (life_) ++life_->refs; }
    Life* life_ = nullptr;
};

/// Makes an asset.
template <class T, class... Args>
Ref<T> make(Args&&... args) {
    static_assert(std::is_base_of_v<Asset, T>, "only assets are owned by references");
    T* asset = new T(std::forward<Args>(args)...);
    asset->life()->owned = true;
    return Ref<T>(asset);
}
