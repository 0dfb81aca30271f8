#pragma once
#include "engine/draw/Sprite.h"
#include "engine/object/Object.h"

/// The bundle "uiparts" may bring newer pictures for the controls of many screens. Where it has none the template's stay.
namespace UiParts {
/// None if that bundle is not in memory or lacks it.
Ref<Sprite> sprite(const Text& name, std::string_view bundle = "uiparts");
void dress(const Ref<Object>& go, const Text& sprite, std::string_view bundle = "uiparts");
/// The face of this character, 1 to 6. For any other number the object is hidden.
void showFace(const Ref<Object>& go, int character);
}
