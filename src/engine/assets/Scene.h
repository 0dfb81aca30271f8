#pragma once
#include "engine/object/Object.h"
#include "engine/object/Routine.h"

/// Scenes are templates with any number of roots, in the built-in folder "Scenes". One is active at a time.
namespace Scene {
/// At the end of the frame all objects but the kept ones end, then the new ones are made and wake; they start in the next frame.
/// A scene that does not exist is logged, and the present one stays.
void load(std::string_view name);
const Text& active();  // of the loaded scene, whatever templates were put into it later
/// For routines on kept objects: goes on once no change is waiting.
RoutineWait loaded();
}  // namespace Scene
