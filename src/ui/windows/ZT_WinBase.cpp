#include "ui/windows/ZT_WinBase.h"

#include "core/ZT_Sound.h"
#include "engine/ui/Label.h"
#include "ui/windows/ZT_DrawStyle.h"

REGISTER(ZT_WinBase)

void ZT_WinBase::setup(int nEntryId, int nPrevId) {
    this->nEntryId = nEntryId;
    this->nPrevId = nPrevId;
    object().setActive(false);  // until it comes in
}

bool ZT_WinBase::isFullyShown() const {
    ZT_DrawStyle* style = object().peek<ZT_DrawStyle>();
    return style && style->getState() == ZT_DrawStyle::PLAY;
}

void ZT_WinBase::press(ZT_WindowMng::E_BTN_TYPE eType, const Ref<Object>& sender) {
    if (!isFullyShown()) return;
    const auto [sound, call] = [&]() -> std::pair<Text, ZT_WindowMng::OnButtonClick> {
        switch (eType) {
            case ZT_WindowMng::ONE: return {sSeRightClick, buttons.right};
            case ZT_WindowMng::TWO: return {sSeLeftClick, buttons.left};
            case ZT_WindowMng::THREE: return {sSeCenterClick, buttons.center};
            default: return {sSeCloseClick, buttons.close};
        }
    }();
    ZT_Sound::loadPlaySE(sound, "");
    if (call) return call(sender ? sender : Ref<Object>(&object()), eType);
    if (eType == ZT_WindowMng::ZERO) close();
}

void ZT_WinBase::closeByEscape() {
    if (bEnableEscape && isFullyShown()) close();
}

void ZT_WinBase::leave() {
    if (!isInFront()) return;
    close();
    buttons.left({}, ZT_WindowMng::ONE);
}

void ZT_WinBase::readEscape(const WinParams& dicParam) {
    if (const Text* enabled = dicParam.find(ZT_WindowMng::KEY_ENABLE_ESCAPE)) bEnableEscape = *enabled == "1";
}

void ZT_WinBase::setText(std::string_view path, const Text& text) {
    Ref<Object> place = child(path);
    if (Label* label = place ? place->peek<Label>() : nullptr) label->setText(text);
}
