/*
 * Shows the details of a song in a common window. The static open packs the song into text
 * parameters, setParam unpacks them once the window exists, and the two buttons then use what it
 * has kept.
 */
#include "quest/map/MusicDetailDialog.h"

#include "core/ZT_CommonText.h"
#include "core/ZT_Sound.h"
#include "data/records/System.h"
#include "engine/app/Device.h"
#include "engine/ui/Label.h"

REGISTER(MusicDetailDialog)

namespace {
constexpr char musicUrlKey[] = "url";
constexpr char musicLinkText[] = "<color=#2200CC>Website...</color>";
}  // namespace

void MusicDetailDialog::open(const M_MUSIC& mMusic, ZT_WindowMng::OnButtonClick onWindowClick) {
    using namespace ZT_WindowMng;
    ZT_Sound::playClick();
    const bool hasLink = mMusic.URL.find("http://") != Text::npos || mMusic.URL.find("https://") != Text::npos;
    const Text message = ZT_CommonText::Get("MusicDetail", mMusic.COMPOSER, mMusic.SONGWRITER, hasLink ? musicLinkText : "", mMusic.COMMENT);
    // The address travels under a key of this window's own, and setParam picks it up again by the
    // same key.
    addLoadPrefab(CHANGE, "Win_MusicDetail", COMMON_PREFAB_PATH,
                  {{musicUrlKey, mMusic.URL}, {KEY_TITLE, mMusic.MUSIC_NAME}, {KEY_MESSAGE, message}, {KEY_C_BTN, ZT_CommonText::Get("Close")}},
                  {.right = std::move(onWindowClick)});
}

void MusicDetailDialog::setParam(const WinParams& dicParam) {
    using namespace ZT_WindowMng;
    // The text may sit on a child of "Message" or on "Message" itself.
    const char* message = child("Message/Text") ? "Message/Text" : "Message";
    if (const Text* text = dicParam.find(KEY_TITLE)) setText("Title/Text", *text);
    if (const Text* text = dicParam.find(KEY_MESSAGE)) setText(message, *text);
    // An alignment that is not a number leaves the label as it is.
    if (const Text* text = dicParam.find(KEY_MESSAGE_ALIGNMENT); text && readInt(*text) && child(message))
        child(message)->get<Label>()->setAlign(Align(*readInt(*text)));
    if (const Text* text = dicParam.find(KEY_C_BTN)) setText("Button/CenterButton/Text", *text);
    if (const Text* text = dicParam.find(musicUrlKey)) sUrl = *text;
}

/// Nothing but a web address reaches the system's handler.
void MusicDetailDialog::OnGoToUrlButton() {
    if (sUrl.size() > 8 && (sUrl.starts_with("http://") || sUrl.starts_with("https://"))) Device::browser->open(sUrl);
}

void MusicDetailDialog::CloseDialog() {
    // Taps are ignored until the window stands fully open.
    if (!isFullyShown()) return;
    ZT_Sound::playClick();
    if (buttons.right) buttons.right(&object(), ZT_WindowMng::ONE);
}
