#include "core/ZT_Clock.h"
#include "core/ZT_CommonText.h"
#include "data/ZT_PlayerPrefs.h"
#include "engine/app/Device.h"
#include "engine/base/Files.h"
#include "engine/draw/Screen.h"
#include "home/Home.h"
#include "ui/windows/ZT_TouchEffect.h"

void Home::setHeaderUI(bool shown) { goHeader->setActive(shown); }

void Home::setEnableUI(bool shown) {
    setHeaderUI(shown);
    goFooter->setActive(shown);
    if (goPage) goPage->setActive(shown);
}

void Home::changeHomeMode() {
    bUiEnable = !bUiEnable;
    setEnableUI(bUiEnable);
    goAvatarUI->setActive(!bUiEnable);
}

/// Captures what the player sees without the interface, and hands it to the device to share. Only the last picture is kept.
Routine Home::createScreenShot() {
    using namespace ZT_PlayerPrefs;
    const Text file = "zt_SS" + ZT_Clock::getServerTime().text("MMddHHmmss") + ".png";
    ePhase = SCREEN_SHOT;
    setEnableUI(false);
    ZT_TouchEffect::setActhive(false);
    if (const Text former = getData(HOME_SHARE_SS_PATH); !former.empty()) Files::remove(former);
    co_await endOfFrame();
    Screen::capture(file);
    co_await seconds(1);
    while (!Files::exists(file)) co_await nextFrame();

    shareResult_.reset();
    Device::shareSheet->share(ZT_CommonText::Get("SNSMessage"), ZT_CommonText::Get("SNSMessageURL"), file,
                              bind(this, [this](bool success) { shareResult_ = success; }));
    co_await until([this] { return shareResult_.has_value(); });
    ePhase = PLAY;
    setEnableUI(true);
    ZT_TouchEffect::setActhive(true);
    setData(HOME_SHARE_SS_PATH, file);
    using namespace ZT_WindowMng;
    if (*shareResult_) co_return;
    addCommonPrefab(CHANGE, "Win_ShareError",
                    {{KEY_TITLE, ""}, {KEY_MESSAGE, "シェアエラーが発生しました"}, {KEY_C_BTN, ZT_CommonText::Get("OK")}}, ONE,
                    {.center = bind(this, [](const Ref<Object>&, E_BTN_TYPE) { closeWindow(0); })});
}
