/*
 * Carries out the shared bookkeeping behind references: when a thing and its Life are freed, how
 * references within a copied tree are led to the copies, and how calls on missing things are
 * reported. During a copy, reference slots are noted and originals paired with their copies; the
 * end of the TreeCopy then redirects the slots.
 */
#include "engine/object/Ref.h"

#include <algorithm>
#include <cstdlib>
#include <set>
#include <string>

#include "engine/base/Log.h"
#include "engine/object/TreeCopy.h"

// Deleting an owned target runs ~Tracked, which clears the target but leaves the Life to be
// deleted here. An unowned target that still exists keeps its Life for later references.
void Life::release() {
    if (--refs) return;
    if (owned && target) {
        delete target;  // clears `target`
    }
    if (!target) delete this;
}

Tracked::~Tracked() {
    if (!life_) return;
    life_->target = nullptr;
    if (!life_->refs && !life_->owned) delete life_;
}

Life* Tracked::life() const {
    if (!life_) life_ = new Life{const_cast<Tracked*>(this)};
    return life_;
}

void detail::noteCopied(Life** slot) { TreeCopy::current_->slots_.push_back(slot); }

void detail::forgetCopied(Life** slot) {
    auto& slots = TreeCopy::current_->slots_;
    // Most are dropped soon after they were noted.
    for (size_t i = slots.size(); i-- > 0;)
        if (slots[i] == slot) slots.erase(slots.begin() + i);
}

void TreeCopy::pair(const Tracked& from, const Tracked& to) {
    if (!from.life_) return;  // nothing refers to it
    from.life_->twin = to.life();
    paired_.push_back(from.life_);
}

TreeCopy::TreeCopy() : outer_(current_) {
    current_ = this;
    detail::copyingTree = true;
}

TreeCopy::~TreeCopy() {
    current_ = outer_;
    detail::copyingTree = current_;
    for (Life** slot : slots_) {
        // References to things outside the copied tree have no twin and stay as they are.
        if (!*slot || !(*slot)->twin) continue;
        Life* twin = (*slot)->twin;
        ++twin->refs;
        (*slot)->release();
        *slot = twin;
    }
    for (Life* life : paired_) life->twin = nullptr;
}

namespace detail {
namespace {
// Cuts the type out of the compiler's function text: "[T = Door]" and "[with T = Door; ...]" both
// give "Door".
std::string typeIn(const char* function) {
    std::string text = function;
    size_t start = text.find("T = ");
    if (start == text.npos) return text;
    return text.substr(start + 4, text.find_first_of(";]", start) - start - 4);
}
}  // namespace

void reportStandIn(const char* function) {
    static std::set<std::string> reported;
    std::string type = typeIn(function);
    if (reported.insert(type).second) logError("call on a missing " + type);
}

void noStandIn(const char* function) {
    logError("call on a missing " + typeIn(function) + ", which nothing can stand in for");
    std::abort();
}
}  // namespace detail
