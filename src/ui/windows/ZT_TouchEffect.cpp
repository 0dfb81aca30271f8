/*
 * Puts a star into the tap layer where the screen is touched, and has it destroyed after
 * `DESTROY_TIME`. `init` has to come first, as it finds the layer, loads the template and turns
 * the effect on; `playEffect` does nothing while one of these is lacking.
 */
#include "ui/windows/ZT_TouchEffect.h"

#include "core/ResourceMng.h"
#include "engine/assets/Template.h"
#include "engine/base/Random.h"
#include "engine/draw/Screen.h"
#include "engine/input/Input.h"

namespace ZT_TouchEffect {
namespace {
constexpr char KEY_NAME[] = "TapStar";
constexpr float DESTROY_TIME = 1;

Ref<Object> goCommonCanvas;
Ref<Template> objStar;
bool bEnablePlay = false;
}  // namespace

void init() {
    goCommonCanvas = Object::find("Common_Canvas/TapEffect");
    if (!goCommonCanvas) return;
    bEnablePlay = true;
    objStar = ResourceMng::getInstance()->load(KEY_NAME, "Graphics/Common/Prefab/TapStar");
}

void playEffect() {
    if (!bEnablePlay || !goCommonCanvas || !objStar) return;
    const vec2 share = Input::position() / vec2(Screen::width(), Screen::height());
    Ref<Object> star = objStar->instantiate(goCommonCanvas);
    // Turns a share of the screen into an offset from the middle: 0.75 across a parent 640 wide
    // gives x = 0.25 * 640 = 160.
    star->setAnchoredPosition((share - 0.5f) * goCommonCanvas->parent()->size());
    star->setRotation(float(Random::range(0, 360)));
    star->destroy(DESTROY_TIME);
}

void setEnable(bool bEnable) { bEnablePlay = bEnable; }
void setActhive(bool bActive) { goCommonCanvas->setActive(bActive); }
}  // namespace ZT_TouchEffect
