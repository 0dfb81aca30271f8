#pragma once
#include <vector>

#include "engine/base/Text.h"
#include "engine/base/Vector.h"

/// The state of the devices in this frame. Positions are pixels of the screen from the lower left.
namespace Input {
struct Touch {
    enum class Phase { began, moved, resting, ended, cancelled };
    int finger;
    Phase phase;
    vec2 position;
    vec2 moved;
};

/// The primary pointer: the first finger or the left mouse button.
vec2 position();
bool pressed();      // went down in this frame
bool held();
bool released();
bool cancelled();    // released, but by the system and not by the player
const std::vector<Touch>& touches();
bool hasTouch();
float wheel();
bool backPressed();  // the back key went down in this frame
bool leftPressed();
bool rightPressed();

// --- typing ---
enum class Key { text, erase, eraseNext, left, right, first, last, enter, back };
struct Stroke {
    Key key;
    Text text = {};  // what was typed or pasted
};
/// All keys of this frame, in order.
const std::vector<Stroke>& strokes();
/// What is being typed but not yet converted, kana mostly.
const Text& composition();
/// From now on keys belong to a text being edited, at this place of the screen: the back key ends the editing and nothing else.
void startTyping(Rect area);
void stopTyping();
}  // namespace Input
