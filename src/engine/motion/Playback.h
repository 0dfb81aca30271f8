#pragma once
#include "engine/draw/Sprite.h"
#include "engine/motion/Clip.h"
#include "engine/object/Component.h"

/// One clip on its way on one object: it moves what the tracks name and calls the events.
class Playback {
public:
    /// Whether what a clip has moved and the next one doesn't goes back to where it was before.
    bool restores = false;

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
    /// One number, or the picture, that a clip has taken hold of.
    struct Held {
        Ref<Object> object;
        Clip::Part part;
        int axis;
        float rest;  // before the first clip moved it
        Ref<Sprite> picture;
        float from = 0;     // before the fade
        bool keyed = true;  // by the present clip
    };
    void hold(Object& target, const Clip::Track& track);
    void letGo();
    void restore(float weight);
    void findTarget(Object& object, size_t track);
    void apply(Object& object);
    void applyField(Target& target, const Clip::Track& track, float time);
    void callEvents(Object& object);

    Ref<Clip> clip_;
    std::vector<Target> targets_;  // of the tracks
    std::vector<Held> held_;
    double time_ = 0;
    float fade_ = 0, faded_ = 0;
    int pass_ = 0;
    size_t nextEvent_ = 0;
    int begunIn_ = 0;     // the frame, in which it stays where it begins
    int beginnings_ = 0;  // tells that an event has begun or stopped something
    bool rests_ = false;  // at its end
};
