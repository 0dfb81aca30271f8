/*
 * Measures frames of the quest map while a finger drags it sideways. First buildMap() sets up the
 * camera, the background and the islands from their bundle; then mapPans lets the scene settle,
 * presses once and moves the finger a little in each round. Besides the longest frame it reports
 * the farthest x of the camera, which shows whether the map followed the finger at all.
 */
#include <cmath>

#include "StoredClient.h"
#include "core/AssetBundleMng.h"
#include "core/ZT_Master.h"
#include "engine/assets/Template.h"
#include "engine/base/Format.h"
#include "engine/draw/Camera.h"
#include "engine/input/InputFeed.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "net/ZT_ApiAssetMng.h"
#include "quest/map/ZT_BackgroundHandler.h"
#include "quest/map/ZT_CameraHandler.h"
#include "ui/widgets/UiParts.h"

namespace {
// Returns the object rather than the canvas, so that the caller can hang other objects below it.
Ref<Object> addCanvas(const char* camera, const char* layer, bool inWorld) {
    const Ref<Canvas> canvas = Object::make("Canvas")->add<Canvas>();
    canvas->setInWorld(inWorld);
    canvas->setCameraName(camera);
    canvas->setLayerName(layer);
    return &canvas->object();
}

/// Sky, layers and islands as the page of areas puts them together, with every marker shown.
Ref<Object> buildMap() {
    const Ref<Object> camera = Object::make("Quest_Camera");
    camera->setPosition({0, 0, -10});
    camera->add<Camera>()->setLayers({8, 12});
    camera->get<Camera>()->depth = -1;
    const Ref<ZT_CameraHandler> handler = camera->add<ZT_CameraHandler>();
    handler->isEnabled = true;
    handler->eQuestOpen = ZT_CameraHandler::Horizontal;
    instantiate("Graphics/Quest/Prefab/BackgroundQuest", addCanvas("Back_Camera", "BG", false));

    // The bundle arrives in a later frame, so frames are run until it is there; the instantiate()
    // below needs it.
    ZT_ApiAssetMng::load("areaprefab", {});
    while (!AssetBundleMng::isAssetBundle("areaprefab")) StoredClient::frame();
    const Ref<Object> canvas = addCanvas("Quest_Camera", "Quest", true);
    // Shrinks the canvas so that 1,136 of its units are 10 units of the world.
    canvas->setScale(10 / 1136.f);
    const Ref<Object> map = AssetBundleMng::instantiate("areaprefab", "AreaMap", canvas), effect = map->child("AreaEffect_01");
    map->setPosition(vec3(0));
    // Ends at the first number that has no icon. Areas 1 to 3 get the pictures "01" to "03", all
    // later ones "00".
    for (int n = 1; const Ref<Object> icon = map->child(format("QuestAreaContent_{0}/Icon", n)); ++n)
        icon->get<Image>()->setSprite(UiParts::sprite(format("{0:D2}", n <= 3 ? n : 0), "areaprefab"));
    // The effect goes to layer 8, which the camera above includes. Parts that draw nothing have no
    // Drawable and are passed over.
    ZT_Master::setMaterial_Shader(effect, 8, [](Object& part) {
        if (Drawable* drawn = part.peek<Drawable>()) drawn->setLayerName("BG");
    });
    effect->add<ZT_BackgroundHandler>();
    return camera;
}

/// A finger pulls the map from end to end and back, again and again.
void mapPans(benchmark::State& state) {
    StoredClient client;
    const Ref<Object> camera = buildMap();
    for (int i = 0; i < 20; ++i) client.frame();
    // The finger goes down once and stays down, so the whole run is one long drag. It starts at
    // 630, where the movement below begins (246 + 384), so there is no jump.
    InputFeed::press({630, 568});
    double longest = 0, farthest = 0, turn = 0;
    for (auto _ : state) {
        // The finger swings between 630 and -138. At 0.07 a frame a full swing takes about 90
        // frames, so 450 rounds make five.
        InputFeed::move({246 + 384 * float(std::cos(turn += 0.07)), 568});
        longest = std::max(longest, client.frame());
        farthest = std::max(farthest, double(camera->position().x));
    }
    // Ends the touch, so that no finger stays down after the run.
    InputFeed::cancel();
    state.counters["longest_ms"] = longest;
    state.counters["farthest"] = farthest;
}
BENCHMARK(mapPans)->Unit(benchmark::kMillisecond)->UseRealTime()->Iterations(450);
}  // namespace
