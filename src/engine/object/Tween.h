#pragma once
#include "engine/base/Vector.h"
#include "engine/object/Callback.h"
#include "engine/object/Object.h"

enum class Ease {
    linear,
    quadIn, quadOut, quadInOut,
    cubicIn, cubicOut, cubicInOut,
    quartIn, quartOut, quartInOut,
    expoIn, expoOut, expoInOut,
};
float eased(Ease ease, float share);

enum class Axes { x = 1, y = 2, z = 4, xy = 3, all = 7 };

/// How a tween runs, in game time. After the delay it starts from the value that it then finds.
struct TweenOptions {
    float time = 0;  // 0: arrives inside the call
    float delay = 0;
    Ease ease = Ease::cubicOut;
    bool endless = false;  // starts anew from its first value
    Callback<void()> done = {};
    Axes axes = Axes::all;  // the others stay free for other code
};

/// Motions from the present value to a target. A tween that begins ends the running one of its kind on that object, which then
/// does not report; those still in their delay stay. Tweens go on while their target is hidden and end quietly with it.
///
///     Tween::move(page, {0, 0, 0}, {.time = 0.2f});
namespace Tween {
enum class Kind { move, rotate, scale, color, alpha };

void move(Object* object, vec3 to, TweenOptions options);       // local
void moveWorld(Object* object, vec3 to, TweenOptions options);  // world units
void rotateBy(Object* object, vec3 degrees, TweenOptions options);  // 360 is one full turn
void scale(Object* object, vec3 to, TweenOptions options);
void color(Object* object, Color to, TweenOptions options);
void alpha(Object* object, float to, TweenOptions options);  // of the object's picture, or of its opacity group

/// Calls back with every value, the last one included. Any number may run side by side.
void value(Tracked* owner, float from, float to, Callback<void(float)> call, TweenOptions options);
void value(Tracked* owner, vec2 from, vec2 to, Callback<void(vec2)> call, TweenOptions options);
void value(Tracked* owner, vec3 from, vec3 to, Callback<void(vec3)> call, TweenOptions options);

void stop(Object* object, Kind kind);
void stopAll(Object* object);
void pause(Object* object, Kind kind);
void resume(Object* object, Kind kind);
bool running(Object* object, Kind kind);  // the delay counts too
}  // namespace Tween

/// What has a colour that tweens, clips and buttons may change: pictures, texts, sprites, figures.
class Tinted {
public:
    virtual ~Tinted() = default;
    virtual Color color() const = 0;
    virtual void setColor(Color color) = 0;
};
