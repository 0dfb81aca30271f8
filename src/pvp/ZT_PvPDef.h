#pragma once

/// The vocabulary of matches. The numbers stand in the server's replies and in stored logs, so they never change.
namespace ZT_PvPDef {
/// Of an opponent, beside the player.
enum class E_STRENGTH { NONE, WEAK, EQUAL, STRONG };
enum class E_ISSUE_STATE { WIN, LOSE, DRAW };
/// What an entry of a match's log tells.
enum class E_LOG { GROUP_STATUS, GROUP_ACT, GROUP_ATK, GROUP_ATK_CRI, GROUP_DEAD, TURN_NUM, WINNER, DRAW, MAX };
/// A group's grade, which gives its chance of a critical hit.
enum class E_CRITICAL_RANK { NONE, E, D, C, B, A, S, SS };
}  // namespace ZT_PvPDef
