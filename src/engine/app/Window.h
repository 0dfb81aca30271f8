#pragma once
#include "engine/base/Text.h"

/// The one window and its GL context. Sizes are pixels of the drawing surface.
namespace Window {
/// Returns what is missing, empty if all is well. Without a size it takes what fits the desktop, upright as a phone.
Text open(const Text& title, int width, int height, bool headless);
void close();
void setIcon(std::string_view png);
/// Shows what was drawn.
void present();
bool isHidden();  // minimised too
int width();
int height();
void resize(int width, int height);
void setVerticalSync(bool wait);
}  // namespace Window
