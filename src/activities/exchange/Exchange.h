#pragma once
#include "core/Enumerations.h"
#include "home/ListPage.h"

/// The page where medals, points and things buy other things. It never changes its list: for another tab or group, and after an
/// exchange, it makes way for a new page object, which learns from the blackboard what to show.
class Exchange : public ListPage {
    COMPONENT(Exchange)
public:
    static constexpr char MaterialAssetPath[] = "material", EventPointAssetPath[] = "eventpoint";

    void onPageStart() override;
    void onPageIn() override { InitializeScene(); }
    void InitializeScene();

    void OnBackButtonClick();
    OPERATION(OnBackButtonClick);
    void OnOptionButtonClick(int nNextExchangeEventType);  // a tab
    OPERATION(OnOptionButtonClick);
    void changeListType();  // between the banners and one group's offers
    void reload();
    OPERATION(reload);
    /// The tab's next list opens where this one stands.
    void keepScrollValue();
    void setBannerScrollValue() { scrollTo(scrollValue()); }

private:
    bool showsGroup() const { return eventType != ExchangeEventType::Daily && listType == ExchangeListType::Item; }
    void changeTab();
    void reopen(ExchangeEventType eEventType, ExchangeListType eListType);
    float& scrollValue() const;
    void _onGetExchangeGroupListAPI(bool success);
    void _onGetExchangeListAPI(bool success);

    ExchangeEventType eventType = ExchangeEventType::Daily;
    ExchangeListType listType = ExchangeListType::Banner;
};
