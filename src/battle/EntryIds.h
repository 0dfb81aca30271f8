#pragma once
#include <algorithm>
#include <vector>

#include "engine/object/Ref.h"

/// The ids by which characters, items, enemies and timing circles are named: from 1 on, those given back first. The owner keeps a
/// list of the things in the same order.
class EntryIds {
protected:
    int _createId() {
        if (listEnpty.empty()) return listEntry.emplace_back(++nIssued_);
        listEntry.push_back(listEnpty.front());
        listEnpty.erase(listEnpty.begin());
        return listEntry.back();
    }
    void _removeId(int nId) {
        if (std::erase(listEntry, nId)) listEnpty.push_back(nId);
    }
    /// Neither in use nor free: the caller gives it back to `listEnpty`.
    int _skipId() { return ++nIssued_; }

    int indexOf(int nId) const {  // -1 for an id that is not in use
        auto found = std::ranges::find(listEntry, nId);
        return found == listEntry.end() ? -1 : int(found - listEntry.begin());
    }
    template <class T>
    Ref<T> entry(const std::vector<Ref<T>>& list, int nId) const {
        const int nIdx = indexOf(nId);
        return nIdx < 0 ? nullptr : list[nIdx];
    }

    std::vector<int> listEntry, listEnpty;

private:
    int nIssued_ = 0;
};
