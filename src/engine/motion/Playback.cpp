/*
 * Plays one clip at a time on an object and what lies below it. begin finds the target of each
 * track and notes its present value as the start of a fade; advance then moves the time, has apply
 * write the pose and calls the events that have come due. If restores is set, values that a clip
 * moves are held with their rest, and go back to it when a later clip leaves them alone. Events
 * and shown objects may begin another clip in the middle of a step, so the loops here allow for
 * that.
 */
#include "engine/motion/Playback.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/object/Time.h"
#include "engine/ui/Image.h"

namespace {
// Looking for a missing part can walk the whole tree below, so it is done only in frames whose
// number divides by this.
constexpr int framesBetweenSearches = 8;

/// The value of a key, for the field that it is written to.
class KeySource : public FieldSource {
public:
    // A key with a sprite hands that out whatever the path; without one, an asset is loaded by the
    // path that the field asks for. References to objects stay empty.
    KeySource(Text text, Ref<Sprite> sprite) : text_(std::move(text)), sprite_(std::move(sprite)) {}
    const Text& text() const override { return text_; }
    Ref<Object> object(std::string_view) const override { return {}; }
    Ref<Asset> asset(std::string_view path, const std::type_info& kind) const override {
        return sprite_ ? Ref<Asset>(sprite_) : Resources::source().load(path, kind);
    }

private:
    Text text_;
    Ref<Sprite> sprite_;
};

vec4 read(Object& object, Clip::Part part) {
    switch (part) {
        // With a rect, x and y are the anchored position and only z is the plain one; write has to
        // part them in the same way, or a value read and written back would move the object.
        case Clip::Part::pos: return object.hasRect() ? vec4(object.anchoredPosition(), object.position().z, 0) : vec4(object.position(), 0);
        case Clip::Part::rotation: return vec4(object.rotation(), 0);
        case Clip::Part::scale: return vec4(object.scale(), 0);
        case Clip::Part::size: return vec4(object.sizeDelta(), 0, 0);
        case Clip::Part::color:
        case Clip::Part::alpha: {
            Tinted* tinted = object.peek<Tinted>();
            Color color = tinted ? tinted->color() : Color();
            return {color.r, color.g, color.b, color.a};
        }
        case Clip::Part::active: return vec4(object.active());
        default: return vec4(0);
    }
}

void write(Object& object, Clip::Part part, vec4 value) {
    switch (part) {
        case Clip::Part::pos:
            // With a rect this changes z alone and keeps x and y, which the anchored position sets
            // next.
            object.setPosition(vec3(object.hasRect() ? vec2(object.position()) : vec2(value), value.z));
            if (object.hasRect()) object.setAnchoredPosition(vec2(value));
            break;
        case Clip::Part::rotation: object.setRotation(vec3(value)); break;
        case Clip::Part::scale: object.setScale(vec3(value)); break;
        case Clip::Part::size: object.setSizeDelta(vec2(value)); break;
        case Clip::Part::color:
        case Clip::Part::alpha:
            if (Tinted* tinted = object.peek<Tinted>()) tinted->setColor({value.x, value.y, value.z, value.w});
            break;
        case Clip::Part::active: object.setActive(value.x != 0); break;
        case Clip::Part::field: break;
    }
}

void writeField(Object& object, const Text& name, const KeySource& source) {
    // The first component with a field of this name gets the value, later ones don't; if none has
    // it, nothing happens.
    for (Component* component : object.components())
        if (const Field* field = ClassInfo::field(*component, name)) {
            field->set(*component, source);
            return;
        }
}

Ref<Sprite> pictureOf(const Object& object) {
    if (auto* image = object.peek<Image>()) return image->sprite();
    auto* sprite = object.peek<SpriteRenderer>();
    return sprite ? sprite->sprite() : nullptr;
}

/// The key that a time lies behind and the share of the way to the next one; before the first key it is that one.
std::pair<int, float> place(const std::vector<Clip::Key>& keys, float time) {
    // Finds the first key after the time. With keys at 0, 1 and 3 and a time of 2 that is the one
    // at 3, so the result is key 1 and the easing of 0.5. Of keys at the same time the last
    // counts, so the division below never gets a span of 0. At a jump or behind the last key the
    // share is 0.
    auto next = std::upper_bound(keys.begin(), keys.end(), time, [](float time, const Clip::Key& key) { return time < key.time; });
    if (next == keys.begin()) return {0, 0.f};
    int key = int(next - keys.begin()) - 1;
    if (next == keys.end() || next->jumps) return {key, 0.f};
    return {key, eased(next->ease, (time - keys[key].time) / (next->time - keys[key].time))};
}
}  // namespace

void Playback::begin(Object& object, Ref<Clip> clip, float time, float fade) {
    // Tells a callEvents that is still running that its clip is over.
    ++beginnings_;
    clip_ = std::move(clip);
    time_ = std::max(time, 0.f);
    fade_ = std::max(fade, 0.f);
    faded_ = 0;
    pass_ = 0;
    nextEvent_ = 0;
    // Lets advance add no time in this frame, so that the clip is first seen at the time it was
    // begun with.
    begunIn_ = Time::frame();
    rests_ = false;
    targets_.clear();
    if (!clip_) return;

    float length = clip_->length();
    // A loop of 1 second begun at 2.5 is in pass 2. An event at 0.3 is then due at 2.3 and is
    // skipped, one at 0.7 is the next; one exactly at the start time is still called.
    if (clip_->loops() && length > 0) pass_ = int(time_ / length);
    if (!clip_->loops()) time_ = std::min<double>(time_, length);
    auto isBefore = [&](const Clip::Event& event) { return pass_ * double(length) + event.time < time_; };
    nextEvent_ = std::find_if_not(clip_->events().begin(), clip_->events().end(), isBefore) - clip_->events().begin();

    // Has to come before the targets are sought: it clears the marks that hold sets again for what
    // the new clip moves. Afterwards it would free these values too, and restore would work
    // against the tracks.
    letGo();
    targets_.resize(clip_->tracks().size());
    for (size_t i = 0; i < targets_.size(); ++i) findTarget(object, i);
    // With a fade the present pose stays until the next advance.
    if (fade_ <= 0) apply(object);
}

void Playback::stop() {
    // The pose stays as it is; held values keep their rest for a later clip.
    ++beginnings_;
    clip_.clear();
    targets_.clear();
}

/// By its path, or at any depth if there is no such child.
void Playback::findTarget(Object& object, size_t track) {
    const Text& path = clip_->tracks()[track].path;
    Ref<Object> found = path.empty() ? &object : object.child(path).get();
    // The first match ends the search, as found then makes the callback return false without
    // looking further.
    if (!found) object.walk([&](Object& below) { return !found && !(found = below.child(path)); });
    // The -1 says that no key of a field has been written yet.
    targets_[track] = {found, found ? read(*found, clip_->tracks()[track].part) : vec4(0), -1, !found};
    if (found && restores) hold(*found, clip_->tracks()[track]);
}

void Playback::hold(Object& target, const Clip::Track& track) {
    // Alpha is the fourth axis of the color, so both share one entry and a clip with either of
    // them finds the same rest.
    Clip::Part part = track.part == Clip::Part::alpha ? Clip::Part::color : track.part;
    bool isField = part == Clip::Part::field;
    if (isField && track.field != "image") return;  // other fields can't be read
    for (int axis = 0; axis < 4; ++axis) {
        // Active and image have a single value, kept under axis 0.
        if (isField || part == Clip::Part::active ? axis > 0 : !track.axes[axis]) continue;
        auto same = [&](const Held& held) { return held.part == part && held.axis == axis && held.object.get() == &target; };
        // An entry already held keeps its rest. Reading it again would take the pose of a clip for
        // the state before all clips.
        if (auto found = std::find_if(held_.begin(), held_.end(), same); found != held_.end())
            found->keyed = true;
        else
            held_.push_back({&target, part, axis, read(target, part)[axis], isField ? pictureOf(target) : nullptr});
    }
}

void Playback::letGo() {
    std::erase_if(held_, [](const Held& held) { return !held.object; });
    for (Held& held : held_) {
        held.keyed = false;
        held.from = read(*held.object, held.part)[held.axis];
        // Turns the start by whole circles to within 180 degrees of the rest: from 350 to 0 it
        // becomes -10, and the object turns by 10 degrees instead of 350.
        if (held.part == Clip::Part::rotation) held.from += 360 * std::round((held.rest - held.from) / 360);
    }
}

void Playback::restore(float weight) {
    // By index and with the size asked anew, since writing may change the list.
    for (size_t i = 0; i < held_.size(); ++i) {
        if (held_[i].keyed || !held_[i].object) continue;
        const Held held = held_[i];  // what is shown again may begin another clip
        if (held.picture) writeField(*held.object, "image", {held.picture->name(), held.picture});
        vec4 value = read(*held.object, held.part);
        // Active can't be blended and goes back at once, as the picture does; other values go from
        // where the last clip left them to their rest.
        value[held.axis] = held.part == Clip::Part::active ? held.rest : glm::mix(held.from, held.rest, weight);
        write(*held.object, held.part, value);
    }
    // Once at rest they are forgotten, so a later clip that moves them takes their value of that
    // time as the rest.
    if (weight >= 1) std::erase_if(held_, [](const Held& held) { return !held.keyed; });
}

float Playback::share() const {
    if (!clip_) return 0;
    // A clip without length has played as a whole, which also avoids a division by 0.
    return clip_->length() > 0 ? float(time_ / clip_->length()) : 1;
}

void Playback::advance(Object& object, float seconds, float speed) {
    if (!clip_) return;
    if (begunIn_ == Time::frame()) seconds = 0;
    // The fade runs in plain seconds, whatever the speed of the clip.
    faded_ += seconds;
    time_ += double(seconds) * speed;
    if (!clip_->loops()) time_ = std::min<double>(time_, clip_->length());
    if (!rests_) apply(object);
    // Set after the pose was applied, so that the last one is written before the clip rests. From
    // then on others can move the parts.
    rests_ = ended() && faded_ >= fade_;
    callEvents(object);
}

void Playback::apply(Object& object) {
    float length = clip_->length();
    float time = clip_->loops() && length > 0 ? float(std::fmod(time_, length)) : float(time_);
    // Without a fade the comparison fails and the weight is 1, so nothing is divided by 0.
    float weight = faded_ < fade_ ? faded_ / fade_ : 1;
    restore(weight);
    for (size_t i = 0; i < targets_.size(); ++i) {
        const Clip::Track& track = clip_->tracks()[i];
        Target& target = targets_[i];
        // Parts of a figure are replaced when it is dressed, and some may come later.
        bool looksAgain = !target.isMissing || Time::frame() % framesBetweenSearches == 0;
        // A target that was found and has gone is sought again at once. Its replacement gives a
        // new start for the fade.
        if (!target.object && looksAgain) findTarget(object, i);
        if (!target.object) continue;
        if (track.part == Clip::Part::field) {
            applyField(target, track, time);
            continue;
        }
        auto [key, way] = place(track.keys, time);
        vec4 value = track.keys[key].value;
        // A share above 0 means that there is a next key. Rotations are not shortened here, so
        // keys of 0 and 720 turn twice.
        if (way > 0) value = glm::mix(value, track.keys[key + 1].value, way);
        // A blend of active would be other than 0 during the fade and keep a part shown that the
        // clip hides.
        if (weight < 1 && track.part != Clip::Part::active) {
            vec4 from = target.from;
            if (track.part == Clip::Part::rotation) from += 360.f * glm::round((value - from) / 360.f);  // the short way round
            value = glm::mix(from, value, weight);
        }
        // Read after earlier tracks have written, so that a color and an alpha track of one object
        // don't undo each other.
        vec4 present = read(*target.object, track.part);
        for (int axis = 0; axis < 4; ++axis)
            if (!track.axes[axis]) value[axis] = present[axis];
        write(*target.object, track.part, value);
    }
}

void Playback::applyField(Target& target, const Clip::Track& track, float time) {
    auto [number, way] = place(track.keys, time);
    const Clip::Key& key = track.keys[number];
    // Between keys the blended numbers are written in each step, joined to a text like `0.5 1`. On
    // a key the field is written only when the key changes, so it can be changed by others until
    // then.
    if (way > 0) {
        vec4 value = glm::mix(key.value, track.keys[number + 1].value, way);
        Text text;
        for (int axis = 0; axis < 4 && track.axes[axis]; ++axis) text += (axis ? " " : "") + toText(value[axis]);
        writeField(*target.object, track.field, {text, nullptr});
        // What was written belongs to no key, so the next key reached is written even if it was
        // the last one before.
        target.applied = -1;
    } else if (std::exchange(target.applied, number) != number) {
        writeField(*target.object, track.field, {key.text, key.sprite});
    }
}

void Playback::callEvents(Object& object) {
    // Keeps the events alive when an operation stops this clip or begins another.
    Ref<Clip> clip = clip_;
    int beginning = beginnings_;
    double length = clip->length();
    while (beginning == beginnings_) {
        if (nextEvent_ == clip->events().size()) {
            // A long step runs through each pass in turn: from 0.9 to 2.1 in a loop of 1 second,
            // an event at 0.5 is called once, at 1.5. Without a length the passes would never end.
            if (!clip->loops() || clip->events().empty() || length <= 0 || time_ < (pass_ + 1) * length) return;
            ++pass_;
            nextEvent_ = 0;
        }
        const Clip::Event& event = clip->events()[nextEvent_];
        if (pass_ * length + event.time > time_) return;
        // Before the calls, because an operation may begin a clip, and counting afterwards would
        // skip the first event of that one.
        ++nextEvent_;

        bool isTaken = false;
        // Each component with the operation gets the call. The size is asked anew, as a call may
        // change the list.
        for (size_t i = 0; i < object.components().size(); ++i) {
            Component& component = *object.components()[i];
            const Operation* operation = ClassInfo::operation(component, event.operation);
            if (operation) operation->call(component, event.argument), isTaken = true;
        }
        if (!isTaken) logContent(clip->path(), 0, "nothing takes the event " + event.operation);
    }
}
