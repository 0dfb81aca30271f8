#pragma once
#include "engine/base/Format.h"

/// What players may not write where others read it.
namespace Words {
inline bool isForbidden(const Text& text) {
    const Text plain = lower(text);
    for (const char* word : {"運営", "公式", "admin", "死ね", "殺す"})
        if (plain.find(word) != plain.npos) return true;
    return false;
}
}  // namespace Words
