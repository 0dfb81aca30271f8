#pragma once
#include "engine/object/Components.h"

/// Base of managers of which there is exactly one: made at the first access, there until the program ends.
template <class T>
class Singleton {
public:
    static T& getInstance() {
        static T* instance = new T;
        return *instance;
    }

protected:
    Singleton() = default;
    Singleton(const Singleton&) = delete;
    Singleton& operator=(const Singleton&) = default;
};

/// The same for managers that are components of an object in the first scene; none while there is no active one.
template <class T>
class SingletonComponent : public Component {
public:
    static Ref<T> getInstance() {
        static Ref<T> instance;
        if (!instance) instance = Object::findActive<T>();
        return instance;
    }
};
