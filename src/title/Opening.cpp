/*
 * Leads a new player from the movie over the first talk and the name entry to the home scene. All
 * of it is one coroutine, play(), whose waits set the order. The skip button works beside it:
 * onSkip() halts the movie and asks, and onWindowClick() either sets bSkip, for which play() is
 * waiting, or lets the movie go on.
 */
#include "title/Opening.h"

#include "core/AudioMng.h"
#include "core/ZT_CommonText.h"
#include "core/ZT_Def.h"
#include "core/ZT_GameMain.h"
#include "core/ZT_GameMaster.h"
#include "core/ZT_Loading.h"
#include "core/ZT_Master.h"
#include "core/ZT_Sound.h"
#include "data/MasterRequests.h"
#include "engine/draw/Camera.h"
#include "engine/motion/Animator.h"
#include "net/ZT_ApiAssetMng.h"
#include "net/ZT_ApiMng.h"
#include "social/FirstNameEntry.h"
#include "story/ZT_TalvekMng.h"
#include "title/OpeningControl.h"

REGISTER(Opening)

using namespace ZT_WindowMng;

namespace {
constexpr char music[] = "BGM-OP2-1014_4416", musicBundle[] = "bgm_001";
}

Routine Opening::play() {
    goOpening = goLayout->child("Movie");
    Ref<Object> skipCanvas = object().child("Skip_Canvas");
    ZT_Master::resizeCanvas(*skipCanvas);
    ZT_Master::resizeCam(*object().child("Spark_Camera")->get<Camera>());
    goSkipBtn = skipCanvas->child("Layout/SkipButton");
    // The movie stays hidden while its pictures load; it is switched on only when the fade is
    // over, so that its beginning is not lost behind the cover.
    goOpening->setActive(false);
    goSkipBtn->setActive(false);
    goOpening->get<OpeningControl>()->setup();

    ZT_ApiMng::send(make<GetMasterAssetBundleAPI>(ZT_Def::PLATFORM, 0, ZT_ApiBase::OnSuccess()));
    ZT_ApiMng::send(make<GetMasterTextAPI>(ZT_ApiBase::OnSuccess()));
    ZT_ApiMng::send(make<GetMasterSettingAPI>(ZT_ApiBase::OnSuccess()));  // name plates read their colours only once
    ZT_ApiMng::send(make<GetMasterTableAPI>("M_TALK", 0, ZT_ApiBase::OnSuccess()));
    // The steps below build on these replies, so all the requests have to be finished first.
    co_await until([] { return !ZT_ApiMng::isConnect(); });
    // The scenes keep time with the music, so both begin together.
    ZT_Sound::loadAudioClip(music, musicBundle);
    // Two loads run side by side: the pictures, counted by OpeningControl, and the bundle with the
    // music.
    co_await until([this] { return goOpening->get<OpeningControl>()->isReady() && !ZT_ApiAssetMng::isConnect(); });
    ZT_Loading::startFadeIn();
    co_await until([] { return !ZT_Loading::isFade(); });

    goOpening->setActive(true);
    goSkipBtn->setActive(true);
    ZT_Sound::loadPlayBGM(music, musicBundle, 0.2f);
    // The question may have come in its very last frame, and the answer needs the movie.
    co_await until([this] { return bSkip || (goOpening->get<Animator>()->time() >= 1 && !isDrawWindow()); });
    // Nothing may touch goOpening after this. The wait above has ended with a skip or with no
    // window open, so no answer is outstanding that would still need the animator.
    goOpening->destroy();  // with its large pictures
    goSkipBtn->setActive(false);
    ZT_Sound::stopBGM(0);

    // The id was taken from TALK_ID in the reply to StartAppAPI.
    ZT_TalvekMng::drawTalvek(ZT_GameMaster::getInstance().nOpeningTalkId, {}, false);
    co_await until([] { return !ZT_TalvekMng::isDraw(); });
    object().getOrAdd<FirstNameEntry>()->open();
    // The name entry counts as finished when no window is open any more.
    co_await until([] { return !isDrawWindow(); });
    ZT_Loading::startFadeOut();
    co_await until([] { return !ZT_Loading::isFade(); });
    ZT_GameMain::changeScene(ZT_GameMain::HOME);
}

void Opening::onSkip() {
    const OnButtonClick onClick = bind(this, &Opening::onWindowClick);
    addCommonPrefab(CHANGE, "Win_OpeningSKip",
                    {{KEY_TITLE, ZT_CommonText::Get("Tutorial")}, {KEY_MESSAGE, "チュートリアルムービーをスキップしますか？"},
                     {KEY_L_BTN, "いいえ"}, {KEY_R_BTN, "スキップ"}, {KEY_ENABLE_ESCAPE, "0"}},
                    TWO, {.right = onClick, .left = onClick});
    // At speed 0 the time stands still, so the movie cannot reach its end while the question is
    // open. Only onWindowClick() sets the speed back to 1, so the question has to be answered by
    // one of its buttons.
    goOpening->get<Animator>()->speed = 0;
    AudioMng::pauseBGM();
}

void Opening::onWindowClick(const Ref<Object>&, E_BTN_TYPE eType) {
    // Set before the window closes; play() notices it at its next check.
    bSkip = eType == ONE;
    if (!bSkip) {
        goOpening->get<Animator>()->speed = 1;
        AudioMng::playBGM(music, 0);
    }
    closeWindow(0);
}
