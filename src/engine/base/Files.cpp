/*
 * Reads, writes and lists files by names relative to one data folder, which setFolder must set
 * before the rest can work. Names go through path, which refuses those that would lead out; readAt
 * alone takes a full path as it is. New contents go into a fresh file that is then renamed over
 * the old one, so a reader finds either the old or the new contents, not a mixture. What
 * interrupted writes left behind is removed when the folder is set. Failures are logged with the
 * reason in errno, so nothing may change it before failed reads it.
 */
#include "engine/base/Files.h"

#include <fcntl.h>
#include <signal.h>
#include <sys/stat.h>
#include <unistd.h>

#include <algorithm>
#include <atomic>
#include <cstring>
#include <filesystem>

#include "engine/base/Format.h"
#include "engine/base/Log.h"

namespace {
namespace fs = std::filesystem;

constexpr std::string_view unfinished = ".writing-";  // then the writer's process and a number
constexpr size_t reserve = 100 << 20;  // bytes

Text& root() {
    static Text& folder = *new Text;  // also there for what is saved while the program ends
    return folder;
}

bool leadsOut(std::string_view name) {
    // A NUL would end the path early in the system call, so the name opened would differ from the
    // one checked.
    if (name.empty() || name.starts_with('/') || name.find('\0') != name.npos) return true;
    auto parts = fs::path(name);
    // Whole parts are compared: "a/../b" is refused while "a..b" passes.
    return std::find(parts.begin(), parts.end(), "..") != parts.end();
}

/// Makes a folder and those above it, each for the owner alone.
bool makeFolders(const fs::path& folder) {
    std::error_code fault;
    if (fs::is_directory(folder, fault)) return true;
    // Makes the upper folders first. The top folder is its own parent, which ends the recursion.
    if (folder.has_parent_path() && folder.parent_path() != folder && !makeFolders(folder.parent_path())) return false;
    return mkdir(folder.c_str(), 0700) == 0 || (errno == EEXIST && fs::is_directory(folder, fault));  // another thread was faster
}

/// An open file that closes itself.
class Handle {
public:
    Handle(const Text& path, int flags) : handle_(open(path.c_str(), flags | O_CLOEXEC, 0600)) {}
    Handle(const Handle&) = delete;
    ~Handle() {
        if (handle_ >= 0) close(handle_);
    }

    bool writeAll(std::string_view bytes, bool toDisk) {
        if (handle_ < 0) return false;
        while (!bytes.empty()) {
            ssize_t count = ::write(handle_, bytes.data(), bytes.size());
            if (count < 0 && errno != EINTR) return false;
            // A write may take only some of the bytes, so the loop goes on with the rest; an
            // interrupted one counts as zero bytes and is tried again.
            bytes.remove_prefix(std::max<ssize_t>(count, 0));
        }
        return !toDisk || fsync(handle_) == 0;  // before the new name counts
    }

    std::optional<std::string> readAll() {
        struct stat facts;
        if (handle_ < 0 || fstat(handle_, &facts) != 0) return {};
        // A folder can be opened for reading too. fstat succeeded on it, so errno is set by hand
        // for the caller's log line.
        if (!S_ISREG(facts.st_mode)) return errno = EISDIR, std::nullopt;
        std::string bytes(facts.st_size, '\0');
        size_t done = 0;
        while (done < bytes.size()) {
            ssize_t count = ::read(handle_, bytes.data() + done, bytes.size() - done);
            if (count < 0 && errno != EINTR) return {};
            // The file has become shorter since its size was asked; what was read so far is the
            // result.
            if (count == 0) break;
            done += std::max<ssize_t>(count, 0);
        }
        bytes.resize(done);
        return bytes;
    }

private:
    int handle_;
};

/// Whether a file was left by a run that was ended while it wrote. Another game may be writing just now.
bool isLeft(std::string_view name) {
    if (!name.starts_with(unfinished)) return false;
    name.remove_prefix(unfinished.size());
    const auto writer = readInt(name.substr(0, name.find('-')));
    // Signal 0 sends nothing and only asks whether the process exists; a fault other than ESRCH
    // means that it does, so its file stays. A file with this process's own number counts as left
    // by an earlier run, which is why setFolder has to come before this run's writes.
    return !writer || *writer == getpid() || (kill(*writer, 0) != 0 && errno == ESRCH);
}

bool failed(std::string_view what, std::string_view name) {
    logError("can't " + std::string(what) + " \"" + std::string(name) + "\": " + std::strerror(errno));
    return false;
}
}  // namespace

namespace Files {
void setFolder(const Text& folder) {
    std::error_code fault;
    root() = fs::absolute(folder.c_str(), fault).lexically_normal().string();
    while (root().ends_with('/')) root().pop_back();
    if (folder.empty()) return;
    if (!makeFolders(root().c_str())) failed("make the data folder", root());
    // Only the top of the data folder is searched, since write puts its fresh files there whatever
    // folder the target is in.
    for (const Text& name : list(""))
        if (isLeft(name)) remove(name);
}

const Text& folder() { return root(); }

Text path(std::string_view name) {
    if (root().empty()) {
        logError("there is no data folder yet for \"" + std::string(name) + "\"");
        return none;
    }
    if (leadsOut(name)) {
        logError("a file name that leads out of the data folder: \"" + std::string(name) + "\"");
        return none;
    }
    return root() + "/" + std::string(name);
}

bool exists(std::string_view name) {
    std::error_code fault;
    Text full = path(name);
    return !full.isNone() && fs::exists(full.c_str(), fault);
}

std::optional<std::string> read(std::string_view name) {
    Text full = path(name);
    if (full.isNone()) return {};
    return readAt(full);
}

std::optional<std::string> readAt(const Text& path) {
    auto bytes = Handle(path, O_RDONLY).readAll();
    // A file that isn't there, or whose name is too long to exist, is an ordinary answer and not
    // worth a log line.
    if (!bytes && errno != ENOENT && errno != ENAMETOOLONG) failed("read", path);
    return bytes;
}

bool write(std::string_view name, std::string_view bytes, Outlives what) {
    Text full = path(name);
    if (full.isNone()) return false;
    static std::atomic<int> count = 0;  // several threads may write at once
    // The process number keeps programs that share the folder apart, the counter the threads of
    // this one, as in ".writing-123-1". Lying in the data folder, the file is normally on the
    // target's file system, which rename requires.
    Text fresh = root() + "/" + std::string(unfinished) + std::to_string(getpid()) + "-" + std::to_string(++count);
    // The steps run in this order and stop at the first failure, so the target is replaced only
    // once all bytes are written.
    bool done = makeFolders(fs::path(full.c_str()).parent_path()) &&
                Handle(fresh, O_WRONLY | O_CREAT | O_TRUNC).writeAll(bytes, what == Outlives::powerCut) &&
                rename(fresh.c_str(), full.c_str()) == 0;
    if (done) return true;
    failed("write", name);
    // Comes after the log line, because unlink may overwrite errno.
    unlink(fresh.c_str());
    return false;
}

bool hasRoomFor(size_t bytes) {
    std::error_code fault;
    const fs::space_info space = fs::space(root().c_str(), fault);
    // Room means that the reserve of 100 MiB stays free on top of the bytes asked for. If the
    // space can't be found out, the answer is yes, and a write may still fail.
    return fault || space.available > bytes + reserve;
}

bool remove(std::string_view name) {
    Text full = path(name);
    if (full.isNone()) return false;
    // A file that is already gone counts as removed. The last term logs and yields false.
    return unlink(full.c_str()) == 0 || errno == ENOENT || failed("delete", name);
}

bool makeFolder(std::string_view name) {
    Text full = path(name);
    return !full.isNone() && (makeFolders(full.c_str()) || failed("make the folder", name));
}

std::vector<Text> list(std::string_view folder, std::string_view ending) {
    std::vector<Text> names;
    // path refuses an empty name, so the data folder itself is taken from root.
    Text full = folder.empty() ? root() : path(folder);
    std::error_code fault;
    // On a fault the iterator becomes the end, so a folder that is missing gives an empty list.
    for (fs::directory_iterator entry(full.c_str(), fault), end; entry != end; entry.increment(fault)) {
        std::string name = entry->path().filename().string();
        if (name.ends_with(ending) && entry->is_regular_file(fault)) names.push_back(name);
    }
    // The file system hands out names in no certain order; sorting makes the result repeatable.
    std::sort(names.begin(), names.end());
    return names;
}
}  // namespace Files
