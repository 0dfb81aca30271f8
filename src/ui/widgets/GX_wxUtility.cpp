/*
 * Assembles canvas objects from widgets. The create functions make a named object under the parent
 * and hand it to the matching add function, so both ways lead to the same settings. createSlider
 * also hangs up the pictures and a child that keeps the margins before it does so. The controls
 * wrap the caller's callback so that it receives the object.
 */
#include "ui/widgets/GX_wxUtility.h"

#include "engine/ui/Canvas.h"
#include "engine/ui/Mask.h"
#include "engine/ui/Outline.h"
#include "engine/ui/SizeFitter.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/ScrollView.h"
#include "engine/ui/controls/Toggle.h"

namespace GX_wxUtility {
// --- pictures and texts ------------------------------------------------------------------------------------------------------

Ref<Object> createImage(std::string_view sName, Object* goParent, const Ref<Sprite>& sp) {
    Ref<Object> go = createGo(sName, goParent);
    addImage(*go, sp);
    return go;
}

Ref<Image> addImage(Object& go, const Ref<Sprite>& sp, bool bRaycastTarget, Image::Kind eType) {
    go.makeRect();
    Ref<Image> image = go.add<Image>();
    image->setSprite(sp);
    image->setTakesTouches(bRaycastTarget);
    image->setKind(eType);
    // Comes after setSprite, as the size is the sprite's own. Whoever wants another size has to
    // set it after this call.
    image->setNativeSize();
    return image;
}

Ref<Object> createText(std::string_view sName, Object* goParent, const Text& sText, const TextLook& look) {
    Ref<Object> go = createGo(sName, goParent);
    addText(*go, sText, look);
    return go;
}

Ref<Label> addText(Object& go, const Text& sText, const TextLook& look) {
    Ref<Label> label = go.add<Label>();
    label->setText(sText);
    label->setFontSize(look.nSize);
    label->setColor(look.color);
    label->setStyle(look.eStyle);
    // Doubled to fit the label's scale: the usual 0.5 becomes 1, and 1 becomes 2.
    label->setLineSpacing(look.fLineSpace * 2);
    label->setAlign(look.eTextAnchor);
    label->setTakesTouches(look.bRay);
    return label;
}

// --- layout ------------------------------------------------------------------------------------------------------------------

Ref<Object> createScrollView(std::string_view sName, Object* goParent, bool bHorizontal, bool bVertical, float nMarginW,
                             float nMarginH) {
    Ref<Object> go = createGo(sName, goParent);
    addScrollView(*go, bHorizontal, bVertical, nMarginW, nMarginH);
    return go;
}

void addScrollView(Object& go, bool bHorizontal, bool bVertical, float nMarginW, float nMarginH) {
    go.makeRect();
    // Anchored to all four edges of the parent, so sizeDelta is what is taken off: with a parent
    // 600 wide and nMarginW 40 the view is 560 wide.
    go.setRect({.anchorMin = {0, 0}, .anchorMax = {1, 1}, .sizeDelta = {-nMarginW, -nMarginH}});
    // The image gives the mask its shape, but is not itself shown.
    go.add<Image>();
    go.add<Mask>()->setShowsPicture(false);
    Ref<ScrollView> view = go.add<ScrollView>();
    view->horizontal = bHorizontal;
    view->vertical = bVertical;
}

Ref<Object> createGrid(std::string_view sName, Object* goParent, const GridLook& look) {
    Ref<Object> go = createGo(sName, goParent);
    addGrid(*go, look);
    return go;
}

void addGrid(Object& go, const GridLook& look) {
    go.makeRect();
    // With anchor and pivot at the top middle, the grid grows downwards when rows are added. Its
    // present sizeDelta is passed on so that setRect keeps it.
    go.setRect({.anchorMin = {0.5f, 1}, .anchorMax = {0.5f, 1}, .pivot = {0.5f, 1}, .sizeDelta = go.sizeDelta()});
    Ref<GridLayout> grid = go.add<GridLayout>();
    grid->setCellSize(look.vecCell);
    grid->setSpacing(look.vecSpace);
    grid->setColumns(look.nColumns);
    grid->setRows(look.nRows);
    grid->setAlign(look.eTextAnchor);
    grid->setFirstAxis(look.eAxis);
}

void addContentSizeFitter(Object& go, bool bWidth, bool bHeight) {
    Ref<SizeFitter> fitter = go.add<SizeFitter>();
    fitter->setFitsWidth(bWidth);
    fitter->setFitsHeight(bHeight);
}

// --- controls ----------------------------------------------------------------------------------------------------------------

Ref<Object> createButton_none(std::string_view sName, Object* goParent, const Ref<Sprite>& sp, OnObject act) {
    Ref<Object> go = createImage(sName, goParent, sp);
    addButton_None(*go, std::move(act));
    return go;
}

void addButton_None(Object& go, OnObject cbAction) {
    Ref<Button> button = go.add<Button>();
    button->setLook(Control::Look::none);
    // The wrapper passes the object along, so one function can serve several buttons and tell them
    // apart.
    button->onClick.add(bind(button.get(), [go = Ref(&go), cbAction = std::move(cbAction)] { cbAction(go); }));
}

void addToggle_Color(Object& go, OnObject cbAction, bool bOn) {
    Ref<Toggle> toggle = go.add<Toggle>();
    // Set silently and before the callback is added, so the initial state is not reported as a
    // change.
    toggle->setSilently(bOn);
    // The new value is not passed on; cbAction has to read it from the toggle of the object it
    // gets.
    toggle->onChange.add(bind(toggle.get(), [go = Ref(&go), cbAction = std::move(cbAction)](bool) { cbAction(go); }));
}

Ref<Object> createSlider(std::string_view sName, Object* goParent, const SliderLook& look,
                         Callback<void(const Ref<Object>&, float)> cbAction) {
    Ref<Object> go = createGo(sName, goParent);
    go->makeRect();
    go->setSizeDelta({look.nW, 0});
    if (look.goBg) {
        look.goBg->setParent(go, true);
        // Native size first, for the height; the width is then replaced by that of the slider.
        if (Ref<Image> image = look.goBg->get<Image>()) image->setNativeSize();
        look.goBg->setSize({look.nW, look.goBg->size().y});
    }
    // The stretch in which fill and handle move. With nW 300, nMarginS 20 and nMarginE 10 it is
    // 270 wide and shifted by 5, so it runs from 20 to 290.
    Ref<Object> area = createGo("Area", go);
    area->setRect({.anchorMin = {0, 0.5f},
                   .anchorMax = {1, 0.5f},
                   .position = {(look.nMarginS - look.nMarginE) / 2, 0},
                   .sizeDelta = {-(look.nMarginS + look.nMarginE), 0}});
    if (look.goFill) {
        look.goFill->setParent(area, true);
        // No width of its own: it follows from the anchors alone, while the picture's height is
        // kept.
        look.goFill->setSizeDelta({0, look.goFill->size().y});
        look.goFill->setPivot({0, 0.5f});
    }
    if (look.goSlide) look.goSlide->setParent(area, true);

    addSlider(*go, look, std::move(cbAction));
    return go;
}

// The callback is added last, so none of the settings before it can reach cbAction as a change.
void addSlider(Object& go, const SliderLook& look, Callback<void(const Ref<Object>&, float)> cbAction) {
    Ref<Slider> slider = go.add<Slider>();
    slider->setLook(Control::Look::none);
    slider->setDirection(look.eDirection);
    slider->setRange(look.nMinValue, look.nMaxValue);
    slider->setWhole(look.bWhole);
    slider->setFill(look.goFill);
    slider->setHandle(look.goSlide);
    slider->onChange.add(bind(slider.get(), [go = Ref(&go), cbAction = std::move(cbAction)](float value) { cbAction(go, value); }));
}

// --- looks and layers --------------------------------------------------------------------------------------------------------

void addOutline(Object& go, Color colEffect, vec2 vecDistance, bool bAlpha) {
    Ref<Outline> outline = go.add<Outline>();
    outline->setColor(colEffect);
    outline->setDistance(vecDistance);
    outline->setFollowsAlpha(bAlpha);
}

void addCanvas(Object& go, bool bSort, int nSortOrder) {
    Ref<Canvas> canvas = go.add<Canvas>();
    canvas->setOverridesOrder(bSort);
    canvas->setOrder(nSortOrder);
    // An order counts only within its sorting layer, so a negative one alone would still leave the
    // backdrop before everything on lower layers. A canvas on Default or behind it keeps its
    // layer.
    if (nSortOrder < 0 && canvas->layerNumber() > sortingLayer("Default")) canvas->setLayerName("Default");
}
}  // namespace GX_wxUtility
