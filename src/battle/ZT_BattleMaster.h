#pragma once
#include <span>

#include "battle/ZT_QuestDef.h"
#include "data/records/Battle.h"
#include "ui/windows/ZT_WindowMng.h"

/// The rule book of every battle: chance, damage, statuses, and the sounds and windows that all battles have. It needs no scene.
namespace ZT_BattleMaster {
using CastList = std::vector<Ref<L_TEMP_CAST_STATUS>>;

/// The one icon for all statuses of a kind on a card or an enemy.
struct CastInfo {
    int nType = 0;
    int nStock = 0;
    Ref<Object> goIcon;
};

// --- chance ---
int getRandom(int nMin, int nMax);  // without nMax
float getRandom(float fMin, float fMax);
/// Seeds the generator with the clock's milliseconds first, so all checks of a frame share one draw.
bool checkprobability(float fProbability);
int winningProbability(std::span<const float> weights);  // 0 if nothing has any weight
/// All candidates in their order, or so many of them by chance.
std::vector<int> drawTargets(const std::vector<int>& candidates, E_TARGET_RANGE eRange);

// --- numbers ---
int settingInt(std::string_view key);  // 0 if missing or no number
float settingFloat(std::string_view key);
/// Towards 0, and upwards; what is too large for a whole number becomes the largest.
int cut(double value);
int roundUp(float value);

// --- damage; it may come out below 1 ---
int mathDamageValue(int nAtk, int nDef, float fCritical, bool bCombo, float fAttribute);
int mathDamageValue_fixing(int nDamage, int nDef, bool bCombo, float fAttribute);
int getDamageFontSize(int nDamage);
/// The share of its hit points that a bearer of these statuses loses at the end of a turn.
float getPoisonRate(const CastList& list);

// --- skills of costumes: the value scaled by the row, or 0 where the row has no say ---
float getAvatarSkillParamater(float fValue, int nRange, E_SKILL eSkill, ZT_QuestDef::E_SCENE eScene,
                              const L_TEMP_AVATAR_SKILL& row);
float getAvatarSkillParamater_magical(float fValue, int nRange, E_SKILL eSkill, ZT_QuestDef::E_SCENE eScene,
                                      const L_TEMP_AVATAR_SKILL& row);
/// Whether a party that had so many hit points survives a lethal hit by the guts of its costume.
bool isEndure(int nHpBefore, int nHpTotal, const Ref<ListOf<L_TEMP_AVATAR_SKILL>>& listAvatarSkill);

// --- statuses ---
bool isCastStatus(E_CAST_STATUS eStatus, const CastList& list);
bool isBuffStatus(E_CAST_STATUS eStatus);
bool isDebuffStatus(E_CAST_STATUS eStatus);
/// Whether the statuses keep a hit of this kind from their bearer.
bool isGuarded(E_ATK_TYPE eAtkType, const CastList& list);
bool isHitAttack(const CastList& list);  // darkness makes its bearer miss
int getAttack(int nAtk, const CastList& list);
int getDefense(int nDef, const CastList& list);

/// Takes the target's index, the new row, and whether that is only put back after a pause.
using OnAddCastStatus = std::function<float(int, const Ref<L_TEMP_CAST_STATUS>&, bool)>;
/// Makes the row of the status that a skill casts and offers it to the target.
float addCastStatus(E_CHARA_TYPE eTarget, int nEnemyId, int nTarget, const Text& sSkillGrowthId, int nSkillLv, int nSkillType,
                    int nTargetParam, float fValue, float fMin, float fMax, float fEffect, int nIsPercent, int nTurn,
                    int nNormalize, const OnAddCastStatus& onAdd);
// Both leave ended rows in the list, with no turn left.
CastList& courseCastStatus(CastList& list);
CastList& releaseCastStatus(CastList& list, std::initializer_list<E_CAST_STATUS> statuses);

// --- sounds and windows ---
void loadBattleSounds();  // and those of the effects
void playBgm(int nNoteLv, std::string_view sAssetPath);
/// The type is 0 on the board, 1 in a battle, 2 against a boss.
void playM_BattleSound(E_BATTLE_SE eSound, int nBattleType);
/// One of the questions before giving up or going on; the window bears the name.
void drawWindow(const Text& sName, const ZT_WindowMng::OnButtonClick& onClick);

/// The testers' switches; a tapped one reports with its number in its name.
void drawDebugWindow(std::span<const char* const> labels, std::span<const bool> switches, const ZT_WindowMng::OnButtonClick& onClick);

// --- the tables of one battle, kept on the device so that it can go on after a pause ---
void removeQuestLocalData();  // of a quest or a raid battle
}  // namespace ZT_BattleMaster
