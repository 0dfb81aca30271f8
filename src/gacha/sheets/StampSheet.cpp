/*
 * Builds the cells of a reward sheet and switches the marks on them. `lay` comes first and returns
 * each pictured cell with its status; the caller then decides which of them get a stamp or the
 * "Get" mark. The functions keep no state: everything lies in the objects passed in.
 */
#include "gacha/sheets/StampSheet.h"

#include "data/records/Gains.h"
#include "engine/assets/Template.h"
#include "engine/base/Format.h"
#include "gacha/GachaScreens.h"

namespace {
Ref<Object> addSheetCell(Object& grid) { return instantiate(Text(GachaScreens::prefabs) + "specialGachaItem", &grid); }

void addEmptySheetRow(Object& grid) {
    for (int i = 0; i < 3; ++i) GachaScreens::dress(addSheetCell(grid)->child("Icon"), "GachaSheet_Empty");
}

// Gives an empty reference if the cell has no such mark. The picture is set only when the mark is
// switched on.
Ref<Object> setSheetMark(Object& cell, const char* name, const char* picture, bool isEnable) {
    const Ref<Object> mark = cell.child(name);
    if (!mark) return {};
    mark->setActive(isEnable);
    if (isEnable) GachaScreens::dress(mark, picture);
    return mark;
}
}  // namespace

namespace StampSheet {
std::vector<Cell> lay(Object& grid, const ListOf<L_SPECIAL_GACHA>& rows, bool centresThree) {
    grid.destroyChildren();
    // Three rewards make nine cells: three empty, the rewards, three empty.
    const bool isCentred = centresThree && rows.size() == 3;
    if (isCentred) addEmptySheetRow(grid);
    std::vector<Cell> cells;
    for (auto& row : rows) {
        const Ref<Object> cell = addSheetCell(grid);
        // The cell keeps its place in the grid but is not returned, so an index into the result
        // need not match one into `rows`.
        if (row->REWARD_ICON_PATH.empty() || row->REWARD_ICON_NAME.empty()) continue;
        // The row's own path is tried first, then the default one of `dress`.
        if (!GachaScreens::dress(cell->child("Icon"), row->REWARD_ICON_NAME, row->REWARD_ICON_PATH))
            GachaScreens::dress(cell->child("Icon"), row->REWARD_ICON_NAME);
        cells.push_back({cell, row->GET_STATUS});
    }
    if (isCentred) addEmptySheetRow(grid);
    return cells;
}

Ref<Object> setStamp(Object& cell, bool isEnable) { return setSheetMark(cell, "Stamp", "GachaSheet_Get", isEnable); }

void setGetAnimationActive(Object& cell, bool isEnable) { setSheetMark(cell, "Get", "SpecialGacha_Get", isEnable); }

void dress(const Object& sheet, bool isSingle) {
    GachaScreens::dress(sheet.child("BackGround"), "GachaSheet");
    GachaScreens::dress(sheet.child("SheetText"), isSingle ? "gacha_name" : "10gacha_name");
}

void showNumber(const Object& sheet, int number) {
    const Ref<Object> ones = sheet.child("SheetText/Num0"), tens = sheet.child("SheetText/Num1");
    // 7 shows only the ones; 42 puts 2 into "Num0" and 4 into "Num1". Below 0 or from 100 on both
    // digits are hidden, and no picture is asked for.
    const bool fits = number >= 0 && number < 100;
    ones->setActive(fits && GachaScreens::dress(ones, "sheetNo_" + toText(number % 10)));
    tens->setActive(fits && number >= 10 && GachaScreens::dress(tens, "sheetNo_" + toText(number / 10)));
}
}  // namespace StampSheet
