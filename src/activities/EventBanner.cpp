/*
 * Fills a banner's picture and end date; the date part takes its object as an argument, so that
 * rows which are no banners can use it too.
 */
#include "activities/EventBanner.h"

#include "cards/CardScreens.h"
#include "core/ZT_CommonText.h"
#include "engine/base/DateTime.h"
#include "engine/ui/Image.h"
#include "ui/widgets/UiParts.h"

REGISTER(EventBanner)

void EventBanner::showEndDate(Object& owner, const Text& date, std::string_view patternId) {
    const auto end = DateTime::parse(date);
    const Text pattern = ZT_CommonText::find(patternId);
    // Without a pattern the date is written in its default form.
    CardScreens::setText(&owner, "RemainTime/Text", !end ? Text("") : pattern.empty() ? end->text() : end->text(pattern));
    owner.child("RemainTime")->setActive(end.has_value());
}

void EventBanner::showPicture(const Text& assetName) {
    if (const Ref<Sprite> picture = UiParts::sprite(lower(assetName), BannerAssetPath)) child("BannerImg")->get<Image>()->setSprite(picture);
}
