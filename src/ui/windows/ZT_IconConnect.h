#pragma once

/// The overlay with the jumping mascot, shown while anything waits for the server or a download. It counts who asked for it and
/// never cuts its mascot off in the middle of a jump.
namespace ZT_IconConnect {
enum E_PHASE { HIDE, DRAW };

void init();
void update();
void draw();                       // one more request
void hide(bool bForcing = false);  // one less, or none
bool isDraw();                     // touches are held off
E_PHASE getState();
}  // namespace ZT_IconConnect
