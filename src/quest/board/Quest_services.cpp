/*
 * Changes the player's hit points, keeps the bar in step, and offers telops, camera shakes and the
 * game over to the rest of the quest. Damage by rate is turned into points and goes through the
 * plain form, which ends with the bar's update. A battle is settled at once: its groups count as
 * defeated and play goes on.
 */
#include <cmath>

#include "core/AudioMng.h"
#include "engine/draw/Camera.h"
#include "quest/board/Quest.h"
#include "quest/board/hud/ZT_QuestUI.h"
#include "quest/board/pieces/ZT_QuestEnemy.h"
#include "ui/guidance/ZT_ShakeObject.h"

// BATTLE: as much of the battle's services as the board needs; this file goes when the battle brings them.

void Quest::damagePlayer(int, int, int nDamage, E_ATK_TYPE, float, bool, bool bAlive) {
    // With bAlive at least 1 point is left: 30 HP hit for 50 end at 1, without it at 0.
    if (!isDebug(DAMAGE_CUT)) cL_TempStatus->HP = std::max(cL_TempStatus->HP - nDamage, bAlive ? 1 : 0);
    updateHpBar();
}

void Quest::damagePlayer_rate(int, int, float fRate, bool, bool bAlive) {
    // Rounded down, so 25 HP at a rate of 0.5 lose 12.
    damagePlayer(0, 0, int(std::floor(float(cL_TempStatus->HP) * fRate)), E_ATK_TYPE::GIMMICK, 0, false, bAlive);
}

void Quest::updateHpBar() {
    // A total of 0 gives an empty bar instead of a division by zero.
    cQuestUI->updateHpBar(cL_TempStatus->HP_TOTAL > 0 ? float(cL_TempStatus->HP) / float(cL_TempStatus->HP_TOTAL) : 0);
}

void Quest::setGameOver() {
    eSubPhasePlay = E_SUB_PHASE_PLAY::GAME_OVER;
    playTelop(ZT_Telop::QUEST_GAMEOVER, "");
    AudioMng::stopBGM(0);
}

void Quest::playTelop(ZT_Telop::E_TELOP eTelop, const Text& sSkillName) { cTelop->play(eTelopId = eTelop, sSkillName); }

void Quest::shakeCamera(float fTime, float fWidth) {
    const Ref<ZT_ShakeObject> shake = cCam3d->get<ZT_ShakeObject>();
    shake->setup(fTime, fWidth);
    shake->shake();
}

void Quest::drawstartBattle() {}

void Quest::_updateBattle() {
    // The predicate does the work as well: it marks the group defeated and deletes its piece, and
    // its true then drops the id from the list.
    std::erase_if(listEnemyId, [this](int nId) {
        L_TEMP_ENEMY& group = *(*cLTempEnemy)[cEnemy->getQuestEnemyDBIdx(nId)];
        if (group.IS_BATTLE != 1) return false;
        group.IS_DEFEAT = 1;
        cEnemy->deleteEnemy(nId);
        return true;
    });
    ePhase = E_PHASE::PLAY;
}

// Weak, so that an ordinary definition elsewhere takes its place at link time.
__attribute__((weak)) void Quest::_sendClearAPI() {}
