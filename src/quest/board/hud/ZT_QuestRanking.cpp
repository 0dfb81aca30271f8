#include "quest/board/hud/ZT_QuestRanking.h"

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

void ZT_QuestRanking::createPointEffect(int nPoint, [[maybe_unused]] vec3 vecStart) {
    // BATTLE: the flying EFFECT_SCORE_GET from vecStart to goRanking->child("Ranking")->worldPosition(), which on arrival calls
    _onPointEffectEnd(nPoint);
}

void ZT_QuestRanking::_onPointEffectEnd(int nPoint) {
    if (nScore < cQuest->nMaxScore) {
        const auto hit = make<L_TEMP_BATTLE_DAMAGED>();
        hit->ID = int(cQuest->cLTempBattleDamaged->size());
        hit->DAMAGE = nPoint;
        cQuest->cLTempBattleDamaged->push_back(hit);
    }
    nScore = int(std::min<int64_t>(int64_t(nScore) + nPoint, cQuest->nMaxScore));
    goScore->get<ZT_Number>()->setNum(nScore);
    animScore->play("NumAnim");
    if (nScore > nHighScore) cQuest->cLTempStage->HIGH_SCORE = nHighScore = nScore;
}
