#include "engine/assets/Scene.h"

#include "engine/assets/Template.h"
#include "engine/base/Log.h"
#include "engine/object/Components.h"
#include "engine/object/Frame.h"
#include "engine/object/TreeCopy.h"

/// Puts the trees of one scene in the place of another's.
class SceneChange {
public:
    static void run();

    static inline Text active, next;

private:
    static void endAll();
    static void make(const Template& scene);
};

/// The last load of a frame counts; one that is asked for by the objects on their way in or out waits for the next frame.
void SceneChange::run() {
    if (next.empty()) return;
    Text name = std::exchange(next, {});
    Ref<Template> scene = Resources::load<Template>("Scenes/" + name);
    if (!scene) return logError("no scene " + name);
    endAll();
    active = name;
    make(*scene);
}

void SceneChange::endAll() {
    for (Object* root : std::vector<Object*>(Object::roots()))
        if (!root->kept_) root->destroy();
    Components::runDestructions();
}

/// All trees exist, refer to each other and count as active before the first component wakes.
void SceneChange::make(const Template& scene) {
    std::vector<std::pair<Ref<Object>, bool>> made;
    {
        TreeCopy copying;
        for (const Object* root : scene.roots()) made.push_back({root->copyTree(copying), root->active()});
    }
    for (auto& [root, isActive] : made) {
        root->active_ = false;
        root->attach(nullptr, true);
        root->active_ = isActive;
    }
    for (auto& [root, isActive] : made)
        if (isActive) root->markActive();
    for (auto& [root, isActive] : made)
        if (root && root->activeInTree()) root->runActiveHooks(true);
}

namespace {
[[maybe_unused]] const bool sceneHooked = (Frame::on(Frame::Phase::scene, SceneChange::run), true);
}

namespace Scene {
void load(std::string_view name) {
    SceneChange::next = name;
    Resources::source().prepare("Scenes/" + SceneChange::next);
}
const Text& active() { return SceneChange::active; }
RoutineWait loaded() {
    return until([] { return SceneChange::next.empty(); });
}
}  // namespace Scene
