#pragma once
#include <functional>
#include <source_location>

#include "engine/base/Text.h"

enum class LogKind { info, warning, error, exception };

/// One line of the log. `where` is the place in the code, or the file and line of the content that is at fault.
struct LogLine {
    LogKind kind;
    Text message;
    Text where;
};

/// Information and warnings are written in debug versions only.
void logInfo(std::string_view message, std::source_location at = std::source_location::current());
void logWarning(std::string_view message, std::source_location at = std::source_location::current());
void logError(std::string_view message, std::source_location at = std::source_location::current());
void logException(std::string_view message, std::source_location at = std::source_location::current());

/// For faults of content: names the file and line instead of a place in the code. The same line is written only once.
void logContent(std::string_view file, int line, std::string_view message);

namespace Log {
void setDebug(bool debug);
bool debug();
/// Each line also goes to the listener (the on-screen log, tests). Returns the number for `unlisten`.
int listen(std::function<void(const LogLine&)> listener);
void unlisten(int id);
/// Writes the lines of other threads; the frame step calls it.
void writeLate();
}  // namespace Log
