/*
 * Shows the stamp sheets of a special gacha: the current one under its banner, a window with one
 * or all of them, and the skip to the next. Replies hand over no more than a success flag; their
 * contents are read from ZT_Config and gameData(), so each handler uses what the latest reply left
 * there. chooseSheet stores the sheet id and the side, which the window's requests and skipSheet
 * read later. The window for all sheets works in two rounds: the first reply tells how many there
 * are, then each is asked for by number.
 */
#include "cards/CardScreens.h"
#include "core/ZT_CommonText.h"
#include "core/ZT_Config.h"
#include "core/ZT_GameMaster.h"
#include "data/ZT_GameData.h"
#include "data/records/Gains.h"
#include "engine/assets/Template.h"
#include "engine/object/Tween.h"
#include "engine/ui/controls/PageView.h"
#include "gacha/GachaRequests.h"
#include "gacha/GachaScreens.h"
#include "gacha/detail/GachaDetail.h"
#include "gacha/sheets/StampSheet.h"
#include "home/HomePages.h"

namespace {
/// Of ROULETTE_FLAG: how the sheets are counted.
enum SheetMode { sheetsLagBehind = 2, sheetsUnnumbered = 3 };

// The reply's fields are texts. One that holds no number becomes 0, which showSpecialGachaSheet
// takes for "no sheet" and the window for "no sheets to ask for".
int numberIn(const Text& text) { return readInt(text).value_or(0); }

/// The cells of the latest reply.
std::vector<StampSheet::Cell> layRepliedSheet(const Object& sheet) {
    // Only side 1 or 2 brings cells; for another value the sheet is laid from an empty list, so
    // rows left from an earlier reply don't appear on it.
    const int side = numberIn(ZT_Config::getInstance().GACHA_TIMES_TYPE);
    return StampSheet::lay(*sheet.child("Content"), side == 1 || side == 2 ? *gameData().listL_SpecialGacha : ListOf<L_SPECIAL_GACHA>(), side == 1);
}

// Ten and above are shown as they are, whatever the mode, because that test comes first. Below
// ten, sheetsUnnumbered gives -1, and sheetsLagBehind takes one off from the third on: 2 stays 2,
// 3 becomes 2, 9 becomes 8.
int shownSheetNumber(int count, int mode) {
    if (count >= 10) return count;
    return mode == sheetsUnnumbered ? -1 : mode == sheetsLagBehind && count >= 3 ? count - 1 : count;
}
}  // namespace

int GachaDetail::sheetIdOf(const L_GACHA_LIST& gacha) { return numberIn(gacha.SPECIAL_GACHA_ID); }

// The side of the menu is single for specialType 1 and multi for everything else.
GachaDetail::GachaTimesType GachaDetail::sideOfMenu() {
    return ZT_GameMaster::getInstance().specialType == 1 ? GachaTimesType::Single : GachaTimesType::Multi;
}

void GachaDetail::showSpecialGachaSheet(const L_GACHA_LIST& gacha, GachaTimesType side) {
    const int sheetId = sheetIdOf(gacha);
    if (sheetId == 0) return;
    const Ref<Object> sheet = currentGachaEventObj->child("SpecialGachaSheet");
    // The reply names a sheet id and not an object, so the object is filed under its id before the
    // request goes out. The first object filed for an id is kept.
    if (!dicSpecialGachaList.has(sheetId)) dicSpecialGachaList.set(sheetId, sheet);
    CardScreens::setCaptions(sheet, {{"ResetButton", "SheetSkip"}});
    StampSheet::dress(*sheet, side == GachaTimesType::Single);
    GachaScreens::dress(sheet->child("SheetDetailButton"), "sheet_detail");
    ZT_ApiMng::send(format("GetSpecialGachaListAPI_{0}{1}", gacha.GACHA_ID, sheetId),
                    make<GetSpecialGachaListAPI>(sheetId, int(side), 0, bind(this, &GachaDetail::_onGetSpecialGachaListAPI)));
}

void GachaDetail::_onGetSpecialGachaListAPI(bool bConnect) {
    if (!bConnect) return;
    isButtonClick = false;
    const ZT_Config& config = ZT_Config::getInstance();
    // The sheet is looked up by the id in the reply, because the player may have moved on to
    // another banner since the request. An id that was not filed is ignored.
    const Ref<Object> sheet = dicSpecialGachaList.get(numberIn(config.SPECIAL_GACHA_ID));
    if (!sheet) return;
    const int mode = numberIn(config.ROULETTE_FLAG);
    // Kept beyond this handler: skipSheet sends this count along with its request.
    nSpecialCount = config.SPECIAL_COUNT;
    StampSheet::showNumber(*sheet, shownSheetNumber(nSpecialCount, mode));
    sheet->child("SheetDetailButton")->setActive(mode != sheetsUnnumbered);

    const bool allObtained = StampSheet::isAllObtained(nSpecialCount, numberIn(config.ROULETTE_SHEET_MAX), mode);
    // An obtained cell gets its stamp. A cell that is still open gets one too once all sheets
    // count as obtained; cells in other states stay bare.
    for (auto& [cell, status] : layRepliedSheet(*sheet))
        StampSheet::setStamp(*cell, status == StampSheet::obtained || (status == StampSheet::open && allObtained));
    // Skipping is offered only after a row marked as a skip target has been obtained, and only on
    // a sheet that has cells.
    const auto offersSkip = [](auto& row) { return row->SKIP_TARGET == 1 && row->GET_STATUS == StampSheet::obtained; };
    sheet->child("ResetButton")->setActive(sheet->child("Content")->childCount() > 0 && std::ranges::any_of(*gameData().listL_SpecialGacha, offersSkip));
    GachaSheetScroll(sheet);
}

// Slides a sheet in from x 1000 to 0 within 0.2 seconds, keeping its height. The former sheet is
// first stopped and put at its end position, and this has to happen before objSheet changes, since
// MoveSheetElement moves whatever objSheet holds.
void GachaDetail::GachaSheetScroll(const Ref<Object>& obj) {
    if (objSheet) {  // the one before may still be on its way
        Tween::stopAll(objSheet);
        MoveSheetElement({0, objSheet->anchoredPosition().y});
    }
    objSheet = obj;
    const float y = obj->anchoredPosition().y;
    Tween::value(obj, vec2(1000, y), vec2(0, y), bind(this, &GachaDetail::MoveSheetElement), {.time = 0.2f});
}

void GachaDetail::MoveSheetElement(vec2 position) {
    if (objSheet) objSheet->setAnchoredPosition(position);
}

/// The buttons of a sheet lie two steps below their banner.
void GachaDetail::chooseSheet(const Object& button, GachaTimesType side) {
    // The banner is named after its gacha id, so the buttons must keep their place in the
    // hierarchy.
    listGachaEvent = getGachaEvent(numberIn(button.parent()->parent()->name()));
    nSpecialGachaId = sheetIdOf(*listGachaEvent);
    gachaSheetButtonType = side;
}

// Only asks; nothing is sent until the window is answered. The sheet is chosen now because
// onWindowClick gets the window's name and not the button, and it recognises this window by
// "Reset_SpecialGachaSheet".
void GachaDetail::resetSpecialGachaSheet(const Object& button) {
    using namespace ZT_WindowMng;
    using ZT_CommonText::Get;
    chooseSheet(button, sideOfMenu());
    _createErrorDialog("Reset_SpecialGachaSheet", Get("ConfirmSheetSkip_DialogTitle"), Get("ConfirmSheetSkip_DialogText"), TWO,
                       {{KEY_L_BTN, Get("No")}, {KEY_R_BTN, Get("Yes")}});
}

// Works on what chooseSheet and the latest sheet reply have stored, so both must have come before.
void GachaDetail::skipSheet() {
    const int side = int(gachaSheetButtonType);
    ZT_ApiMng::send(format("ResetSpecialGachaAPI_{0}{1}", nSpecialGachaId, side),
                    make<ResetSpecialGachaAPI>(nSpecialGachaId, side, nSpecialCount, bind(this, &GachaDetail::_onResetSpecialGachaListAPI)));
}

// Success enters the detail page again, and a failure leaves the page as it is.
void GachaDetail::_onResetSpecialGachaListAPI(bool bConnect) {
    if (bConnect) home().changePage(Home::GACHA_DETAIL);
}

// Expects the banner object, whose name is the gacha id. The window is kept in sheetWindow so that
// the replies can fill it.
void GachaDetail::GachaSheetDetailButtonClick(Object* obj) {
    using namespace ZT_WindowMng;
    sheetWindow = getWindow(addLoadPrefab(CHANGE, "Win_GachaSheet", COMMON_PREFAB_PATH, {}));
    CardScreens::setText(sheetWindow, "Title", getGachaEvent(numberIn(obj->name()))->GACHA_NAME);
}

/// A button that names its side shows only the sheet that the player is at.
void GachaDetail::openSheetWindow(const Object& button) {
    // Further presses are ignored until a reply releases the mark, otherwise two rounds of sheets
    // would fill the same window.
    if (std::exchange(isButtonClick, true)) return;
    const bool listsAll = button.name() == "SheetDetailButton";
    // The plain button lists all sheets for the side of the menu. One whose name starts with "01"
    // stands for single draws, any other for draws in a row.
    chooseSheet(button, listsAll ? sideOfMenu() : button.name().starts_with("01") ? GachaTimesType::Single : GachaTimesType::Multi);
    GachaSheetDetailButtonClick(button.parent()->parent());
    // Both ways send the same kind of request with sheet number 0. They differ in the handler: one
    // goes on to ask for every sheet, the other lays the replied sheet straight into the window.
    const auto onReply = listsAll ? &GachaDetail::_onGetSpecialGachaListAPIAll : &GachaDetail::_onGetSpecialGachaListAPISheetCount;
    ZT_ApiMng::send(format("GetSpecialGachaListAPI{0}{1}", listsAll ? "_All" : "", nSpecialGachaId),
                    make<GetSpecialGachaListAPI>(nSpecialGachaId, int(gachaSheetButtonType), 0, bind(this, onReply)));
}

void GachaDetail::_onGetSpecialGachaListAPIAll(bool bConnect) {
    if (!bConnect) return;
    nSpecialCount = ZT_Config::getInstance().SPECIAL_COUNT;
    // Sheets that an earlier window had asked for may have come meanwhile.
    SpecialCount = 1;
    // Removes sheets already laid, so that the new round starts from an empty page row.
    if (sheetWindow) sheetWindow->child("Scroll View/Content")->destroyChildren();
    const int sheets = numberIn(ZT_Config::getInstance().ROULETTE_SHEET_MAX);
    // With no sheet to ask for, no further reply would release the button, so it is done here.
    if (sheets < 1) isButtonClick = false;
    for (int number = 1; number <= sheets; ++number)
        ZT_ApiMng::send(format("GetSpecialGachaListAPISheetCount_{0}{1}", nSpecialGachaId, number),
                        make<GetSpecialGachaListAPI>(nSpecialGachaId, int(gachaSheetButtonType), number,
                                                     bind(this, &GachaDetail::_onGetSpecialGachaListAPISheetCount)));
}

/// The queue answers in the order in which it was asked, so the sheets line up by themselves.
void GachaDetail::_onGetSpecialGachaListAPISheetCount(bool bConnect) {
    if (!bConnect) return;
    isButtonClick = false;
    const ZT_Config& config = ZT_Config::getInstance();
    // Counted before the check for the window, so every reply is counted even when there is no
    // window to fill. With three sheets the counter goes 1, 2, 3 and the third reply is the last.
    const bool isLast = SpecialCount++ >= numberIn(config.ROULETTE_SHEET_MAX);
    if (!sheetWindow) return;
    const Ref<Object> content = sheetWindow->child("Scroll View/Content");
    const Ref<Object> sheet = instantiate(Text(GachaScreens::prefabs) + "SpecialGachaSheet", content);
    sheet->setName("SpecialGachaSheet" + toText(config.SHEET_COUNT));
    StampSheet::dress(*sheet, gachaSheetButtonType == GachaTimesType::Single);
    StampSheet::showNumber(*sheet, config.SHEET_COUNT);
    layRepliedSheet(*sheet);
    // The closing line says that later sheets repeat the same contents. It must follow the last
    // sheet, and is left out if the content already has a child of that name.
    if (isLast && !content->child("GachaSheetRoopText"))
        CardScreens::setLabelText(instantiate(Text(GachaScreens::prefabs) + "GachaSheetRoopText", content),
                                  config.ROULETTE_SHEET_MAX + "シート以降は同じ内容となります。");
    // Each reply adds to the content, so the pages are laid out again every time.
    sheetWindow->child("Scroll View")->get<PageView>()->layOutPages();
}
