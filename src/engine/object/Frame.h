#pragma once
#include <functional>

/// The steps of a frame in their order. The systems of the layer hook themselves in once; game code uses component hooks.
/// Those of one phase run in any order.
namespace Frame {
enum class Phase { sound, input, update, routines, motion, late, layout, scroll, draw, afterDraw, end, scene };

void on(Phase phase, std::function<void()> step);
/// One whole frame. Tests step frames with times of their own.
void step(double seconds, bool limited = false);
/// Names something that goes on outside the frames, at a server or on another thread, and that the game may wait for. Runs that
/// are faster than real time leave it the time it needs.
void onWork(std::function<bool()> underWay);
bool workUnderWay();
/// Ends everything that lives: objects, routines, tweens. For tests and for leaving the program.
void clear();
}  // namespace Frame
