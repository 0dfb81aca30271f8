#pragma once
#include "engine/base/Vector.h"

/// The cover that hides the screen while scenes change and data loads, with a logo and a bar that glides to its value. To leave,
/// a scene starts the fade-out, waits until it is over and changes; the next one gets ready beneath the cover and fades in.
namespace ZT_Loading {
enum E_TYPE { IN, OUT };  // the screen is revealed, or covered
enum E_DRAW_MODE { NONE, NOZA, STAR };

void init();
void update();
void reset();

void setFadeColor(Color color);
void setAlpha(float alpha);
void setFadeAnimTime(float seconds);
void drawFade();       // covered at once
void startFadeOut();
void startFadeIn();
bool isFade();         // while it comes or goes
E_TYPE getFadeType();  // the last of the two
void changeFilter(bool shown);

void drawProgressBar();
void hideProgressBar();
void setBarCount(int percent);  // where the bar glides to, upward only
float getBarCount();
bool isLoadingMove();
bool isLoadComplete();

void drawLogo();
void hideLogo();
void setDrawMode(E_DRAW_MODE mode);
E_DRAW_MODE getDrawMode();
}  // namespace ZT_Loading
