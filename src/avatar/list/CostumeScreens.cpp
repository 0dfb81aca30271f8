/*
 * Small helpers for the costume screens: laying out a prefab, finding the player's id, naming and
 * showing pictures, and waiting for materials.
 */
#include "avatar/list/CostumeScreens.h"

#include "avatar/costumes/ZT_AvatarIcon.h"
#include "cards/CardScreens.h"
#include "data/ZT_LocalData.h"
#include "data/records/Player.h"
#include "engine/base/Format.h"
#include "net/ZT_ApiAssetMng.h"

namespace CostumeScreens {
Ref<Object> lay(const Text& templateName, const Text& name) {
    const Ref<Object> screen = CardScreens::lay("Graphics/Avatar/Prefab/" + templateName);
    screen->setName(name);
    return screen;
}

int userId() {
    // Without a status record the id is 0.
    const Ref<U_STATUS> status = ZT_LocalData::loadFirst<U_STATUS>();
    return status ? status->USER_ID : 0;
}

Text iconName(int avatarItemId, bool isMaxRank) { return toText(avatarItemId) + (isMaxRank ? "_Max_Icon" : "_Icon"); }

void showPicture(const Ref<Object>& target, const Text& bundle, const Text& sprite) {
    if (!target) return;
    target->get<Image>()->setEnabled(false);
    target->get<ZT_AvatarIcon>()->setup(lower(bundle), sprite);
}

void fetchMaterials(Tracked* owner, Callback<void()> done) {
    ZT_ApiAssetMng::load("material", bind(owner, [done](const Ref<Bundle>& bundle) {
        // done also runs if isContainsKey reports no such bundle, but not if the bundle is listed
        // and came back null.
        if (bundle || !ZT_ApiAssetMng::isContainsKey("material")) done();
    }));
}
}  // namespace CostumeScreens
