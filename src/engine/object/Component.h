#pragma once
#include "engine/object/ClassInfo.h"
#include "engine/object/Object.h"

/// Something that an object can do or show. Derived classes begin with COMPONENT(Name) and have a constructor without
/// arguments. All their fields are copied when their object is copied, references included.
class Component : public Tracked {
public:
    /// What it does on a canvas. Drawing and layout ask every component below a canvas for it, many times a frame.
    enum class Role : uint8_t { none, graphic, hook, mask, opacity, canvas, arranger, element };

    Component() = default;
    Component(const Component& other) : Tracked(other), role_(other.role_), enabled_(other.enabled_) {}
    Role role() const { return role_; }

    virtual const ClassInfo& info() const = 0;
    const Text& className() const { return info().name; }

    /// The object that carries this component.
    Object& object() const;
    /// A disabled component gets no updates, draws nothing and takes no touches. Its operations can still be called.
    bool enabled() const { return enabled_; }
    void setEnabled(bool enabled);
    /// Enabled, and its object is active in the tree.
    bool running() const { return live_; }
    /// Takes effect at the end of the frame, like `Object::destroy`.
    void remove();

    /// Short for the same on `object()`.
    template <class T>
    Ref<T> get() const { return object().template get<T>(); }
    Ref<Object> child(std::string_view path) const { return object().child(path); }

    // Hooks, in the order of a life.
    /// Once, inside the call that first makes the object active; object before children, components in order.
    virtual void wake() {}
    /// Each time the component becomes active and enabled, at first right after `wake`; `onDisable` when that ends.
    virtual void onEnable() {}
    /// Once, before the first update, in the order in which components were made.
    virtual void start() {}
    virtual void update() {}
    virtual void lateUpdate() {}
    virtual void onDisable() {}
    /// At the end of the frame in which the object was destroyed; the object, its children and fields can still be read.
    virtual void onDestroy() {}

protected:
    Role role_ = Role::none;  // set by the constructors of the classes in question

private:
    friend class Object;
    friend class Components;

    Object* object_ = nullptr;
    bool enabled_ = true;
    bool live_ = false;
    bool awake_ = false;
    bool started_ = false;
    bool waiting_ = false;  // for its start
    bool removed_ = false;
};

template <class T>
Ref<T> Object::get() const {
    return peek<T>();
}

template <class T>
T* Object::peek() const {
    for (Component* component : components_)
        if (T* found = as<T>(component)) return found;
    return nullptr;
}

template <class T>
std::vector<Ref<T>> Object::getAll() const {
    std::vector<Ref<T>> found;
    for (Component* component : components_)
        if (T* fits = as<T>(component)) found.push_back(fits);
    return found;
}

template <class T>
Ref<T> Object::getAbove() const {
    for (const Object* at = this; at; at = at->parent_)
        if (T* found = at->peek<T>()) return found;
    return {};
}

template <class T>
std::vector<Ref<T>> Object::getBelow(bool hiddenToo) const {
    std::vector<Ref<T>> found;
    walk([&](Object& object) {
        if (!hiddenToo && !object.activeInTree()) return false;
        for (Component* component : object.components_)
            if (T* fits = as<T>(component)) found.push_back(fits);
        return true;
    });
    return found;
}

template <class T>
Ref<T> Object::getFirstBelow(bool hiddenToo) const {
    T* found = nullptr;
    walk([&](Object& object) {
        if (found || (!hiddenToo && !object.activeInTree())) return false;
        found = object.peek<T>();
        return !found;
    });
    return found;
}

template <class T>
Ref<T> Object::add() {
    return static_cast<T*>(add(T::classInfo()).get());
}

template <class T>
Ref<T> Object::getOrAdd() {
    T* found = peek<T>();
    return found ? Ref<T>(found) : add<T>();
}

template <class T>
Ref<T> Object::findActive() {
    for (Object* root : roots())
        if (Ref<T> found = root->getFirstBelow<T>()) return found;
    return {};
}

/// The component as a T if it is one: by class, base class or interface.
template <class T>
T* as(Component* component) {
    if (!isOf(*component, typeId<T>(), [](const Component& c) { return dynamic_cast<const T*>(&c) != nullptr; })) return nullptr;
    if constexpr (std::is_base_of_v<Component, T>)
        return static_cast<T*>(component);
    else
        return dynamic_cast<T*>(component);
}
