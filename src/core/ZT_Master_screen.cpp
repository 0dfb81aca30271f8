/*
 * Fits cameras, canvases and single objects to screens of different proportions, always measured
 * as height divided by width. Cameras get a narrower viewport, canvases a smaller "Layout" through
 * limitLayout(), and full-screen objects go through cover(), which also registers them for later
 * changes of the canvas. The other functions walk object trees or place the icon of an attribute.
 */
#include "core/GX_Sprite.h"
#include "core/ZT_Def.h"
#include "core/ZT_Master.h"
#include "engine/base/Format.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Painted.h"
#include "engine/draw/Screen.h"
#include "ui/widgets/CanvasFit.h"
#include "ui/widgets/GX_wxUtility.h"

namespace {
/// Centers it in a size that follows from the canvas, and from whatever size that gets later.
template <class F>
void cover(Object& go, const Object& goCanvas, F sizeOn) {
    // Used again after cover() has returned, so it holds its own copy of sizeOn and takes the
    // canvas as a parameter.
    const auto fit = [&go, sizeOn](const Object& goCanvas) {
        go.setRect({.sizeDelta = sizeOn(goCanvas)});
        go.setWorldPosition(vec3(0));
    };
    // Fits at once; CanvasFit only has to deal with later sizes.
    fit(goCanvas);
    go.getOrAdd<CanvasFit>()->setup(bind(&go, fit));
}

void limitLayout(Object& goCanvas, float tallest) {
    // Not the screen's proportions: a canvas whose camera leaves bars is narrow enough already.
    vec2 canvas = goCanvas.sizeDelta();
    // Means nothing for a canvas without width, but the check below returns before it is used.
    float aspect = canvas.y / canvas.x;
    auto layout = goCanvas.child("Layout");
    if (!layout || !(canvas.x > 0)) return;
    vec2 size = layout->sizeDelta();
    // The new size is written as a difference from the canvas. With a minimum of 1.5 and an aspect
    // of 1.2, a canvas 1000 wide gives 800 - 1000 = -200.
    if (aspect < ZT_Def::SCREEN_SIZE_ASPECT_MIN)
        layout->setSizeDelta({canvas.x * (aspect / ZT_Def::SCREEN_SIZE_ASPECT_MIN) - canvas.x, size.y});
    else if (aspect > tallest)
        layout->setSizeDelta({size.x, canvas.y * (tallest / aspect) - canvas.y});
}
}  // namespace

namespace ZT_Master {
void resizeCam(Camera& cam) {
    float aspect = float(Screen::height()) / float(Screen::width());
    if (aspect < ZT_Def::SCREEN_SIZE_ASPECT_MIN) {
        // The share of the screen's width that stays in use. With a minimum of 1.5 and an aspect
        // of 1.2 it is 0.8, and the viewport runs from 0.1 to 0.9. Between the two limits the
        // viewport is left as it is.
        float width = aspect / ZT_Def::SCREEN_SIZE_ASPECT_MIN;
        cam.viewport = {0.5f - width / 2, 0, width, 1};
    } else if (aspect > ZT_Def::SCREEN_SIZE_ASPECT_MAX) {
        cam.viewport = {0, 0, 1, 1};
    }
}

void resizeCanvas(Object& goCanvas) { limitLayout(goCanvas, ZT_Def::SCREEN_SIZE_ASPECT_MAX); }
void resizeCanvas_base(Object& goCanvas) { limitLayout(goCanvas, ZT_Def::SCREEN_SIZE_ASPECT); }

void actAllObject(Object* go, const std::function<bool(Object&)>& act, bool bChild) {
    // The result tells walk() whether to go on below the object. `act` stands first so that it
    // also runs when bChild is false, then for `go` alone.
    if (go) go->walk([&](Object& object) { return act(object) && bChild; });
}

void resizeTransform_fullScreen(Object& go, const Object& goCanvas) {
    cover(go, goCanvas, [](const Object& goCanvas) { return goCanvas.sizeDelta(); });
}

void resizeTransform_fullScreen_PreserveAspect(Object& go, const Object& goCanvas) {
    // The width is read now and kept, because every fit overwrites it; reading it again later
    // would scale a width that is already scaled.
    cover(go, goCanvas, [fWidth = go.sizeDelta().x](const Object& goCanvas) {
        return vec2(goCanvas.size().y / ZT_Def::SCREEN_SIZE_HEIGHT * fWidth, goCanvas.sizeDelta().y);
    });
}

void createAttributeIcon(int nAttributeType, std::string_view sAttributeSize, Object& goParent, Align eAlignment, vec2 vecMargin,
                         float fIconSize) {
    const Ref<Sprite> sprite =
        GX_Sprite::getSprite("ZT_SP_Attribute", format("Attribute{0}_{1}.png", nAttributeType, sAttributeSize));
    Ref<Object> icon = goParent.child("AttributeIcon");
    // An icon from an earlier call is used again, and hidden if the new attribute has no picture.
    if (icon) icon->setActive(bool(sprite));
    if (!sprite) return;
    if (icon)
        icon->get<Image>()->setSprite(sprite);
    else
        icon = GX_wxUtility::createImage("AttributeIcon", &goParent, sprite);
    if (fIconSize > 0) icon->setSizeDelta(vec2(fIconSize));
    // The vertical share is turned round, since anchors count from the bottom.
    const vec2 share = shareOf(eAlignment), corner(share.x, 1 - share.y);
    // Only true corners move the anchors and the pivot. With a half on either axis both stay as
    // they are.
    if (corner.x != 0.5f && corner.y != 0.5f) {
        icon->setAnchors(corner, corner);
        icon->setPivot(corner);
    }
    icon->setAnchoredPosition(vecMargin);
}

void setMaterial_Shader(Object* goBase, int nLayer, const std::function<void(Object&)>& act) {
    if (!goBase) return;
    goBase->walk([&](Object& go) {
        go.setLayer(nLayer);
        for (auto& renderer : go.getAll<Painted>()) renderer->useStandardMaterial();
        // Runs after the layer and the material are set, so `act` can still change them for single
        // objects.
        if (act) act(go);
        return true;
    });
}
}  // namespace ZT_Master
