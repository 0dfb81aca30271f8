#pragma once

/// The tables of one battle, kept on the device so that it can go on after a pause.
namespace ZT_BattleMaster {
void removeQuestLocalData();  // of a quest or a raid battle
void removePvpLocalData();
}  // namespace ZT_BattleMaster
