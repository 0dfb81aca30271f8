#pragma once
#include <vector>

#include "engine/assets/Resources.h"
#include "engine/object/Object.h"
#include "engine/object/Tween.h"

class Sprite;

/// A motion of an object and of what lies below it, written as XML (see docs/animation.md). It moves only what its tracks name.
class Clip : public Asset {
public:
    /// What of an object a track moves: the words that templates use for the same.
    enum class Part { pos, rotation, scale, size, color, alpha, active, field };

    struct Key {
        float time;
        vec4 value;
        Text text;         // for other fields than numbers
        Ref<Sprite> sprite;
        Ease ease;         // on the way to this key
        bool jumps;        // the value before it holds until then
    };
    struct Track {
        Text path;  // of the object; empty: the one that plays the clip
        Part part;
        Text field;
        bool axes[4];  // those that it moves
        std::vector<Key> keys;
    };
    struct Event {
        float time;
        Text operation;
        OperationValue argument;
    };

    /// Faults of single tracks and keys are logged with file and line and left out; a text that is no clip gives none.
    static Ref<Clip> read(std::string_view xml, const AssetSource& source, std::string_view path);

    const Text& name() const { return name_; }
    const Text& path() const { return path_; }  // for the log
    float length() const { return length_; }
    bool loops() const { return loops_; }
    const std::vector<Track>& tracks() const { return tracks_; }
    const std::vector<Event>& events() const { return events_; }  // by time

private:
    friend class ClipReader;
    Text name_, path_;
    float length_ = 0;
    bool loops_ = false;
    std::vector<Track> tracks_;
    std::vector<Event> events_;
};
