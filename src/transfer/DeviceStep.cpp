#include "engine/app/Tour.h"
#include "engine/assets/Scene.h"
#include "engine/base/Files.h"
#include "engine/base/Preferences.h"
#include "ui/windows/ZT_WindowMng.h"

namespace {
/// A step of a tour: `device Old` boots the game on a device of that name, with a data folder of its own and the same server.
Tour::Outcome changeDevice(Tour::Words words) {
    if (words.size() != 1) co_return "it needs a name";
    static const Text first = Files::folder();
    Preferences::save();
    Files::setFolder(first + "/" + words[0].text);
    Preferences::reload();
    ZT_WindowMng::removeAll();
    Object::find("Common")->destroy();
    Scene::load("Start");
    co_await Scene::loaded();
    co_return "";
}

const bool added = (Tour::addStep("device", changeDevice), true);
}  // namespace
