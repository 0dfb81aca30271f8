/*
 * Turns rows of the gacha table into banners with dressed buttons. ShowGachaBannerAndButtons takes
 * one draw at a time and either builds a new banner or adds the draw to the grouped one that is
 * there. The kind of the banner, fixed by its first draw, selects the button group and how prices,
 * tickets and fever are shown. Nearly all methods find their objects through currentGachaEventObj
 * and nGachaType, so these two must be set before anything is dressed. What a button will draw is
 * recorded as an object below it, separately from its picture.
 */
#include "cards/CardScreens.h"
#include "core/ZT_Clock.h"
#include "core/ZT_CommonText.h"
#include "core/ZT_GameMaster.h"
#include "data/records/Gains.h"
#include "data/records/Player.h"
#include "engine/assets/Template.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/ScrollView.h"
#include "gacha/GachaScreens.h"
#include "gacha/detail/GachaDetail.h"
#include "ui/footer/BannerParameterComponent.h"

namespace {
using BannerKind = GachaDetail::GachaType;
using DrawSide = GachaDetail::GachaTimesType;

// The order of the tests matters. Types 0 to 2 are taken as they stand; above that the step flag
// comes before the type, so a row of type 5 with the flag set is a Step and not a Ticket. What
// remains is Rank or Rare by RANK_MAX_TYPE.
BannerKind kindOf(const L_GACHA_LIST& gacha) {
    if (gacha.GACHA_TYPE >= 0 && gacha.GACHA_TYPE <= int(BannerKind::Event)) return BannerKind(gacha.GACHA_TYPE);
    if (gacha.STEP_UP_FLAG != 0) return BannerKind::Step;
    if (gacha.GACHA_TYPE == int(BannerKind::Ticket)) return BannerKind::Ticket;
    return gacha.RANK_MAX_TYPE != 0 ? BannerKind::Rank : BannerKind::Rare;
}

/// The group of buttons that a kind of banner shows, and the word in their names.
std::pair<Text, Text> groupOf(BannerKind kind) {
    switch (kind) {
        case BannerKind::Normal: return {"YellButton", "Yell"};
        case BannerKind::Event: return {"EventButton", "Event"};
        case BannerKind::Step: return {"StepButton", "Rare"};
        case BannerKind::Rank: return {"RankButton", "Rare"};
        // Rare and Ticket banners share this group, so changes to its objects touch both.
        default: return {"RareButton", "Rare"};
    }
}

// 1 is the single draw and 2 the multiple one. All other values, 0 included, mean both.
DrawSide sidesOf(int limitType) { return limitType == 1 || limitType == 2 ? DrawSide(limitType) : DrawSide::Both; }

void showHolding(const Ref<Object>& label, const Text& text) {
    label->setActive(true);
    GachaScreens::dress(label, "gacha_time_bg");
    CardScreens::setLabelText(label, text);
}

void showTickets(const Object& banner, int count) {
    using ZT_CommonText::Get;
    showHolding(banner.child("RareButton/GachaTicket"), Get("possession") + Get("GachaTicketTitle") + toText(count) + Get("Unit_Per"));
}

/// A button that stands alone is as wide as its picture wants.
void putInMiddle(Object& button) {
    button.setAnchoredPosition({0, button.anchoredPosition().y});
    // Height stays and width follows the picture: a picture of 400 by 100 on a button 80 high
    // gives 320 by 80. This has to come after the picture is set.
    if (const Ref<Sprite> picture = button.get<Image>()->sprite())
        button.setSize(picture->size() * (button.size().y / picture->size().y));
}
}  // namespace

void GachaDetail::ShowGachaBannerAndButtons(const L_GACHA_LIST& gacha) {
    // Comes before the early return, so that a later draw of a group can still bring its sheet. A
    // draw without one leaves the last id in place.
    if (sheetIdOf(gacha) != 0) nGachaSpecial = sheetIdOf(gacha);
    // With group 0 each draw gets a banner of its own. After the first grouped one, later draws
    // are put on that banner, whatever their own group is.
    if (nGachaGroupId != 0) return ShowGachaButtonType(gacha);
    nGachaId = gacha.GACHA_ID;
    nGachaGroupId = gacha.GROUP_ID;
    nGachaType = kindOf(gacha);
    currentGachaEventObj = instantiate(Text(GachaScreens::prefabs) + "GachaBanner", child("Scroll View/Content"));
    currentGachaEventObj->setName(toText(nGachaId));
    // GachaInfo is left out because it carries its own link, which BannerSpriteLoad fills in. The
    // other buttons report themselves, and the handler tells them apart.
    for (auto& button : currentGachaEventObj->getBelow<Button>(true))
        if (Object* go = &button->object(); go->name() != "GachaInfo") button->onClick.add(bind(this, [this, go] { onBannerButton(go); }));
    BannerSpriteLoad(gacha);
}

void GachaDetail::BannerSpriteLoad(const L_GACHA_LIST& gacha) {
    using GachaScreens::dress;
    const Object& banner = *currentGachaEventObj;
    dress(banner.child("Background"), "gacha_background");
    showGachaTypeButton();
    // A comma in the name makes it a list of pictures that become slides; a single name is drawn
    // straight onto the banner.
    if (const std::vector<Text> pictures = split(gacha.ASSET_NAME, ","); pictures.size() > 1)
        setGachaBannerSlide(pictures);
    else
        dress(banner.child("GachaBannerImage"), gacha.ASSET_NAME, "gacha_banner");

    const Text time = setGachaTime(gacha.END_DATE);
    CardScreens::setLabelText(banner.child("GachaTime"), time);
    dress(banner.child("GachaFrame"), time.empty() ? "gacha_waku5" : "gacha_waku4");
    dress(banner.child("GachaDetail"), "teikyou");
    dress(banner.child("GachaInfo"), "gacha_syousai");
    const Ref<BannerParameterComponent> link = banner.child("GachaInfo")->get<BannerParameterComponent>();
    link->moveType = gacha.MOVE_TYPE;
    link->moveValue = gacha.MOVE_VALUE;

    // The buttons come last. Rare banners take their own path, as only they know fever, stamp
    // sheets and paid coins.
    showGauge();
    if (nGachaType == GachaType::Rare) showRareButtons(gacha);
    else showButtons(gacha);
}

/// Only a banner with a stamp sheet is taller than the screen.
void GachaDetail::showGachaTypeButton() {
    Object& banner = *currentGachaEventObj;
    banner.child(groupOf(nGachaType).first)->setActive(true);
    // Looks at the remembered sheet and not at the row, so ShowGachaBannerAndButtons must have
    // noted it before.
    const bool hasSheet = nGachaSpecial != 0;
    const Ref<Object> sheet = banner.child("SpecialGachaSheet");
    for (const Ref<Object>& part : {sheet, banner.child("SheetButton"), child("Down")}) part->setActive(hasSheet);
    GachaScreens::dress(banner.child("SheetButton/SheetDetailButton"), "SpecialGachaSheetButton_Single", GachaScreens::SpecialGachaAssetPath);
    child("Scroll View")->get<ScrollView>()->vertical = hasSheet;
    // The banner grows by exactly the height of the sheet, which is what there is to scroll.
    if (hasSheet) banner.setSize(banner.size() + vec2(0, sheet->size().y));
}

void GachaDetail::setGachaBannerSlide(const std::vector<Text>& pictures) {
    const Ref<Object> frame = currentGachaEventObj->child("GachaBannerImage");
    // The frame is made transparent and not switched off, since the slides are its children and
    // would vanish with it.
    frame->get<Image>()->setColor(Color(1, 1, 1, 0));
    const Ref<Object> slides = instantiate(Text(GachaScreens::prefabs) + "BannerContent", frame)->child("Content");
    for (const Text& picture : pictures) {
        const Ref<Object> slide = instantiate(Text(GachaScreens::prefabs) + "GachaBannerImage", slides);
        slide->setName("GachaBannerImage" + toText(slide->index()));
        GachaScreens::dress(slide, picture, "gacha_banner");
    }
}

Text GachaDetail::setGachaTime(std::string_view endDate) {
    using ZT_CommonText::Get;
    const auto end = DateTime::parse(endDate);
    if (!end) return "";
    const TimeSpan left = *end - ZT_Clock::getServerTime();
    // Whole days are compared: 59 days and 23 hours still give a text, 60 days give none. An empty
    // result also makes BannerSpriteLoad choose the other frame.
    if (left.days() > 59) return "";
    // Only the largest unit is told: 2 days and 5 hours read as 2 days, 3 hours and 20 minutes as
    // 3 hours.
    const Text rest = left.days() > 0    ? Get("LeftDay", left.days())
                      : left.hours() > 0 ? Get("LeftHour", left.hours())
                                         : Get("LeftMinute", left.minutes());
    return "期間: " + end->text("MM/dd HH:mm") + "まで(" + rest + ")";
}

void GachaDetail::showButtons(const L_GACHA_LIST& gacha) {
    using ZT_CommonText::Get;
    const Object& banner = *currentGachaEventObj;
    dressButton(gacha, DrawSide::Single);
    dressButton(gacha, DrawSide::Multi);
    switch (nGachaType) {
        case GachaType::Normal:
            showHolding(banner.child("YellButton/YellPoint"),
                        Get("GachaYellPointTitle") + toText(getYourUserStatus()->YELL_POINT) + Get("Unit_Expense"));
            return offer(gacha, DrawSide::Both, false);
        case GachaType::Event:
            // Without a row of points the label is left alone, but the buttons are still offered.
            if (const Ref<U_EVENT_POINT> point = getYourEventPoint(gacha.USE_EVENT_POINT_ID))
                showHolding(banner.child("EventButton/EventPoint"),
                            "所持:" + point->EVENT_POINT_NAME + toText(point->TOTAL) + Get("Unit_EventGacha"));
            return offer(gacha, DrawSide::Both, false);
        case GachaType::Step:
            // STEP_NO counts from 0 and the pictures from 1, so the first of five steps is
            // step_5_1.
            GachaScreens::dress(banner.child("StepButton/StepImage"), format("step_{0}_{1}", gacha.STEP_MAX_COUNT, gacha.STEP_NO + 1));
            return offer(gacha, sidesOf(gacha.LIMIT_TYPE), true);
        // In a group the other button must stay, because a later draw may be the one that belongs
        // on it.
        case GachaType::Rank: return offer(gacha, sidesOf(gacha.LIMIT_TYPE), gacha.GROUP_ID == 0);
        default:
            showTickets(banner, ZT_GameMaster::getInstance().nGachaTicketRankCount);
            return offer(gacha, DrawSide::Single, true);
    }
}

void GachaDetail::showRareButtons(const L_GACHA_LIST& gacha) {
    const ZT_GameMaster& master = ZT_GameMaster::getInstance();
    // The count of tickets is shown only where the single draw is offered alone or with the other;
    // a banner with just the multiple draw does not need it.
    if (showsTicketButton(gacha) && (gacha.LIMIT_TYPE == 1 || gacha.LIMIT_TYPE == 3)) showTickets(*currentGachaEventObj, master.nGachaTicketCount);
    const auto showFever = [&](DrawSide side, bool isFever) {
        dressButton(gacha, side, isFever);
        const Ref<Object> marker = drawButton(side)->child("FeverTime");
        marker->setActive(isFever);
        GachaScreens::dress(marker, "fever_time_bg");
        CardScreens::setLabelText(marker, ZT_CommonText::Get("GachaFeverTimeText", "15:00"));
        return marker;
    };
    // Both markers are kept in members even when they are hidden, so that the fever code can reach
    // them later. The time written here is just a start value.
    objFeverTimeSingle = showFever(DrawSide::Single, master.nIsFeverSingle == 1);
    objFeverTimeNTimes = showFever(DrawSide::Multi, master.nIsFeverNTimes == 1);

    // A specialType of 1 or 2 overrides LIMIT_TYPE: only that side is offered, and the stamp sheet
    // belongs to it. Any other value comes out as Both and leads on to the ordinary buttons.
    if (const DrawSide side = sidesOf(master.specialType); side != DrawSide::Both) {
        offer(gacha, side, true);
        return showSpecialGachaSheet(gacha, side);
    }
    offer(gacha, sidesOf(gacha.LIMIT_TYPE), gacha.GROUP_ID == 0);
    // Prices are laid out only when both draws come from this one row. In a group they may come
    // from different rows, and a lone button has already been placed in the middle.
    if (gacha.GROUP_ID == 0 && sidesOf(gacha.LIMIT_TYPE) == DrawSide::Both) showRarePrices(gacha);
}

void GachaDetail::showPaidButton(const L_GACHA_LIST& gacha, const Ref<Object>& paid) {
    paid->setActive(true);
    GachaScreens::dress(paid, "btn_1_toll");
    GachaScreens::dress(paid->child("TollResetTime"), "toll_reset_time");
    // The id is put on even when the button is closed; being disabled is what keeps it from being
    // pressed.
    putOn(paid, gacha);
    const bool isOpen = ZT_GameMaster::getInstance().nIsPurchaseGacha != 0;
    CardScreens::enable(paid, isOpen);
    if (isOpen) return;
    paid->get<Image>()->setColor(Color(0.5f, 0.5f, 0.5f, 1));
    paid->child("Text")->get<Label>()->setColor(Color(1, 1, 1, 0.5f));
}

/// The buttons share the row, and their prices are written, not painted. Who has no paid coins is told no price in them.
void GachaDetail::showRarePrices(const L_GACHA_LIST& gacha) {
    const Ref<Object> paid = currentGachaEventObj->child("RareButton/TimeRareGachaButton");
    // A draw paid with a ticket costs 1, whatever its price in coins is.
    std::vector<std::pair<Ref<Object>, int>> prices{{drawButton(DrawSide::Single), showsTicketButton(gacha) ? 1 : gacha.SINGLE_PAY_VALUE},
                                                    {drawButton(DrawSide::Multi), gacha.N_TIMES_PAY_VALUE}};
    if (gacha.PURCHASE_SINGLE_PAY_VALUE > 0) {
        showPaidButton(gacha, paid);
        // Goes to the front, as the order of this list is the order in the row.
        prices.insert(prices.begin(), {paid, gacha.PURCHASE_SINGLE_PAY_VALUE});
    }
    // Copied before the loop, because the paid button is moved in it as well. Its original place
    // serves as the left end of the row.
    const vec2 left = paid->anchoredPosition();
    // Places count down around the middle. With the left end at -200, three buttons get 1, 0 and
    // -1 and stand at -200, 0 and 200; two get 0.5 and -0.5 and stand at -100 and 100.
    for (float place = float(prices.size() - 1) / 2; auto& [button, price] : prices) {
        button->setSize(paid->size());
        button->setAnchoredPosition({place-- * left.x, left.y});
        CardScreens::setText(button, "Text", toText(price) + ZT_CommonText::Get("Unit_Per"));
    }
}

/// A button draws the first gacha that was put on it; a later one changes its picture only.
void GachaDetail::ShowGachaButtonType(const L_GACHA_LIST& gacha) {
    nGachaStepId = gacha.GACHA_ID;
    const DrawSide sides = sidesOf(gacha.LIMIT_TYPE);
    // These kinds change only the pictures here; the ids from the banner's first draw stay on the
    // buttons.
    if (nGachaType == GachaType::Normal || nGachaType == GachaType::Event) {
        dressButton(gacha, DrawSide::Single);
        // For the remaining kinds only a draw limited to one side is added. A Ticket banner, or a
        // draw for both sides, changes nothing but nGachaStepId.
        dressButton(gacha, DrawSide::Multi);
    } else if (nGachaType != GachaType::Ticket && sides != DrawSide::Both) {
        dressButton(gacha, sides);
        if (nGachaType == GachaType::Rare && sides == DrawSide::Single && usesTickets(gacha))
            GachaScreens::dress(drawButton(sides), "btn_gachaticket");
        // Only a step hides the other button. Other kinds fill the two sides one after another
        // from separate rows.
        offer(gacha, sides, nGachaType == GachaType::Step);
    }
}

Ref<Object> GachaDetail::drawButton(GachaTimesType side) const {
    // The path is put together from the kind and the side: the multiple draw of a Step banner is
    // StepButton/10TimeRareGachaButton. Objects in the prefab must keep to this pattern.
    const auto [group, word] = groupOf(nGachaType);
    return currentGachaEventObj->child(format("{0}/{1}Time{2}GachaButton", group, side == DrawSide::Single ? "01" : "10", word));
}

void GachaDetail::dressButton(const L_GACHA_LIST& gacha, GachaTimesType side, bool isFever) const {
    const Ref<Object> button = drawButton(side);
    const Text mood = isFever ? "_f" : "";
    // The cases run from general to special. The multiple draw has no ticket picture, and outside
    // of Rare the row's own picture is used. Of the two ticket pictures the big one is for a
    // button that stands alone; it has no variant for the fever, so the ending is not added.
    if (side != DrawSide::Single)
        GachaScreens::dress(button, gacha.TEN_BUTTON_ASSET_NAME + mood, gacha.TEN_BUTTON_ASSET_PATH);
    else if (nGachaType != GachaType::Rare || !showsTicketButton(gacha))
        GachaScreens::dress(button, gacha.BUTTON_ASSET_NAME + mood, gacha.BUTTON_ASSET_PATH);
    else if (gacha.LIMIT_TYPE == 1 || ZT_GameMaster::getInstance().specialType == 1)
        GachaScreens::dress(button, "big_btn_1_gachaticket");
    else
        GachaScreens::dress(button, "btn_1_ticket" + mood);
}

/// A step keeps its button's place, since another step may offer both.
void GachaDetail::offer(const L_GACHA_LIST& gacha, GachaTimesType sides, bool hidesOther) const {
    for (DrawSide side : {DrawSide::Single, DrawSide::Multi}) {
        const Ref<Object> button = drawButton(side);
        // Only an offered side gets the id; the other keeps whatever an earlier draw put there.
        if (sides == DrawSide::Both || sides == side) putOn(button, gacha);
        // With both sides offered, or the other one to be kept, neither visibility nor place is
        // touched.
        if (sides == DrawSide::Both || !hidesOther) continue;
        button->setActive(sides == side);  // the step before in a group may have hidden it
        if (sides == side && nGachaType != GachaType::Step) putInMiddle(*button);
    }
}

void GachaDetail::putOn(const Ref<Object>& button, const L_GACHA_LIST& gacha) const {
    // The id is stored as the name of a new object below GachaId, so gacha 1203 adds a child
    // called 1203. Nothing is removed, so earlier ids stay in front.
    Object::make(toText(gacha.GACHA_ID), button->child("GachaId"));
}

bool GachaDetail::usesTickets(const L_GACHA_LIST& gacha) const {
    // A draw that costs nothing never takes a ticket, nor does one with a PURCHASE_TYPE other than
    // 0.
    return ZT_GameMaster::getInstance().nGachaTicketFlag == 1 && gacha.SINGLE_PAY_VALUE != 0 && gacha.PURCHASE_TYPE == 0;
}

bool GachaDetail::showsTicketButton(const L_GACHA_LIST& gacha) const {
    const int specialType = ZT_GameMaster::getInstance().specialType;
    // Tickets pay for single draws, so a specialType of 2, which offers just the multiple one,
    // rules the ticket button out even when tickets could be used.
    return usesTickets(gacha) && (specialType == 0 || specialType == 1);
}
