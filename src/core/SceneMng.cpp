#include "core/SceneMng.h"

#include "core/AssetBundleMng.h"
#include "engine/assets/Scene.h"
#include "engine/assets/Template.h"
#include "engine/base/Log.h"
#include "ui/windows/ZT_WindowMng.h"

REGISTER(SceneMng)

/// The last one asked for counts: no other may put its template into it.
void SceneMng::changeScene(const Text& sSceneName) {
    sPrevScene = std::exchange(sCurrentScene, sSceneName);
    change_.stop();
    change_ = replaceScene(sSceneName);
}

const Text& SceneMng::getActiveSceneName() const { return Scene::active(); }

void SceneMng::addScene(const Text& sSceneName) {
    const bool isTemplate = sSceneName.find('/') != sSceneName.npos;
    Ref<Template> scene = Resources::load<Template>(isTemplate ? sSceneName : Text("Scenes/" + sSceneName));
    if (!scene) return logError("no scene " + sSceneName);
    for (const Object* root : scene->roots()) root->copy();
}

Routine SceneMng::replaceScene(Text sSceneName) {
    const bool isTemplate = sSceneName.find('/') != sSceneName.npos;
    AssetBundleMng::unload_all(AssetBundleMng::COMMON);  // not later: the new scene loads its own as soon as it is there
    Scene::load(isTemplate ? EMPTY_SCENE : sSceneName);
    co_await endOfFrame();
    ZT_WindowMng::removeAll();  // with their scene, and no later: the new one may open its own in its first frame
    co_await Scene::loaded();
    if (isTemplate) instantiate(sSceneName);
}
