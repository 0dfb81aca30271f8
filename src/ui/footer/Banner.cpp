#include "ui/footer/Banner.h"

#include <limits>

#include "core/ZT_Def.h"
#include "data/records/Gains.h"
#include "data/records/System.h"
#include "engine/assets/Template.h"
#include "engine/base/Format.h"
#include "engine/draw/Screen.h"
#include "engine/object/Time.h"
#include "home/news/currentBanners.h"
#include "quest/UserSelectQuestInfo.h"
#include "ui/widgets/UiParts.h"
#include "ui/widgets/ZT_ImageLoader.h"
#include "ui/windows/ZT_DrawStyle.h"

REGISTER(Banner)

namespace {
constexpr char templateFolder[] = "Graphics/Home/Prefab/";
constexpr float defaultTime = 3;  // seconds that a banner stays

/// What the type of the row decides: how large a banner is. The home screen also shows the neighbours.
struct Measures {
    vec2 size;
    float distance;
};
Measures measuresOf(Banner::eType type) {
    switch (type) {
        case Banner::Home: return {{248, 96}, 260};
        case Banner::Gacha: return {{600, 120}, 600};
        default: return {{640, 140}, 640};
    }
}

template <class Row>
std::vector<BannerValues> load(bool (*belongs)(const Row&)) {
    std::vector<BannerValues> banners;
    for (auto& row : currentBanners<Row>(&Row::BANNER_ID))
        if (belongs(*row)) banners.emplace_back(*row);
    return banners;
}

std::vector<BannerValues> loadBanners(Banner::eType type) {
    switch (type) {
        case Banner::Home: return load<M_HOME_BANNER>([](const M_HOME_BANNER& row) { return row.UPPER_DISPLAY_FLAG == 0; });
        case Banner::Gacha: return load<M_GACHA_BANNER>([](const M_GACHA_BANNER&) { return true; });
        case Banner::Quest: return load<M_QUEST_BANNER>([](const M_QUEST_BANNER& row) { return row.EVENT_FLAG % 2 == 1; });
        default: return load<M_QUEST_BANNER>([](const M_QUEST_BANNER& row) { return row.EVENT_FLAG >= 2; });
    }
}

/// The list of event quests begins below the banners and their dots.
void makeRoomOnQuestPage(size_t banners) {
    using namespace UserSelectQuestInfo;
    Ref<Object> page = Object::find("QuestAreaSelect");
    Ref<Object> view = page && QuestType == EventQuest ? page->child("EventView") : nullptr;
    if (!view) return;
    const bool hasDots = banners > 1;
    const float aspect = float(Screen::height()) / Screen::width();
    vec3 place{0, -20.5f, 0};
    float height = -400;
    if (banners > 0 && (aspect == 2 || aspect > ZT_Def::SCREEN_SIZE_ASPECT_MAX))
        place.y = -100, height = -552.8f;
    else if (banners > 0)
        place.y = hasDots ? -75 : -55.75f, height = hasDots ? -495 : -464.5f;
    if (Ref<ZT_DrawStyle> style = view->get<ZT_DrawStyle>()) style->setBasePos(place);
    if (banners > 0) view->setPosition(place);
    view->setSizeDelta({0, height});
}

Ref<Object> dotsOf(const Object& row) {
    Ref<Object> area = row.parent() ? row.parent()->child("DotsArea") : nullptr;
    return area ? area->child("ScrollView/ScrollContent") : nullptr;
}
}  // namespace

void Banner::initBanner() {
    const std::vector<BannerValues> banners = loadBanners(SlideType);
    if (SlideType == Quest || SlideType == EventQuest) makeRoomOnQuestPage(banners.size());

    setContent(child("ScrollContent"));
    const Measures measures = measuresOf(SlideType);
    if (SlideType == Gacha) object().setSize(measures.size);  // else the neighbours would show
    pageWidth = measures.distance;
    speed = 35;  // a fifth of a second
    fastSwipeThreshold = 0;
    horizontal = loop = banners.size() > 1;
    onSettle = bind(this, [this](int) { restEnd_ = Time::now() + displayTime(); });
    for (const BannerValues& values : banners) addBanner(values);
    for (size_t i = 0; banners.size() > 1 && i < banners.size(); ++i) {
        Ref<Object> dot = instantiate(Text(templateFolder) + "Base_DotObj", dotsOf(object()));
        dot->setName(format("Dot_{0:D4}", i));
        UiParts::dress(dot->child("EnableDot"), "_UI_PageDot_Enable");
        UiParts::dress(dot->child("DisableDot"), "_UI_PageDot_Disable");
    }
    goTo(0);
    showDot();
}

void Banner::addBanner(const BannerValues& values) {
    Ref<Object> node = instantiate(Text(templateFolder) + "BannerNode", content());
    if (!node) return;
    node->setName(format("EventBanner_{0:D4}", content()->childCount() - 1));
    node->setSizeDelta(measuresOf(SlideType).size);
    node->get<BannerParameterComponent>()->setValues(values);
    if (!values.assetPath.empty() && !values.assetName.empty())
        node->get<ZT_ImageLoader>()->setup_assetBundle(values.assetPath, values.assetName);
}

void Banner::showDot() {
    showingBannerIndex_ = page();
    Ref<Object> dots = dotsOf(object());
    for (int i = 0; dots && i < dots->childCount(); ++i) {
        dots->child(i)->child("EnableDot")->setActive(i == showingBannerIndex_);
        dots->child(i)->child("DisableDot")->setActive(i != showingBannerIndex_);
    }
}

double Banner::displayTime() const {
    Ref<Object> node = content()->child(page());
    Ref<BannerParameterComponent> banner = node ? node->get<BannerParameterComponent>() : nullptr;
    return banner && banner->displaySeconds > 0 ? banner->displaySeconds : defaultTime;
}

void Banner::update() {
    PageView::update();
    if (pageCount() < 2) return;
    if (page() != showingBannerIndex_) showDot();
    const Ref<Object> held = Pointer::held();
    if (held && held->isBelow(&object())) restEnd_ = Time::now() + displayTime();
    if (Time::now() < restEnd_) return;
    restEnd_ = std::numeric_limits<double>::infinity();  // until the next one has come to rest
    next();
}
