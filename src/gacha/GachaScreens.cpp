/*
 * Holds what the pages of draws share: pictures taken from a bundle, the player's balances, the
 * check of an offer's dates and the list of rewards. The date check also serves the template
 * `getAvailableGachaEvents` in the header.
 */
#include "gacha/GachaScreens.h"

#include "cards/CardScreens.h"
#include "cards/rewards/RewardDialog.h"
#include "core/ZT_Clock.h"
#include "data/ZT_User.h"
#include "engine/assets/Template.h"
#include "engine/base/Format.h"
#include "engine/ui/Image.h"
#include "ui/widgets/UiParts.h"

namespace GachaScreens {
// A null object is accepted and gives false without a look into the bundle, whose name is put in
// lower case first.
bool dress(const Ref<Object>& go, const Text& picture, std::string_view bundle) {
    const Ref<Sprite> sprite = go ? UiParts::sprite(picture, lower(bundle)) : nullptr;
    if (sprite) go->get<Image>()->setSprite(sprite);
    return bool(sprite);
}

void dressPage(const Object& page) {
    for (auto [path, picture] : {std::pair{"NavigationBar/Ground", "_UI_Title_Background_gacha"},
                                 {"StatusArea", "nozacoin_yell_bg"},
                                 {"StatusArea/Nozacoin", "icon_nozacoin"},
                                 {"StatusArea/Yell", "icon_yellpoint"},
                                 {"UP", "yajirushi"},
                                 {"Down", "yajirushi"}})
        dress(page.child(path), picture);
    UiParts::dress(page.child("NavigationBar/BackButton/Face"), "_UI_Title_Button_Back");
    UiParts::dress(page.child("NavigationBar/OptionButton/Face"), "_UI_Title_Button");

    const Ref<U_STATUS> status = ZT_User::Status();
    // Free and purchased coins appear as one sum: 1200 and 300 give 1500.
    CardScreens::setLabelText(page.child("StatusArea/Nozacoin"), format("{0:N0}", status->FREE_STONE + status->PURCHASE_STONE));
    CardScreens::setLabelText(page.child("StatusArea/Yell"), format("{0:N0}", status->YELL_POINT));
}

bool judgeGachaAvailable(std::string_view start, std::string_view end) {
    const DateTime now = ZT_Clock::getServerTime();
    // The time is read once for both bounds. A date that can't be parsed is replaced by `now`,
    // which makes its comparison true, so only the other bound counts.
    return DateTime::parse(start).value_or(now) <= now && now <= DateTime::parse(end).value_or(now);
}

Ref<RewardDialog> listRewards(const Ref<ListOf<L_REWARD>>& rewards, const Ref<Object>& canvas) {
    const Ref<RewardDialog> dialog = instantiate(Text(prefabs) + "RewardDialog_L", canvas)->get<RewardDialog>();
    dialog->InitScrollViewDialog(rewards);
    return dialog;
}
}  // namespace GachaScreens
