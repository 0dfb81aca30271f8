#include "home/Home.h"

#include "core/ZT_Def.h"
#include "core/ZT_Loading.h"
#include "core/ZT_Sound.h"
#include "engine/assets/Template.h"
#include "ui/guidance/ZT_Navigation.h"
#include "ui/windows/ZT_WindowMng.h"

REGISTER(Home)

namespace {
constexpr char PAGE_PREFAB_PATH[] = "Graphics/Home/Prefab/";
constexpr const char* PAGE_NAME[] = {
    "", "MyPage", "QuestAreaSelect", "QuestStageSelect", "CardMenu", "CardList", "DeckEdit", "DeckSelect", "CardMix",
    "CardLimit", "CardSell", "CardBox", "CardBook", "CardBoxExpand", "CardBoxExpandConfirm", "AvatarMenu", "AvatarChange",
    "AvatarCharacterChange", "AvatarCharacterRankUp", "AvatarBoxExpand", "AvatarBoxExpandConfirm", "ExploreMenu", "GachaMenu",
    "GachaDetail", "Gacha", "BoxGachaDetail", "NozacoinShop", "FriendMenu", "FriendList", "FriendInfo", "FriendSearch",
    "MissionList", "PresentBox", "Exchange", "ItemList", "LimitedGachaTicketList", "OptionMenu", "BgmSetting", "Setting",
    "PerformanceSetting", "Profile", "ProfileEditMessage", "ProfileEditName", "TransferMenu", "TransferPublishId",
    "TransferPublishIdConfirm", "TransferInputId", "TransferConfirm", "Help", "Campaign", "PurchaseHistory", "Policy",
    "Inquiry", "Credit", "PvPMenu", "PvPDeckEdit", "RaidMenu", "RaidDetails", "RaidDeckEdit", "Guild/GuildMenu",
    "Guild/GuildCreate", "Guild/GuildSearch", "Guild/GuildRequest", "Guild/GuildDetail", "Guild/GuildInfo",
    "GuildRaid/RaidAreaSelect",
};
}  // namespace

void Home::changePage(E_PAGE ePage) {
    if (ePage <= NONE || ePage >= BOARD) return;
    if (goPage_) goPage_->destroy();
    ePage_ = ePage;
    goPage_ = instantiate(Text(PAGE_PREFAB_PATH) + PAGE_NAME[ePage], goLayout);
    if (goPage_) goPage_->setFirst();
}

bool Home::isPageDrawComplete() const { return !ZT_Loading::isFade(); }
bool Home::isDialogEnd() const { return !ZT_WindowMng::isDrawWindow(); }
bool Home::isTutorialEnd() const { return !ZT_Navigation::isLoading(); }

void Home::playSe_Button(bool bOK) const {
    if (isPageDrawComplete()) ZT_Sound::loadPlaySE(bOK ? ZT_Def::SE_CLICK_OK : ZT_Def::SE_CLICK_CANCEL, "");
}
