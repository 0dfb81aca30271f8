/*
 * Builds a row of banners and turns it by timer or by finger. initBanner loads the rows of the
 * type, makes nodes and dots and centres the first banner; after that update measures drags,
 * notices the release and starts the timer whenever the row is at rest. Both startRotate and
 * WaitBackAnim turn the row through moveBanner and CenterOn, which glides and then lights the dot.
 * A touch sets isTouchFlag and stops rotation_, so the timer can't turn the row under the finger.
 */
#include "ui/footer/Banner.h"

#include <cmath>

#include "core/UserSelectQuestInfo.h"
#include "core/ZT_Def.h"
#include "data/records/Gains.h"
#include "data/records/System.h"
#include "engine/assets/Template.h"
#include "engine/base/Format.h"
#include "engine/draw/Screen.h"
#include "engine/input/Input.h"
#include "engine/object/Time.h"
#include "home/news/currentBanners.h"
#include "ui/widgets/UiParts.h"
#include "ui/widgets/ZT_ImageLoader.h"
#include "ui/windows/ZT_DrawStyle.h"

REGISTER(Banner)
REGISTER(SlideBanner)

namespace {
constexpr char templateFolder[] = "Graphics/Home/Prefab/";
constexpr float defaultTime = 3;  // seconds that a banner stays
constexpr float _fMoveTime = 0.2f;  // seconds from one banner to the next
constexpr float fSwipeLimitDistance = 0.15f, fSwipeLimitTime = 0.3f;  // a flick is longer, and quicker

/// What the type of the row decides: how large a banner is. The home screen also shows the neighbours.
struct Measures {
    vec2 size;
    float distance;
};
// The distance is the step from one banner to the next. For Home 260 against a width of 248 leaves
// a gap of 12; for the others it equals the width, so there is none.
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
        // Odd flags belong here and flags from 2 up to the event quests, so a row with 3 appears
        // in both.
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
    // On a tall screen the dots make no difference, and a ratio of exactly 2, such as 1440 by 720,
    // counts as tall whatever the maximum is. Otherwise one banner puts the list at -55.75, and
    // two or more put it at -75 to clear the dots.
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
    evenTime = _fMoveTime;
    horizontal = loop = banners.size() > 1;
    for (const BannerValues& values : banners) {
        addBanner(values);
        // Tests the number of all banners, not the current one: with a least of 2, a lone banner
        // gets no dot and three banners get three.
        if (banners.size() >= leastForDots) addDot();
    }
    goTo(0);
    SetDotView(dotObjList, showingBannerIndex = 0);
}

void Banner::addBanner(const BannerValues& values) {
    Ref<Object> node = instantiate(Text(templateFolder) + "BannerNode", content());
    // Keeps null out of bannerObjList, whose entries startRotate uses unchecked.
    if (!node) return;
    node->setName(format("EventBanner_{0:D4}", bannerObjList.size()));
    node->setSizeDelta(measuresOf(SlideType).size);
    node->get<BannerParameterComponent>()->setValues(values);
    if (!values.assetPath.empty() && !values.assetName.empty())
        node->get<ZT_ImageLoader>()->setup_assetBundle(values.assetPath, values.assetName);
    bannerObjList.push_back(node);
}

void Banner::addDot() {
    const Ref<Object> row = dotsOf(object());
    if (!row) return;
    const Ref<Object> dot = instantiate(Text(templateFolder) + "Base_DotObj", row);
    dot->setName(format("Dot_{0:D4}", dotObjList.size()));
    UiParts::dress(dot->child("EnableDot"), "_UI_PageDot_Enable");
    UiParts::dress(dot->child("DisableDot"), "_UI_PageDot_Disable");
    dotObjList.push_back(dot);
}

void Banner::SetDotView(const std::vector<Ref<Object>>& dots, int enableIndex) {
    // An index that fits no dot puts them all out, and an empty list is fine.
    for (int i = 0; const Ref<Object>& dot : dots) {
        const bool isLit = i++ == enableIndex;
        dot->child("EnableDot")->setActive(isLit);
        dot->child("DisableDot")->setActive(!isLit);
    }
}

// --- by itself ---

void Banner::update() {
    // Comes before the check for the release, so the swipe is up to date when OffTouchBanner
    // judges it.
    if (dragging()) OnDragBanner();
    if (isTouchFlag && !Pointer::held()) OffTouchBanner();  // the release of a tap is told to the banner's button alone
    PageView::update();
    // Starts the next wait once the glide has ended and the finger is up, which keeps the row
    // turning without a loop in startRotate.
    if (pageCount() > 1 && !isTouchFlag && !moving() && !rotation_.running()) rotation_ = startRotate();
}

Routine Banner::startRotate() {
    if (isTouchFlag || pageCount() < 2) co_return;
    // A banner with 5 stays five seconds; 0 or less means the default of three.
    const int own = bannerObjList[showingBannerIndex]->get<BannerParameterComponent>()->displaySeconds;
    co_await seconds(own > 0 ? float(own) : defaultTime);
    // Started without being awaited, because moveBanner begins by stopping rotation_, the routine
    // that this line runs in.
    moveBanner(-1);
}

Routine Banner::moveBanner(int dir) {
    rotation_.stop();  // the new banner gets its whole time
    co_await CenterOn(dir);
}

Routine Banner::CenterOn(int dir) {
    if (pageCount() < 2) co_return;
    // The slot counts against the direction: from slot 4, -1 glides to 5 and 1 to 3, while 0
    // settles on 4 again.
    glideTo(slot() - dir);
    showingBannerIndex = page();
    co_await until([this] { return !moving(); });
    SetDotView(dotObjList, showingBannerIndex);
}

// --- by finger ---

void Banner::onDragMayFollow(const PointerEvent& event) {
    PageView::onDragMayFollow(event);
    OnTouchBanner();
}

void Banner::OnTouchBanner() {
    if (pageCount() < 2) return;
    isTouchFlag = true;
    rotation_.stop();  // what is about to be tapped stays under the finger
    // The first movement is measured from here; a position left from an earlier touch would look
    // like a jump.
    fingerX_ = Input::position().x;
    swipe_ = {};
}

void Banner::OnDragBanner() {
    if (!isTouchFlag) return;
    // The movement since the last call: with the finger at 300 before and 288 now, dx is -12 and
    // 288 is kept for the next one.
    const float x = Input::position().x, dx = x - std::exchange(fingerX_, x);
    const int dir = dx < 0 ? -1 : 1;
    // A turn, or a movement of less than a pixel, starts a new run, and that movement itself isn't
    // counted. Steps of -8, -6, 5 and 7 leave direction 1 and a distance of 7.
    if (dir != swipe_.dir || std::abs(dx) < 1)
        swipe_ = {dir};
    else
        swipe_.distance += std::abs(dx), swipe_.time += Time::delta();
}

void Banner::OffTouchBanner() {
    // Clears the flag as it is read, so a second call for the same release does nothing.
    if (!std::exchange(isTouchFlag, false)) return;
    const float away = displacement(), fMovDis = std::abs(away);
    const bool wasDragged = swipe_.dir != 0;  // a tap lets a glide go on
    const float steps = wasDragged ? fMovDis / pageWidth : 0;
    // At a width of 260 and a displacement of -180 the steps are 0.69, which round to 1 and cut to
    // 0: the row moves on to the next banner.
    WaitBackAnim(away < 0 ? -1 : 1, fMovDis, int(std::nearbyint(steps)), int(steps));
}

Routine Banner::WaitBackAnim(int dir, float fMovDis, int nMovCnt, int nMovFloorCnt) {
    const Swipe swipe = std::exchange(swipe_, {});
    // Lets a short, quick drag turn the row although rounding gives 0: 60 pixels in 0.1 seconds at
    // a width of 260 still count as one banner.
    const bool isFlick = swipe.distance > fSwipeLimitDistance && swipe.time < fSwipeLimitTime && fMovDis < pageWidth / 2;
    if (isFlick) nMovCnt = 1;
    // The jump below is left for two banners, a drag to the right and a count that was rounded up
    // or set by a flick. The rest glide, also back to the middle for a count of 0.
    if (pageCount() != 2 || dir < 0 || nMovCnt == nMovFloorCnt) co_return co_await moveBanner(dir * nMovCnt);
    // With two banners one step from either leads to the other, so the direction can be left out.
    goTo((page() + nMovCnt) % 2);
    SetDotView(dotObjList, showingBannerIndex = page());
}
