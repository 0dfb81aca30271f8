#pragma once
#include "engine/motion/Clip.h"
#include "engine/object/Component.h"

/// One clip on its way on one object: it moves what the tracks name and calls the events.
class Playback {
public:
    /// From the given time on. Over `fade` seconds the clip takes over from the values that it finds.
    void begin(Object& object, Ref<Clip> clip, float time = 0, float fade = 0);
    void stop();
    /// Each event is called once a pass, however long the step.
    void advance(Object& object, float seconds, float speed = 1);

    const Ref<Clip>& clip() const { return clip_; }
    bool ended() const { return !clip_ || (!clip_->loops() && time_ >= clip_->length()); }
    float share() const;  // of the clip that has played; above 1 when it loops

private:
    struct Target {
        Ref<Object> object;
        vec4 from{0};      // before the fade
        int applied = -1;  // the key that was last written to a field
        bool isMissing = false;
    };
    void findTarget(Object& object, size_t track);
    void apply(Object& object);
    void applyField(Target& target, const Clip::Track& track, float time);
    void callEvents(Object& object);

    Ref<Clip> clip_;
    std::vector<Target> targets_;  // of the tracks
    double time_ = 0;
    float fade_ = 0, faded_ = 0;
    int pass_ = 0;
    size_t nextEvent_ = 0;
    int begunIn_ = 0;     // the frame, in which it stays where it begins
    int beginnings_ = 0;  // tells that an event has begun or stopped something
    bool rests_ = false;  // at its end
};
