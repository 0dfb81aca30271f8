#include "engine/assets/Resources.h"

#include <malloc.h>
#include <sys/mman.h>

#include <algorithm>
#include <cstdio>
#include <fstream>
#include <list>

#include "engine/assets/Archive.h"
#include "engine/assets/Template.h"
#include "engine/assets/Workers.h"
#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/draw/Pages.h"
#include "engine/draw/Sprite.h"
#include "engine/object/Frame.h"
#include "engine/sound/Sound.h"

namespace {
constexpr int framesBetweenSweeps = 30;
constexpr size_t roomForWaiting = 48 << 20;  // bytes as decoded: a resumed quest opens 40 MB at once
constexpr size_t freedBetweenTrims = 8 << 20;

std::list<AssetReader>& readers() {
    static auto* all = new std::list<AssetReader>;  // worker threads may still read while the program ends
    return *all;
}

const AssetReader& readerOf(const std::type_info& kind) {
    static const AssetReader unknown{&typeid(void), {"/"}};  // fits no name
    for (const AssetReader& reader : readers())
        if (*reader.kind == kind) return reader;
    logError(Text("no reader for assets of the kind ") + kind.name());
    return unknown;
}

std::vector<const AssetSource*>& sources() {
    static auto* all = new std::vector<const AssetSource*>;
    return *all;
}

bool isReferred(const Asset& asset) { return asset.life()->refs > 1; }

/// A sprite of an atlas has to stay the same one as long as it is shown somewhere, and so the atlas stays too.
bool isInUse(const Asset& asset) {
    if (isReferred(asset)) return true;
    auto* atlas = dynamic_cast<const Atlas*>(&asset);
    return atlas && std::any_of(atlas->sprites().begin(), atlas->sprites().end(), [](auto& sprite) { return isReferred(*sprite); });
}

/// What takes memory to speak of.
size_t decodedBytes(const Asset& asset) {
    if (auto* sound = dynamic_cast<const Sound*>(&asset)) return sound->bytes();
    auto* texture = dynamic_cast<const Texture*>(&asset);
    return texture ? texture->packedBytes() : 0;
}

/// A picture that is mostly empty is small as stored, yet no quicker to decode. 0 for what is no PNG.
uint64_t pixelsOfPng(std::string_view bytes) {
    constexpr size_t widthAt = 16, heightAt = 20;
    if (!bytes.starts_with("\x89PNG") || bytes.size() < heightAt + 4) return 0;
    auto number = [bytes](size_t at) {
        uint64_t value = 0;
        for (unsigned char byte : bytes.substr(at, 4)) value = value << 8 | byte;
        return value;
    };
    return number(widthAt) * number(heightAt);
}

size_t freedBytes = 0;  // since the heap was trimmed

/// Where a heap may consist of huge pages, the system fills the holes of a trimmed one within a minute, to make such pages of it.
/// Large pictures lie outside the heaps, and still gain by them.
void keepHolesOpen() {
    constexpr size_t heapOfThread = 64 << 20;  // begins at a multiple of its size, and may still grow so far
    std::ifstream areas("/proc/self/maps");
    for (std::string area; std::getline(areas, area);) {
        size_t start = 0, end = 0;
        if (std::sscanf(area.c_str(), "%zx-%zx", &start, &end) != 2 || area.find(" rw-p 00000000 00:00 0") == area.npos) continue;
        const bool isThreads = start % heapOfThread == 0;
        if (isThreads) end = start + heapOfThread;
        if (isThreads || area.ends_with("[heap]")) madvise(reinterpret_cast<void*>(start), end - start, MADV_NOHUGEPAGE);
    }
}

/// Small things settle in the holes that large pictures leave in the heap, so that the next picture no longer fits in and the
/// program would grow without end. Now and then the holes are given back to the system.
void trimHeap() {
    if (__has_feature(address_sanitizer)) return;  // it brings its own heap, and threads would race to set the usual one up
    if (freedBytes < freedBetweenTrims) return;
    freedBytes = 0;
    Workers::run([] { malloc_trim(0), keepHolesOpen(); }, [] {});
}

/// Left alone, the heap of every thread keeps up to 64 MB that a picture took while it was decoded, and large textures
/// leave holes in it. Fresh memory for each of them costs some milliseconds, and saves 60 MB.
[[maybe_unused]] const bool heapsLimited = mallopt(M_MMAP_THRESHOLD, 2 << 20) && mallopt(M_TRIM_THRESHOLD, 8 << 20);

void whenShowable(std::vector<Ref<Texture>> pictures, std::function<void()> then) {
    bool waits = false;
    for (const Ref<Texture>& picture : pictures)
        if (picture->takesLongToShow()) picture->place(), waits = true;
    if (!waits) return then();
    Workers::run([] {}, [pictures = std::move(pictures), then = std::move(then)] { whenShowable(pictures, then); });
}

bool hasEnding(const Text& name, const std::vector<Text>& endings) {
    Text lowered = lower(name);
    return std::any_of(endings.begin(), endings.end(), [&](const Text& ending) { return lowered.ends_with(ending); });
}

std::pair<std::string_view, std::string_view> splitAtLast(std::string_view path) {
    size_t slash = path.rfind('/');
    return slash == path.npos ? std::pair{std::string_view(), path} : std::pair{path.substr(0, slash), path.substr(slash + 1)};
}
}  // namespace

[[maybe_unused]] static const bool resourcesHooked = (Frame::on(Frame::Phase::end, AssetSource::freeUnused), true);

bool addAssetReader(AssetReader reader) {
    readers().push_back(std::move(reader));
    return true;
}

AssetSource::AssetSource(std::shared_ptr<Archive> archive) : archive_(std::move(archive)) {
    sources().push_back(this);
    for (int i = 0; i < int(names().size()); ++i)
        if (names()[i].ends_with(".atlas")) atlases_.push_back(i);
}

AssetSource::~AssetSource() {
    std::erase(sources(), this);
    for (auto& [slot, cached] : cache_)
        if (cached.asset) freedBytes += decodedBytes(*cached.asset);
}

/// What nobody has referred to since the last look goes. An asset that is dropped and wanted again soon needs no second reading.
void AssetSource::freeUnused() {
    static int frames = 0;
    if (++frames % framesBetweenSweeps) return;
    for (const AssetSource* source : std::vector<const AssetSource*>(sources())) {
        std::erase_if(source->prepared_, [](auto& one) { return one.second.wait_for(std::chrono::seconds(0)) == std::future_status::ready; });
        for (auto at = source->cache_.begin(); at != source->cache_.end();) {
            Cached& cached = at->second;
            bool isFree = cached.asset && !cached.waitsSince && !isInUse(*cached.asset) && std::exchange(cached.idle, true);
            if (isFree) freedBytes += decodedBytes(*cached.asset);
            isFree ? at = source->cache_.erase(at) : ++at;
        }
    }
    trimHeap();
}

/// Those that have waited longest make room.
void AssetSource::limitWaiting() {
    std::vector<std::tuple<int, const AssetSource*, Slot>> waiting;
    for (const AssetSource* source : sources())
        for (auto& [slot, cached] : source->cache_)
            if (cached.waitsSince) waiting.push_back({-cached.waitsSince, source, slot});
    std::sort(waiting.begin(), waiting.end());
    size_t bytes = 0;
    for (auto& [age, source, slot] : waiting) {
        const size_t own = decodedBytes(*source->cache_.at(slot).asset);
        if ((bytes += own) <= roomForWaiting) continue;
        source->cache_.erase(slot);
        freedBytes += own;
    }
}

// --- finding -----------------------------------------------------------------------------------------------------------------

const std::vector<Text>& AssetSource::names() const {
    static const std::vector<Text> nothing;
    return archive_ ? archive_->names() : nothing;
}

AssetSource::Slot AssetSource::find(std::string_view path, const AssetReader& reader) const {
    int number = archive_ ? archive_->find(path, reader.endings) : -1;
    if (number >= 0 || *reader.kind != typeid(Atlas)) return {number, &reader};
    // An atlas is also known by the last part of its path alone.
    std::string ending = "/" + lower(path) + ".atlas";
    for (int atlas : atlases_)
        if (lower(names()[atlas]).ends_with(ending)) return {atlas, &reader};
    return {-1, &reader};
}

bool AssetSource::has(std::string_view path) const { return archive_ && archive_->find(path) >= 0; }

bool AssetSource::has(std::string_view path, const std::type_info& kind) const {
    const AssetReader& reader = readerOf(kind);
    if (!path.empty()) return find(path, reader).number >= 0;
    return std::any_of(names().begin(), names().end(), [&](const Text& name) { return hasEnding(name, reader.endings); });
}

std::optional<std::string> AssetSource::bytes(std::string_view path) const {
    int number = archive_ ? archive_->find(path) : -1;
    return number < 0 ? std::nullopt : archive_->read(number);
}

// --- loading -----------------------------------------------------------------------------------------------------------------

Ref<Asset> AssetSource::decode(const Archive& archive, Slot slot) {
    auto bytes = archive.read(slot.number);
    return bytes ? slot.reader->decode(std::move(*bytes), archive.names()[slot.number]) : nullptr;
}

std::map<AssetSource::Slot, AssetSource::Cached> AssetSource::decodeAll(const Archive& archive, size_t mostBytes) {
    std::map<Slot, Cached> decoded;
    size_t bytes = 0;
    for (int i = 0; i < int(archive.names().size()); ++i)
        for (const AssetReader& reader : readers()) {
            if (!reader.decode || !hasEnding(archive.names()[i], reader.endings)) continue;
            if (archive.size(i) > mostBytes || bytes > roomForWaiting) return decoded;
            mostBytes -= archive.size(i);
            Ref<Asset> asset = decode(archive, {i, &reader});
            if (!asset) continue;
            bytes += decodedBytes(*asset);
            decoded[{i, &reader}].asset = std::move(asset);
        }
    return decoded;
}

Ref<Asset> AssetSource::shared(Slot slot) const {
    if (slot.number < 0) return {};
    const Text& path = names()[slot.number];
    auto [found, isNew] = cache_.try_emplace(slot);
    Cached& cached = found->second;
    if (!isNew) {
        if (!cached.asset) logContent(path, 0, "needs itself");
        cached.idle = false;
        cached.waitsSince = 0;
        return cached.asset;
    }
    Ref<Asset> asset;
    if (auto ahead = prepared_.extract(slot))
        asset = ahead.mapped().get();
    else
        asset = slot.reader->decode ? decode(*archive_, slot) : slot.reader->read(*this, path);
    if (asset)
        cached.asset = asset;
    else
        cache_.erase(slot);
    return asset;
}

Ref<Asset> AssetSource::load(std::string_view path, const std::type_info& kind) const {
    Ref<Asset> asset = shared(find(path, readerOf(kind)));
    if (asset || kind != typeid(Sprite)) return asset;
    auto [folder, name] = splitAtLast(path);
    Ref<Atlas> atlas = folder.empty() ? nullptr : load<Atlas>(folder);
    return atlas ? atlas->find(name) : nullptr;
}

std::vector<Ref<Asset>> AssetSource::loadAll(std::string_view folder, const std::type_info& kind) const {
    const AssetReader& reader = readerOf(kind);
    while (folder.ends_with('/')) folder.remove_suffix(1);
    std::string start = folder.empty() ? "" : lower(folder) + "/";
    std::vector<Ref<Asset>> found;
    auto add = [&](std::string_view path) {
        Slot slot = find(path, reader);
        if (kind == typeid(Sprite) && archive_ && archive_->find(path, readerOf(typeid(Atlas)).endings) >= 0) {
            if (Ref<Atlas> atlas = load<Atlas>(path)) found.insert(found.end(), atlas->sprites().begin(), atlas->sprites().end());
        } else if (Ref<Asset> asset = shared(slot)) {
            found.push_back(asset);
        }
    };
    if (!folder.empty()) add(folder);
    for (const Text& name : names())
        if (lower(name).starts_with(start) && hasEnding(name, reader.endings)) add(name);
    return found;
}

/// The part of an asset that a worker can decode: itself, or the picture of a sprite or atlas.
AssetSource::Slot AssetSource::findDecodable(std::string_view path, const std::type_info& kind) const {
    const AssetReader& reader = readerOf(kind);
    if (reader.decode) return find(path, reader);
    const AssetReader& pictures = readerOf(typeid(Texture));
    if (kind != typeid(Sprite) && kind != typeid(Atlas)) return {-1, &pictures};
    Slot picture = find(path, pictures);
    if (picture.number >= 0) return picture;
    Slot atlas = find(kind == typeid(Atlas) ? path : splitAtLast(path).first, readerOf(typeid(Atlas)));
    return atlas.number < 0 ? atlas : find(names()[atlas.number], pictures);
}

bool AssetSource::takesLong(std::string_view path, const std::type_info& kind) const {
    constexpr size_t quickBytes = 48 << 10, quickPixels = 256 << 10;  // a millisecond or two
    const Slot slot = findDecodable(path, kind);
    if (slot.number < 0) return false;
    if (auto found = cache_.find(slot); found != cache_.end()) {
        auto* picture = dynamic_cast<const Texture*>(found->second.asset.get());
        return picture && kind != typeid(Atlas) && find(path, *slot.reader) == slot && picture->takesLongToShow();
    }
    return archive_->size(slot.number) > quickBytes || pixelsOfPng(archive_->read(slot.number).value_or("")) > quickPixels;
}

/// Those that it names, and those of the templates that it includes.
std::vector<Text> AssetSource::imagesOf(std::string_view templatePath) const {
    std::vector<Text> paths{Text(templatePath) + ".prefab"};
    std::vector<Text> images;
    for (size_t i = 0; i < paths.size(); ++i) {
        const Text xml = bytes(paths[i]).value_or("");
        for (size_t at = 0; (at = xml.find("=\"", at)) != xml.npos;) {
            const std::string_view before = std::string_view(xml).substr(0, at);
            const size_t start = at + 2;
            at = std::min(xml.find('"', start), xml.size());
            Text path = xml.substr(start, at - start);
            if (before.ends_with("image")) images.push_back(path);
            if (before.ends_with(" template") && std::find(paths.begin(), paths.end(), path + ".prefab") == paths.end()) paths.push_back(path + ".prefab");
        }
    }
    return images;
}

/// Those that are not decoded yet.
std::set<AssetSource::Slot> AssetSource::picturesOf(std::string_view templatePath) const {
    std::set<Slot> pictures;
    for (const Text& image : imagesOf(templatePath)) pictures.insert(findDecodable(image, typeid(Sprite)));
    std::erase_if(pictures, [this](const Slot& slot) { return slot.number < 0 || cache_.contains(slot); });
    return pictures;
}

void AssetSource::prepare(std::string_view templatePath) const {
    for (const Slot& slot : picturesOf(templatePath))
        if (!prepared_.contains(slot))
            prepared_[slot] = std::async(std::launch::async, [archive = archive_, slot] { return decode(*archive, slot); });
}

/// Those that an asset shows as they are, not in pieces. A large piece gets a texture of its own, which is made from now on instead
/// of in the frame that first shows it.
std::vector<Ref<Texture>> AssetSource::wholePictures(const Text& path, const std::type_info& kind) const {
    std::vector<Ref<Texture>> pictures;
    const auto add = [&](const Text& image) {
        const Ref<Sprite> sprite = load<Sprite>(image);
        if (!sprite) return;
        if (sprite->isWhole())
            pictures.push_back(sprite->texture());
        else if (!Pages::fits(int(sprite->pixels().width), int(sprite->pixels().height)))
            sprite->place();
    };
    if (kind == typeid(Sprite) || kind == typeid(Texture)) add(path);
    if (kind == typeid(Template)) std::ranges::for_each(imagesOf(path), add);
    return pictures;
}

void AssetSource::loadLater(std::string_view path, const std::type_info& kind, Callback<void(Ref<Asset>)> done) const {
    std::set<Slot> needed;
    if (kind == typeid(Template))
        needed = picturesOf(path);
    else if (const Slot slot = findDecodable(path, kind); slot.number >= 0 && !cache_.contains(slot))
        needed = {slot};
    auto decoded = std::make_shared<std::map<Slot, Ref<Asset>>>();
    auto work = [archive = archive_, needed, decoded] {
        for (const Slot& slot : needed) (*decoded)[slot] = decode(*archive, slot);
    };
    auto finish = [source = Ref<const AssetSource>(this), decoded, path = Text(path), &kind, done = std::move(done)] {
        for (auto& [slot, asset] : *decoded)
            if (asset) source->cache_.try_emplace(slot, asset);
        const Ref<Asset> asset = source->load(path, kind);
        if (!asset || !done) return done(asset);
        whenShowable(source->wholePictures(path, kind), [source, asset, done] { done(asset); });
    };
    Workers::run(work, finish);
}

// --- the built-in resources --------------------------------------------------------------------------------------------------

namespace {
Ref<AssetSource>& builtIn() {
    static auto* source = new Ref<AssetSource>(make<AssetSource>(nullptr));  // lives until the very end, like all that it holds
    return *source;
}
}  // namespace

namespace Resources {
bool open(const Text& packFile) {
    std::shared_ptr<Archive> archive = Archive::fromFile(packFile, packFile);
    if (!archive) return false;
    builtIn() = make<AssetSource>(std::move(archive));
    return true;
}

AssetSource& source() { return *builtIn(); }
}  // namespace Resources
