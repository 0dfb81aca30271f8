/*
 * Keeps the tree of objects and the flags that follow from it. An object is built alone, then
 * `attach` links it, registers its name and works out whether it is active in the tree; a change
 * of that flag runs the component hooks through `Components::refresh`. Destroying only marks a
 * tree, and `free` later runs the last hooks and deletes it. Changes also mark the tree order as
 * stale, tell the layout and pass a redraw mark up to the ancestors.
 */
#include "engine/object/Object.h"

#include <algorithm>

#include "engine/base/Log.h"
#include "engine/object/Components.h"
#include "engine/object/NameEntry.h"
#include "engine/object/RectData.h"
#include "engine/object/TreeCopy.h"

namespace {
uint32_t lastSerial = 0;

std::vector<Object*>& rootList() {
    static std::vector<Object*> list;
    return list;
}
}  // namespace

// Nameless, inactive and outside the tree. `Component::object` hands it out for a component
// without an object. It is made once and not freed, so a reference to it stays valid.
template <>
Object* detail::standIn<Object>() {
    static Object* instance = new Object;
    reportStandIn("T = Object;");
    return instance;
}

Object::Object() : serial_(++lastSerial) {}

Object::~Object() {
    if (name_) name_->release();
}

// --- making and copying ------------------------------------------------------------------------------------------------------

Ref<Object> Object::make(std::string_view name, Object* parent) {
    auto* object = new Object;
    object->name_ = NameEntry::hold(name);
    // Before `attach`, which places a rectangle only if there is one.
    if (parent && parent->hasRect()) object->makeRect();
    object->attach(parent, true);
    return object;
}

Object* Object::makeLoose(std::string_view name, Object* looseParent) {
    auto* object = new Object;
    object->name_ = NameEntry::hold(name);
    if (looseParent) object->attach(looseParent, false);
    return object;
}

void Object::freeLoose(Object* object) {
    if (object) object->free();
}

Ref<Object> Object::copy(Object* parent) const {
    Object* made = copyLoose(nullptr);
    // The copy is complete before it joins the tree, so hooks that run in here find all its
    // children and components.
    made->attach(parent, true);
    return made;
}

Object* Object::copyLoose(Object* looseParent) const {
    Object* made;
    {
        // The block ends the life of `copying` before the copy is attached to anything.
        TreeCopy copying;
        made = copyTree(copying);
    }
    if (looseParent) made->attach(looseParent, false);
    return made;
}

// Links the twins directly and not through `attach`, so no hook runs. Serial, tree flags and the
// mark of `keepAcrossScenes` are not taken over: the copy begins as a new object outside the tree.
Object* Object::copyTree(TreeCopy& copying) const {
    auto* made = new Object;
    copying.pair(*this, *made);
    made->name_ = NameEntry::hold(name());
    made->position_ = position_;
    made->rotation_ = rotation_;
    made->scale_ = scale_;
    made->layer_ = layer_;
    made->tag_ = tag_;
    made->active_ = active_;
    made->reshaped_ = reshaped_;
    if (rect_) made->rect_ = std::make_unique<RectData>(*rect_);

    made->components_.reserve(components_.size());
    for (const Component* component : components_) {
        if (component->removed_) continue;
        Component* twin = component->info().copy(*component);
        twin->object_ = made;
        copying.pair(*component, *twin);
        made->components_.push_back(twin);
    }
    made->children_.reserve(children_.size());
    for (const Object* child : children_) {
        if (child->destroyed_) continue;
        Object* twin = child->copyTree(copying);
        twin->parent_ = made;
        made->children_.push_back(twin);
    }
    return made;
}

// --- the tree ----------------------------------------------------------------------------------------------------------------

const std::vector<Object*>& Object::roots() { return rootList(); }

const Text& Object::name() const {
    static const Text nameless;
    return name_ ? name_->name : nameless;
}

void Object::setName(std::string_view name) {
    if (inTree_) name_->remove(this);
    NameEntry* old = name_;
    // The new entry is held before the old one is released: with an unchanged name its uses go
    // from 1 to 2 and back, not through 0.
    name_ = NameEntry::hold(name);
    if (old) old->release();
    if (inTree_) name_->add(this);
}

int Object::index() const {
    // Destroyed siblings are left out of the count: behind A and a destroyed B, C has index 1.
    // Roots have no such count and give their plain place in the list.
    auto& siblings = parent_ ? parent_->children_ : rootList();
    auto place = std::find(siblings.begin(), siblings.end(), this);
    if (!parent_ || !parent_->lostChildren_) return int(place - siblings.begin());
    return int(std::count_if(siblings.begin(), place, [this](const Object* sibling) { return !parent_->hasLost(*sibling); }));
}

int Object::treeOrder() const {
    // One flag serves all objects: the first question after a change numbers the whole tree, later
    // ones just read.
    if (std::exchange(orderStale_, false)) {
        int next = 0;
        for (Object* root : rootList()) root->number(next);
    }
    return treeOrder_;
}

// Parents come before their children: a root with A and C, where A holds B, gives root 0, A 1, B
// 2, C 3.
void Object::number(int& next) {
    treeOrder_ = next++;
    for (Object* child : children_) child->number(next);
}

void Object::attach(Object* parent, bool inTree) {
    parent_ = parent;
    if (parent)
        parent->children_.push_back(this);
    else if (inTree)
        rootList().push_back(this);
    if (parent && destroyed_) ++parent->lostChildren_;
    orderStale_ = true;
    moved();
    if (rect_) placeRect();
    // An object that only moves is in the tree already and keeps its name registered.
    if (inTree && !inTree_) enter();
    if (!inTree) return;
    // A living object put below a destroyed one ends with it.
    if (parent && parent->destroyed_ && !destroyed_) destroy();
    if (layoutChanged) layoutChanged(*this);
    // A new object starts out marked, and `redraw` stops at the first marked object. Without this
    // reset the mark would not reach the new parent.
    redraw_ = false;
    redraw();
    // Comes last, because hooks may run in here and need the links, name and place to be set.
    setActiveInTree(active_ && (!parent || parent->activeInTree_));
}

// The object must stand in its parent's list or among the roots; `free` tests for that first. Its
// flags stay as they are, and `setParent` leaves it to `attach` to settle them.
void Object::detach() {
    redrawAround();
    orderStale_ = true;
    auto& siblings = parent_ ? parent_->children_ : rootList();
    siblings.erase(std::find(siblings.begin(), siblings.end(), this));
    if (parent_ && destroyed_) --parent_->lostChildren_;
    if (layoutChanged && parent_) layoutChanged(*parent_);
    parent_ = nullptr;
}

void Object::enter() {
    inTree_ = true;
    name_->add(this);
    if (layoutChanged) layoutChanged(*this);
    for (Object* child : children_) child->enter();
}

void Object::leave() {
    inTree_ = false;
    name_->remove(this);
    for (Object* child : children_) child->leave();
}

void Object::setParent(Object* parent, bool keepPlace) {
    // `isBelow` is also true for the object itself. A loop in the tree would keep every walk up or
    // down from ending.
    if (parent && parent->isBelow(this)) {
        logError("an object can't be put below itself: " + name());
        return;
    }
    // Read while the old parent still counts; `setWorld` then converts it to local values under
    // the new one.
    glm::mat4 place = keepPlace ? world() : glm::mat4();
    detach();
    attach(parent, inTree_);
    if (keepPlace) setWorld(place);
}

void Object::setIndex(int index) {
    auto& siblings = parent_ ? parent_->children_ : rootList();
    auto from = std::find(siblings.begin(), siblings.end(), this);
    auto to = siblings.begin() + std::clamp(index, 0, int(siblings.size()) - 1);
    // The index counts living children and is turned into a place in the full list. With A, a
    // destroyed X, B and C, moving C to 1 finds B and gives A, X, C, B.
    if (parent_ && parent_->childCount() > 0)  // destroyed ones don't count
        to = std::find(siblings.begin(), siblings.end(), parent_->child(std::clamp(index, 0, parent_->childCount() - 1)).get());
    if (from == to) return;
    // Those in between shift by one and keep their order: in A B C D, moving A to 2 gives B C A D,
    // and moving D to 1 gives A D B C.
    if (from < to)
        std::rotate(from, from + 1, to + 1);
    else
        std::rotate(to, from, from + 1);
    orderStale_ = true;
    if (layoutChanged) layoutChanged(*this);
    redrawAround();
}

// The size may include destroyed children; `setIndex` limits the index to the living ones.
void Object::setLast() { setIndex(int((parent_ ? parent_->children_ : rootList()).size()) - 1); }

bool Object::isBelow(const Object* ancestor) const {
    for (const Object* at = this; at; at = at->parent_)
        if (at == ancestor) return true;
    return false;
}

void Object::walk(const std::function<bool(Object&)>& visit) const {
    if (!visit(const_cast<Object&>(*this))) return;
    // Goes by index and reads the size anew, so children that the visitor adds at the end are
    // visited too.
    for (size_t i = 0; i < children_.size(); ++i)
        if (!hasLost(*children_[i])) children_[i]->walk(visit);
}

void Object::walkAll(const std::function<void(Object&)>& visit) {
    visit(*this);
    for (size_t i = 0; i < children_.size(); ++i) children_[i]->walkAll(visit);
}

void Object::setActive(bool active) {
    if (active_ == active) return;
    active_ = active;
    // Outside the tree only the flag is kept; `attach` reads it later.
    if (!inTree_) return;
    redrawAround();
    redraw_ = true;
    // The layout of what is shown has to know its new neighbours, also when the hooks below ask for sizes.
    if (layoutChanged) layoutChanged(*this);
    setActiveInTree(active && (!parent_ || parent_->activeInTree_));
}

// Showing sets the flag on the whole visible part before any hook. Hiding clears only this one,
// and `runActiveHooks` brings the children along one by one.
void Object::setActiveInTree(bool active) {
    if (activeInTree_ == active) return;
    if (active)
        markActive();
    else
        activeInTree_ = false;
    runActiveHooks(active);
}

/// Before the first hook runs, so that it finds all that is shown together with it.
void Object::markActive() {
    activeInTree_ = true;
    for (Object* child : children_)
        if (child->active_) child->markActive();
}

void Object::runActiveHooks(bool active) {
    // Hooks may change the tree and the flags under way, so every step looks anew.
    for (size_t i = 0; i < components_.size() && activeInTree_ == active; ++i) Components::refresh(*components_[i]);
    for (size_t i = 0; i < children_.size() && activeInTree_ == active; ++i) {
        Object& child = *children_[i];
        // `markActive` has set this child's flag already, so `setActiveInTree` would return
        // without running its hooks.
        if (active && child.activeInTree_)
            child.runActiveHooks(true);
        else
            child.setActiveInTree(active && child.active_);
    }
}

void Object::destroy(float delay) {
    if (destroyed_) return;
    if (delay > 0 || !inTree_) {
        Components::destroyLater(*this, delay);
        return;
    }
    // Marks everything below but counts only the top one as lost. Its components stay live until
    // `free` runs at the end of the frame.
    walkAll([](Object& object) { object.destroyed_ = true; });
    if (parent_) ++parent_->lostChildren_;
    redrawAround();
    if (layoutChanged) layoutChanged(*this);
    Components::destroyLater(*this, 0);
}

void Object::destroyChildren() {
    for (Object* child : children()) child->destroy();
}

void Object::keepAcrossScenes() {
    if (parent_) setParent(nullptr, true);
    kept_ = true;
}

void Object::free() {
    // First every `onDisable`, then every `onDestroy`, and only then is anything deleted, so these
    // hooks still find the whole tree. With the flag cleared first, `refresh` can't make a
    // component live again.
    walkAll([](Object& object) {
        object.activeInTree_ = false;
        for (size_t i = 0; i < object.components_.size(); ++i) Components::leave(*object.components_[i]);
    });
    walkAll([](Object& object) {
        for (size_t i = 0; i < object.components_.size(); ++i) Components::drop(*object.components_[i]);
    });
    // A loose object without a parent stands in no list.
    if (parent_ || inTree_) detach();
    if (inTree_) leave();
    deleteTree();
}

// Runs no hooks and takes nothing off the update lists; `free` has to do that before.
void Object::deleteTree() {
    for (Object* child : children_) child->deleteTree();
    children_.clear();
    for (Component* component : components_) delete component;
    components_.clear();
    delete this;
}

// --- components --------------------------------------------------------------------------------------------------------------

Ref<Component> Object::add(const ClassInfo& info) {
    if (!info.create) {
        logError("an abstract class can't be added: " + info.name);
        return {};
    }
    Component* component = info.create();
    component->object_ = this;
    components_.push_back(component);
    if (component->role() != Component::Role::none) makeRect();  // the first widget gives a plain object its rectangle
    if (layoutChanged && inTree_) layoutChanged(*this);
    // Object and rectangle are set by now, so `wake` and `onEnable` can use them inside this call.
    // `start` waits for the next `runStarts`.
    if (activeInTree_) Components::refresh(*component);
    redraw();
    return component;
}

Ref<Component> Object::add(std::string_view className) {
    const ClassInfo* info = ClassInfo::find(className);
    if (!info) {
        logError("no component class " + Text(className));
        return {};
    }
    return add(*info);
}

bool Object::call(std::string_view operation, const OperationValue& value) {
    for (Component* component : components_)
        if (const Operation* found = ClassInfo::operation(*component, operation)) return found->call(*component, value), true;
    return false;
}

void Object::redraw() {
    changes_ += activeInTree_;
    // Stops at the first marked object and relies on those above it being marked too, which keeps
    // repeated calls cheap.
    for (Object* at = this; at && !at->redraw_; at = at->parent_) at->redraw_ = true;
}

void Object::redrawAround() {
    // Counts even while the object is hidden: `setActive` calls this before the tree flag changes,
    // when `redraw` would add 0 for an object about to be shown.
    ++changes_;
    if (parent_) parent_->redraw();
}
