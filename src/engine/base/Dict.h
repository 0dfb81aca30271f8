#pragma once
#include <unordered_map>
#include <vector>

#include "engine/base/Text.h"

/// A map that is walked in the order in which its keys came. Setting an existing key keeps its place.
/// Looks things up by hash once it is larger than a few entries.
template <class K, class V>
class Dict {
public:
    using Entry = std::pair<const K, V>;

    Dict() = default;
    Dict(std::initializer_list<std::pair<K, V>> entries);

    V* find(const K& key);
    const V* find(const K& key) const;
    bool has(const K& key) const { return find(key); }
    V get(const K& key, V otherwise = V()) const;
    /// Adds the key with a default value if it is missing.
    V& operator[](const K& key);
    void set(const K& key, V value) { (*this)[key] = std::move(value); }
    bool remove(const K& key);
    void clear();

    size_t size() const;
    bool empty() const { return size() == 0; }
    // begin() and end() give entries {first, second} in order.
};
