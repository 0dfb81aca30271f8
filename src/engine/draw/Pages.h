#pragma once
#include "engine/draw/Texture.h"

/// Shared textures that small pictures and letters are gathered on, so that widgets of one screen are drawn in one go.
namespace Pages {
/// Puts a piece onto a page: `pixels` as in Texture, `stride` bytes from row to row. A piece too large for a page gets a texture
/// of its own. The placement holds as long as the generation.
Placement add(const uint8_t* pixels, int width, int height, int stride);
/// Grows when the pages were full and begin anew: every placement is out of date then.
int generation();
/// A spot of plain white, for rectangles without a picture.
const Placement& white();
void release(const Placement& placement);  // of a texture of its own
}  // namespace Pages
