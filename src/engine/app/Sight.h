#pragma once
#include <vector>

#include "engine/base/Vector.h"
#include "engine/object/Object.h"

/// What a player sees and can touch: for tours, and for a program that has to know whether he can go on.
namespace Sight {
/// How a step names a thing: by the name or path of its object, or by a text that is shown.
struct Word {
    Text text;
    bool quoted = false;  // a shown text
    bool operator==(std::string_view plain) const { return !quoted && text == plain; }
};
using Words = std::vector<Word>;

/// The shown object. Of several that show a text, the one in front.
Ref<Object> find(const Word& word);

struct Touch {
    Text problem;  // why it can't be touched
    vec2 point{0, 0};  // in pixels of the screen
    float opacity = 1;  // as the groups around it have it
};
/// Where a thing is touched.
struct Spot {
    vec2 beside{0, 0};      // pixels from its middle
    bool anything = false;  // only its place counts, whatever takes the touch there
};
Touch touch(Object& target, Spot spot = {});
/// Whether a press would do something: false for buttons and the like while they are switched off.
bool takesPress(Object& target);
/// All that a finger could press now, with its middle. It looks at the whole tree: not for every frame.
std::vector<std::pair<Ref<Object>, vec2>> pressable();

/// Why these words do not hold at this moment, empty if they do: `OkButton`, `no "Loading"`, `Volume value 0.5` …
Text unmet(const Words& words);
/// So begins the reason if they are no condition at all.
constexpr std::string_view nonsense = "there is no such";
}  // namespace Sight
