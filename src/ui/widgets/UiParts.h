#pragma once
#include "engine/object/Object.h"

/// The bundle "uiparts" may bring newer pictures for the controls of many screens. Where it has none the template's stay.
namespace UiParts {
void dress(const Ref<Object>& go, const Text& sprite);
}
