/*
 * Edits the stored settings of the time machine. The fields are filled from the preferences when
 * the window is set up, and the center button checks the typed time, writes all settings together
 * and closes the window. wake has to run before setParam, which uses the objects found there.
 */
#include "debug/ingame/ZT_WinDebugTimeMachine.h"

#include "core/ZT_Clock.h"
#include "core/ZT_CommonText.h"
#include "core/ZT_Sound.h"
#include "data/ZT_PlayerPrefs.h"
#include "engine/ui/controls/InputField.h"
#include "engine/ui/controls/Toggle.h"
#include "ui/windows/ZT_WinCommon.h"

REGISTER(ZT_WinDebugTimeMachine)

void ZT_WinDebugTimeMachine::wake() {
    goTitle = child("Title/Text");
    goTime = child("Time");
    goCheck = child("Check");
}

void ZT_WinDebugTimeMachine::setParam(const WinParams& dicParam) {
    using namespace ZT_PlayerPrefs;
    if (const Text* title = dicParam.find(ZT_WindowMng::KEY_TITLE); title && goTitle) goTitle->get<Label>()->setText(*title);
    goTime->get<InputField>()->setText(getData(DEBUG_TIME_MACHINE_TIME));
    goCheck->get<Toggle>()->setSilently(getData(DEBUG_TIME_MACHINE_CHECK) == 1);
    readCommonKeys(dicParam);
    if (const Ref<Object> picture = child("Image")) ZT_WinCommon::fitPicture(*picture);
}

void ZT_WinDebugTimeMachine::onCenterButtonClick() {
    using namespace ZT_PlayerPrefs;
    if (!isFullyShown()) return;
    // The current time serves twice: as the sample of the right format when the input is refused,
    // and as the stored moment at which the setting was made.
    const Text sTime = goTime->get<InputField>()->text(), sNow = ZT_Clock::getServerTimeTimeMachine().text();
    // An empty field is valid, as it switches the time machine off. Other text must parse before
    // anything is written, so a refused entry leaves the earlier settings intact.
    if (!sTime.empty() && !DateTime::parse(sTime)) return refuse(sNow);
    // The flag follows from the text: 1 with a time, 0 with an empty field.
    setData(DEBUG_TIME_MACHINE_FLAG, int(!sTime.empty()));
    setData(DEBUG_TIME_MACHINE_TIME, sTime);
    setData(DEBUG_TIME_MACHINE_CHECK, int(goCheck->get<Toggle>()->isOn()));
    setData(DEBUG_TIME_MACHINE_SET_TIME, sNow);
    save();
    close();
    ZT_Sound::loadPlaySE(sSeCenterClick, "");
    buttons.center(&object(), ZT_WindowMng::THREE);
}

void ZT_WinDebugTimeMachine::refuse(const Text& sExample) {
    using namespace ZT_WindowMng;
    addCommonPrefab(CHANGE, "Win_TimeMachineSetting",
                    {{KEY_TITLE, ""},
                     {KEY_MESSAGE, "日付の形式が間違えています。\n\n半角で入力してください。\n\n「" + sExample + "」"},
                     {KEY_C_BTN, ZT_CommonText::Get("Close")}},
                    ONE, {.center = bind(this, &ZT_WinDebugTimeMachine::onWindowClick)});
}
