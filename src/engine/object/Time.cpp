/*
 * Holds the numbers of the current frame in one static record. advance sets them, once per frame,
 * and the getters only read them, so a scale set in mid-frame reaches delta only with the next
 * advance.
 */
#include "engine/object/Time.h"

#include <algorithm>

namespace {
constexpr double longestStep = 0.25;  // however long the device slept

struct Clock {
    float delta = 0, realDelta = 0, scale = 1;
    double now = 0, real = 0;
    int frame = 0, frameRate = 30;
} ticks;
}  // namespace

namespace Time {
float delta() { return ticks.delta; }
double now() { return ticks.now; }
float realDelta() { return ticks.realDelta; }
double real() { return ticks.real; }
int frame() { return ticks.frame; }
float scale() { return ticks.scale; }
void setScale(float scale) { ticks.scale = std::max(scale, 0.f); }
int frameRate() { return ticks.frameRate; }
void setFrameRate(int framesPerSecond) { ticks.frameRate = std::max(framesPerSecond, 1); }

void advance(double realSeconds, bool limited) {
    // After a sleep of 10 s at scale 1, a limited step moves game time by 0.25 s, while real time
    // gains the full 10.
    const double counted = limited ? std::min(realSeconds, longestStep) : realSeconds;
    ticks.realDelta = float(counted);
    ticks.real += realSeconds;
    ticks.delta = float(counted * ticks.scale);
    ticks.now += ticks.delta;
    ++ticks.frame;
}

void reset() { ticks = {}; }
}  // namespace Time
