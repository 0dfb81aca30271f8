#pragma once
#include <memory>

#include "engine/draw/Texture.h"

/// Shared textures that small pictures and letters are gathered on, so that widgets of one screen are drawn in one go.
/// Works without a GL context too: what was added goes to the graphics side when a frame is drawn.
namespace Pages {
/// Puts a piece onto a page: `pixels` as in Texture, `stride` bytes from row to row. A large piece gets a texture of its own.
/// The placement of a piece on a page holds as long as the generation.
Placement add(const uint8_t* pixels, int width, int height, int stride);
bool fits(int width, int height);  // onto a page
/// It goes to the graphics side some rows a frame, and what is left of it at once when it is drawn.
Placement addAlone(std::shared_ptr<const PackedPicture> picture);
/// Whether a picture of this size, placed or not yet, is better given some frames before it is drawn.
bool takesLongToSend(const Placement& placement, size_t bytes);
/// Grows when the pages begin anew, between two frames: every placement is out of date then.
int generation();
/// Whether the placement is still good. Whoever asks wants it: a picture that had to leave the graphics side returns.
bool holds(const Placement& placement);
/// A spot of plain white, for rectangles without a picture.
const Placement& white();
void release(const Placement& placement);  // of a texture of its own

// --- for the renderer ---
void beginFrame();
void upload();
void deleteReleased();  // a part of `upload`, and for frames without one
void setSendsAhead(bool on);  // whether `sendAhead` is called in every frame
void sendAhead();
bool isOpaque(uint32_t texture);
bool bind(uint32_t texture);  // false if it is gone
void forgetAll();             // the GL context ends
}  // namespace Pages
