#pragma once
#include "home/HomePages.h"

/// Why the server has refused a draw of any kind, and where the player goes once he has read it.
struct DrawRefusal {
    int code;
    const char* textId;  // also the name of its dialog
    Home::E_PAGE leadsTo = Home::NONE;
};
inline constexpr DrawRefusal drawRefusals[] = {
    {501, "Gacha_eventDoesntExsist"},
    {502, "Gacha_TimeOver", Home::GACHA_MENU},
    {503, "Gacha_PointIsShort", Home::GACHA_DETAIL},
    {504, "Gacha_CardLimitOver"},
    {506, "Message_PlzDoRetry"},
    {507, "Message_SystemLimitOver"},
    {900, "Gacha_TicketTimeOrver", Home::GACHA_MENU},
};

inline DrawRefusal refusalOfDraw(int code) {
    for (const DrawRefusal& refusal : drawRefusals)
        if (refusal.code == code) return refusal;
    return {code, "Gacha_SystemErr"};
}
