#pragma once

/// The queue of tips that explain a screen.
namespace ZT_TipsMng {
void init();
void update();
void closeTips();
bool isDraw();
}  // namespace ZT_TipsMng
