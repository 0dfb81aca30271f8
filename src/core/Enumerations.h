#pragma once
#include "core/ZT_Def.h"

/// Enumerations of screens that the blackboard hands from one to another. A screen offers its own under their short names, as in
/// `using DialogType = ZT_Def::GachaDialogType;`.
namespace ZT_Def {
/// Which people a list of friends shows.
enum class FriendMode { List, Apply, Reservation, Search, StageSelect, QuestClear, RaidSelect, RaidClear };

/// Whose rules say which cards of a list can't be chosen.
enum class CardListScene {
    None, EDIT, STRENGTHEN, STRENGTHEN_SELECT, LIMITBREAK, LIMITBREAK_SELECT, POWER, POWER_SELECT, SELL, BOX, RAID, RAID_EDIT, MAX,
};

enum class MissionEventType { Normal, Event, Daily };  // the tab
enum class MissionDisplayStatusCode { Normal = 100, Log = 200 };
enum class MissionListType { Banner, Item };

enum class ExchangeEventType { Daily, Event, Normal };  // the tab
enum class ExchangeListType { Banner, Item };

enum class E_ITEM_TYPES { Normal, EventPoint };  // the tab of the item list

/// What the window before a draw asks or says.
enum class GachaDialogType {
    NormalGachaEnough, YellGachaEnough, TenTimeYellGachaEnough, RareGachaEnough, TenTimeRareGachaEnough, EventGachaEnough,
    TenTimeEventGachaEnough, VoltageGachaEnough, TenTimeVoltageGachaEnough, NormalGachaPointShort, YellGachaPointShort,
    TenTimeYellGachaPointShort, RareGachaCoinShort, TenTimeRareGachaCoinShort, EventGachaCoinShort, TenTimeEventGachaCoinShort,
    VoltageGachaCoinShort, TenTimeVoltageGachaCoinShort, ShowProbability, YourCardsLimitIsOver,
};
}  // namespace ZT_Def

using ZT_Def::ExchangeEventType;
using ZT_Def::ExchangeListType;
using ZT_Def::FriendMode;
