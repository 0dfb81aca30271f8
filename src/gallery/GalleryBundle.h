#pragma once
#include "engine/base/Text.h"

/// Brings an asset bundle into memory as if the server had sent it.
void openGalleryBundle(const Text& name);
