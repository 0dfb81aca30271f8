/*
 * Gives window scripts their common handling of buttons, closing and parameters. `setup` stores
 * the ids that later tell whether the window is in front and what `close` passes to the window
 * manager. The four click operations run through `press`, which checks that the window is ready,
 * plays a sound and calls the opener. `readCommonKeys` fills in texts, pictures and sounds, and
 * absent keys leave things as they are.
 */
#include "ui/windows/ZT_WinBase.h"

#include "core/AssetBundleMng.h"
#include "core/GX_Sprite.h"
#include "core/ZT_Def.h"
#include "core/ZT_Sound.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "ui/windows/ZT_DrawStyle.h"

REGISTER(ZT_WinBase)

namespace {
/// A sprite of a bundle's atlas, of a bundle itself, or of the common atlas.
Ref<Sprite> findSprite(const Text& bundle, const Text& asset, const Text& name) {
    // No bundle name means the common atlas. With a bundle, an empty `name` loads `asset` as a
    // single sprite, otherwise `name` is sought among the sprites of `asset`. The result is null
    // if the bundle isn't there.
    if (bundle.empty()) return GX_Sprite::getSprite(ZT_Def::TEX_NAME_SYS, name);
    Ref<Bundle> source = AssetBundleMng::getAssetBundle(bundle);
    if (!source) return {};
    return name.empty() ? source->load<Sprite>(asset) : GX_Sprite::getSprite(source->loadAll<Sprite>(asset), name);
}
}  // namespace

void ZT_WinBase::setup(int nEntryId, int nPrevId) {
    this->nEntryId = nEntryId;
    this->nPrevId = nPrevId;
    object().setActive(false);  // until it comes in
}

bool ZT_WinBase::isFullyShown() const {
    ZT_DrawStyle* style = object().peek<ZT_DrawStyle>();
    // A window without a style never counts as fully shown, so `isInFront` is false for it too.
    return style && style->getState() == ZT_DrawStyle::PLAY;
}

void ZT_WinBase::press(ZT_WindowMng::E_BTN_TYPE eType, const Ref<Object>& sender) {
    // One that makes way for another may still be coming in, but its press has been taken.
    const bool isReady = bPressEarly ? !bClosing && ZT_WindowMng::getCurrentWindowId() == nEntryId &&
                                           object().get<ZT_DrawStyle>()->getActType() == ZT_DrawStyle::IN
                                     : isFullyShown();
    if (!isReady) return;
    // Sound and call are copied out of the members, so the call outlasts a window that it
    // destroys. Mind the order: ONE is the right button, TWO the left.
    const auto [sound, call] = [&]() -> std::pair<Text, ZT_WindowMng::OnButtonClick> {
        switch (eType) {
            case ZT_WindowMng::ONE: return {sSeRightClick, buttons.right};
            case ZT_WindowMng::TWO: return {sSeLeftClick, buttons.left};
            case ZT_WindowMng::THREE: return {sSeCenterClick, buttons.center};
            default: return {sSeCloseClick, buttons.close};
        }
    }();
    ZT_Sound::loadPlaySE(sound, "");
    // With a listener nothing closes here, not even for ZERO; that is then up to the opener.
    if (call) return call(sender ? sender : Ref<Object>(&object()), eType);
    if (eType == ZT_WindowMng::ZERO) close();
}

void ZT_WinBase::closeByEscape() {
    if (bEnableEscape && isFullyShown()) close();
}

void ZT_WinBase::leave() {
    if (!isInFront()) return;
    // The window manager hears of the closing first, so whatever the opener's call opens comes
    // after it.
    close();
    buttons.left({}, ZT_WindowMng::ONE);
}

void ZT_WinBase::readEscape(const WinParams& dicParam) {
    // A present key allows the back key just with "1"; an absent one keeps the current setting.
    if (const Text* enabled = dicParam.find(ZT_WindowMng::KEY_ENABLE_ESCAPE)) bEnableEscape = *enabled == "1";
}

void ZT_WinBase::readCommonKeys(const WinParams& dicParam) {
    using namespace ZT_WindowMng;
    // Presence decides, not content: an empty value is still handed on and can clear a text.
    auto use = [&dicParam](const char* key, auto act) {
        if (const Text* value = dicParam.find(key)) act(*value);
    };
    // Some windows have a single plain button in the place of the dialog's three.
    const bool isPlain = child("CenterBtn") && !child("Button/CenterButton");
    const char* center = isPlain ? "CenterBtn" : "Button/CenterButton/Button";
    struct Side {
        const char *name, *text, *type;
    };
    for (auto [name, text, type] : {Side{"Left", KEY_L_BTN, KEY_L_TYPE},
                                    {"Right", KEY_R_BTN, KEY_R_TYPE},
                                    {"Center", KEY_C_BTN, KEY_C_TYPE}}) {
        const bool isCenter = name == std::string_view("Center");
        // "Left" gives "Button/LeftButton/", with the label at "Text" and the picture at "Button"
        // below it. A plain center button carries the picture itself, hence the separate path in
        // `center`.
        const Text place = isCenter && isPlain ? Text("CenterBtn/") : Text(Text("Button/") + name + "Button/");
        use(text, [&](const Text& value) { setText(place + "Text", value); });
        Ref<Object> picture = isCenter ? child(center) : child(place + "Button");
        if (!picture) continue;
        use(type, [&](const Text& value) {
            const char* name = value == "0" ? BTN_COMMON_NO : BTN_COMMON_YES;
            picture->get<Image>()->setSprite(GX_Sprite::getSprite(ZT_Def::TEX_NAME_SYS, name));
        });
    }
    auto setPicture = [&](const char* path, const char* bundle, const char* asset, const char* name) {
        Ref<Object> picture = child(path);
        // The asset's key decides: without it the picture stays, even if a bundle or a sprite name
        // is given.
        if (picture && dicParam.has(asset))
            picture->get<Image>()->setSprite(findSprite(dicParam.get(bundle), dicParam.get(asset), dicParam.get(name)));
    };
    // Comes after the loop, so a picture of the opener's choice replaces the one that KEY_C_TYPE
    // set.
    setPicture(center, KEY_C_ASSET_PATH, KEY_C_ASSET_NAME, KEY_C_SP_NAME);
    setPicture("BG", KEY_BG_ASSET_PATH, KEY_BG_ASSET_NAME, KEY_BG_SP_NAME);

    use(KEY_SE_L_CLICK, [this](const Text& name) { sSeLeftClick = name; });
    use(KEY_SE_R_CLICK, [this](const Text& name) { sSeRightClick = name; });
    use(KEY_SE_C_CLICK, [this](const Text& name) { sSeCenterClick = name; });
    use(KEY_SE_CLOSE, [this](const Text& name) { sSeCloseClick = name; });
    readEscape(dicParam);
}

void ZT_WinBase::setText(std::string_view path, const Text& text) {
    Ref<Object> place = child(path);
    // Missing objects and labels are passed over, so a window may lack parts of the common layout.
    if (Label* label = place ? place->peek<Label>() : nullptr) label->setText(text);
}
