#pragma once
#include "engine/base/Text.h"

/// The program around the frames: window, sound, input, and the loop that steps them.
namespace App {
/// Sets everything up by the settings, with the scene to begin with. Returns what is missing, empty if all is well.
Text start(const Text& scene);
/// Frames until somebody quits. Returns the program's exit code.
int run();
/// Leaves after the present frame.
void quit(int exitCode = 0);
/// The folder of the program and what was built with it, with a "/" at its end.
Text folder();
}  // namespace App
