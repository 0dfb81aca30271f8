#pragma once
#include <functional>
#include <memory>
#include <variant>
#include <vector>

#include "engine/base/Text.h"
#include "engine/base/Vector.h"
#include "engine/object/Children.h"
#include "engine/object/Ref.h"

class Component;
class Object;
class TreeCopy;
struct ClassInfo;
struct NameEntry;
template <>
Object* detail::standIn<Object>();
using OperationValue = std::variant<std::monostate, Ref<Object>, bool, int, float, Text>;

/// The place of a rectangle in its parent. The anchors are shares of the parent; the anchored position leads from the anchor
/// point to the pivot; size = span of the anchors x parent's size + size difference.
struct RectPlace {
    vec2 anchorMin{0.5f, 0.5f};
    vec2 anchorMax{0.5f, 0.5f};
    vec2 pivot{0.5f, 0.5f};
    vec2 position{0, 0};
    vec2 sizeDelta{0, 0};
};

/// A rectangle that grows around points.
struct Extent {
    vec2 least{1e30f}, most{-1e30f};

    bool empty() const { return least.x > most.x; }
    void add(vec2 point) { least = glm::min(least, point), most = glm::max(most, point); }
};

/// A node of the one tree that holds everything shown: a name, ordered children, a place in space, and components.
/// y grows upward; rotations are in degrees, counter-clockwise, applied in the order z, x, y.
class Object final : public Tracked {
public:
    /// A new object, active, as the last child of `parent` or at the root. Below a rectangle it gets one of size 0 x 0.
    static Ref<Object> make(std::string_view name, Object* parent = nullptr);
    /// An object outside the tree: templates are kept like this. It is not found, does not wake, and whoever made it frees it.
    static Object* makeLoose(std::string_view name, Object* looseParent = nullptr);
    Object* copyLoose(Object* looseParent) const;
    static void freeLoose(Object* object);
    /// A copy of this tree in its present state: texts, sprites, active flags, children and components added since come along;
    /// routines, tweens and what code has bound do not. References into the tree lead to the copies.
    Ref<Object> copy(Object* parent = nullptr) const;

    // --- finding ---
    /// In the whole tree, active objects only. The first name of a path may stand at any depth, each further one is a direct
    /// child. The shallowest match wins, then the oldest.
    static Ref<Object> find(std::string_view path);
    /// The same, but hidden objects count too.
    static Ref<Object> findEvenHidden(std::string_view path);
    static std::vector<Ref<Object>> findTagged(std::string_view tag);  // active ones, in tree order
    template <class T>
    static Ref<T> findActive();  // the first active component of a class
    static const std::vector<Object*>& roots();
    /// Below this object, hidden ones too: "A/B/C", the first in order.
    Ref<Object> child(std::string_view path) const;
    Ref<Object> child(int index) const;

    // --- the tree ---
    const Text& name() const;
    void setName(std::string_view name);
    Ref<Object> parent() const { return parent_; }
    Children children() const { return {*this, children_.size()}; }
    int childCount() const { return int(children_.size()) - (destroyed_ ? 0 : lostChildren_); }
    int index() const;      // among the children of the parent
    int treeOrder() const;  // in a walk over the whole tree
    /// Becomes the last child. The local values stay, or with `keepPlace` the place, rotation and scale in the world.
    void setParent(Object* parent, bool keepPlace = false);
    void setIndex(int index);
    void setFirst() { setIndex(0); }
    void setLast();
    bool isBelow(const Object* ancestor) const;  // or the same
    /// Visits this object and what lies below it, parents first, hidden ones too. The visitor may hide and rename, and returns
    /// false to leave out what lies below.
    void walk(const std::function<bool(Object&)>& visit) const;

    bool active() const { return active_; }              // its own flag
    bool activeInTree() const { return activeInTree_; }  // and that of all ancestors
    bool inTree() const { return inTree_; }              // not a template
    void setActive(bool active);
    int layer() const { return layer_; }
    void setLayer(int layer) { layer_ = layer, redraw(); }
    const Text& tag() const { return tag_; }
    void setTag(std::string_view tag) { tag_ = tag; }

    /// From the call on, or after `delay` seconds of game time, the object is neither drawn, laid out, touched nor found, and it
    /// no longer counts among the children of its parent. References to it hold until the end of the frame. May be repeated; the
    /// earliest counts.
    void destroy(float delay = 0);
    void destroyChildren();
    bool destroyed() const { return destroyed_; }
    /// Survives scene changes, with its children, routines and timers.
    void keepAcrossScenes();

    // --- components ---
    template <class T>
    Ref<T> get() const;  // the first of its class, base class or interface
    template <class T>
    T* peek() const;  // the same, for use inside one call
    template <class T>
    std::vector<Ref<T>> getAll() const;
    template <class T>
    Ref<T> getAbove() const;  // on this object or its nearest ancestor
    template <class T>
    std::vector<Ref<T>> getBelow(bool hiddenToo = false) const;  // on this object and below, in tree order
    template <class T>
    Ref<T> getFirstBelow(bool hiddenToo = false) const;
    template <class T>
    Ref<T> add();  // wakes inside the call if the object is active
    template <class T>
    Ref<T> getOrAdd();
    Ref<Component> add(const ClassInfo& info);
    Ref<Component> add(std::string_view className);  // none for an unknown class
    const std::vector<Component*>& components() const { return components_; }
    /// Calls the operation on the first component that has it; false if none has.
    bool call(std::string_view operation, const OperationValue& value = {});

    // --- place, local ---
    vec3 position() const;
    void setPosition(vec3 position);
    vec3 rotation() const { return rotation_; }
    void setRotation(vec3 degrees);
    void setRotation(float degrees) { setRotation({rotation_.x, rotation_.y, degrees}); }
    vec3 scale() const { return scale_; }
    void setScale(vec3 scale);
    void setScale(float scale) { setScale(vec3(scale)); }

    // --- place in the world ---
    const glm::mat4& world() const;  // from local to world
    vec3 worldPosition() const { return vec3(world()[3]); }
    void setWorldPosition(vec3 position);
    vec3 toWorld(vec3 local) const { return vec3(world() * vec4(local, 1)); }
    vec3 toLocal(vec3 world) const;

    // --- rectangle, for all that lives on a canvas ---
    bool hasRect() const { return rect_ != nullptr; }
    void makeRect();  // a plain object gets one of size 0 x 0, a rectangle stays as it is
    const RectPlace& rect() const;
    void setRect(const RectPlace& place);
    void setAnchors(vec2 min, vec2 max);
    void setPivot(vec2 pivot);
    vec2 anchoredPosition() const { return rect().position; }
    void setAnchoredPosition(vec2 position);
    vec2 sizeDelta() const { return rect().sizeDelta; }
    void setSizeDelta(vec2 size);
    vec2 size() const;     // resulting, up to date
    void setSize(vec2 size);  // by changing the size difference
    Rect area() const;     // in local coordinates, measured from the pivot

    // --- for the layer itself ---
    /// Something below this object looks different: the canvas above it draws anew.
    void redraw();
    bool takeRedraw() { return std::exchange(redraw_, false); }
    bool needsRedraw() const { return redraw_; }
    /// Grows whenever something in the tree may look different.
    static uint32_t changes() { return changes_; }
    /// Its rectangle has another size or pivot than at the last time.
    bool takeReshaped() { return std::exchange(reshaped_, false); }
    /// What canvases draw of this object and those below it lies within, in the parent's coordinates. Holds until a redraw.
    Extent drawn;
    /// Brings sizes and positions up to date. The layout of the widgets installs itself here and tells when there is work: then
    /// it runs before a resulting size or position is read or the frame is drawn.
    static inline void (*flushLayout)() = nullptr;
    static inline bool layoutStale = false;
    /// Told when an object is new in the tree, and when children, their order, their active flags, components or a size changed:
    /// a layout may have to arrange anew.
    static inline void (*layoutChanged)(Object& object) = nullptr;

private:
    struct RectData;
    friend class Children::Iterator;
    friend class Component;
    friend class Components;
    friend struct NameEntry;
    friend class SceneChange;
    friend class Ref<Object>;
    friend Object* detail::standIn<Object>();

    Object();
    Object(const Object&) = delete;
    ~Object() override;

    void attach(Object* parent, bool inTree);
    void detach();
    void enter();               // this and what lies below becomes part of the tree
    void leave();
    void setActiveInTree(bool active);
    void markActive();
    void runActiveHooks(bool active);
    bool hasLost(const Object& child) const { return child.destroyed_ && !destroyed_; }  // what ends together stays together
    void walkAll(const std::function<void(Object&)>& visit);                             // the lost ones too
    static Object* search(std::string_view path, bool activeOnly);
    Object* follow(std::string_view path, bool activeOnly) const;
    int depth() const;
    void number(int& next);
    void redrawAround();        // when this comes, goes or changes its place among others
    void placeRect();           // position and size out of anchors and the parent's size
    void placeChildren();       // after a change of size or pivot
    void moved();               // the world matrix is out of date, also below
    vec2 anchorPoint() const;   // in the parent's coordinates
    Object* copyTree(TreeCopy& copying) const;
    void setWorld(const glm::mat4& place);
    const glm::mat4& currentWorld() const;  // without a look at the layout
    void markStale();
    void deleteTree();
    void free();                // runs the last hooks and deletes the tree

    NameEntry* name_ = nullptr;
    uint32_t nameSlot_ = 0;     // place in the name's list of objects
    Object* parent_ = nullptr;
    std::vector<Object*> children_;
    int lostChildren_ = 0;      // destroyed, but among them until the end of the frame
    std::vector<Component*> components_;
    std::unique_ptr<RectData> rect_;
    vec3 position_{0, 0, 0};
    vec3 rotation_{0, 0, 0};
    vec3 scale_{1, 1, 1};
    mutable glm::mat4 world_{1};
    uint32_t serial_;  // age
    int treeOrder_ = 0;
    static inline bool orderStale_ = true;
    static inline uint32_t changes_ = 0;
    int layer_ = 0;
    Text tag_;
    bool active_ = true;
    bool activeInTree_ = false;
    bool destroyed_ = false;
    bool kept_ = false;
    bool inTree_ = false;
    mutable bool worldStale_ = true;
    bool redraw_ = true;
    bool reshaped_ = true;
};

inline Object* const& Children::Iterator::operator*() const { return parent_->children_[at_]; }
inline void Children::Iterator::settle() {
    while (at_ < end_ && (at_ >= parent_->children_.size() || parent_->hasLost(*parent_->children_[at_]))) ++at_;
}
inline size_t Children::size() const { return size_t(parent_->childCount()); }
inline Object* Children::operator[](size_t index) const { return parent_->child(int(index)).get(); }

bool isOf(const Component& component, int type, bool (*test)(const Component&));
template <class T>
T* as(Component* component);
