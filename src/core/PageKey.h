#pragma once
#include "engine/base/Encoding.h"
#include "engine/base/Text.h"

/// Opens the web pages that are a player's own. Addresses travel in the clear, so it must not give away the device's id.
inline Text pageKeyOf(const Text& uuid) { return sha1("pages " + uuid); }
