/*
 * Starts the game and drives it frame by frame. `start` asks for the network time, and the answer
 * in `onTimestamp` sets the clock and picks the first scene, so no scene is changed from here
 * until the time or its absence is reported. `update` refits cameras and canvases when the screen
 * size differs from the last one, then runs `ZT_GameMain`.
 */
#include "core/Main.h"

#include "core/Debug.h"
#include "core/NTP.h"
#include "core/ZT_Clock.h"
#include "core/ZT_Config.h"
#include "core/ZT_Master.h"
#include "data/ZT_PlayerPrefs.h"
#include "engine/app/Settings.h"
#include "engine/base/Format.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Screen.h"
#include "engine/object/Time.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"

REGISTER(Main)

namespace {
const DateTime serviceEnd(2020, 9, 30, 14);
}

void Main::wake() {
    object().keepAcrossScenes();
    if (Debug::isDebugBuild()) listener_ = Log::listen([this](const LogLine& line) { HandleLog(line); });
}

// The listener holds `this` and must not outlive the component.
void Main::onDestroy() { Log::unlisten(listener_); }

void Main::start() {
    ZT_GameMain::init();
    goLog = Object::find("Common_Canvas/Log");
    if (goLog) goLog->setActive(false);
    if (Settings::text("first-scene") == "UNIT_TEST") return;
    get<NTP>()->GetTimestamp(bind(this, &Main::onTimestamp));
}

void Main::update() {
    // `screen_` begins at 0, so the first frame fits too.
    if (screen_ != vec2(Screen::width(), Screen::height())) fitToScreen();
    ZT_GameMain::update();
}

void Main::fitToScreen() {
    screen_ = {Screen::width(), Screen::height()};
    for (auto& camera : child("Camera")->getBelow<Camera>()) {
        camera->viewport = {0, 0, 1, 1};
        ZT_Master::resizeCam(*camera);
    }
    Canvas::fitAll();
    Ref<Object> canvas = Object::find("UI_Canvas");
    Ref<Object> layout = canvas ? canvas->child("Layout") : nullptr;
    if (!layout) return;
    layout->setSizeDelta(vec2(0));
    ZT_Master::resizeCanvas(*canvas);
}

void Main::onTimestamp(const std::optional<DateTime>& time) {
    using namespace ZT_PlayerPrefs;
    Debug::Log(time ? "network time " + time->text() : "no network time");
    ZT_Config::getInstance().acceseTime = time;
    if (time) {
        ZT_Clock::setClock(*time);  // the device's own may be wrong; the title's pictures have their dates
        setData(SERVICE_END, *time >= serviceEnd ? 2 : 0);
    }
    // Without network time the mark stored by an earlier start decides; with it, the mark has just
    // been written: 0 at 13:59 on the last day, 2 from 14:00 on.
    if (getData(SERVICE_END) == 2) return ZT_GameMain::changeScene(ZT_GameMain::SERVICE_END2);
    ZT_GameMain::changeScene(Settings::text("first-scene"));
}

/// What goes wrong in a debug version stops the game and can't be missed.
void Main::HandleLog(const LogLine& line) {
    // Lines logged before `start` has found the panel are passed over here.
    if (!goLog || line.kind < LogKind::error) return;
    goLog->setActive(true);
    goLog->child("Text")->get<Label>()->setText(
        format("=== {0} ==========\n\n{1}\n\n{2}", line.kind == LogKind::error ? "Error" : "Exception", line.message, line.where));
    Time::setScale(0);
}
