/*
 * Collects arrangers whose object or surroundings changed and runs them in one flush. Changes come
 * in through Arranger::changed or the Object::layoutChanged hook and end in add, which queues by
 * depth; run then empties the queue, including what is added meanwhile. The queue and the running
 * arranger are static and shared by all objects.
 */
#include "engine/ui/Layout.h"

#include <queue>

#include "engine/base/Log.h"

REGISTER(Arranger)
REGISTER(Layout)

/// The arrangers that have something to do, the innermost first; on one object the size comes before the children.
class ArrangeQueue {
public:
    static void add(Arranger& arranger) {
        // A waiting arranger is queued once, and the running one is not queued again by the
        // changes that it makes itself.
        if (arranger.waiting_ || &arranger == current_) return;
        arranger.waiting_ = true;
        int depth = 0;
        for (const Object* at = &arranger.object(); at; at = at->parent()) ++depth;
        // The queue gives out the highest rank first: at depth 3 a size fitter with sizesFirst_
        // has 7, other arrangers 6, and their parent's at most 5.
        queue_.push({depth * 2 + arranger.sizesFirst_, &arranger});
        Object::layoutStale = !current_;
    }

    static void addAllOn(Object& object) {
        for (Component* component : object.components())
            if (component->role() == Component::Role::arranger) add(*static_cast<Arranger*>(component));
    }

    static void objectChanged(Object& object) {
        if (!object.inTree()) return;
        addAllOn(object);
        // The parent's arrangers must look again too, as they may place this object by its size.
        if (object.parent()) addAllOn(*object.parent());
    }

    static void run() {
        ++flush_;
        Object::layoutStale = false;
        while (!queue_.empty()) {
            Arranger* arranger = queue_.top().arranger.get();
            queue_.pop();
            if (!arranger) continue;
            // Cleared even if the arranger is then skipped, or it could never be queued again.
            arranger->waiting_ = false;
            if (arranger->enabled() && !arranger->object().destroyed() && mayRun(*arranger)) {
                current_ = arranger;
                arranger->arrange();
                current_ = nullptr;
            }
        }
        Object::layoutStale = false;
    }

private:
    struct Entry {
        int rank;
        Ref<Arranger> arranger;
        bool operator<(const Entry& other) const { return rank < other.rank; }
    };

    /// Two layouts that undo each other's work come to rest like this.
    static bool mayRun(Arranger& arranger) {
        // A different flush number means the first run in this flush, so the count starts anew.
        if (std::exchange(arranger.flush_, flush_) != flush_) arranger.times_ = 0;
        // Allows 19 runs per flush; the 20th attempt logs, and later ones are refused silently.
        if (++arranger.times_ < 20) return true;
        if (arranger.times_ == 20) logWarning("layouts that never settle: " + arranger.object().name());
        return false;
    }

    static inline std::priority_queue<Entry> queue_;
    static inline Arranger* current_ = nullptr;
    static inline int flush_ = 0;
};

namespace {
// The initializer runs for its side effect, which connects Object to the queue.
[[maybe_unused]] const bool installed = [] {
    Object::flushLayout = Arranger::flush;
    Object::layoutChanged = ArrangeQueue::objectChanged;
    return true;
}();
}  // namespace

void Arranger::flush() { ArrangeQueue::run(); }

void Arranger::changed() {
    // Queues every arranger on the object, since new margins or spacing can also alter the size
    // that a fitter beside it sets.
    if (object().inTree()) ArrangeQueue::addAllOn(object());
}

void Layout::setMargins(Edges margins) {
    if (margins_ == margins) return;
    margins_ = margins;
    changed();
}

void Layout::setAlign(Align align) {
    if (align_ == align) return;
    align_ = align;
    changed();
}

std::vector<Object*> Layout::shownChildren() const {
    std::vector<Object*> shown;
    shown.reserve(object().children().size());
    for (Object* child : object().children())
        if (child->active() && !child->destroyed() && child->hasRect()) shown.push_back(child);
    return shown;
}
