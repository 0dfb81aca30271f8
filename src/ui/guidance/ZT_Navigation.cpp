#include "ui/guidance/ZT_Navigation.h"

namespace ZT_Navigation {
void init() {}
void update() {}
void releaseForced() {}
bool isDraw() { return false; }
}  // namespace ZT_Navigation
