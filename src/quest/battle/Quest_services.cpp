/*
 * Gives the battle what it needs from its scene: debug cheats, the enemy being fought, telops,
 * sounds and camera shakes. Captions and cut-ins all end in playTelop, which notes the telop in
 * eTelopId and hands it to cTelop.
 */
#include "core/ZT_Sound.h"
#include "engine/draw/Camera.h"
#include "quest/battle/Battle.h"
#include "quest/board/Quest.h"
#include "quest/board/pieces/ZT_Character.h"
#include "ui/guidance/ZT_ShakeObject.h"

// Maps each cheat to the debug switches that grant it. DAMAGE_CUT spares both sides, while
// ENEMY_INVINCIBLE spares the enemies alone, from poison too. Since isDebug also checks the
// version, no cheat works where debugging is disabled.
bool Quest::isCheat(Cheat eCheat) const {
    switch (eCheat) {
        case Cheat::PARTY_UNHURT: return isDebug(DAMAGE_CUT);
        case Cheat::ENEMIES_UNHURT: return isDebug(DAMAGE_CUT) || isDebug(ENEMY_INVINCIBLE);
        case Cheat::NO_PARTY_POISON: return isDebug(POIZON_DAMAGE_CUT);
        case Cheat::NO_ENEMY_POISON: return isDebug(POIZON_DAMAGE_CUT) || isDebug(ENEMY_INVINCIBLE);
        case Cheat::NO_SKILL_POINTS: return isDebug(CARD_SKILL_POINT_ZERO);
        case Cheat::ENDLESS_MAGIC: return isDebug(CHARA_SKILL_INFINITY);
    }
    return false;
}

void Quest::setGameOver() {
    eSubPhasePlay = E_SUB_PHASE_PLAY::GAME_OVER;
    playTelop(ZT_Telop::QUEST_GAMEOVER, "");
    ZT_Sound::stopBGM(0);
}

int Quest::getEncounterId() const {
    return cBattle->nEncounterEnemyId;
}

bool Quest::isUseFriendSkill() const {
    // The empty check must stay in front, as front() on an empty vector is undefined.
    return !listFriendId.empty() && cChara->isUseSkill_friend(listFriendId.front());
}

// --- what is seen and heard ---

void Quest::playTelop(ZT_Telop::E_TELOP eTelop, const Text& sSkillName) {
    cTelop->play(eTelopId = eTelop, sSkillName);
}

void Quest::playTelop(ZT_Telop::E_TELOP eTelop, std::string_view sSpPath, const Ref<Sprite>& sp, const Text& sSkillName) {
    cTelop->play(eTelopId = eTelop, sSpPath, sp, sSkillName);
}

void Quest::playCaption(Caption eCaption, const Text& sSkillName) {
    using enum ZT_Telop::E_TELOP;
    // Indexed by the value of Caption, so the order here must match that enumeration: value 0
    // gives BATTLE_SET_CARD.
    constexpr ZT_Telop::E_TELOP kinds[] = {BATTLE_SET_CARD,     BATTLE_ATTACK, BATTLE_MAGICAL_SKILL,
                                           BATTLE_FRIEND_SKILL, BATTLE_WIN,    BATTLE_LOSE};
    playTelop(kinds[int(eCaption)], sSkillName);
}

void Quest::playCutin(const Ref<Sprite>& sp, const Text& sSkillName) {
    playTelop(ZT_Telop::BATTLE_CARD_CUTIN, "Cutin/Card", sp, sSkillName);
}

void Quest::playBattleSE(E_BATTLE_SE eSe) {
    // The sound variants count from 1, so battle type 0 asks for 1.
    ZT_BattleMaster::playM_BattleSound(eSe, cBattle->nBattleType + 1);
}

void Quest::shakeCamera(float fTime, float fWidth) {
    const Ref<ZT_ShakeObject> shake = cCam3d->get<ZT_ShakeObject>();
    shake->setup(fTime, fWidth);
    shake->shake();
}
