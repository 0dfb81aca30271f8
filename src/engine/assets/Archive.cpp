/*
 * Lists the files of a zip archive once, while it is opened, then finds them by path and unpacks
 * them on demand. Both ways of opening meet in `open`, which hands out an archive only after
 * `list` has filled the tables. These don't change afterwards, so finding needs no lock; reading
 * takes one, as all threads share the zip handle.
 */
#include "engine/assets/Archive.h"

#include <zip.h>

#include <algorithm>
#include <utility>

#include "engine/base/Format.h"
#include "engine/base/Log.h"

namespace {
constexpr uint64_t largestFile = 256 << 20;

bool isSafe(std::string_view name) {
    if (name.empty() || name[0] == '/' || name.find_first_of("\\:") != name.npos) return false;
    for (const Text& part : split(name, "/"))
        if (part == "..") return false;
    return true;
}

// Only a point in the last part counts: `ui/icon.png` becomes `ui/icon`, while `ui.v2/icon` stays
// as it is.
std::string_view withoutEnding(std::string_view path) {
    size_t point = path.rfind('.');
    return point == path.npos || path.find('/', point) != path.npos ? path : path.substr(0, point);
}
}  // namespace

std::unique_ptr<Archive> Archive::fromBytes(std::string bytes, std::string_view name) {
    // The source points to these bytes and doesn't copy them. So the string is moved, not copied,
    // all the way into `bytes_`, which has to last as long as the zip handle.
    zip_source_t* source = zip_source_buffer_create(bytes.data(), bytes.size(), 0, nullptr);
    return open(source, std::move(bytes), name);
}

std::unique_ptr<Archive> Archive::fromFile(const Text& file, std::string_view name) {
    return open(zip_source_file_create(file.c_str(), 0, -1, nullptr), {}, name);
}

std::unique_ptr<Archive> Archive::open(zip_source_t* source, std::string bytes, std::string_view name) {
    zip_error_t error;
    zip_error_init(&error);
    zip_t* zip = source ? zip_open_from_source(source, ZIP_RDONLY, &error) : nullptr;
    if (zip && !zip_get_num_entries(zip, 0)) {  // no bytes at all pass for an empty archive
        zip_error_set(&error, ZIP_ER_NOZIP, 0);
        // Discarding the zip gives up its hold on the source. This extra one keeps the source
        // alive for the common way out below, which frees it.
        zip_source_keep(source);
        zip_discard(std::exchange(zip, nullptr));
    }
    if (!zip) {
        logWarning(Text(name) + " is no asset archive: " + zip_error_strerror(&error));  // who wanted it knows what to do
        zip_error_fini(&error);
        zip_source_free(source);
        return nullptr;
    }
    std::unique_ptr<Archive> archive(new Archive(zip, name));
    archive->bytes_ = std::move(bytes);
    archive->list();
    return archive;
}

// The body runs before the members go, so `bytes_` is still there while the zip is closed.
Archive::~Archive() { zip_discard(zip_); }

void Archive::list() {
    int refused = 0;
    for (zip_uint64_t i = 0, count = zip_get_num_entries(zip_, 0); i < count; ++i) {
        zip_stat_t state;
        if (zip_stat_index(zip_, i, 0, &state)) continue;
        std::string_view name = state.name;
        if (name.ends_with('/')) continue;  // a folder
        // What says that it is packed tighter than possible lies about its size.
        const bool isPossible = state.size <= largestFile && state.size / 1100 <= state.comp_size;
        if (!isSafe(name) || !isPossible) {
            ++refused;
            continue;
        }
        // The number handed out is the place in `names_`, which falls behind the zip's own index i
        // once an entry is skipped; the entry therefore keeps i.
        byKey_.push_back({lower(name), int(names_.size())});
        names_.push_back(name);
        entries_.push_back({i, state.size, state.comp_size});
    }
    if (refused) logContent(name_, 0, format("{0} files with a refused name or size", refused));
    std::sort(byKey_.begin(), byKey_.end());
}

// For `Hero.JPG` with .png and .jpg wanted, it tries hero.jpg, then hero.jpg.png and hero.jpg.jpg,
// then hero.png. The endings must be in lower case, as the keys are.
int Archive::find(std::string_view path, std::span<const Text> endings) const {
    std::string key = lower(path);
    std::string bare(withoutEnding(key));
    if (endings.empty()) {
        int found = findKey(key, false);
        if (found < 0) found = findKey(key, true);
        return found < 0 && bare != key ? findKey(bare, true) : found;
    }
    for (const Text& ending : endings)
        if (int found = key.ends_with(ending) ? findKey(key, false) : -1; found >= 0) return found;
    for (const std::string& start : {key, bare})
        for (const Text& ending : endings)
            if (int found = findKey(start + ending, false); found >= 0) return found;
    return -1;
}

int Archive::findKey(const std::string& key, bool anyEnding) const {
    std::string start = anyEnding ? key + "." : key;
    // A match may come after others with the same start: for `a` with any ending, `a.b.png` also
    // begins with `a.` but is passed over, as its bare name is `a.b`.
    for (auto at = std::lower_bound(byKey_.begin(), byKey_.end(), std::pair(start, 0)); at != byKey_.end(); ++at) {
        if (!at->first.starts_with(start)) break;
        if (anyEnding ? withoutEnding(at->first) == key : at->first == key) return at->second;
        if (!anyEnding) break;
    }
    return -1;
}

size_t Archive::size(int number) const { return entries_[number].packedSize; }

std::optional<std::string> Archive::read(int number) const {
    const Entry& entry = entries_[number];
    std::lock_guard lock(mutex_);
    zip_file_t* file = zip_fopen_index(zip_, entry.index, 0);
    // The read beyond the end has the check sum tested.
    std::string bytes;
    zip_int64_t count = -1, more = -1;
    if (file) {
        bytes.resize(entry.size);
        count = zip_fread(file, bytes.data(), entry.size);
        char beyond;
        more = zip_fread(file, &beyond, 1);
        zip_fclose(file);
    }
    if (count == zip_int64_t(entry.size) && more == 0) return bytes;
    logContent(name_ + "/" + names_[number], 0, "can't be unpacked");
    return {};
}
