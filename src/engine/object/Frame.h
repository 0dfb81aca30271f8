#pragma once
#include <functional>

/// The steps of a frame in their order. The systems of the layer hook themselves in once; game code uses component hooks.
namespace Frame {
enum class Phase { input, update, routines, motion, late, layout, draw, afterDraw, end };

void on(Phase phase, std::function<void()> step);
/// One whole frame. Tests step frames with times of their own.
void step(double seconds, bool limited = false);
/// Ends everything that lives: objects, routines, tweens. For tests and for leaving the program.
void clear();
}  // namespace Frame
