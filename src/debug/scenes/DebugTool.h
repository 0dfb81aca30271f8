#pragma once
#include "core/SceneBase.h"

/// The frame of the testers' scenes that have controls and lead back to their menu. The controls act only between the two fades.
class DebugTool : public SceneBase {
    COMPONENT(DebugTool)
public:
    enum E_PHASE { SETUP, FADE_IN, PLAY, FADE_OUT, MAX };
    E_PHASE ePhase = SETUP;

    void update() override;

protected:
    /// Ends with `finishSetup`, in this frame or a later one.
    virtual void _updateSetup() {}
    virtual void _updatePlay() {}
    virtual void onControl(const Text& /*sName*/) {}

    void finishSetup();
    Ref<Object> addLabel(std::string_view sName, const Text& sText, vec2 vecPos, int nSize = 32);
    Ref<Object> addTextButton(std::string_view sName, const Text& sText, vec2 vecPos, int nSize = 32);
    Ref<Object> addButton(std::string_view sName, std::string_view sLabelName, const Text& sLabel, float y);
    void addVolumeSlider(std::string_view sName, float y);
    /// Makes `bShown` and the button tell whether it plays. True if that has changed.
    static bool showPlaying(const Ref<Object>& goButton, bool& bShown, bool bPlaying);
    static void releaseSounds();

    void _onClick(const Ref<Object>& go);
    void _onSlider(const Ref<Object>& go, float fValue);

private:
    void _updateFadeIn();
    void _updateFadeOut();
};
