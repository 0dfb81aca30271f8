#pragma once
#include <vector>

#include "engine/object/Ref.h"

/// While a tree is copied, references that are copied with it are noted, since those that lead into the tree have to lead to
/// the copies afterwards. Ends with its scope.
class TreeCopy {
public:
    TreeCopy();
    ~TreeCopy();
    TreeCopy(const TreeCopy&) = delete;

    void pair(const Tracked& from, const Tracked& to);

private:
    friend void detail::noteCopied(Life** slot);
    friend void detail::forgetCopied(Life** slot);

    static inline TreeCopy* current_ = nullptr;
    TreeCopy* outer_;
    std::vector<Life**> slots_;
    std::vector<Life*> paired_;
};
