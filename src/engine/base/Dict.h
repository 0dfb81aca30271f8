#pragma once
#include <list>
#include <unordered_set>

#include "engine/base/Text.h"

/// A map that is walked in the order in which its keys came: `for (auto& [key, value] : dict)`. Setting an existing key keeps
/// its place. References to values hold until their key is removed. Looks things up by hash once it is larger than a few
/// entries.
template <class K, class V>
class Dict {
public:
    using Entry = std::pair<const K, V>;
    /// What keys are looked up by: any kind of text where the keys are texts.
    using Key = std::conditional_t<std::is_base_of_v<std::string, K>, std::string_view, const K&>;

    Dict() = default;
    Dict(std::initializer_list<std::pair<K, V>> entries) {
        for (auto& [key, value] : entries) set(key, value);
    }
    Dict(const Dict& other) : entries_(other.entries_) { indexAll(); }
    Dict(Dict&& other) noexcept { swap(other); }
    Dict& operator=(Dict other) noexcept { return swap(other), *this; }

    V* find(Key key) {
        auto place = locate(key);
        return place == entries_.end() ? nullptr : &place->second;
    }
    const V* find(Key key) const { return const_cast<Dict*>(this)->find(key); }
    bool has(Key key) const { return find(key); }
    V get(Key key, V otherwise = V()) const {
        const V* value = find(key);
        return value ? *value : std::move(otherwise);
    }
    /// Adds the key with a default value if it is missing.
    V& operator[](Key key) {
        if (V* value = find(key)) return *value;
        entries_.emplace_back(std::piecewise_construct, std::forward_as_tuple(key), std::tuple<>());
        if (!index_.empty())
            index_.insert(std::prev(entries_.end()));
        else
            indexAll();
        return entries_.back().second;
    }
    void set(Key key, V value) { (*this)[key] = std::move(value); }
    bool remove(Key key) {
        auto place = locate(key);
        if (place == entries_.end()) return false;
        if (!index_.empty()) index_.erase(place);
        entries_.erase(place);
        return true;
    }
    void clear() {
        index_.clear();
        entries_.clear();
    }

    size_t size() const { return entries_.size(); }
    bool empty() const { return entries_.empty(); }
    auto begin() { return entries_.begin(); }
    auto end() { return entries_.end(); }
    auto begin() const { return entries_.begin(); }
    auto end() const { return entries_.end(); }

private:
    static constexpr size_t few = 8;

    using Place = typename std::list<Entry>::iterator;
    struct Hash {
        using is_transparent = void;
        size_t operator()(Key key) const { return std::hash<std::remove_cvref_t<Key>>()(key); }
        size_t operator()(const Place& place) const { return (*this)(Key(place->first)); }
    };
    struct Same {
        using is_transparent = void;
        bool operator()(const Place& a, const Place& b) const { return a == b; }
        bool operator()(Key a, const Place& b) const { return a == b->first; }
        bool operator()(const Place& a, Key b) const { return a->first == b; }
    };

    Place locate(Key key) {
        if (!index_.empty()) {
            auto found = index_.find(key);
            return found == index_.end() ? entries_.end() : *found;
        }
        auto place = entries_.begin();
        while (place != entries_.end() && !(Key(place->first) == key)) ++place;
        return place;
    }
    void indexAll() {
        if (entries_.size() <= few) return;
        for (auto place = entries_.begin(); place != entries_.end(); ++place) index_.insert(place);
    }
    void swap(Dict& other) noexcept {
        entries_.swap(other.entries_);
        index_.swap(other.index_);
    }

    std::list<Entry> entries_;
    std::unordered_set<Place, Hash, Same> index_;  // empty while there are few entries
};
