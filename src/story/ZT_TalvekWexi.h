/*
 * Declares the component behind the buttons of a talk, with its cached references to the player
 * and the auto toggle.
 */
#pragma once
#include "engine/object/Component.h"
#include "ui/windows/ZT_WindowMng.h"

class ScenarioPlayer;
class Toggle;

/// The buttons of a talk: skip, after a question, and auto.
class ZT_TalvekWexi : public Component {
    COMPONENT(ZT_TalvekWexi)
public:
    void wake() override;
    Ref<ScenarioPlayer> Engine();

    void OnTapSkip(bool isOn);
    OPERATION(OnTapSkip);
    void OnTapAuto();
    OPERATION(OnTapAuto);
    bool IsAuto() const;
    void onWindowClick(const Ref<Object>& go, ZT_WindowMng::E_BTN_TYPE eBtnType);
    void ForceSkipInvalid();

private:
    // Filled by Engine(), so read it through that method.
    Ref<ScenarioPlayer> engine;
    Ref<Toggle> goAutoBtn;
};
