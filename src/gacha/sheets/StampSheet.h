#pragma once
#include "data/Record.h"
#include "engine/object/Object.h"

struct L_SPECIAL_GACHA;

/// A sheet of rewards that draws stamp one by one, as the banner, the window of all sheets and the dialog after a draw show it.
namespace StampSheet {
enum Status { open, obtained, justObtained };  // of GET_STATUS

struct Cell {
    Ref<Object> object;
    int status;
};
/// Fills a grid anew, and gives the cells that show a reward, without any mark. With `centresThree`, three rewards lie between two
/// rows of empty cells.
std::vector<Cell> lay(Object& grid, const ListOf<L_SPECIAL_GACHA>& rows, bool centresThree);

Ref<Object> setStamp(Object& cell, bool isEnable);
void setGetAnimationActive(Object& cell, bool isEnable);
/// Ground and title of a sheet, for single draws or for the others.
void dress(const Object& sheet, bool isSingle);
void showNumber(const Object& sheet, int number);

/// Whether the player is past the last sheet of a draw whose rewards come only once.
inline bool isAllObtained(int sheetCount, int sheetMax, int sheetFlag) { return sheetMax > 1 && sheetCount > sheetMax && sheetFlag > 1; }
}  // namespace StampSheet
