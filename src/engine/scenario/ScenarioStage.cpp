/*
 * Shows the pictures and objects of a talk on named layers, which are child objects made when
 * first needed. A layer's current picture is the child called "Picture"; showPicture() and light()
 * find it by that name, and fadeAway() renames it so that a successor can take its place. The
 * layers named background and foreground hold scenery, and pictures on the others are figures,
 * which enter, hop and are lit or shaded.
 */
#include "engine/scenario/ScenarioStage.h"

#include "engine/assets/Template.h"
#include "engine/object/Tween.h"
#include "engine/ui/Image.h"

REGISTER(ScenarioStage)

namespace {
constexpr float sceneryFade = 0.6f, figureFade = 0.22f, lightFade = 0.18f;
constexpr float entranceWay = 36;
const Color shaded(0.82f, 0.8f, 0.9f, 1);

bool isFigureLayer(const Object& layer) { return layer.name() != ScenarioStage::background && layer.name() != ScenarioStage::foreground; }

/// What is fading away has lost its name.
Ref<Object> shownOn(const Object& layer) { return layer.child("Picture"); }

void fadeAway(Object& picture, float delay, float time) {
    picture.setName("Leaving");
    Tween::alpha(&picture, 0, {.time = time, .delay = delay});
    picture.destroy(delay + time);
}

void hop(Object& figure) {
    figure.setScale(vec3(1.03f, 0.95f, 1));
    Tween::scale(&figure, vec3(1), {.time = 0.25f});
}
}  // namespace

Ref<Object> ScenarioStage::layerOf(const Text& name) {
    Ref<Object> layer = child(name);
    return layer ? layer : Object::make(name, &object());
}

void ScenarioStage::showPicture(const Text& name, const Ref<Sprite>& picture, std::optional<vec2> place) {
    const Ref<Object> layer = layerOf(name), former = shownOn(*layer);
    const bool isFigure = isFigureLayer(*layer);
    const float fade = isFigure ? figureFade : sceneryFade;
    // Without a current picture the layer may still hold an object or a picture that is leaving,
    // and these go at once.
    if (!former) layer->destroyChildren();
    if (place) Tween::move(layer, vec3(*place, 0), {.time = former ? fade : 0});
    if (!picture) return former ? fadeAway(*former, 0, fade) : void();

    // A figure changes its looks at once; a place is covered by the next.
    const bool isSame = former && isFigure;
    const Ref<Object> shown = isSame ? former : Object::make("Picture", layer);
    const Ref<Image> image = shown->getOrAdd<Image>();
    image->setSprite(picture);
    image->setTakesTouches(false);
    shown->setSize(picture->size() / pixels);
    if (isSame) return hop(*shown);
    // The old scenery stays fully visible below for 0.6 seconds while the new one fades in, then
    // goes at once, so no gap shows between them.
    if (former) fadeAway(*former, fade, 0);
    image->setAlpha(0);
    Tween::alpha(shown, 1, {.time = fade});
    if (!isFigure) return;
    // A figure placed at x = -200 starts 36 units further left and slides in within 0.33 seconds.
    // At x = 0 or without a place it only fades in.
    shown->setPosition({glm::sign(place.value_or(vec2(0)).x) * entranceWay, 0, 0});
    Tween::move(shown, vec3(0), {.time = fade * 1.5f});
}

void ScenarioStage::showObject(const Text& name, const Ref<Template>& source) {
    const Ref<Object> layer = layerOf(name);
    layer->destroyChildren();
    if (!source) return;
    source->instantiate(layer)->walk([this](Object& part) { return part.setLayer(object().layer()), true; });
}

void ScenarioStage::light(const Text& speaker) {
    const Ref<Object> speaking = speaker.empty() ? nullptr : child(speaker);
    for (Object* layer : object().children()) {
        const Ref<Object> figure = isFigureLayer(*layer) ? shownOn(*layer) : nullptr;
        if (!figure) continue;
        const Ref<Image> image = figure->get<Image>();
        const Color from = image->tint(), to = speaker.empty() || layer == speaking.get() ? Color(1, 1, 1, 1) : shaded;
        auto tint = [image](vec3 now) { image->setTint(Color(now.x, now.y, now.z, 1)); };
        Tween::value(image.get(), vec3(from.r, from.g, from.b), vec3(to.r, to.g, to.b), bind(image.get(), tint), {.time = lightFade});
    }
    // Done after the loop, since it changes the order of the children being walked through.
    if (speaking) speaking->setLast();
}

void ScenarioStage::clear() {
    for (Object* layer : object().children()) {
        layer->destroyChildren();
        // The layers outlive the talk, so a picture without a place would otherwise stand where
        // the last talk left its layer.
        Tween::move(layer, vec3(0), {});
    }
}
