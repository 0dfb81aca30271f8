/*
 * Turns the XML of a clip into tracks of keys and a list of events, both sorted by time for the
 * playback. Each child element is an event or a track; readTrack splits its text into keys,
 * readKey parts time, value and easing, and readValue fills the key and marks the axes that the
 * track moves. A bad key, track or event is logged and left out. The length comes last, as it
 * depends on what was kept.
 */
#include "engine/motion/Clip.h"

#include <algorithm>

#include "engine/assets/XmlFile.h"
#include "engine/base/Format.h"
#include "engine/draw/Sprite.h"
#include "engine/object/ClassInfo.h"

class ClipReader {
public:
    ClipReader(std::string_view xml, const AssetSource& source, std::string_view path) : file_(xml, path), source_(source) {}
    Ref<Clip> read();

private:
    void readTrack(pugi::xml_node node);
    void readEvent(pugi::xml_node node);
    bool readKey(const Text& text, Clip::Track& track, Clip::Key& key);
    bool readValue(const Text& text, Clip::Track& track, Clip::Key& key);

    XmlFile file_;
    const AssetSource& source_;
    Ref<Clip> clip_;
};

namespace {
Clip::Part partNamed(std::string_view name) {
    // Field is the preset and not among the names tried, so an element with a name of its own
    // stands for the component field of that name.
    Clip::Part part = Clip::Part::field;
    detail::readEnum(name, part, std::make_integer_sequence<int, int(Clip::Part::field)>());
    return part;
}

/// Easings by name, and "jump".
bool readEase(std::string_view text, Clip::Key& key) {
    key.jumps = text == "jump";
    return key.jumps || detail::readEnum(text, key.ease, std::make_integer_sequence<int, int(Ease::expoInOut) + 1>());
}

/// Which axes the numbers of a key stand for: a single rotation is one around z, a single scale counts for all.
void setAxes(Clip::Track& track, Clip::Key& key, int count) {
    // Marks gather over the keys of a track and are not cleared. A rotation of `90` becomes 0 0 90
    // and marks z, a scale of `2` becomes 2 2 2 and marks three axes, an alpha of `0.5` goes to
    // the fourth, where a color has its opacity.
    int first = 0;
    if (track.part == Clip::Part::rotation && count == 1) first = 2, key.value = vec4(0, 0, key.value.x, 0);
    if (track.part == Clip::Part::scale && count == 1) count = 3, key.value = vec4(key.value.x);
    if (track.part == Clip::Part::alpha) first = 3, key.value = vec4(0, 0, 0, key.value.x);
    for (int axis = first; axis < first + count; ++axis) track.axes[axis] = true;
}
}  // namespace

Ref<Clip> Clip::read(std::string_view xml, const AssetSource& source, std::string_view path) {
    return ClipReader(xml, source, path).read();
}

Ref<Clip> ClipReader::read() {
    pugi::xml_node root = file_.root();
    if (!root) return {};
    if (root.name() != std::string_view("clip")) return file_.fault(root.name(), "no clip"), nullptr;

    clip_ = make<Clip>();
    clip_->path_ = file_.path();
    // A view into path_, which has to be set before; `ui/Blink.anim` gives `Blink`.
    std::string_view file = std::string_view(clip_->path_).substr(clip_->path_.rfind('/') + 1);
    clip_->name_ = file.substr(0, file.rfind('.'));
    clip_->loops_ = root.attribute("loop").as_bool();
    for (pugi::xml_node node : root) {
        // Text between the elements can be a node too and would be read as a track without keys.
        if (node.type() != pugi::node_element) continue;
        node.name() == std::string_view("event") ? readEvent(node) : readTrack(node);
    }
    // Stable, so that events of the same time are called in the order of the file.
    std::stable_sort(clip_->events_.begin(), clip_->events_.end(), [](auto& a, auto& b) { return a.time < b.time; });

    // back() needs a key, which holds because readTrack drops tracks without one, and it is the
    // latest because the keys are sorted.
    for (const Clip::Track& track : clip_->tracks_) clip_->length_ = std::max(clip_->length_, track.keys.back().time);
    if (!clip_->events_.empty()) clip_->length_ = std::max(clip_->length_, clip_->events_.back().time);
    // The attribute can only add a rest at the end: with the last key at 2, `3` is taken, while
    // `1` is logged and leaves 2.
    if (pugi::xml_attribute length = root.attribute("length")) {
        auto seconds = readFloat(length.value());
        if (seconds && *seconds >= clip_->length_)
            clip_->length_ = *seconds;
        else
            file_.fault(length.name(), Text("the clip can't last ") + length.value());
    }
    return clip_;
}

void ClipReader::readEvent(pugi::xml_node node) {
    auto time = readFloat(node.attribute("at").value());
    Text call = trimmed(node.attribute("call").value());
    size_t open = call.find('(');
    bool fits = time && *time >= 0 && !call.empty() && (open == call.npos || call.back() == ')');
    if (!fits) return file_.fault(node.name(), "an event needs a time `at` and an operation to `call`");
    Clip::Event event{*time, call.substr(0, open), {}};
    // In `shake(0.5)` open is 5 and the size 10, so the 3 characters from 6 on are the argument.
    // Empty brackets leave it unset, as no brackets do.
    if (open != call.npos && open + 2 < call.size()) event.argument = Text(call.substr(open + 1, call.size() - open - 2));
    clip_->events_.push_back(std::move(event));
}

/// The text of a track has a key on each line, or parted by ";": `0.35: 0 -600 cubicOut`.
void ClipReader::readTrack(pugi::xml_node node) {
    Clip::Track track{node.attribute("of").value(), partNamed(node.name()), node.name(), {}, {}};
    Clip::Key standard{};
    // Relies on active and field being the last parts of the enum. Their keys start as jumping; an
    // `ease` that names an easing clears this, so that the numbers of a field can glide.
    standard.jumps = track.part >= Clip::Part::active;
    if (pugi::xml_attribute ease = node.attribute("ease"); ease && !readEase(ease.value(), standard))
        file_.fault(ease.name(), Text("no easing ") + ease.value());

    for (const Text& part : split(replaceAll(node.child_value(), "\n", ";"), ";")) {
        Text text = trimmed(part);
        // Blank lines, and line ends next to a `;`, leave empty pieces that are no faults.
        if (text.empty()) continue;
        Clip::Key key = standard;
        if (readKey(text, track, key))
            track.keys.push_back(std::move(key));
        else
            file_.fault(node.name(), "no key of " + track.field + ": " + text);
    }
    if (track.keys.empty()) return file_.fault(node.name(), "no keys");
    // The playback finds its key by binary search, which needs this order.
    std::stable_sort(track.keys.begin(), track.keys.end(), [](auto& a, auto& b) { return a.time < b.time; });
    clip_->tracks_.push_back(std::move(track));
}

bool ClipReader::readKey(const Text& text, Clip::Track& track, Clip::Key& key) {
    size_t colon = text.find(':');
    auto time = colon == text.npos ? std::nullopt : readFloat(text.substr(0, colon));
    if (!time || *time < 0) return false;
    key.time = *time;
    Text value = trimmed(text.substr(colon + 1));
    // The last word can be an easing only behind a value; a sole word, even `jump`, is the value
    // itself.
    size_t last = value.rfind(' ');
    if (last != value.npos && readEase(value.substr(last + 1), key)) value = trimmed(value.substr(0, last));
    return readValue(value, track, key);
}

bool ClipReader::readValue(const Text& text, Clip::Track& track, Clip::Key& key) {
    if (track.part == Clip::Part::active) {
        auto active = readBool(text);
        key.value.x = active.value_or(false);
        track.axes[0] = true;
        return active.has_value();
    }
    if (track.part == Clip::Part::color) {
        auto color = readColor(text);
        if (!color) return false;
        key.value = {color->r, color->g, color->b, color->a};
        // Nine characters include an opacity. If no key of the track has one, the fourth axis
        // stays unmarked and the playback keeps the opacity of the object.
        setAxes(track, key, text.size() == 9 ? 4 : 3);  // with or without opacity
        return true;
    }
    if (track.field == "image") {
        // Loaded along with the clip and kept in the key, so that playing it needs no search by
        // path.
        key.sprite = source_.load<Sprite>(text);
        if (!key.sprite) key.sprite = Resources::load<Sprite>(text);
        key.text = text;
        return bool(key.sprite);
    }
    int count = 0;
    for (const Text& word : split(text, " ")) {
        if (word.empty()) continue;
        auto number = readFloat(word);
        // A word that is no number, or a fifth number, makes the value count as text, which only a
        // jumping key of a field accepts.
        if (!number || count == 4) {
            count = 0;
            break;
        }
        key.value[count++] = *number;
    }
    static constexpr int most[] = {3, 3, 3, 2, 0, 1, 0, 4};  // numbers of each part
    // Too many numbers refuse the key instead of being cut, such as four for a position. The
    // entries of color and active are not read, as both have returned above.
    if (count > most[int(track.part)]) return false;
    if (count) setAxes(track, key, count);
    key.text = text;
    return count || (track.part == Clip::Part::field && key.jumps);
}

namespace {
Ref<Asset> readClip(const AssetSource& source, const Text& path) {
    auto xml = source.bytes(path);
    return xml ? Clip::read(*xml, source, path) : nullptr;
}
[[maybe_unused]] const bool clipRegistered = addAssetReader({&typeid(Clip), {".anim"}, nullptr, readClip});
}  // namespace
