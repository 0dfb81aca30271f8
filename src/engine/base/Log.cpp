/*
 * Writes log lines to standard error and passes them on to listeners, all on the main thread. A
 * line from another thread waits in a queue until `writeLate` sends it through the same `write`
 * again. The mutex guards that queue alone, so listeners are to be added and removed on the main
 * thread. Faults of content take the same path but are dropped when they repeat.
 */
#include "engine/base/Log.h"

#include <algorithm>
#include <cstdio>
#include <mutex>
#include <thread>
#include <unordered_set>
#include <vector>

namespace {
struct Listener {
    int id;
    std::function<void(const LogLine&)> call;
};

struct LateLine {
    LogLine line;
    bool isContent;
};

struct State {
    bool debug = false;
    int lastId = 0;
    std::vector<Listener> listeners;
    std::unordered_set<std::string> faults;  // of content, already written

    std::thread::id mainThread = std::this_thread::get_id();
    std::mutex mutex;
    std::vector<LateLine> late;  // of other threads
};

State& state() {
    static State& instance = *new State;  // also there for what logs while the program ends
    return instance;
}
// Makes the state during static initialisation. Otherwise the first thread to log would be taken
// for the main thread.
[[maybe_unused]] const State& madeByMainThread = state();

void write(LogKind kind, std::string_view message, Text where, bool isContent = false) {
    static constexpr const char* names[] = {"info", "warning", "error", "exception"};
    LogLine line{kind, message, std::move(where)};
    if (std::this_thread::get_id() != state().mainThread) {
        std::lock_guard lock(state().mutex);
        state().late.push_back({std::move(line), isContent});
        return;
    }
    // Checked only after the hand-over to the main thread, so the set needs no lock. Place and
    // message together make a repeat.
    if (isContent && !state().faults.insert(line.where + " " + line.message).second) return;
    std::fprintf(stderr, "%s: %s (%s)\n", names[int(kind)], line.message.c_str(), line.where.c_str());
    // Because of the copy, a listener removed during this line may still receive it.
    auto listeners = state().listeners;  // a listener may leave, or log itself
    for (auto& listener : listeners) listener.call(line);
}

/// "engine/base/Log.cpp:12", wherever the sources lie.
Text placeOf(const std::source_location& at) {
    std::string_view file = at.file_name();
    // Cuts after the last "src/"; a path without one stays whole.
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
    // A line number of 0 means the whole file, and the place then carries no number.
    if (line > 0) where += ":" + std::to_string(line);
    write(LogKind::error, message, where, true);
}

namespace Log {
void setDebug(bool debug) { state().debug = debug; }
bool debug() { return state().debug; }

void writeLate() {
    std::vector<LateLine> lines;
    {
        // The lock is held for the swap only, so other threads needn't wait for the output. Call
        // this on the main thread: elsewhere `write` would just queue the lines again.
        std::lock_guard lock(state().mutex);
        lines.swap(state().late);
    }
    for (LateLine& late : lines) write(late.line.kind, late.line.message, late.line.where, late.isContent);
}

int listen(std::function<void(const LogLine&)> listener) {
    // Numbers start at 1 and are not given twice, so a stale one can't remove a later listener.
    state().listeners.push_back({++state().lastId, std::move(listener)});
    return state().lastId;
}

void unlisten(int id) {
    std::erase_if(state().listeners, [id](const Listener& listener) { return listener.id == id; });
}
}  // namespace Log
