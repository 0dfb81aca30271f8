#pragma once
#include "engine/object/Component.h"

/// A banner that leads to the missions or offers of one group: "BannerImg", and its last day in "RemainTime".
class EventBanner : public Component {
    COMPONENT(EventBanner)
public:
    static constexpr char BannerAssetPath[] = "exchange_banner";

    /// Writes a date into the "RemainTime" of any object, by the pattern that a text holds. What is no date hides it.
    static void showEndDate(Object& owner, const Text& date, std::string_view patternId);

protected:
    void showPicture(const Text& assetName);
};
