/*
 * Keeps the loading cover's objects in shared references that init() looks up, and most calls do
 * nothing while theirs is empty. setBarCount() fixes a target and a step, update() moves the shown
 * value by that step, and showBar() brings gauge, star and text in line with it. The fades
 * themselves are run by the cover's ZT_DrawStyle; only the last direction is remembered here.
 */
#include "core/ZT_Loading.h"

#include <algorithm>

#include "engine/base/Format.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/OpacityGroup.h"
#include "ui/windows/ZT_DrawStyle.h"

namespace ZT_Loading {
namespace {
// BAR_MOVE_FRAME is the number of updates for one glide: from 0 to 100 the step is 20.
constexpr int BAR_MOVE_FRAME = 5, BAR_COUNT_MAX = 100;
constexpr float BAR_WIDTH = 470, BAR_HEIGHT = 24;
constexpr float STAR_TURN = 1080;  // degrees on the way to the end

Ref<Object> goLoading, goBG, goLogo, goProgressBar, goProgressGauge, goStar;
Ref<Label> progressText;
Ref<ZT_DrawStyle> style;
E_DRAW_MODE eDrawMode = NONE;
E_TYPE eFadeType = OUT;
float fBarCount = 0;  // shown
int nBarCountNext = 0;
float fAddValue = 0;

void showBar(float percent) {
    fBarCount = percent;
    const float share = percent / BAR_COUNT_MAX;
    goProgressGauge->setScale({share, 1, 1});
    // Zero is the middle of the bar, so x runs from -235 to 235. At 25% it is -117.5, and the star
    // has turned by 270 degrees.
    goStar->setPosition({(share - 0.5f) * BAR_WIDTH, goStar->position().y, 0});
    goStar->setRotation({0, 0, -share * STAR_TURN});  // rolls along
    progressText->setText(format("{0}%", int(percent)));
}
}  // namespace

void init() {
    eDrawMode = NONE;
    eFadeType = OUT;
    goLoading = Object::find("Common_Canvas/Loading");
    if (!goLoading) return;
    goBG = goLoading->child("BG");
    goLogo = goLoading->child("Logo");
    goProgressBar = goLoading->child("ProgressBar");
    goProgressGauge = goLoading->child("ProgressBar/BarMask/Bar");
    goStar = goLoading->child("ProgressBar/Star");
    progressText = goLoading->child("ProgressBar/Text")->get<Label>();
    style = goLoading->get<ZT_DrawStyle>();
    style->draw();
    // Comes last because it already writes to the gauge, the star and the text found above.
    reset();
}

void reset() {
    if (!goLoading) return;
    nBarCountNext = 0;
    goProgressGauge->setSize({BAR_WIDTH, BAR_HEIGHT});
    showBar(0);
    hideProgressBar();
}

void update() {
    // A hidden bar stands still, and so does one whose target is not above the shown value.
    if (!goProgressBar || !goProgressBar->activeInTree() || fBarCount >= float(nBarCountNext)) return;
    // The smallest value wins, so the last step lands exactly on the target. The exact comparisons
    // in isLoadingMove() and isLoadComplete() depend on that.
    showBar(std::min({float(nBarCountNext), fBarCount + fAddValue, float(BAR_COUNT_MAX)}));
}

void setFadeColor(Color color) {
    if (goBG) goBG->get<Image>()->setColor(color);
}

void setAlpha(float alpha) {
    if (goLoading) goLoading->get<OpacityGroup>()->setAlpha(alpha);
}

void setFadeAnimTime(float seconds) {
    if (style) style->setAnimTime(seconds);
}

void drawFade() {
    if (!style) return;
    eFadeType = OUT;
    style->draw();
}

void startFadeOut() {
    if (!style) return;
    eFadeType = OUT;
    reset();
    // The style names its acts from the cover's side: the cover comes in when the screen fades
    // out.
    style->startActIn();
}

void startFadeIn() {
    if (!style) return;
    eFadeType = IN;
    style->startActOut();
}

bool isFade() { return style && style->isDrawAnim(); }
E_TYPE getFadeType() { return eFadeType; }

void changeFilter(bool shown) {
    if (goLoading) goLoading->setActive(shown);
}

void drawProgressBar() {
    if (goProgressBar) goProgressBar->setActive(true);
}

void hideProgressBar() {
    if (goProgressBar) goProgressBar->setActive(false);
}

void setBarCount(int percent) {
    nBarCountNext = percent;
    // The step is taken once from the distance at this moment: from 40 to 90 it is 10 per update.
    fAddValue = (float(percent) - fBarCount) / BAR_MOVE_FRAME;
}

float getBarCount() { return fBarCount; }
bool isLoadingMove() { return fBarCount != float(nBarCountNext); }
bool isLoadComplete() { return fBarCount == BAR_COUNT_MAX; }

void drawLogo() {
    if (goLogo) goLogo->setActive(true);
}

void hideLogo() {
    if (goLogo) goLogo->setActive(false);
}

void setDrawMode(E_DRAW_MODE mode) { eDrawMode = mode; }
E_DRAW_MODE getDrawMode() { return eDrawMode; }
}  // namespace ZT_Loading
