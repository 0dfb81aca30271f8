#pragma once
#include "engine/input/Input.h"

union SDL_Event;

/// Where `Input` gets its events from: the program feeds those of the system, tests and tours made-up ones. They count from the
/// next frame on. A press and a release always come in frames of their own, however fast they follow each other.
namespace InputFeed {
inline constexpr int mouse = -1;  // or the number of a finger

void press(vec2 position, int finger = mouse);
void move(vec2 position, int finger = mouse);
void release(vec2 position, int finger = mouse);
void cancel();  // all that is held: the player has left the program
void turnWheel(float steps);  // away from the player is above 0
void key(Input::Key key);
void type(const Text& text);
void compose(const Text& unfinished);

/// False for events that have nothing to do with input.
bool take(const SDL_Event& event);
/// Forgets all that is held or waiting.
void clear();
}  // namespace InputFeed
