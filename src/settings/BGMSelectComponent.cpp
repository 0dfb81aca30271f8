/*
 * Passes the clicks on a song's button to the page and switches the button between its playing and
 * idle looks. A click on a song asks the page for its levels, a click on a level has the page play
 * it. The page answers through StartPlaying and StopPlaying, which both end in showLook.
 */
#include "settings/BGMSelectComponent.h"

#include "core/ZT_CommonText.h"
#include "core/ZT_Sound.h"
#include "engine/base/Format.h"
#include "settings/BGMSetting.h"
#include "ui/widgets/UiParts.h"

REGISTER(BGMSelectComponent)

void BGMSelectComponent::setTrackTitle(const Text& title) {
    if (TitleLabel) TitleLabel->setText(title);
}

void BGMSelectComponent::setTrackLevel(const Text& level) {
    if (LvLabel) LvLabel->setText(level);
}

void BGMSelectComponent::setButtonSprite(const Ref<Sprite>& sprite) {
    if (ButtonFace) ButtonFace->setSprite(sprite);
}

void BGMSelectComponent::setPlayingIcon(const Ref<Sprite>& sprite) {
    if (NowPlaying) NowPlaying->setSprite(sprite);
}

void BGMSelectComponent::OnSelectThis() {
    // The button has to lie below the page in the object tree; elsewhere the click does nothing
    // and stays silent.
    const Ref<BGMSetting> page = object().getAbove<BGMSetting>();
    if (!page) return;
    ZT_Sound::playClick();
    page->SelectLevelDialog(AreaId, TrackNumber);
}

/// The buttons of the levels lie in a window, outside of the page.
void BGMSelectComponent::OnSelectLevel() {
    // SelectBGM makes the click's sound itself, so none is played here. A TrackLv of 3 goes out
    // with the text "LV.3".
    if (const Ref<BGMSetting> page = Object::findActive<BGMSetting>()) page->SelectBGM(TrackLv, format("LV.{0}", TrackLv), TrackNumber);
}

void BGMSelectComponent::showLook(bool isPlaying) {
    // Without the sprite the face stays as it was, while the icon, caption and colours still
    // change.
    if (const Ref<Sprite> face = UiParts::sprite(isPlaying ? "bgm_select_btn_on" : "bgm_select_btn")) setButtonSprite(face);
    if (NowPlaying) NowPlaying->object().setActive(isPlaying);
    if (Caption) {
        Caption->setText(ZT_CommonText::Get(isPlaying ? "BGM_Playing" : "Select"));
        Caption->setColor(isPlaying ? playingTextColor : captionColor);
    }
    for (const Ref<Label>& label : {TitleLabel, LvLabel})
        if (label) label->setColor(isPlaying ? playingTextColor : normalTextColor);
}
