#pragma once
#include <vector>

#include "engine/object/Object.h"

/// A name together with all objects of the tree that bear it, so that a search looks only at these.
struct NameEntry {
    Text name;
    std::vector<Object*> objects;
    uint32_t uses = 0;

    static NameEntry* hold(std::string_view name);
    static NameEntry* find(std::string_view name);
    void release();
    void add(Object* object);
    void remove(Object* object);
};
