#include <cmath>

#include "battle/ZT_BattleEffect.h"
#include "core/ZT_Sound.h"
#include "engine/draw/Camera.h"
#include "quest/battle/Battle.h"
#include "quest/battle/ZT_QuestDeck.h"
#include "quest/board/Quest.h"
#include "quest/board/hud/ZT_QuestFryMess.h"
#include "quest/board/hud/ZT_QuestUI.h"
#include "quest/board/pieces/ZT_Character.h"
#include "quest/board/pieces/ZT_QuestEnemy.h"
#include "ui/guidance/ZT_ShakeObject.h"

// --- hit points ---

void Quest::damagePlayer(int nAttackIdx, int nTargetIdx, int nDamage, E_ATK_TYPE eAtkType, float fAttrRatio, bool bCounter,
                         bool bAlive) {
    if (const Ref<DeckCard> card = cQuestDeck->getCard(nTargetIdx - 1)) {
        cQuestDeck->damageCard(card->nIdx, nAttackIdx, nDamage, eAtkType, fAttrRatio, bCounter);
        if (guardHit(*card, eAtkType)) return;
    }
    if (eAtkType != E_ATK_TYPE::GIMMICK) drawDamage(getEnemyAttackPoint(nTargetIdx), nDamage, fAttrRatio);
    if (isBattlePhase() && nDamage > 0) cQuestUI->drawHurt();
    _loseHp(nDamage, bAlive);
}

void Quest::damagePlayer_rate(int, int, float fRate, bool, bool bAlive) {
    _loseHp(ZT_BattleMaster::cut(std::floor(float(cL_TempStatus->HP) * fRate)), bAlive);
}

void Quest::_loseHp(int nDamage, bool bAlive) {
    L_TEMP_STATUS& status = *cL_TempStatus;
    const int nHpBefore = status.HP;
    if (!isDebug(DAMAGE_CUT)) status.HP = ZT_BattleMaster::cut(double(status.HP) - nDamage);
    if (status.HP < 1) status.HP = bAlive || ZT_BattleMaster::isEndure(nHpBefore, status.HP_TOTAL, cLTempAvatarSkill) ? 1 : 0;
    updateHpBar();
}

void Quest::updateHpBar() {
    cQuestUI->updateHpBar(cL_TempStatus->HP_TOTAL > 0 ? float(cL_TempStatus->HP) / float(cL_TempStatus->HP_TOTAL) : 0);
}

void Quest::damageEnemy(int nAttackIdx, int nTargetIdx, int nDamage, E_ATK_TYPE eAtkType, float fAttrRatio, bool bCounter,
                        bool bScore) {
    cEnemy->damageEnemy(getEncounterId(), nTargetIdx, nAttackIdx, nDamage, eAtkType, fAttrRatio, bCounter, bScore);
}

void Quest::setGameOver() {
    eSubPhasePlay = E_SUB_PHASE_PLAY::GAME_OVER;
    playTelop(ZT_Telop::QUEST_GAMEOVER, "");
    ZT_Sound::stopBGM(0);
}

// --- who is where ---

int Quest::getEncounterId() const {
    return cBattle->nEncounterEnemyId;
}

int Quest::getEnemyAliveCount() const {
    return cEnemy->getEnemyAliveCount(getEncounterId());
}

bool Quest::isUseFriendSkill() const {
    return !listFriendId.empty() && cChara->isUseSkill_friend(listFriendId.front());
}

Ref<BattleUnit> Quest::getUnit(E_CHARA_TYPE eKind, int nIdx) const {
    if (eKind == E_CHARA_TYPE::ENEMY) return cEnemy->getBattleEnemy(getEncounterId(), nIdx);
    return cQuestDeck->getCard(nIdx - 1);
}

vec3 Quest::getEnemyAttackPoint(int nIdx) const {
    return nIdx < 1 ? cQuestUI->goBattleUI->child("PlayerArea/PlayerPoint")->worldPosition()
                    : cQuestDeck->getBattleCardWorldPos(nIdx - 1);
}

Ref<Object> Quest::getEnemyAttack_toPlayerObj(int nIdx) const {
    return nIdx < 1 ? cQuestUI->goBattleUI->child("PlayerArea") : cQuestDeck->getBattleCardObj(nIdx - 1);
}

std::vector<int> Quest::getTargetPlayer(E_TARGET_TYPE eType, E_TARGET_RANGE eRange) {
    return cQuestDeck->getTargetCardIdx(eType, eRange);
}

std::vector<int> Quest::getTargetEnemy(E_TARGET_TYPE eType, E_TARGET_RANGE eRange, E_TARGET_SEARCH_TYPE eSearch) {
    using enum E_TARGET_TYPE;
    const bool canHitEnemies =
        eType == ACTIVE || eType == NON_ACTIVE || eType == CHARACTER_ALL || eType == ENEMY || eType == SET_1260;
    if (!canHitEnemies || getEncounterId() == 0) return {};  // a skill floor meets none
    if (eSearch == E_TARGET_SEARCH_TYPE::WEIGHT && eRange != E_TARGET_RANGE::ALL)
        return {cEnemy->getEnemyTarget(getEncounterId())};
    return cEnemy->getTargetEenmyIdx(getEncounterId(), eType, eRange);
}

// --- what is seen and heard ---

ZT_BattleEffect& Quest::effects() {
    return *cBattleEffect;
}

FloatingTexts& Quest::texts() {
    return *cFryMess;
}

void Quest::playTelop(ZT_Telop::E_TELOP eTelop, const Text& sSkillName) {
    cTelop->play(eTelopId = eTelop, sSkillName);
}

void Quest::playTelop(ZT_Telop::E_TELOP eTelop, std::string_view sSpPath, const Ref<Sprite>& sp, const Text& sSkillName) {
    cTelop->play(eTelopId = eTelop, sSpPath, sp, sSkillName);
}

void Quest::playCutin(const Ref<Sprite>& sp, const Text& sSkillName) {
    playTelop(ZT_Telop::BATTLE_CARD_CUTIN, "Cutin/Card", sp, sSkillName);
}

void Quest::playBattleSE(E_BATTLE_SE eSe) {
    ZT_BattleMaster::playM_BattleSound(eSe, cBattle->nBattleType + 1);
}

void Quest::shakeCamera(float fTime, float fWidth) {
    const Ref<ZT_ShakeObject> shake = cCam3d->get<ZT_ShakeObject>();
    shake->setup(fTime, fWidth);
    shake->shake();
}
