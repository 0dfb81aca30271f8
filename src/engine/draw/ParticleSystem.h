#pragma once
#include <random>
#include <vector>

#include "engine/draw/Painted.h"
#include "engine/draw/Sprite.h"

/// Bounds of a number that each particle has its own of. Templates write "2", or "1 3".
struct Bounds {
    float least = 0, most = 0;

    Bounds(float both = 0) : least(both), most(both) {}
    Bounds(float least, float most) : least(least), most(most) {}
};
bool readField(const FieldSource& source, Bounds& field);

/// Sparks, stars, confetti. It starts when its object is shown, and ends by itself unless it loops: once the last particle is
/// gone it no longer plays. Lengths are units of its object, angles degrees, counter-clockwise from the right.
class ParticleSystem : public Painted {
    COMPONENT(ParticleSystem)
public:
    ParticleSystem() : Painted(shaderParticle) {}

    // How many come, and when.
    float rate = 0;  // a second
    FIELD(rate);
    std::vector<vec2> bursts;  // each: after so many seconds, so many at once
    FIELD(bursts);
    float duration = 1;  // seconds in which they come
    FIELD(duration);
    bool loop = false;
    FIELD(loop);
    bool automatic = true;
    FIELD(automatic);

    // Each one at its birth.
    vec2 area{0, 0};  // width and height of the ellipse that they come from
    FIELD(area);
    Bounds life = 1;
    FIELD(life);
    Bounds speed = 1;
    FIELD(speed);
    Bounds direction{0, 360};
    FIELD(direction);
    Bounds turn = 0;
    FIELD(turn);
    Bounds width = 0.1f;
    FIELD(width);
    std::vector<Ref<Sprite>> images;  // one of them; none: a plain square
    void setImages(std::vector<Ref<Sprite>> sprites) { images = std::move(sprites); }
    ATTRIBUTE("image", setImages);

    // On its way.
    float gravity = 0;  // gain of speed a second, downward in the world
    FIELD(gravity);
    Bounds spin = 0;  // a second
    FIELD(spin);
    std::vector<float> growth;  // shares of its width, spread evenly over its life
    FIELD(growth);
    std::vector<Color> colors;  // the same
    FIELD(colors);
    float tail = 0;  // so many seconds of its way are drawn behind it
    FIELD(tail);
    bool detached = false;  // stays where it is when the object moves on
    FIELD(detached);

    /// While it is hidden this does nothing, while it emits it goes on.
    void play();
    OPERATION(play);
    /// No more come; those that are there live on.
    void stop() { emitting_ = false; }
    OPERATION(stop);
    bool playing() const { return emitting_ || !particles_.empty(); }

    // All systems on an object and below it.
    static void playAll(const Object& tree);
    static void stopAll(const Object& tree);
    static bool anyPlaying(const Object& tree);

    void onEnable() override;
    void onDisable() override;
    void lateUpdate() override;
    void draw(DrawList& list) override;

private:
    struct Particle {
        FlatPlace place;  // of the object at its birth
        vec2 from, speed;
        float age, life, turn, spin, width;
        Ref<Sprite> image;
    };
    void clear();
    float pick(Bounds bounds);
    void emit(float seconds);
    void add(float age);
    vec2 positionAt(const Particle& particle, const FlatPlace& place, float age) const;
    void drawTail(DrawList& list, const Particle& particle, const FlatPlace& place, float width, Color color) const;

    std::vector<Particle> particles_;
    std::minstd_rand chance_;  // of its own: what is only seen must not change what the game draws by chance
    bool emitting_ = false;
    float time_ = 0;
    float due_ = 0;  // particles
};
