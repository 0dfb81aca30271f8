#include "ui/guidance/ZT_TipsMng.h"

namespace ZT_TipsMng {
void init() {}
void update() {}
void closeTips() {}
bool isDraw() { return false; }
}  // namespace ZT_TipsMng
