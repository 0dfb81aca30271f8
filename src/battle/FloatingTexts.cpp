/*
 * Builds each text hidden and lets `update` take it through its life: it waits out its delay, is
 * shown, moves or pulses, and is destroyed and dropped from the list. Nothing else advances the
 * texts, so `update` has to run steadily. `setup` comes first, since the shorter `create` hangs
 * its texts under the parent made there. Start and end points are fixed once, and each step works
 * out the place anew from them.
 */
#include "battle/FloatingTexts.h"

#include "battle/ZT_BattleMaster.h"
#include "core/ZT_Math.h"
#include "engine/object/Time.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/OpacityGroup.h"
#include "ui/widgets/GX_wxUtility.h"
#include "ui/widgets/ZT_WexiColorEffect.h"

namespace {
/// Top, bottom and outline.
constexpr Color colorMess[][3] = {
    {{1, 1, 1}, {1, 1, 1}, {0, 0, 0}},
    {{1, 1, 1}, {0.75f, 0.75f, 0.75f}, {0.25f, 0.25f, 0.25f}},
    {{1, 0.901961f, 0}, {1, 0.2f, 0}, {0.392157f, 0.117647f, 0}},
    {{0.175781f, 0.878906f, 0.878906f}, {0, 0.234375f, 1}, {0, 0, 0.5f}},
    {{1, 1, 0.8f}, {1, 0.9f, 0}, {0.7f, 0.558594f, 0.085938f}},
    {{1, 0.8f, 0.8f}, {1, 0.8f, 0.8f}, {0.8f, 0.2f, 0.6f}},
    {{1, 0.980392f, 0.568627f}, {0.74902f, 1, 0.878431f}, {1, 0.470588f, 0}},
    {{0.8f, 0.6f, 1}, {0.8f, 0.6f, 1}, {0.4f, 0.2f, 0.8f}},
};
}  // namespace

// The enum value is the row in `colorMess`, so both must keep the same order.
FloatingTexts::Colors::Colors(E_FONT_COLOR eColor) : Colors(colorMess[int(eColor)][0], colorMess[int(eColor)][1], colorMess[int(eColor)][2]) {}

void FloatingTexts::setup(Object* goAbove) { goParent = GX_wxUtility::createGo(HIERARCHY_PARENT_NAME, goAbove); }

void FloatingTexts::create(const Text& sMess, vec3 vecWorldPos, E_DRAW_PATTERN ePattern, float nDrawTime, int nFontSize, float fDistance,
                           const Colors& colors, float fDelay) {
    create(sMess, goParent, vecWorldPos, ePattern, nDrawTime, nFontSize, fDistance, colors, fDelay);
}

void FloatingTexts::create(const Text& sMess, Object* goParent, vec3 vecWorldPos, E_DRAW_PATTERN ePattern, float nDrawTime, int nFontSize,
                           float fDistance, const Colors& colors, float fDelay) {
    const Ref<Object> go = GX_wxUtility::createText("Fry_" + sMess, goParent, sMess, {.nSize = nFontSize, .bRay = false});
    // Hidden until `show`, or a delayed text would be seen at its starting point at once.
    go->setActive(false);
    go->get<Label>()->setMarkup(false);  // it may hold a player's name
    const Ref<ZT_WexiColorEffect> gradient = go->add<ZT_WexiColorEffect>();
    gradient->setGradationDir(ZT_WexiColorEffect::VERTICAL);
    gradient->setGradationColor(colors.top, colors.bottom);
    for (int i = 0; i < 2; ++i) GX_wxUtility::addOutline(*go, colors.line, vec2(1));
    GX_wxUtility::addCanvas(*go, true, 2);
    go->get<Canvas>()->setLayerName("FG");
    GX_wxUtility::addContentSizeFitter(*go);
    // `move` sets the transparency of the fading patterns through this.
    go->add<OpacityGroup>();
    go->setWorldPosition(vecWorldPos);
    if (goParent) go->setLayer(goParent->layer());
    listFryMess.push_back({.goMess = go, .ePattern = ePattern, .vecPosSt = vecWorldPos, .fDistance = fDistance, .fDrawTime = nDrawTime,
                           .fDelayTime = Time::now() + fDelay});
}

void FloatingTexts::update() {
    for (FryMess& mess : listFryMess) {
        // The object may have gone before its time; its entry is then dropped without being
        // touched.
        if (!mess.goMess)
            mess.eState = E_STATE::DELETE;
        else if (mess.eState == E_STATE::MOVE)
            mess.move();
        else if (Time::now() >= mess.fDelayTime)
            mess.show();
    }
    // Finished entries are erased after the loop, because erasing inside it would upset the
    // iteration.
    std::erase_if(listFryMess, [](const FryMess& mess) { return mess.eState == E_STATE::DELETE; });
}

void FloatingTexts::FryMess::show() {
    eState = E_STATE::MOVE;
    fMoveStartTime = Time::now();
    goMess->setActive(true);
    // Patterns that do not travel keep the end equal to the start.
    vecPosEd = vecPosSt;
    if (ePattern == RANDOM_MOVE) vecPosEd += ZT_Math::getPos_fromDirAndDis(float(ZT_BattleMaster::getRandom(0, 359)), fDistance);
    if (ePattern == UP_MOVE || ePattern == UP_FADE) vecPosEd.y += fDistance;
    if (ePattern == DOWN_MOVE || ePattern == DOWN_FADE) vecPosEd.y -= fDistance;
}

void FloatingTexts::FryMess::move() {
    // `t` is the share of the drawing time that has passed, so a text is removed once it reaches
    // 1.
    const float t = ZT_Math::elapsed(fMoveStartTime, fDrawTime);
    if (t >= 1) {
        eState = E_STATE::DELETE;
        return goMess->destroy();
    }
    // The scale starts and ends at 1 and is pulled towards `fDistance` in between. The travelling
    // patterns use the points 0, 1, 1, which makes them start fast and slow down.
    if (ePattern == ZOOM_IN_OUT)
        goMess->setScale(vec3(vec2(ZT_Math::getBezPoint(1, fDistance, 1, t)), 1));
    else if (ePattern != NORMAL)
        goMess->setWorldPosition(glm::mix(vecPosSt, vecPosEd, ZT_Math::getBezPoint(0, 1, 1, t)));
    // A quarter of the way through, the text is at 0.75 of its full opacity.
    if (ePattern == UP_FADE || ePattern == DOWN_FADE) goMess->get<OpacityGroup>()->setAlpha(1 - t);
    // This corrects the place set above and so must come after it. A travelling text is placed
    // afresh each time, so the shifts do not add up.
    keepInView();
}

/// Over somebody at the side of the screen it would reach past it.
void FloatingTexts::FryMess::keepInView() {
    constexpr float fRim = 8;  // for its outlines
    // The text has a canvas of its own, so the search starts at its parent.
    const Ref<Canvas> canvas = goMess->parent()->getAbove<Canvas>();
    if (!canvas) return;  // it stands in the board's world
    const auto sidesOf = [](const Object& go, float fMargin) {
        const Rect area = go.area();
        return vec2(go.toWorld({area.x - fMargin, 0, 0}).x, go.toWorld({area.x + area.width + fMargin, 0, 0}).x);
    };
    // `gap.x` is positive when the text sticks out on the left, `gap.y` negative when it does on
    // the right. With a canvas from -5 to 5 and a text from 3 to 6 they are -8 and -1, and the
    // text moves left by 1.
    const vec2 gap = sidesOf(canvas->object(), 0) - sidesOf(*goMess, fRim);
    goMess->setWorldPosition(goMess->worldPosition() + vec3(std::max(gap.x, 0.f) + std::min(gap.y, 0.f), 0, 0));
}
