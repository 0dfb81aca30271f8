/*
 * Moves values of objects over time. Each public call packs its value into a vec4 and hands start
 * a Motion with a reader and a writer, so one step function serves positions, colours and plain
 * numbers alike. start begins it at once or leaves it to wait for its delay; stepAll then drives
 * the list in the motion phase of each frame. Stopping only sets a flag, and stepAll removes ended
 * motions after its loop.
 */
#include "engine/object/Tween.h"

#include <algorithm>
#include <cmath>

#include "engine/object/Component.h"
#include "engine/object/Frame.h"
#include "engine/object/Time.h"

namespace {
// The first five must keep the order of Tween::Kind, since the code casts between the two. value
// has no Kind, so stop, pause and running do not reach such motions.
enum class Slot { move, rotate, scale, color, alpha, value };

/// One running motion: it reads its first value when it begins and writes a blend of first and last value.
struct Motion {
    Ref<Tracked> target;
    Slot slot;
    TweenOptions options;
    std::function<vec4()> read;
    std::function<void(vec4)> write;
    vec4 from{}, to{};
    bool relative = false;
    double begins = 0;
    float passed = 0;
    bool begun = false, paused = false, ended = false;
};
using MotionPtr = std::shared_ptr<Motion>;

std::vector<MotionPtr>& motions() {
    static std::vector<MotionPtr> list;
    return list;
}

// act may set flags but must not start a motion: a push into the list would break the loop that is
// running over it.
template <class F>
void each(Tracked* target, Tween::Kind kind, F&& act) {
    for (auto& motion : motions())
        if (!motion->ended && motion->target.get() == target && motion->slot == Slot(kind)) act(*motion);
}

void begin(Motion& motion) {
    // Only motions that have begun are ended. One still in its delay stays, and ends this one when
    // its own turn comes. Motions of plain values skip this and run side by side.
    if (motion.slot != Slot::value)
        each(motion.target.get(), Tween::Kind(motion.slot), [&](Motion& other) {
            if (&other != &motion && other.begun) other.ended = true;
        });
    motion.begun = true;
    // Read now and not in start, so that a delayed motion sets out from where the object is by
    // then. Plain values have no reader and keep the first value they were given.
    if (motion.read) motion.from = motion.read();
    // A turn by 90 that begins at 30 gets 120 as its last value.
    if (motion.relative) motion.to += motion.from;
}

void step(Motion& motion, float seconds) {
    if (!motion.begun) {
        if (Time::now() < motion.begins) return;
        begin(motion);
    }
    motion.passed += seconds;
    float time = motion.options.time;
    bool arrived = motion.passed >= time;
    // The remainder is kept so that the rounds do not drift: with time 0.5, a passed time of 0.6
    // goes on at 0.1. An endless motion without a time simply arrives, as fmod by 0 would give no
    // number.
    if (arrived && motion.options.endless && time > 0) {
        motion.passed = std::fmod(motion.passed, time);
        arrived = false;
    }
    float share = arrived ? 1 : eased(motion.options.ease, motion.passed / time);
    // On arrival the last value itself is written, free of rounding from the blend.
    motion.write(arrived ? motion.to : motion.from + (motion.to - motion.from) * share);
    if (!arrived) return;
    // Set before the report, so that inside it running() no longer counts this motion.
    motion.ended = true;
    motion.options.done();
}

void stepAll() {
    // What a report starts is not in this copy and takes its first step in the next frame.
    auto current = motions();  // reports may start others
    for (auto& motion : current) {
        // The readers and writers hold bare object pointers, so a motion whose target is gone has
        // to end here, before step would call them.
        if (!motion->target) motion->ended = true;
        if (!motion->ended && !motion->paused) step(*motion, Time::delta());
    }
    std::erase_if(motions(), [](auto& motion) { return motion->ended; });
}
[[maybe_unused]] const bool tweenHooked = (Frame::on(Frame::Phase::motion, stepAll), true);

void start(Motion motion) {
    if (!motion.target) return;
    motion.begins = Time::now() + motion.options.delay;
    auto shared = std::make_shared<Motion>(std::move(motion));
    if (shared->options.delay <= 0) {
        begin(*shared);
        // With neither delay nor time the motion never enters the list: it writes its last value
        // and reports before start returns.
        if (shared->options.time <= 0) {
            step(*shared, 0);
            return;
        }
    }
    motions().push_back(std::move(shared));
}

// Takes the axes that are not asked for from the present value. With Axes::xy, which is 3, a value
// of (5, 6, 7) and a present z of 2 give (5, 6, 2).
vec3 onAxes(Axes axes, vec3 value, vec3 present) {
    for (int axis = 0; axis < 3; ++axis)
        if (!(int(axes) & 1 << axis)) value[axis] = present[axis];
    return value;
}

vec4 pack(Color c) { return {c.r, c.g, c.b, c.a}; }
Color unpack(vec4 v) { return {v.x, v.y, v.z, v.w}; }

Color colorOf(Object* object) {
    Tinted* tinted = object->peek<Tinted>();
    return tinted ? tinted->color() : Color();
}
// An object without a Tinted is left as it is; its tween still runs its time and reports.
void setColorOf(Object* object, Color color) {
    if (Tinted* tinted = object->peek<Tinted>()) tinted->setColor(color);
}
}  // namespace

float eased(Ease ease, float t) {
    if (t <= 0) return 0;
    if (t >= 1) return 1;
    if (ease == Ease::linear) return t;
    // Relies on the order of Ease: after linear come groups of in, out and in-out. cubicOut is 5,
    // so shape is 1 and side is 1; at t 0.5 the result is 1 - 0.5³ = 0.875.
    int shape = (int(ease) - 1) / 3, side = (int(ease) - 1) % 3;  // side: in, out, in-out
    auto in = [shape](float t) { return shape == 3 ? std::exp2(10 * (t - 1)) : std::pow(t, float(shape + 2)); };
    if (side == 0) return in(t);
    if (side == 1) return 1 - in(1 - t);
    return t < 0.5f ? in(2 * t) / 2 : 1 - in(2 - 2 * t) / 2;
}

namespace Tween {
void move(Object* object, vec3 to, TweenOptions options) {
    // The present position is read at every write, so other code can move the free axes while the
    // tween runs.
    auto write = [object, axes = options.axes](vec4 v) { object->setPosition(onAxes(axes, v, object->position())); };
    start({object, Slot::move, std::move(options), [object] { return vec4(object->position(), 0); }, write, {}, vec4(to, 0)});
}

void moveWorld(Object* object, vec3 to, TweenOptions options) {
    auto write = [object, axes = options.axes](vec4 v) { object->setWorldPosition(onAxes(axes, v, object->worldPosition())); };
    // Shares its slot with move, so either of them ends the other when it begins.
    start({object, Slot::move, std::move(options), [object] { return vec4(object->worldPosition(), 0); }, write, {}, vec4(to, 0)});
}

void rotateBy(Object* object, vec3 degrees, TweenOptions options) {
    auto write = [object, axes = options.axes](vec4 v) { object->setRotation(onAxes(axes, v, object->rotation())); };
    start({object, Slot::rotate, std::move(options), [object] { return vec4(object->rotation(), 0); }, write, {}, vec4(degrees, 0), true});
}

void scale(Object* object, vec3 to, TweenOptions options) {
    auto write = [object, axes = options.axes](vec4 v) { object->setScale(onAxes(axes, v, object->scale())); };
    start({object, Slot::scale, std::move(options), [object] { return vec4(object->scale(), 0); }, write, {}, vec4(to, 0)});
}

void color(Object* object, Color to, TweenOptions options) {
    start({object, Slot::color, std::move(options), [object] { return pack(colorOf(object)); },
           [object](vec4 v) { setColorOf(object, unpack(v)); }, {}, pack(to)});
}

void alpha(Object* object, float to, TweenOptions options) {
    // The colour is read anew at each write and only its alpha replaced, so this can run beside
    // other changes of red, green and blue. A colour tween writes alpha too; if both run, the
    // later in the list wins.
    start({object, Slot::alpha, std::move(options), [object] { return vec4(colorOf(object).a); },
           [object](vec4 v) { setColorOf(object, colorOf(object).withAlpha(v.x)); }, {}, vec4(to)});
}

void value(Tracked* owner, float from, float to, Callback<void(float)> call, TweenOptions options) {
    start({owner, Slot::value, std::move(options), {}, [call](vec4 v) { call(v.x); }, vec4(from), vec4(to)});
}
void value(Tracked* owner, vec2 from, vec2 to, Callback<void(vec2)> call, TweenOptions options) {
    start({owner, Slot::value, std::move(options), {}, [call](vec4 v) { call(vec2(v)); }, vec4(from, 0, 0), vec4(to, 0, 0)});
}
void value(Tracked* owner, vec3 from, vec3 to, Callback<void(vec3)> call, TweenOptions options) {
    start({owner, Slot::value, std::move(options), {}, [call](vec4 v) { call(vec3(v)); }, vec4(from, 0), vec4(to, 0)});
}

void stop(Object* object, Kind kind) { each(object, kind, [](Motion& motion) { motion.ended = true; }); }
void stopAll(Object* object) {
    for (Kind kind : {Kind::move, Kind::rotate, Kind::scale, Kind::color, Kind::alpha}) stop(object, kind);
}
void pause(Object* object, Kind kind) { each(object, kind, [](Motion& motion) { motion.paused = true; }); }
void resume(Object* object, Kind kind) { each(object, kind, [](Motion& motion) { motion.paused = false; }); }
bool running(Object* object, Kind kind) {
    bool any = false;
    each(object, kind, [&](Motion&) { any = true; });
    return any;
}
}  // namespace Tween
