/*
 * Fills the shared box-expansion pages with what is particular to costumes. Both pages return the
 * same record, so the choice and the purchase agree on texts, limit and page order. A purchase
 * runs from buy() through the request to its reply, which hands the stored error code to
 * onExpanded().
 */
#include "avatar/box/AvatarBoxExpand.h"

#include "avatar/requests/AvatarRequests.h"
#include "core/ZT_GameMaster.h"
#include "data/records/Player.h"
#include "data/records/System.h"
#include "home/HomePages.h"

REGISTER(AvatarBoxExpandConfirm)
REGISTER(AvatarBoxExpand)

namespace {
const BoxKind costumeBoxKind{
    .texts = "CostumeBoxExpand",
    .unit = "個",
    .windowName = "Win_Avatar_Box_Expand",
    .capacity = &U_STATUS::COSTUME_MAX,
    .limitId = 201,
    .menuPage = Home::AVATAR_MENU,
    .choicePage = Home::AVATAR_BOX_EXPAND_CONFIRM,
    .expandPage = Home::AVATAR_BOX_EXPAND,
};
}  // namespace

const BoxKind& AvatarBoxExpandConfirm::kind() const { return costumeBoxKind; }
const BoxKind& AvatarBoxExpand::kind() const { return costumeBoxKind; }
Ref<M_SYSTEM_LIMIT> AvatarBoxExpandConfirm::getCostumeOwnLimit() const { return getOwnLimit(); }
Ref<M_SYSTEM_LIMIT> AvatarBoxExpand::getCostumeOwnLimit() const { return getOwnLimit(); }

void AvatarBoxExpand::ExpandAvatarBoxAPI() { send<ExpandCostumeBoxAPI>(bind(this, &AvatarBoxExpand::_onExpandAvatarBoxAPI)); }
void AvatarBoxExpand::_onExpandAvatarBoxAPI(bool bConnect) {
    // On false the error code is not read and onExpanded() does not run.
    if (bConnect) expandAvatarBoxAPICallBack();
}
void AvatarBoxExpand::expandAvatarBoxAPICallBack() { onExpanded(ZT_GameMaster::getInstance().nCostumeBoxErrCode); }
