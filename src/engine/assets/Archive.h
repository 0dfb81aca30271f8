#pragma once
#include <memory>
#include <mutex>
#include <optional>
#include <span>
#include <vector>

#include "engine/base/Text.h"

/// A zip archive that is only read, by several threads if need be. Entries with absolute names, with ".." in them or of absurd
/// size are left out.
class Archive {
public:
    /// What is no archive gives none and one log line, which names it.
    static std::unique_ptr<Archive> fromBytes(std::string bytes, std::string_view name);
    static std::unique_ptr<Archive> fromFile(const Text& file, std::string_view name);
    ~Archive();

    const Text& name() const { return name_; }
    const std::vector<Text>& names() const { return names_; }  // in stored order
    /// The number of an entry, or -1. Neither case nor the path's own ending matter if one of the wanted endings fits;
    /// without wanted endings any does.
    int find(std::string_view path, std::span<const Text> endings = {}) const;
    std::optional<std::string> read(int number) const;
    size_t size(int number) const;  // as stored

private:
    Archive(struct zip* zip, std::string_view name) : name_(name), zip_(zip) {}
    static std::unique_ptr<Archive> open(struct zip_source* source, std::string bytes, std::string_view name);
    void list();
    int findKey(const std::string& key, bool anyEnding) const;

    struct Entry {
        uint64_t index, size, packedSize;
    };
    Text name_;
    std::string bytes_;
    std::vector<Text> names_;
    std::vector<Entry> entries_;
    std::vector<std::pair<std::string, int>> byKey_;  // sorted names in lower case
    mutable std::mutex mutex_;
    struct zip* zip_;
};
