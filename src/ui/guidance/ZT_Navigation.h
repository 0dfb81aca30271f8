#pragma once

/// Leads new players by the hand, screen by screen.
namespace ZT_Navigation {
void init();
void update();
void releaseForced();
bool isDraw();
}  // namespace ZT_Navigation
