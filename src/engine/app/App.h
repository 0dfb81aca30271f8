#pragma once
#include <span>

#include "engine/base/Text.h"

/// The program around the frames: window, sound, input, and the loop that steps them.
namespace App {
/// Finds the data folder and the content, by the settings. Returns what is missing, empty if all is well.
Text prepare();
/// Opens the window, which takes the longest, with the scene to begin with. Returns what is missing.
Text start(const Text& scene);
/// Frames until somebody quits. The arguments are the program's, for a tour that starts it anew.
void run(std::span<char*> arguments);
/// After all that ran beside the game has ended. A tour that starts the program anew goes on in a new one. Returns the exit code.
int end();
/// Says why the game can't be played: on the terminal, and in a window of the system unless it runs headless.
void complain(const Text& reason);
/// Leaves after the present frame.
void quit(int exitCode = 0);
/// Prints how long it has taken from the start of the program to this point, if the settings want to know.
void reportTime(const char* reached);
/// The folder of the program and what was built with it, with a "/" at its end.
Text folder();
}  // namespace App
