#pragma once
#include "data/Record.h"
#include "pvp/ZT_PvPDef.h"

struct L_TEMP_PVP_LOG;

/// The rules of matches that more than one place needs.
namespace ZT_PvpMaster {
Text calcMd5(std::string_view text);
/// Of a group whose cards' ids, one after the other, are this text.
ZT_PvPDef::E_CRITICAL_RANK gradeOf(std::string_view source);
/// Twice the attack does four times the damage, twice the defence halves it. A defence below 1 counts as 1.
int calcDamage_normal(float fAtk, float fDef, float fAttr, float fCri);
bool checkprobability(float value);

/// A page for the groups, then one for each turn.
std::vector<Text> toString_logData(const Ref<ListOf<L_TEMP_PVP_LOG>>& listLog);
void drawLogWindow(const Ref<ListOf<L_TEMP_PVP_LOG>>& listLog, const Text& sTitle = "");  // by default the window's own

/// Forgets the stored match. The opponents on offer stay.
void removePvpLocalData();
}  // namespace ZT_PvpMaster
