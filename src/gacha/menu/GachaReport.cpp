/*
 * Shows the stored news of other players' finds in two places: as a ticker in the entries that the
 * page already has, and as a list of new rows in a window opened by a button. Both read the same
 * `L_BREAKING_NEWS` records and share `tellFind` for the texts. `Setup` has to run after the
 * records have arrived, as `GachaMenu` does it.
 */
#include "gacha/menu/GachaReport.h"

#include "cards/CardScreens.h"
#include "cards/ZT_Card.h"
#include "core/ZT_Clock.h"
#include "core/ZT_Master.h"
#include "data/records/Gains.h"
#include "engine/assets/Template.h"
#include "engine/base/Format.h"
#include "engine/ui/controls/PageView.h"
#include "gacha/GachaScreens.h"
#include "home/Home.h"

REGISTER(GachaReport)

namespace {
constexpr int mostReports = 30;

// Also renames the entry to the user's id, so a lookup by the old name has to come first, as in
// `Setup`.
void tellFind(const Ref<Object>& entry, const L_BREAKING_NEWS& news) {
    CardScreens::setText(entry, "UserName", news.USER_NAME);
    CardScreens::setText(entry, "CardName", news.CARD_NAME + "ゲット!");
    CardScreens::setText(entry, "Date", GachaReport::CalcDate(news.INS_DATE));
    entry->setName(toText(news.USER_ID));
}

void showFind(const Ref<Object>& row, const L_BREAKING_NEWS& news) {
    static constexpr const char* characters[] = {"Noza", "Juv", "Vyx", "Nirel", "Borun", "Sadia"};
    tellFind(row, news);
    const bool isKnown = news.CHARACTER_ID >= 1 && news.CHARACTER_ID <= int(std::size(characters));
    const Ref<Object> face = row->child("Character");
    // `isKnown` is tested first and so guards the array: id 1 gives "Noza", 6 gives "Sadia", while
    // 0 or 7 hides the face without reading a name. A picture that can't be set hides it too.
    face->setActive(isKnown && GachaScreens::dress(face, Text("Costume_Detail_Icon_") + characters[news.CHARACTER_ID - 1], "uiparts"));
    row->child("Card")->get<ZT_Card>()->setup(ZT_Def::E_CARD_TYPE::CARD_S, news.CARD_ID);
    ZT_Master::createAttributeIcon(news.CARD_ATTRIBUTE_TYPE, "s", *row->child("Card"), Align::upperLeft, vec2(0), 26);
    GachaScreens::dress(row->child("CardNameImage"), "gachainfo_sub_bg");
}
}  // namespace

void GachaReport::Setup() {
    GachaScreens::dress(child("ReportButton"), "gacha_time_icon");
    int number = 0;
    for (auto& news : ZT_LocalData::loadData<L_BREAKING_NEWS>()) {
        const Ref<Object> entry = child("Viewport/Content/ReportContent" + toText(++number));
        // The page's own entries, numbered from 1, set the limit; news beyond the last of them is
        // left out.
        if (!entry) break;
        entry->setActive(true);
        tellFind(entry, *news);
    }
    object().get<PageView>()->layOutPages();
}

Text GachaReport::CalcDate(std::string_view endtime) {
    const auto moment = DateTime::parse(endtime);
    if (!moment) return "";
    // A moment ahead of the server's clock counts as no time at all and reads "0分前".
    const TimeSpan span = std::max(ZT_Clock::getServerTime() - *moment, TimeSpan());
    // 59 days and 23 hours still read "59日前"; from 60 days on there is no text.
    if (span.days() > 59) return "";
    if (span.days() > 0) return toText(span.days()) + "日前";
    return span.hours() > 0 ? toText(span.hours()) + "時間前" : toText(span.minutes()) + "分前";
}

void GachaReport::OnGachaReportButtonClick() {
    using namespace ZT_WindowMng;
    if (isDrawWindow() || !object().getAbove<Home>()->isPageDrawComplete()) return;
    CardScreens::playClick();
    const Ref<Object> window = getWindow(addLoadPrefab(CHANGE, "Win_GachaReport", COMMON_PREFAB_PATH, {}));
    if (!window) return;
    GachaScreens::dress(window->child("BG"), "gachainfo_bg");
    GachaScreens::dress(window->child("CloseButton"), "icon_gacha_time_close");
    const Ref<Object> content = window->child("Scroll View/Content");
    for (auto& news : ZT_LocalData::loadData<L_BREAKING_NEWS>())
        if (content->childCount() < mostReports) showFind(instantiate(Text(GachaScreens::prefabs) + "ReportListContent", content), *news);
    SetScrollValue();
}

Routine GachaReport::SetScrollValue() {
    // The window can be closed during this pause, so the list is looked up by name afterwards and
    // may be gone.
    co_await seconds(0.2f);
    if (const Ref<Object> list = Object::find("Win_GachaReport/Scroll View")) list->get<ScrollView>()->setVerticalPosition(1);
}
