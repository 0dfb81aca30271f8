/*
 * Carries components through their life and runs their hooks. `refresh` compares what should be
 * live with what is and hands over to `enter` or `leave`; `enter` queues a component for its
 * start, and `runStarts` moves it on to the update lists its class asks for. These lists hold
 * plain pointers, so `drop` has to come before a component is deleted. Removed components and
 * destroyed objects are only noted, and `runDestructions` ends them.
 */
#include "engine/object/Components.h"

#include <algorithm>

#include "engine/base/Log.h"
#include "engine/object/Routine.h"
#include "engine/object/Time.h"

namespace {
std::vector<Component*> waiting;  // have been enabled but not started
std::vector<Component*> updating;
std::vector<Component*> updatingLate;
bool hasGaps = false;

struct Doomed {
    Ref<Object> object;
    double time;
};
std::vector<Doomed> doomed;
std::vector<Ref<Component>> doomedComponents;

// Writes null instead of erasing, so that the indices of a loop over the list stay valid; the
// loops skip null and `compact` closes the gaps later.
void blank(std::vector<Component*>& list, Component* component) {
    auto found = std::find(list.begin(), list.end(), component);
    if (found != list.end()) *found = nullptr, hasGaps = true;
}
}  // namespace

// --- component ---------------------------------------------------------------------------------------------------------------

Object& Component::object() const { return object_ ? *object_ : *detail::standIn<Object>(); }

void Component::setEnabled(bool enabled) {
    if (enabled_ == enabled) return;
    enabled_ = enabled;
    if (!object_) return;
    object_->redraw();
    if (Object::layoutChanged) Object::layoutChanged(*object_);
    Components::refresh(*this);
}

void Component::remove() { Components::destroyLater(*this); }

// --- life --------------------------------------------------------------------------------------------------------------------

void Components::refresh(Component& component) {
    bool active = component.object_->activeInTree_ && !component.removed_;
    if (active && !component.awake_) {
        // Set before the hook: if `wake` calls `setEnabled(false)`, the nested `refresh` doesn't
        // wake it again, and the test below then finds it disabled and skips `onEnable`.
        component.awake_ = true;
        component.wake();
        active = component.object_->activeInTree_;  // it may have hidden itself
    }
    bool live = active && component.enabled_;
    if (live == component.live_) return;
    live ? enter(component) : leave(component);
}

void Components::enter(Component& component) {
    component.live_ = true;
    // `waiting_` stays set when the component is disabled before its start, so enabling it again
    // doesn't queue it twice.
    if (!component.started_ && !std::exchange(component.waiting_, true)) waiting.push_back(&component);
    component.onEnable();
}

void Components::leave(Component& component) {
    if (!component.live_) return;
    component.live_ = false;
    component.onDisable();
}

void Components::runStarts() {
    // Starting may make and show further objects: they are started in the same go.
    for (size_t i = 0; i < waiting.size(); ++i) {
        Component* component = std::exchange(waiting[i], nullptr);
        if (!component) continue;
        // Cleared before the test, or `enter` would not queue a component that is hidden now and
        // shown later.
        component->waiting_ = false;
        if (!component->live_) continue;  // comes back when it is shown
        component->started_ = true;
        if (component->info().updates) updating.push_back(component);
        if (component->info().updatesLate) updatingLate.push_back(component);
        component->start();
    }
    waiting.clear();
}

// The count is taken once, so entries added under way wait for the next pass, while `live_` is
// read just before the call: what an earlier update disabled is skipped.
void Components::runUpdates() {
    for (size_t i = 0, count = updating.size(); i < count; ++i)
        if (updating[i] && updating[i]->live_) updating[i]->update();
}

void Components::runLateUpdates() {
    for (size_t i = 0, count = updatingLate.size(); i < count; ++i)
        if (updatingLate[i] && updatingLate[i]->live_) updatingLate[i]->lateUpdate();
}

void Components::drop(Component& component) {
    if (component.awake_) component.onDestroy();
    Routine::stopAll(&component);
    if (component.waiting_) blank(waiting, &component);
    if (component.started_ && component.info().updates) blank(updating, &component);
    if (component.started_ && component.info().updatesLate) blank(updatingLate, &component);
}

void Components::compact() {
    if (!std::exchange(hasGaps, false)) return;
    std::erase(updating, nullptr);
    std::erase(updatingLate, nullptr);
}

// --- end of life -------------------------------------------------------------------------------------------------------------

void Components::destroyLater(Component& component) {
    if (std::exchange(component.removed_, true)) return;
    component.enabled_ = false;
    if (component.object_) component.object_->redraw();
    refresh(component);
    if (Object::layoutChanged && component.object_) Object::layoutChanged(*component.object_);
    doomedComponents.push_back(&component);
}

void Components::destroyLater(Object& object, float delay) { doomed.push_back({&object, Time::now() + delay}); }

void Components::runDestructions() {
    // Taken out first: what `onDestroy` removes here goes into the fresh list and waits for the
    // next call.
    auto components = std::exchange(doomedComponents, {});
    for (Ref<Component>& reference : components) {
        Component* component = reference.get();
        if (!component) continue;
        drop(*component);
        std::erase(component->object_->components_, component);
        delete component;
    }

    // Hooks of what ends may end more things: those go in the same frame.
    for (bool again = true; again;) {
        again = false;
        for (Doomed& entry : std::exchange(doomed, {})) {
            Object* object = entry.object.get();
            if (!object) continue;
            // With a delay of 2 at time 10 the entry holds 12 and goes back into the list until
            // then. That doesn't set `again`, or the loop would spin on it.
            if (entry.time > Time::now()) {
                doomed.push_back(std::move(entry));
                continue;
            }
            // Returns at once if already destroyed. Otherwise it queues the object once more, and
            // the next round finds that reference empty.
            object->destroy();  // for those whose delay is over
            object->free();
            again = true;
        }
    }
    compact();
}
