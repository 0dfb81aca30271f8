/*
 * Serves the skip and auto buttons of a talk. A tap on skip opens a question whose two buttons
 * both come back to onWindowClick(), and the talk is skipped there through ZT_TalvekMng. Auto
 * copies the state of the toggle, which wake() looks up, into the ScenarioPlayer found by
 * Engine().
 */
#include "story/ZT_TalvekWexi.h"

#include "core/ZT_CommonText.h"
#include "core/ZT_Sound.h"
#include "engine/scenario/ScenarioPlayer.h"
#include "engine/ui/controls/Toggle.h"
#include "story/ZT_TalvekMng.h"

REGISTER(ZT_TalvekWexi)

namespace {
constexpr char SKIP_WINDOW[] = "Win_Skip_Talvek";
}

void ZT_TalvekWexi::wake() { goAutoBtn = child("Buttons/AutoButton")->get<Toggle>(); }

Ref<ScenarioPlayer> ZT_TalvekWexi::Engine() {
    // A search that finds nothing leaves the field empty, so the next call searches again.
    if (!engine) engine = Object::findActive<ScenarioPlayer>();
    return engine;
}

void ZT_TalvekWexi::OnTapSkip(bool) {
    using namespace ZT_WindowMng;
    ZT_Sound::playClick();
    const OnButtonClick onClick = bind(this, &ZT_TalvekWexi::onWindowClick);
    addCommonPrefab(CHANGE, SKIP_WINDOW,
                    {{KEY_TITLE, "会話スキップの確認"}, {KEY_MESSAGE, "スキップしてもよろしいですか？"},
                     {KEY_L_BTN, ZT_CommonText::Get("No")}, {KEY_R_BTN, ZT_CommonText::Get("Yes")}},
                    TWO, {.right = onClick, .left = onClick});
}

void ZT_TalvekWexi::OnTapAuto() {
    ZT_Sound::playClick();
    Engine()->isAuto = IsAuto();
}

// Also false before wake() has found the toggle.
bool ZT_TalvekWexi::IsAuto() const { return goAutoBtn && goAutoBtn->isOn(); }

void ZT_TalvekWexi::onWindowClick(const Ref<Object>& go, ZT_WindowMng::E_BTN_TYPE eBtnType) {
    if (go->name() != SKIP_WINDOW) return;
    ZT_WindowMng::closeWindow(0);
    // The window is closed for either answer; ONE alone skips the talk.
    if (eBtnType == ZT_WindowMng::ONE) ZT_TalvekMng::skipTalvek();
}

void ZT_TalvekWexi::ForceSkipInvalid() {
    // The manager and the player each keep a flag of their own, so both are cleared together.
    ZT_TalvekMng::bIsSkip = false;
    Engine()->isSkip = false;
}
