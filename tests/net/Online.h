#pragma once
#include <chrono>
#include <thread>

#include "../ui/Client.h"
#include "data/records/System.h"
#include "engine/base/Format.h"
#include "engine/ui/Label.h"
#include "engine/ui/controls/Button.h"
#include "net/ZT_ApiAssetMng.h"
#include "net/ZT_ApiMng.h"

/// A client with its request queues and a player who answers the dialogs.
class Online : public Client {
protected:
    void SetUp() override {
        Client::SetUp();
        watchStalls("");
        ZT_ApiMng::init();
        ZT_ApiAssetMng::init();
    }
    void TearDown() override {
        ZT_ApiMng::init();
        ZT_ApiAssetMng::init();
        Client::TearDown();
    }

    /// How long a connection may rest. Frames are shorter than they claim here, so that seconds pass quickly.
    void watchStalls(const char* seconds) {
        auto rows = make<ListOf<M_SETTING>>();
        for (auto [key, value] : {std::pair{"IS_TIMEOUT", *seconds ? "1" : "0"}, {"TIMEOUT_NUM", seconds}}) {
            rows->push_back(make<M_SETTING>());
            rows->back()->SETTING_KEY = key;
            rows->back()->SETTING_VALUE = value;
        }
        ZT_CommonSetting::setSettingDic(rows);
    }

    void play() {
        ZT_ApiMng::update();
        ZT_ApiAssetMng::update();
        step();
        if (Frame::workUnderWay()) std::this_thread::sleep_for(std::chrono::microseconds(500));
    }
    /// Plays until the condition holds; false if it never does.
    template <class F>
    bool until(F condition) {
        const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(120);
        while (!condition() && std::chrono::steady_clock::now() < end) play();
        return condition();
    }
    /// Presses "Right", "Left" or "Center" in the error window as soon as there is one, and waits until it has gone.
    bool answerError(const char* button) {
        if (!until([] { return isErrorShown(); })) return false;
        return until([button] {
            Ref<Object> window = Object::find("Win_Error");
            Ref<Object> target = window ? window->child(format("Button/{0}Button/Button", button)) : nullptr;
            if (target && !ZT_WindowMng::isBackWindow()) target->get<Button>()->click();
            return !window;
        });
    }
    static bool isErrorShown() { return bool(Object::find("Win_Error")); }
    static Text buttonText(const char* button) {
        Ref<Object> window = Object::find("Win_Error");
        Ref<Object> text = window ? window->child(format("Button/{0}Button/Text", button)) : nullptr;
        return text ? text->get<Label>()->text() : Text();
    }
    static Text errorText() {
        Ref<Object> window = Object::find("Win_Error");
        return window ? window->child("Message")->get<Label>()->text() : Text();
    }
};
