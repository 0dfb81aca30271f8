/*
 * Runs the key's unlocking on one event row: the filter goes up on waking, a clip call starts the
 * animation and sound, and the last call removes the key, enables the row and has the page report
 * it. The row's name must be in `ZT_GameMaster` before the key is created.
 */
#include "quest/select/rows/ZT_UnlockAnimation.h"

#include "cards/CardScreens.h"
#include "core/ZT_GameMaster.h"
#include "core/ZT_Loading.h"
#include "core/ZT_Sound.h"
#include "engine/motion/Animator.h"

REGISTER(ZT_UnlockAnimation)

SetEventQuestUnlockAPI::SetEventQuestUnlockAPI(int nEventId, int nEventQuestId, OnSuccess onSuccess)
    : ZT_ApiBase("/quest", "SetEventQuestUnlockAPI", std::move(onSuccess)) {
    addParam("EVENT_ID", nEventId);
    addParam("EVENT_QUEST_ID", nEventQuestId);
}

void ZT_UnlockAnimation::wake() {
    StageObj = Object::find(ZT_GameMaster::getInstance().stageObjName);
    ZT_Loading::changeFilter(true);
}

// Lifts the filter however the key ends, even if its clip didn't reach the last call.
void ZT_UnlockAnimation::onDestroy() { ZT_Loading::changeFilter(false); }

void ZT_UnlockAnimation::UnlockPlaySound() {
    get<Animator>()->setTrigger("Unlock");
    ZT_Sound::loadPlaySE("SE_Quest_Unlock");
}

void ZT_UnlockAnimation::UnlockKeyAnimation() {
    object().destroy();
    // Without its row there is nothing to enable, and the page isn't asked to report either.
    if (!StageObj) return;
    CardScreens::enable(StageObj->child("EventBox"), true);
    // The page is reached by name, so both the object's and the operation's names must match it.
    if (const Ref<Object> page = Object::find("QuestStageSelect")) page->call("DoSetEventQuestUnlockAPI");
}
