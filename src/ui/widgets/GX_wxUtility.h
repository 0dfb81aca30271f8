#pragma once
#include "engine/ui/GridLayout.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/controls/Slider.h"

/// Builds canvas objects in code the way that the game's templates build them. What begins with "create" makes a new object, what
/// begins with "add" puts a widget on one that is there.
namespace GX_wxUtility {
using OnObject = Callback<void(const Ref<Object>&)>;

struct TextLook {
    int nSize = 24;
    Color color = {};
    Label::Style eStyle = Label::Style::normal;
    float fLineSpace = 0.5f;  // 0.5 is the usual distance of lines, 1 leaves a line free between them
    Align eTextAnchor = Align::middleCenter;
    bool bRay = true;  // takes touches
};

struct GridLook {
    vec2 vecCell{100, 100}, vecSpace{0, 0};
    int nColumns = 0, nRows = 0;  // one of them, or as many as there is room for
    Align eTextAnchor = Align::upperCenter;
    GridLayout::Axis eAxis = GridLayout::Axis::horizontal;
};

/// A slider's pictures, any of which may be missing, and its measures.
struct SliderLook {
    Ref<Object> goBg = {}, goFill = {}, goSlide = {};
    float nMinValue = 0, nMaxValue = 1;
    bool bWhole = false;
    Track::Direction eDirection = Track::Direction::right;
    int nW = 0;
    int nMarginS = 0, nMarginE = 0;  // that the handle keeps from the ends
};

// --- pictures and texts ---
inline Ref<Object> createGo(std::string_view sName, Object* goParent) { return Object::make(sName, goParent); }
Ref<Object> createImage(std::string_view sName, Object* goParent, const Ref<Sprite>& sp);
Ref<Image> addImage(Object& go, const Ref<Sprite>& sp, bool bRaycastTarget = true, Image::Kind eType = Image::Kind::simple);
Ref<Object> createText(std::string_view sName, Object* goParent, const Text& sText, const TextLook& look = {});
Ref<Label> addText(Object& go, const Text& sText, const TextLook& look = {});

// --- layout ---
/// Fills its parent but for the margins, which count both sides together. The content is the caller's.
Ref<Object> createScrollView(std::string_view sName, Object* goParent, bool bHorizontal, bool bVertical, float nMarginW,
                             float nMarginH);
void addScrollView(Object& go, bool bHorizontal, bool bVertical, float nMarginW, float nMarginH);
/// Hangs at the top of its parent.
Ref<Object> createGrid(std::string_view sName, Object* goParent, const GridLook& look);
void addGrid(Object& go, const GridLook& look);
void addContentSizeFitter(Object& go, bool bWidth = true, bool bHeight = true);

// --- controls; each reports with its object ---
Ref<Object> createButton_none(std::string_view sName, Object* goParent, const Ref<Sprite>& sp, OnObject act);
void addButton_None(Object& go, OnObject cbAction);
void addToggle_Color(Object& go, OnObject cbAction, bool bOn);
Ref<Object> createSlider(std::string_view sName, Object* goParent, const SliderLook& look,
                         Callback<void(const Ref<Object>&, float)> cbAction);
void addSlider(Object& go, const SliderLook& look, Callback<void(const Ref<Object>&, float)> cbAction);

// --- looks and layers ---
void addOutline(Object& go, Color colEffect, vec2 vecDistance, bool bAlpha = true);
/// With an order above 0 it lies before its surroundings, on their sorting layer. Below 0 it is a backdrop: behind them, and behind
/// the figures that stand there too.
void addCanvas(Object& go, bool bSort, int nSortOrder);
}  // namespace GX_wxUtility
