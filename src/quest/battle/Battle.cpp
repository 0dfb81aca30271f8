#include "quest/battle/Battle.h"

#include "battle/ZT_BattleCountDown.h"
#include "battle/ZT_BattleEffect.h"
#include "core/GX_Sprite.h"
#include "core/ZT_Sound.h"
#include "quest/battle/ZT_BattleCircle.h"
#include "quest/battle/ZT_BattleItem.h"
#include "quest/battle/ZT_QuestDeck.h"
#include "quest/board/Quest.h"
#include "quest/board/hud/ZT_QuestUI.h"
#include "quest/board/pieces/ZT_Character.h"
#include "quest/board/pieces/ZT_QuestEnemy.h"
#include "ui/guidance/ZT_Navigation.h"

namespace {
constexpr char GUIDANCE_SCENE[] = "BattleStage";

bool guide(std::string_view sTrigger) {
    return ZT_Navigation::drawNavigation(GUIDANCE_SCENE, sTrigger);
}
}  // namespace

void Battle::setup(const Ref<ZT_QuestDeck>& deck, const Ref<ZT_QuestEnemy>& enemy, const Ref<ZT_BattleEffect>& effect,
                   int nEnemyId) {
    ePhase = E_PHASE::START;
    cDeck = deck, cEnemy = enemy, cEffect = effect;
    nEncounterEnemyId = nEnemyId;
    nCounterCount = 0;
    bBattleStart = bFirstTelop = false;
    fRatioTime = ZT_QuestDef::BATTLE_RATIO_TIME_NORMAL;
    eBattleMode = cQuest->bAuto ? E_BATTLE_MODE::AUTO : E_BATTLE_MODE::NORMAL;
}

void Battle::update() {
    if (!_updatePhase()) return;
    cQuest->cBattleItem->update();
    cQuest->cChara->updateSkill();
    cEffect->update();
    cDeck->updateBattle();
    cEnemy->updateBattle(nEncounterEnemyId);
}

bool Battle::isTelopOver() const {
    return cQuest->cTelop->isAnimComplete();
}

bool Battle::isEnemyDone() const {
    return !cEnemy->isEnemyAttack() && cEffect->isAnimComplete();
}

bool Battle::_updatePhase() {
    using enum E_PHASE;
    switch (ePhase) {
        case START:
            return _updateStart();
        case FIRST_TELOP:
            _updateFirstTelop();
            break;
        case FIRST_SKILL:
            _updateFirstSkill();
            break;
        case TELOP_WAIT:
            _updateTelopWait();
            break;
        case WAIT:
            _updateWait();
            break;
        case ATTACK_TELOP:
            _updateAttackTelop();
            break;
        case ATTACK:
            _updateAttack();
            break;
        case FIRST_ATTACK:
        case ENEMY_TURN:
            if (isEnemyDone()) ePhase = TURN_END;
            break;
        case PLAYER_SKILL:
            if (!cQuest->cChara->isPlayerSkill()) ePhase = JUDGEMENT;
            break;
        case TURN_END:
            cDeck->turnEndPhase();
            cEnemy->turnEndPhase();
            ePhase = JUDGEMENT;
            break;
        case JUDGEMENT:
            _updateJudgement();
            break;
        case BACK_WAIT:
            _updateBackWait();
            break;
        case LOSE_TELOP:
            _updateLoseTelop();
            break;
        case CONTINUE:
            break;  // the windows decide
        case END:
            if (cEnemy->isAnnihilation(nEncounterEnemyId) && cDeck->isCardMoveEnd() && isTelopOver()) cQuest->endBattlePhase();
            break;
    }
    return true;
}

// --- before the cards are set ---

bool Battle::_updateStart() {
    if (!cDeck->isCardMoveEnd()) return true;
    if (!isTelopOver() || _drawGuidance()) return false;
    bFirstAttack = false;
    if (cQuest->cL_TempStatus->TURN <= 1)
        cQuest->cQuestUI->setSkillBtn(ZT_Navigation::isNavigation_seen(GUIDANCE_SCENE, "MagicalSkill") &&
                                      cQuest->cChara->isUseSkill_player(cQuest->nPlayerId));
    listAtkCardId.clear();
    _beginTurn();
    return true;
}

bool Battle::_drawGuidance() {
    if (guide("BattleStart") || guide("2")) return true;
    if (bUseCardSkill && guide("Skill")) {
        bUseCardSkill = false;
        return true;
    }
    if (cQuest->cChara->isUseSkill_player(cQuest->nPlayerId) && cQuest->cL_TempStatus->TURN >= 2 && guide("MagicalSkill"))
        return true;
    return std::exchange(bUsedFriendSkill, false) && guide("FriendSkill");
}

void Battle::_beginTurn() {
    if (cQuest->getEnemyAliveCount() == 0 || !cQuest->isAlivePlayer()) return void(ePhase = E_PHASE::BACK_WAIT);
    if (!std::exchange(bBattleStart, true)) cQuest->playBattleSE(E_BATTLE_SE::V_BATTLE_START);
    if (cEnemy->isFirstSkill(nEncounterEnemyId) || cEnemy->isFirstAttack(nEncounterEnemyId)) {
        ePhase = E_PHASE::FIRST_TELOP;
        bFirstAttack = true;
        if (!std::exchange(bFirstTelop, true)) cQuest->playCutin(GX_Sprite::getSprite("Cutin_FirstAttack", ""), "");
    } else if (cQuest->isUseFriendSkill()) {
        ePhase = E_PHASE::PLAYER_SKILL;
        bUsedFriendSkill = true;
        cQuest->cChara->useFriendSkill(cQuest->listFriendId.front());
    } else {
        ePhase = E_PHASE::TELOP_WAIT;
    }
}

void Battle::_updateFirstTelop() {
    if (!isTelopOver()) return;
    const bool isSkill = cEnemy->isFirstSkill(nEncounterEnemyId);
    ePhase = isSkill ? E_PHASE::FIRST_SKILL : E_PHASE::FIRST_ATTACK;
    cEnemy->setAttackEnemy(nEncounterEnemyId, int(listAtkCardId.size()),
                           isSkill ? BattleEnemies::E_ATTACK_MODE::FIRST_SKILL : BattleEnemies::E_ATTACK_MODE::FIRST_ATTACK);
}

void Battle::_updateFirstSkill() {
    if (!isEnemyDone()) return;
    if (cEnemy->isFirstAttack(nEncounterEnemyId))
        cEnemy->setAttackEnemy(nEncounterEnemyId, int(listAtkCardId.size()), BattleEnemies::E_ATTACK_MODE::FIRST_ATTACK);
    ePhase = E_PHASE::FIRST_ATTACK;
}

// --- setting the cards ---

void Battle::_updateTelopWait() {
    if (cDeck->desendingOrderCard_setCard() < 0) return void(ePhase = E_PHASE::ATTACK_TELOP);
    cQuest->cCircle->drawBattleCircle();
    cQuest->playTelop(ZT_Telop::BATTLE_SET_CARD, "");
    ePhase = E_PHASE::WAIT;
    _offerMagicalSkill();
}

void Battle::_offerMagicalSkill() {
    if (cQuest->cChara->isUseSkill_player(cQuest->nPlayerId)) cQuest->cQuestUI->setSkillBtn(true);
}

void Battle::_updateWait() {
    ZT_BattleCountDown& countDown = *cQuest->cBattleCountDown;
    if (countDown.isPlay()) {  // a window may have paused it
        countDown.play();
        cDeck->resumptionCardMove();
    }
    const int nNextSlot = cDeck->desendingOrderCard_setCard();
    if (nNextSlot >= 0 && eBattleMode == E_BATTLE_MODE::AUTO) setCardIdx(nNextSlot);
    const bool isFull = listAtkCardId.size() == SET_CARD_MAX;
    if ((nNextSlot >= 0 && !isFull) || !cDeck->isCardMoveEnd()) return;
    cQuest->switchQuestSpeed(false);
    if (isSetAttackCard()) cQuest->playTelop(ZT_Telop::BATTLE_ATTACK, "");
    if (isFull) cQuest->cCircle->setQuickTime(countDown.getAnimTime());
    cQuest->cQuestUI->setSkillBtn(false);
    cDeck->getCircleBonusPoint(listAtkCardId);
    cQuest->cCircle->stopBattleCircle();
    ePhase = E_PHASE::ATTACK_TELOP;
}

void Battle::setCardIdx(int nSlot) {
    const int nCircle = int(listAtkCardId.size());
    if (nCircle >= SET_CARD_MAX) return;
    if (nCircle == 0)
        cQuest->cBattleCountDown->draw();
    else
        cQuest->cBattleCountDown->setAnim(nCircle == 1 ? ZT_BattleCountDown::SELECT_SECOND_CARD
                                                       : ZT_BattleCountDown::SELECT_LAST_CARD);
    listAtkCardId.push_back(nSlot);
    cDeck->setAttackCard(nSlot, nCircle);
    cQuest->cCircle->stopRot(nCircle);
}

void Battle::skipCardSet(bool bTimeOver) {
    if (!isCardSetPhase() || !isSetAttackCard()) return;
    if (!bTimeOver)
        cQuest->cBattleCountDown->setAnim(listAtkCardId.size() == 1 ? ZT_BattleCountDown::SKIP_SECOUND_CARD
                                                                    : ZT_BattleCountDown::SELECT_LAST_CARD);
    cDeck->getCircleBonusPoint(listAtkCardId);
    cQuest->playTelop(ZT_Telop::BATTLE_ATTACK, "");
    cQuest->cCircle->stopBattleCircle();
    ePhase = E_PHASE::ATTACK_TELOP;
}

void Battle::autoCardSet() {
    if (ePhase <= E_PHASE::JUDGEMENT)
        eBattleMode = eBattleMode == E_BATTLE_MODE::AUTO ? E_BATTLE_MODE::NORMAL : E_BATTLE_MODE::AUTO;
}

bool Battle::usePlayerSkill() {
    if (ePhase == E_PHASE::PLAYER_SKILL) return false;
    ePhase = E_PHASE::PLAYER_SKILL;
    bUseMagicalSkill = true;
    cQuest->cQuestUI->setSkillBtn(false);
    return true;
}

// --- the attacks, and after them ---

void Battle::_updateAttackTelop() {
    if (!isTelopOver() || !cDeck->isCardMoveEnd()) return;
    cQuest->switchQuestSpeed(false);
    cDeck->attackCard(listAtkCardId);
    cQuest->cBattleCountDown->hide();
    cQuest->cCircle->hideBattleCircle();
    ePhase = E_PHASE::ATTACK;
}

void Battle::_updateAttack() {
    if (cDeck->isCardAttack() || !cEffect->isAnimComplete()) return;
    cQuest->switchQuestSpeed(false);
    cEnemy->setAttackEnemy(nEncounterEnemyId, int(listAtkCardId.size()), BattleEnemies::E_ATTACK_MODE::NORMAL);
    ePhase = E_PHASE::ENEMY_TURN;
}

/// The enemies' opening move is no turn, and a character's skill only if it has won the battle.
void Battle::_updateJudgement() {
    if (cDeck->isCardShake() || cEnemy->isCardShake() || cDeck->isCardAttack() || !cEffect->isAnimComplete()) return;
    if (bUseMagicalSkill || bUsedFriendSkill ? cQuest->getEnemyAliveCount() == 0 : !bFirstAttack) _countTurn();
    cQuest->saveLocalData_battle();
    cQuest->switchQuestSpeed(false);
    ePhase = E_PHASE::BACK_WAIT;
}

void Battle::_countTurn() {
    cQuest->cBattleCountDown->hide();
    cQuest->cCircle->hideBattleCircle();  // they still spin when a character's skill has won
    cDeck->addSkillPoint(listAtkCardId);
    cDeck->comebackAttackCard();
    cEnemy->goNextTurn(nEncounterEnemyId);
    bUseMagicalSkill = false;
    ++cQuest->cL_TempStatus->TURN;
}

void Battle::_updateBackWait() {
    if (!bUseMagicalSkill && !cDeck->isCardMoveEnd()) return;
    if (!cQuest->isAlivePlayer()) return setBattleResult(E_BATTLE_RESULT::LOSE);
    if (cQuest->getEnemyAliveCount() == 0) {
        if (cEnemy->isEnemyOblirate(nEncounterEnemyId)) setBattleResult(E_BATTLE_RESULT::WIN);
    } else if (std::exchange(bUseMagicalSkill, false)) {
        _offerMagicalSkill();
        ePhase = E_PHASE::WAIT;
    } else {
        ePhase = E_PHASE::START;
    }
}

// --- the end ---

void Battle::setBattleResult(E_BATTLE_RESULT eResult) {
    if (eResult == E_BATTLE_RESULT::LOSE) {
        cQuest->playTelop(ZT_Telop::BATTLE_LOSE, "");
        ZT_Sound::stopBGM(0);
        cQuest->playBattleSE(E_BATTLE_SE::J_BATTLE_LOSE);
        ePhase = E_PHASE::LOSE_TELOP;
    } else if (eResult == E_BATTLE_RESULT::WIN) {
        cQuest->playTelop(ZT_Telop::BATTLE_WIN, "");
        cQuest->playBattleSE(E_BATTLE_SE::J_BATTLE_WIN);
        cQuest->playBattleSE(E_BATTLE_SE::V_BATTLE_WIN);
        ePhase = E_PHASE::END;
    }
}

void Battle::_updateLoseTelop() {
    if (!isTelopOver()) return;
    cQuest->cQuestUI->goBattleUI->child("Enemy")->setActive(false);
    ePhase = E_PHASE::CONTINUE;
    if (cQuest->cLTempStage->DENY_CONTINUE == ZT_QuestDef::NOT_DENY_CONTINUE)
        return cQuest->drawWindow(ZT_QuestDef::WIN_BATTLE_CONTINUE);
    cQuest->endBattlePhase();
    cQuest->playBattleSE(E_BATTLE_SE::V_BATTLE_LOSE);
}

void Battle::retireGame() {
    ePhase = E_PHASE::END;
    cQuest->endBattlePhase();
}

void Battle::continueGame() {
    ePhase = E_PHASE::BACK_WAIT;
    cQuest->cQuestUI->goBattleUI->child("Enemy")->setActive(true);
    cQuest->saveLocalData_battle();
}
