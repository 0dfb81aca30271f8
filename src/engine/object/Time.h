#pragma once

/// The one clock. Everything is constant within a frame. Game time follows the scale, real time does not.
namespace Time {
float delta();      // game time since the last frame; one frame counts at most 0.25 s of it
double now();       // game time since the start, in seconds
float realDelta();  // the same of real time
double real();      // real time since the start, in seconds, with all of what the device slept
int frame();        // number of frames so far
float scale();
void setScale(float scale);
/// The frame rate that is aimed for; 30 at first, never 0.
int frameRate();
void setFrameRate(int framesPerSecond);

/// Called by the frame step. A step given by a test or a tour is not limited.
void advance(double realSeconds, bool limited = true);
void reset();
}  // namespace Time
