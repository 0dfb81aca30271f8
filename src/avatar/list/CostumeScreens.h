#pragma once
#include "engine/assets/Bundle.h"
#include "ui/windows/ZT_WindowMng.h"

/// What the screens around the costume box all do.
namespace CostumeScreens {
/// Lays "Graphics/Avatar/Prefab/" + templateName over the page of the home scene, below its header and footer.
Ref<Object> lay(const Text& templateName, const Text& name);
int userId();

Text iconName(int avatarItemId, bool isMaxRank);
/// On an object with a `ZT_AvatarIcon`, as soon as the bundle is there. Without such a picture it stays empty.
void showPicture(const Ref<Object>& target, const Text& bundle, const Text& sprite);
/// Calls back once: when the pictures of the materials are in memory, maybe inside the call, or when they are not to be had.
void fetchMaterials(Tracked* owner, Callback<void()> done);
}  // namespace CostumeScreens
