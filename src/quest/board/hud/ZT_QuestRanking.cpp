/*
 * Shows the score and raises it as points arrive. createPointEffect sends an effect from the hit
 * to the display, and its arrival calls _onPointEffectEnd, which records the hit and updates the
 * score and high score. The quest sums these records to give setup its score after a resume.
 */
#include "quest/board/hud/ZT_QuestRanking.h"

#include "battle/ZT_BattleEffect.h"
#include "core/AssetBundleMng.h"
#include "engine/motion/Animator.h"
#include "quest/board/Quest.h"
#include "ui/widgets/ZT_Number.h"

void ZT_QuestRanking::init() { cQuest = Quest::find(); }

void ZT_QuestRanking::setup(int nScore, int nHighScore) {
    this->nScore = nScore;
    this->nHighScore = nHighScore;
    goRanking = AssetBundleMng::instantiate(ZT_QuestDef::ASSETBUNDLE_PATH_QUEST, ZT_QuestDef::HIERARCHY_RANKING_UI, cQuest->goLayout);
    goScore = goRanking->child("Ranking/Score/Num");
    const Ref<ZT_Number> number = goScore->add<ZT_Number>();
    number->setup_assetBundle("score", "ZT_SP_Number", ZT_QuestDef::ASSETBUNDLE_PATH_QUEST, {.eAlignment = ZT_Number::R});
    number->setNum(nScore);
    animScore = goScore->get<Animator>();
}

void ZT_QuestRanking::createPointEffect(int nPoint, vec3 vecStart) {
    const auto arrive = [this](int nPoint, E_CHARA_TYPE, int, const Ref<L_TEMP_SKILL>&, bool) { _onPointEffectEnd(nPoint); };
    cQuest->effects().create(ZT_QuestDef::EFFECT_SCORE_GET, vecStart, goRanking->child("Ranking")->worldPosition(), nPoint,
                             E_CHARA_TYPE::PLAYER, 0, {}, false, false, bind(this, arrive), {});
}

void ZT_QuestRanking::_onPointEffectEnd(int nPoint) {
    // Once the maximum is reached, further rows would add nothing to the score and merely lengthen
    // the table.
    if (nScore < cQuest->nMaxScore) {
        const auto hit = make<L_TEMP_BATTLE_DAMAGED>();
        hit->ID = int(cQuest->cLTempBattleDamaged->size());
        hit->DAMAGE = nPoint;
        cQuest->cLTempBattleDamaged->push_back(hit);
    }
    // Added in 64 bits, so a large sum is cut instead of overflowing: with a maximum of 1000, 950
    // and 100 give 1000.
    nScore = int(std::min<int64_t>(int64_t(nScore) + nPoint, cQuest->nMaxScore));
    goScore->get<ZT_Number>()->setNum(nScore);
    animScore->play("NumAnim");
    // Goes into the stage's row too, so the next save of cLTempStage includes it.
    if (nScore > nHighScore) cQuest->cLTempStage->HIGH_SCORE = nHighScore = nScore;
}
