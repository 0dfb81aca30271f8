/*
 * Resolves slash-separated paths such as "lamp/bulb" to objects, helped by a table that leads from
 * a name to the objects bearing it. A search takes its starts from the entry for the first part
 * and follows the rest down through their children; among several hits the start nearest the root
 * wins. Entries are counted by hold and release, while add and remove keep their lists of objects.
 * Since one name has one entry, children are matched by entry address instead of by text.
 */
#include <algorithm>
#include <unordered_map>

#include "engine/object/Component.h"
#include "engine/object/NameEntry.h"

namespace {
// Together with equal_to<> this lets the table be searched by string_view without building a
// string first.
struct TextHash {
    using is_transparent = void;
    size_t operator()(std::string_view text) const { return std::hash<std::string_view>()(text); }
};
using NameTable = std::unordered_map<std::string, NameEntry, TextHash, std::equal_to<>>;

NameTable& names() {
    static auto* table = new NameTable;
    return *table;
}

// "a/b/c" splits into "a" and "b/c"; "a" and "a/" both give "a" and an empty rest.
std::pair<std::string_view, std::string_view> firstName(std::string_view path) {
    size_t end = path.find('/');
    return end == path.npos ? std::pair{path, std::string_view()} : std::pair{path.substr(0, end), path.substr(end + 1)};
}
}  // namespace

NameEntry* NameEntry::hold(std::string_view name) {
    auto found = names().find(name);
    if (found == names().end()) {
        found = names().try_emplace(std::string(name)).first;
        found->second.name = name;
    }
    ++found->second.uses;
    return &found->second;
}

NameEntry* NameEntry::find(std::string_view name) {
    auto found = names().find(name);
    return found == names().end() ? nullptr : &found->second;
}

void NameEntry::release() {
    // Erasing destroys this entry, so nothing may touch its members afterwards.
    if (--uses == 0) names().erase(names().find(std::string_view(name)));
}

void NameEntry::add(Object* object) {
    object->nameSlot_ = uint32_t(objects.size());
    objects.push_back(object);
}

// Fills the gap with the last object instead of shifting the rest: taking slot 0 out of three
// moves slot 2 there. The list therefore keeps no lasting order, and searches need their own rule
// for ties.
void NameEntry::remove(Object* object) {
    Object* last = objects.back();
    objects[object->nameSlot_] = last;
    last->nameSlot_ = object->nameSlot_;
    objects.pop_back();
}

Ref<Object> Object::find(std::string_view path) { return search(path, true); }

Ref<Object> Object::findEvenHidden(std::string_view path) { return search(path, false); }

Object* Object::search(std::string_view path, bool activeOnly) {
    auto [first, rest] = firstName(path);
    NameEntry* entry = NameEntry::find(first);
    if (!entry) return {};

    Object* best = nullptr;
    const Object* bestStart = nullptr;
    int bestDepth = 0;
    for (Object* start : entry->objects) {
        if ((activeOnly && !start->activeInTree_) || start->destroyed_) continue;
        Object* found = start->follow(rest, activeOnly);
        if (!found) continue;
        int depth = entry->objects.size() > 1 ? start->depth() : 0;
        // Depth is that of the start, not of the object found. Of starts with depth and serial
        // 2/4, 1/9 and 1/6 the last one wins.
        if (best && (depth > bestDepth || (depth == bestDepth && start->serial_ > bestStart->serial_))) continue;
        best = found, bestStart = start, bestDepth = depth;
    }
    return best;
}

int Object::depth() const {
    int steps = 0;
    for (const Object* at = parent_; at; at = at->parent_) ++steps;
    return steps;
}

Ref<Object> Object::child(std::string_view path) const {
    return path.empty() ? nullptr : follow(path, false);
}

Ref<Object> Object::child(int index) const {
    if (index < 0 || index >= childCount()) return {};
    return lostChildren_ ? *std::next(children().begin(), index) : children_[index];
}

/// The first object in order at the end of the path below this one; the object itself for an empty path.
Object* Object::follow(std::string_view path, bool activeOnly) const {
    if (path.empty()) return const_cast<Object*>(this);
    auto [first, rest] = firstName(path);
    const NameEntry* entry = NameEntry::find(first);
    if (!entry) return nullptr;

    // Many children with names of their own (rows of a list): the name leads to the child faster than the children do.
    if (inTree_ && entry->objects.size() < children_.size()) {
        std::vector<Object*> matches;
        for (Object* object : entry->objects)
            if (object->parent_ == this && !hasLost(*object) && (!activeOnly || object->active_)) matches.push_back(object);
        // The entry's order is arbitrary, so sorting by place among the siblings gives the same
        // first hit as the loop over the children below.
        if (matches.size() > 1)
            std::sort(matches.begin(), matches.end(), [](Object* a, Object* b) { return a->index() < b->index(); });
        // A match that lacks the rest of the path does not end the search; a later sibling of the
        // same name may have it.
        for (Object* match : matches)
            if (Object* found = match->follow(rest, activeOnly)) return found;
        return nullptr;
    }
    for (Object* child : children_) {
        if (child->name_ != entry || hasLost(*child) || (activeOnly && !child->active_)) continue;
        if (Object* found = child->follow(rest, activeOnly)) return found;
    }
    return nullptr;
}

std::vector<Ref<Object>> Object::findTagged(std::string_view tag) {
    std::vector<Ref<Object>> found;
    for (Object* root : roots())
        root->walk([&](Object& object) {
            if (!object.activeInTree_ || object.destroyed_) return false;
            if (object.tag_ == tag) found.push_back(&object);
            return true;
        });
    return found;
}
