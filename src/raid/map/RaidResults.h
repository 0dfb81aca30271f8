#pragma once
#include "ui/windows/ZT_WindowMng.h"

/// The results that the server has handed over wait in two queues: those of the player's own battles, and the bosses that others
/// have beaten. Each is shown once.
namespace RaidResults {
inline constexpr char folder[] = "Graphics/Home/Prefab/GuildRaid/";
inline constexpr char ownWindow[] = "Win_GuildRaidResult", memberWindow[] = "Win_GuildRaidResult2";

/// Opens one of the two windows for a boss; all its buttons go to `onClick`.
void open(const char* sWindow, const Text& sRaidEnemyId, const ZT_WindowMng::OnButtonClick& onClick);
// Each shows the first of its queue and takes it out; false if there is none.
bool showOwn(const ZT_WindowMng::OnButtonClick& onClick);
bool showMember(const ZT_WindowMng::OnButtonClick& onClick);
}  // namespace RaidResults
