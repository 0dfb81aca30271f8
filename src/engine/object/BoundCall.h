#pragma once
#include <vector>

#include "engine/object/Callback.h"
#include "engine/object/Component.h"

/// An operation of some component that a template calls when something happens, with a fixed argument or without.
/// When a tree is copied, the call leads to the copies.
struct BoundCall {
    Ref<Component> target;
    const Operation* operation = nullptr;
    OperationValue argument;  // nothing: the operation gets the reporting object or the new value, whichever it takes

    void operator()(Object& reporter, const OperationValue& value) const;
};

/// Reads calls as a template writes them, parted by ";":
///
///     onRightButtonClick          of the nearest component from `self` upward that has it
///     Page.onMenuButtonClick(3)   of a component on the template's object "Page", with a fixed argument
///
/// Needs the whole template with all its components. False if an object or operation does not exist.
bool readCalls(const FieldSource& source, Object& self, std::vector<BoundCall>& calls);

/// What a control reports to: first the calls bound by its template, then the listeners that code has added, in order.
///
///     button->onClick.add(bind(this, &Home::onMenuClick));
template <class... Args>
class Event {
    static_assert(sizeof...(Args) <= 1, "an operation takes one argument at the most");

public:
    /// Returns a number by which `remove` finds the listener again.
    int add(Callback<void(Args...)> listener) { return listeners_.add(std::move(listener)); }
    /// For those who read the new state from the control.
    int add(Callback<void()> listener)
        requires(sizeof...(Args) > 0)
    {
        Tracked* owner = listener.owner();
        return listeners_.add({owner, [listener = std::move(listener)](Args...) { listener(); }});
    }
    void remove(int id) { listeners_.remove(id); }
    /// Leaves the calls bound by the template.
    void removeAll() { listeners_.removeAll(); }

    void setBoundCalls(std::vector<BoundCall> calls) { bound_ = std::move(calls); }
    const std::vector<BoundCall>& boundCalls() const { return bound_; }

    void operator()(Object& reporter, Args... args) {
        for (const BoundCall& call : bound_) call(reporter, OperationValue(args...));
        listeners_(args...);
    }

private:
    std::vector<BoundCall> bound_;
    Listeners<Args...> listeners_;
};

namespace detail {
/// An event among a component's fields is filled with calls: ATTRIBUTE("on-click", onClick).
template <class C, class... Args>
void addField(ClassInfo& info, const char* name, Event<Args...> C::*event) {
    info.fields.push_back({name, [event](Component& component, const FieldSource& source) {
                                         std::vector<BoundCall> calls;
                                         if (!readCalls(source, component.object(), calls)) return false;
                                         (static_cast<C&>(component).*event).setBoundCalls(std::move(calls));
                                         return true;
                                     }});
}
}  // namespace detail
