#pragma once
#include "data/records/Player.h"
#include "engine/base/Json.h"

/// The keeper of the player's status: in memory, in the registry and in its file.
namespace ZT_User {
/// The status now; loaded at the first call.
Ref<U_STATUS> Status();
inline Ref<U_STATUS> GetLocalUserStatus() { return Status(); }
/// Takes the stored status, or a fresh one if there is none.
Ref<U_STATUS> loadUserStatus();

/// Takes the status out of a reply, if there is one. False if nothing valid came; the stored status then counts again.
bool SetU_Status(const JsonValue& reply);
/// The same, and keeps the status before and after for a result to count from the one to the other.
void takeStatusAfterBattle(const JsonValue& reply);
bool SetU_Status(const Ref<U_STATUS>& status);
/// Makes an account this device's own. It throws a ConversionError if that can't be stored: settings that name an account which
/// isn't there shut the player out.
void setAccount(const Ref<U_STATUS>& status);
/// Has the device tell when the stamina is full again, if the player wants to know.
void SetLocalPushStaminaMax(const U_STATUS& status);

int GetUserStone();
int GetUserPoint();
int GetUserGold();
int GetUserLevel();
int GetUserStamina();
int GetUserStaminaMax();
int GetUserCardMax();
int GetUserCostumeMax();
bool GetIsInvited();
Text GetShortNews();
int GetCharaId();  // 1 to 6, or 0

/// How full a gauge is, at most 1.
float GatProgressValue(float now, float max);

/// The nine digits under which players know each other, and back. Other texts are read as a plain number.
Text ConvertDispUserID(int userId);
int ConvertUserIDFromDispUserID(std::string_view dispId);
bool isCardCountcheck();
bool isAvatarItemCountcheck();
bool isCardDeckCostcheck();
bool isAvatarCostcheck();
}  // namespace ZT_User
