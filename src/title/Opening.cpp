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
#include "engine/base/Format.h"
#include "engine/base/Preferences.h"
#include "engine/draw/Camera.h"
#include "engine/motion/Animator.h"
#include "engine/ui/Label.h"
#include "net/ZT_ApiAssetMng.h"
#include "net/ZT_ApiMng.h"
#include "social/SetUserNameAPI.h"
#include "social/ZT_WinNameInput.h"
#include "story/ZT_TalvekMng.h"
#include "title/AnalyticsMng.h"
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
    goOpening->setActive(false);
    goSkipBtn->setActive(false);
    goOpening->get<OpeningControl>()->setup();

    ZT_ApiMng::send(make<GetMasterAssetBundleAPI>(ZT_Def::PLATFORM, 0, ZT_ApiBase::OnSuccess()));
    ZT_ApiMng::send(make<GetMasterTextAPI>(ZT_ApiBase::OnSuccess()));
    ZT_ApiMng::send(make<GetMasterSettingAPI>(ZT_ApiBase::OnSuccess()));  // name plates read their colours only once
    ZT_ApiMng::send(make<GetMasterTableAPI>("M_TALK", 0, ZT_ApiBase::OnSuccess()));
    co_await until([] { return !ZT_ApiMng::isConnect(); });
    // The scenes keep time with the music, so both begin together.
    ZT_Sound::loadAudioClip(music, musicBundle);
    co_await until([this] { return goOpening->get<OpeningControl>()->isReady() && !ZT_ApiAssetMng::isConnect(); });
    ZT_Loading::startFadeIn();
    co_await until([] { return !ZT_Loading::isFade(); });

    goOpening->setActive(true);
    goSkipBtn->setActive(true);
    ZT_Sound::loadPlayBGM(music, musicBundle, 0.2f);
    co_await until([this] { return bSkip || goOpening->get<Animator>()->time() >= 1; });
    goOpening->destroy();  // with its large pictures
    goSkipBtn->setActive(false);
    ZT_Sound::stopBGM(0);

    ZT_TalvekMng::drawTalvek(ZT_GameMaster::getInstance().nOpeningTalkId, {}, false);
    co_await until([] { return !ZT_TalvekMng::isDraw(); });
    AnalyticsMng::SendAnalytics(AnalyticsMng::SetUserName);
    askName({});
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
    goOpening->get<Animator>()->speed = 0;
    AudioMng::stopBGM(0);
}

void Opening::onWindowClick(const Ref<Object>& goWindow, E_BTN_TYPE eType) {
    if (goWindow->name() == "Win_OpeningSKip") {
        bSkip = eType == ONE;
        if (!bSkip) {
            goOpening->get<Animator>()->speed = 1;
            AudioMng::playBGM(music, 0);
        }
    }
    closeWindow(0);
}

void Opening::askName(const WinParams& params) {
    addLoadPrefab(CHANGE, "Win_NameInput", COMMON_PREFAB_PATH, params, {.center = bind(this, &Opening::onNameEntry)});
}

void Opening::onNameEntry(const Ref<Object>& goWindow, E_BTN_TYPE) {
    sUserName = goWindow->get<ZT_WinNameInput>()->sInputName();
    if (!sUserName.empty()) ZT_ApiMng::send(make<SetUserNameAPI>(sUserName, bind(this, &Opening::onSetUserNameAPI)));
}

void Opening::onSetUserNameAPI(bool bSuccess) {
    if (!bSuccess) return;
    auto open = [](const char* sName, const Text& sTitle, const Text& sMessage, OnButtonClick onClick) {
        addCommonPrefab(CHANGE, sName,
                        {{KEY_TITLE, sTitle}, {KEY_MESSAGE, sMessage}, {KEY_C_BTN, ZT_CommonText::Get("OK")}, {KEY_ENABLE_ESCAPE, "0"}}, ONE,
                        {.center = std::move(onClick)});
    };
    const Text title = ZT_CommonText::Get("UserNameChange_UserName");
    const int code = ZT_GameMaster::getInstance().nUserNameErrCode;
    if (code == 0) {
        Preferences::setInt("tutoEnd", 1);
        Preferences::save();
        AnalyticsMng::SendAnalytics(AnalyticsMng::SetUserNameEnd);
        return open("Win_SuccessEdit", title, format("{0}\n{1} : {2}", ZT_CommonText::Get("UserNameChange_SuccessMessage"), title, literal(sUserName)),
                    bind(this, &Opening::onWindowClick));
    }
    const OnButtonClick again = bind(this, &Opening::onNameError);
    const Text errorTitle = title + ZT_CommonText::Get("UserNameChange_Error");
    if (code == 2) {
        sUserName.clear();
        sErrorMess = ZT_CommonText::Get("UserNameChange_NGWord");
        return open("Win_NGWord", errorTitle, sErrorMess, again);
    }
    if (code == 3) {
        sErrorMess = ZT_CommonText::Get("UserNameChange_LengthOver");
        return open("Win_LengthOver", errorTitle, sErrorMess, again);
    }
    sErrorMess = ZT_CommonText::Get("Dialog_Mess_NormalError");
    open("Win_Error", ZT_CommonText::Get("Dialog_Title_Error"), sErrorMess + ZT_Master::getErrorCode(ZT_Master::CONNECT, code, "SetUserName"),
         again);
}

void Opening::onNameError(const Ref<Object>&, E_BTN_TYPE) {
    askName({{"Caution", ZT_CommonText::Get("UserNameChange_Error") + " : " + sErrorMess}, {"Name", sUserName}});
}
