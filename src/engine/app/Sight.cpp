/*
 * Looks at the running scene the way a player would: which object carries a name or a text, where
 * it can be touched, and whether a condition given in words holds. `touch` goes from an object to
 * the camera that draws it and on to a point of the screen, then asks the pointer what lies there
 * and compares the two. `unmet` takes a condition apart, finds its object and leaves the state
 * behind the name to `unmetState`. Problems are returned as text, and an empty one means success.
 */
#include "engine/app/Sight.h"

#include <cmath>

#include "engine/app/Device.h"
#include "engine/assets/Scene.h"
#include "engine/base/Format.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Drawable.h"
#include "engine/draw/Screen.h"
#include "engine/input/Pointer.h"
#include "engine/ui/Label.h"
#include "engine/ui/OpacityGroup.h"
#include "engine/ui/controls/DropDown.h"
#include "engine/ui/controls/PageView.h"
#include "engine/ui/controls/ScrollBar.h"
#include "engine/ui/controls/Slider.h"
#include "engine/ui/controls/Toggle.h"

namespace {
Text pathOf(const Object* object) {
    Text path;
    // Climbs to the root and puts each parent in front, which gives "Canvas/Menu/Start" for the
    // innermost of three.
    for (; object; object = object->parent()) path = object->name() + (path.empty() ? "" : "/") + path;
    return path;
}

/// The camera that shows the object, the last one drawn if there are several.
Ref<Camera> cameraOf(Object& object) {
    for (const Object* at = &object; at; at = at->parent()) {
        const Drawable* drawable = at->peek<Drawable>();
        if (!drawable) continue;
        const auto& cameras = Camera::all();
        auto seen = std::find_if(cameras.rbegin(), cameras.rend(), [&](const Camera* camera) { return drawable->drawnBy(*camera); });
        // The nearest Drawable on the way up decides alone: if no camera draws it, the parents are
        // not asked.
        return seen == cameras.rend() ? nullptr : *seen;
    }
    const auto shown = object.getBelow<Drawable>();  // it only holds things of the world
    // The object handed on has a Drawable of its own, so the second call ends in the loop above
    // and goes no deeper.
    return shown.empty() ? nullptr : cameraOf(shown.front()->object());
}

/// What the groups around the object, and its own, leave of it.
float opacityOf(const Object& object) {
    // The groups multiply: one of 0.5 inside another of 0.5 leaves 0.25.
    float opacity = 1;
    for (const Object* at = &object; at; at = at->parent())
        if (const OpacityGroup* group = at->peek<OpacityGroup>()) opacity *= group->alpha();
    return opacity;
}

/// The nearest object, from this one upward, that does something when it is pressed.
const Object* presser(const Object* object) {
    while (object && !object->peek<PointerClickHandler>() && !object->peek<PointerDownHandler>()) object = object->parent();
    // Null if nothing up to the root handles a press.
    return object;
}

Text textOf(const Object& object) {
    Text text;
    // The blank between labels lets a condition reach across them: "Gold" and "100" are found as
    // "Gold 100".
    for (const Ref<Label>& label : object.getBelow<Label>()) text += (text.empty() ? "" : " ") + label->text();
    return text;
}

// The first kind that matches gives the value, so a page view answers with its page before any
// scroll position is considered.
std::optional<float> valueOf(const Object& object) {
    if (const Slider* slider = object.peek<Slider>()) return slider->value();
    if (const ScrollBar* bar = object.peek<ScrollBar>()) return bar->value();
    if (const DropDown* choice = object.peek<DropDown>()) return float(choice->value());
    if (const PageView* pages = object.peek<PageView>()) return float(pages->page());
    if (const ScrollView* view = object.peek<ScrollView>()) return view->vertical ? view->verticalPosition() : view->horizontalPosition();
    return {};
}

bool contains(const Text& text, const Text& part) { return text.find(part) != text.npos; }

/// Counter-clockwise from the one angle to the other.
Text unmetAngle(const Object& object, const Text& from, const Text& to) {
    const auto first = readFloat(from), last = readFloat(to);
    if (!first || !last) return "there is no such angle";
    // Brings any angle into the range from 0 to below 360: -30 becomes 330.
    auto onCircle = [](float degrees) { return degrees - 360 * std::floor(degrees / 360); };
    const float angle = object.rotation().z;
    // Both sides are measured from `first`, so the range may cross zero. From 350 to 10 it is 20
    // wide: 5 lies 15 along it and passes, 340 lies 350 along and does not. Ends a full turn apart
    // leave a width of 0.
    return onCircle(angle - *first) <= onCircle(*last - *first) ? "" : "it stands at " + toText(onCircle(angle));
}

/// `state` is what follows the name.
Text unmetState(const Object& object, const Sight::Words& state) {
    // `unmet` comes here only if a word follows the name, so `state[0]` exists. A quoted word is
    // always searched for as text, even if it reads "on" or "enabled".
    if (state[0].quoted) return contains(textOf(object), state[0].text) ? "" : "it shows \"" + textOf(object) + "\"";
    if (state[0] == "on" || state[0] == "off") {
        const Toggle* toggle = object.peek<Toggle>();
        if (!toggle) return "it is no switch";
        return toggle->isOn() == (state[0] == "on") ? "" : "it is not";
    }
    if (state[0] == "enabled" || state[0] == "disabled") {
        const Control* control = object.peek<Control>();
        if (!control) return "it can't be pressed at all";
        return (control->enabled() && control->interactable()) == (state[0] == "enabled") ? "" : "it is not";
    }
    if (state[0] == "value" && state.size() == 2) {
        const auto value = valueOf(object), wanted = readFloat(state[1].text);
        if (!value || !wanted) return value ? "that is no number" : "it has no value";
        // The tolerance absorbs rounding: 0.504 passes for 0.5, 0.51 does not.
        return std::abs(*value - *wanted) < 0.005f ? "" : "it is " + toText(*value);
    }
    if (state[0] == "angle" && state.size() == 3) return unmetAngle(object, state[1].text, state[2].text);
    return "there is no such state";
}
}  // namespace

namespace Sight {
Ref<Object> find(const Word& word) {
    if (!word.quoted) return Object::find(word.text);
    // The loop does not stop at a match, so of several running labels with this text the last one
    // counts.
    Ref<Object> found;
    for (Object* root : Object::roots())
        for (const Ref<Label>& label : root->getBelow<Label>())
            if (label->running() && contains(label->text(), word.text)) found = &label->object();
    return found;
}

Touch touch(Object& target, Spot spot) {
    const Ref<Camera> camera = cameraOf(target);
    if (!camera) return {"no camera shows it"};
    // An object without a rectangle is touched at its origin.
    const vec2 middle = target.hasRect() ? target.area().center() : vec2(0);
    // `beside` is added after the conversion, so it is measured on the screen and not scaled by
    // the camera.
    const vec2 point = camera->worldToScreen(target.toWorld(vec3(middle, 0))) + spot.beside;
    if (!Rect{0, 0, float(Screen::width()), float(Screen::height())}.contains(point)) return {"it lies outside the screen"};

    const Ref<Object> hit = Pointer::topmostAt(point).object;
    if (!hit) return {"nothing there takes touches"};
    const float opacity = opacityOf(target);
    // With `anything` it does not matter who takes the touch, but something there has to.
    if (spot.anything) return {"", point, opacity};
    const Object* taker = presser(hit);
    const bool isLabeled = taker && target.parent() && taker->isBelow(target.parent());  // a text beside its button
    // The touch counts if it hits something below the target, if its taker shares the target's
    // parent, or if both lead to the same presser. So the text on a button passes although the
    // button's picture is what is hit.
    if (!hit->isBelow(&target) && !isLabeled && (!taker || taker != presser(&target))) return {pathOf(hit) + " lies on top"};
    return {"", point, opacity};
}

bool takesPress(Object& target) {
    const Object* taker = presser(&target);
    const Control* control = taker ? taker->peek<Control>() : nullptr;
    // Only a control can refuse. An object whose presser is no control, or that has none, counts
    // as taking the press.
    return !control || (control->enabled() && control->interactable());
}

std::vector<std::pair<Ref<Object>, vec2>> pressable() {
    std::vector<std::pair<Ref<Object>, vec2>> all;
    for (Object* root : Object::roots())
        root->walk([&all](Object& object) {
            if (!object.activeInTree()) return false;
            // An object that merely passes presses on to a parent is not listed, so each button
            // appears once and not again for its parts.
            if (presser(&object) != &object || !takesPress(object)) return true;
            // Whatever is covered, off the screen or drawn by no camera drops out here.
            if (const Touch place = touch(object); place.problem.empty()) all.emplace_back(&object, place.point);
            return true;
        });
    return all;
}

Text unmet(const Words& words) {
    if (words.empty()) return "there is no such condition";
    // Splits at the first "or" and leaves the others to the second call, so "A or B or C" holds if
    // one of the three does. If none does, the answer joins all their problems.
    if (const auto other = std::find(words.begin(), words.end(), "or"); other != words.end()) {
        const Text first = unmet({words.begin(), other}), second = unmet({other + 1, words.end()});
        return first.empty() || second.empty() ? Text() : Text(first + ", and " + second);
    }
    if (words[0] == "no") {
        if (words.size() != 2) return "there is no such condition";
        const Ref<Object> found = find(words[1]);
        return found ? pathOf(found) + " is there" : "";
    }
    // Needs exactly two words; "scene" alone falls through to the search below and is taken for an
    // object's name.
    if (words[0] == "scene" && words.size() == 2) return Scene::active() == words[1].text ? "" : "it is " + Scene::active();
    if (words[0] == "asked" && words.size() == 2) {
        const auto& asked = Device::asked();
        const bool found = std::any_of(asked.begin(), asked.end(), [&](const Text& line) { return contains(line, words[1].text); });
        return found ? "" : "the device was asked: " + join(asked, ", ");
    }
    const Ref<Object> object = find(words[0]);
    if (!object) return words[0].quoted ? "nothing shows it" : "there is none";
    // A name alone asks only whether the object can be found.
    return words.size() == 1 ? "" : unmetState(*object, {words.begin() + 1, words.end()});
}
}  // namespace Sight
