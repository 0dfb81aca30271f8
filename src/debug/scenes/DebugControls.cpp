/*
 * Builds simple controls from GX_wxUtility parts and the system sprites. A button is a sliced
 * plate with its label as a child, and a slider is given three such plates as its look. The new
 * object is returned so that the caller can place it.
 */
#include "debug/scenes/DebugControls.h"

#include "core/GX_Sprite.h"
#include "core/ZT_Def.h"
#include "ui/windows/ZT_WindowMng.h"

namespace DebugControls {
namespace {
Ref<Object> createPlate(std::string_view sName, Object* goParent, std::string_view sSprite) {
    const Ref<Object> go = GX_wxUtility::createGo(sName, goParent);
    GX_wxUtility::addImage(*go, GX_Sprite::getSprite(ZT_Def::TEX_NAME_SYS, sSprite), true, Image::Kind::sliced);
    return go;
}
}  // namespace

Ref<Object> createText(std::string_view sName, Object* goParent, const Text& sText, int nSize, Color color) {
    const Ref<Object> go = GX_wxUtility::createText(sName, goParent, sText, {.nSize = nSize, .color = color});
    GX_wxUtility::addContentSizeFitter(*go);
    return go;
}

Ref<Object> createButton(std::string_view sName, Object* goParent, std::string_view sLabelName, const Text& sLabel, int nSize,
                         GX_wxUtility::OnObject onClick) {
    const Ref<Object> go = createPlate(sName, goParent, ZT_WindowMng::BTN_COMMON_NO);
    go->setSize({400, 100});
    GX_wxUtility::addButton_None(*go, std::move(onClick));
    // The child's name is how the label is found again: DebugTool looks up "play" to switch the
    // text between "Play" and "Stop".
    createText(sLabelName, go, sLabel, nSize, {0, 0, 0, 1})->setAnchoredPosition({0, 4});
    return go;
}

Ref<Object> createSlider(std::string_view sName, Object* goParent, Callback<void(const Ref<Object>&, float)> onSlide) {
    // A braced list is evaluated from left to right, so the plates are created in the order Bg,
    // Fill, Slide.
    const GX_wxUtility::SliderLook look{.goBg = createPlate("Bg", goParent, "SoundSetting_Gauge_Back.png"),
                                        .goFill = createPlate("Fill", goParent, "SoundSetting_Gauge.png"),
                                        .goSlide = createPlate("Slide", goParent, "SoundSetting_Arrow.png"),
                                        .nW = 386,
                                        .nMarginS = 13,
                                        .nMarginE = 10};
    const Ref<Object> go = GX_wxUtility::createSlider(sName, goParent, look, std::move(onSlide));
    // The callback is attached by now. Should setting the value call it, DebugTool ignores that,
    // since it takes slider values in PLAY alone.
    go->get<Slider>()->setValue(1);
    return go;
}

// The object itself must carry the Label. For a button that is its child, not the plate.
void setText(const Ref<Object>& go, const Text& sText) { go->get<Label>()->setText(sText); }
}  // namespace DebugControls
