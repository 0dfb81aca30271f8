#pragma once
#include "gacha/DrawCode.h"
#include "home/HomePages.h"

/// Why the server has refused a draw of any kind, and where the player goes once he has read it.
struct DrawRefusal {
    int code;
    const char* textId;  // also the name of its dialog
    Home::E_PAGE leadsTo = Home::NONE;
};
inline constexpr DrawRefusal drawRefusals[] = {
    {DrawCode::unknown, "Gacha_eventDoesntExsist"},
    {DrawCode::over, "Gacha_TimeOver", Home::GACHA_MENU},
    {DrawCode::tooPoor, "Gacha_PointIsShort", Home::GACHA_DETAIL},
    {DrawCode::cardBoxFull, "Gacha_CardLimitOver"},
    {DrawCode::askAgain, "Message_PlzDoRetry"},
    {DrawCode::limitReached, "Message_SystemLimitOver"},
    {DrawCode::ticketExpired, "Gacha_TicketTimeOrver", Home::GACHA_MENU},
};

inline DrawRefusal refusalOfDraw(int code) {
    for (const DrawRefusal& refusal : drawRefusals)
        if (refusal.code == code) return refusal;
    return {code, "Gacha_SystemErr"};
}
