// The ids that players are shown. The server reads them too.

#include <algorithm>

#include "data/ZT_User.h"
#include "engine/base/Format.h"

namespace {
constexpr size_t displayDigits = 9;

/// Where the digits of an id go in the display id, by its last digit, which stays in front. Players write these ids down: never
/// change a number here.
constexpr int arrangement[10][displayDigits - 1] = {
    {4, 3, 2, 1, 7, 8, 5, 6},
    {7, 1, 2, 5, 6, 3, 4, 8},
    {6, 4, 3, 7, 1, 2, 8, 5},
    {6, 5, 8, 7, 1, 2, 3, 4},
    {3, 5, 4, 6, 1, 2, 7, 8},
    {6, 2, 1, 3, 4, 7, 5, 8},
    {6, 4, 7, 1, 3, 2, 8, 5},
    {2, 8, 4, 5, 6, 3, 1, 7},
    {6, 2, 3, 7, 8, 5, 4, 1},
    {8, 3, 2, 4, 5, 6, 7, 1},
};
}  // namespace

namespace ZT_User {
Text ConvertDispUserID(int userId) {
    Text digits = toText(userId);
    if (userId < 0 || digits.size() > displayDigits) return digits;
    digits.insert(0, displayDigits - digits.size(), '0');
    std::reverse(digits.begin(), digits.end());
    Text display = digits.substr(0, 1);
    for (int place : arrangement[digits[0] - '0']) display += digits[place];
    return display;
}

int ConvertUserIDFromDispUserID(std::string_view dispId) {
    if (dispId.size() != displayDigits || dispId.find_first_not_of("0123456789") != dispId.npos)
        return readInt(dispId).value_or(0);
    Text digits(dispId);
    for (size_t i = 1; i < displayDigits; ++i) digits[arrangement[dispId[0] - '0'][i - 1]] = dispId[i];
    std::reverse(digits.begin(), digits.end());
    return readInt(digits).value_or(0);
}
}  // namespace ZT_User
