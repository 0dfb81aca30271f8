#include "engine/base/Log.h"

#include <algorithm>
#include <cstdio>
#include <unordered_set>
#include <vector>

namespace {
struct Listener {
    int id;
    std::function<void(const LogLine&)> call;
};

struct State {
    bool debug = false;
    int lastId = 0;
    std::vector<Listener> listeners;
    std::unordered_set<std::string> faults;  // of content, already written
};

State& state() {
    static State& instance = *new State;  // also there for what logs while the program ends
    return instance;
}

void write(LogKind kind, std::string_view message, Text where) {
    static constexpr const char* names[] = {"info", "warning", "error", "exception"};
    LogLine line{kind, message, std::move(where)};
    std::fprintf(stderr, "%s: %s (%s)\n", names[int(kind)], line.message.c_str(), line.where.c_str());
    auto listeners = state().listeners;  // a listener may leave, or log itself
    for (auto& listener : listeners) listener.call(line);
}

/// "engine/base/Log.cpp:12", wherever the sources lie.
Text placeOf(const std::source_location& at) {
    std::string_view file = at.file_name();
    if (size_t sources = file.rfind("src/"); sources != file.npos) file.remove_prefix(sources + 4);
    return std::string(file) + ":" + std::to_string(at.line());
}
}  // namespace

void logInfo(std::string_view message, std::source_location at) {
    if (Log::debug()) write(LogKind::info, message, placeOf(at));
}
void logWarning(std::string_view message, std::source_location at) {
    if (Log::debug()) write(LogKind::warning, message, placeOf(at));
}
void logError(std::string_view message, std::source_location at) { write(LogKind::error, message, placeOf(at)); }
void logException(std::string_view message, std::source_location at) { write(LogKind::exception, message, placeOf(at)); }

void logContent(std::string_view file, int line, std::string_view message) {
    std::string where(file);
    if (line > 0) where += ":" + std::to_string(line);
    if (state().faults.insert(where + " " + std::string(message)).second) write(LogKind::error, message, where);
}

namespace Log {
void setDebug(bool debug) { state().debug = debug; }
bool debug() { return state().debug; }

int listen(std::function<void(const LogLine&)> listener) {
    state().listeners.push_back({++state().lastId, std::move(listener)});
    return state().lastId;
}

void unlisten(int id) {
    std::erase_if(state().listeners, [id](const Listener& listener) { return listener.id == id; });
}
}  // namespace Log
