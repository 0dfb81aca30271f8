#pragma once
#include <bit>
#include <list>
#include <unordered_map>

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
            index(--entries_.end());
        else
            indexAll();
        return entries_.back().second;
    }
    void set(Key key, V value) { (*this)[key] = std::move(value); }
    bool remove(Key key) {
        auto place = locate(key);
        if (place == entries_.end()) return false;
        if (!index_.empty()) index_.erase(indexed(key));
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
    /// Places by the hash of their key. It is of one type for all dictionaries, which saves the compiler most of its work.
    using Index = std::unordered_multimap<size_t, void*>;

    static size_t hash(Key key) { return std::hash<std::remove_cvref_t<Key>>()(key); }
    Index::iterator indexed(Key key) {
        for (auto [at, end] = index_.equal_range(hash(key)); at != end; ++at)
            if (Key(std::bit_cast<Place>(at->second)->first) == key) return at;
        return index_.end();
    }
    Place locate(Key key) {
        if (!index_.empty()) {
            auto found = indexed(key);
            return found == index_.end() ? entries_.end() : std::bit_cast<Place>(found->second);
        }
        auto place = entries_.begin();
        while (place != entries_.end() && !(Key(place->first) == key)) ++place;
        return place;
    }
    void index(Place place) { index_.emplace(hash(place->first), std::bit_cast<void*>(place)); }
    void indexAll() {
        if (entries_.size() <= few) return;
        for (auto place = entries_.begin(); place != entries_.end(); ++place) index(place);
    }
    void swap(Dict& other) noexcept {
        entries_.swap(other.entries_);
        index_.swap(other.index_);
    }

    std::list<Entry> entries_;
    Index index_;  // empty while there are few entries
};
