#pragma once
#include <vector>

#include "engine/object/Component.h"

/// Calls the hooks of all components in their order. Part of the frame step.
class Components {
public:
    static void enter(Component& component);   // has become active and enabled
    static void leave(Component& component);
    static void refresh(Component& component); // tests whether it should be live
    static void runStarts();
    static void runUpdates();
    static void runLateUpdates();
    static void drop(Component& component);    // before it is deleted
    static void destroyLater(Component& component);
    static void destroyLater(Object& object, float delay);
    static void runDestructions();

private:
    static void compact();
};
