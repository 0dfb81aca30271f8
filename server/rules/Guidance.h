#pragma once
#include "server/Request.h"

namespace Guidance {
/// Takes over which steps of the guidance the player has seen, from the rows of U_TUTORIAL that the request brings.
void noteSeen(Request& request);
}  // namespace Guidance
