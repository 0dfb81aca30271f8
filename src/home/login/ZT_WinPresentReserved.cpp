/*
 * Fills the window of a reserved present from the parameters it is opened with, and tells Home
 * when it closes. Escape, where allowed, takes the same way out as the button, so the check, the
 * sound and the notice hold for both.
 */
#include "home/login/ZT_WinPresentReserved.h"

#include "core/ZT_CommonText.h"
#include "core/ZT_Master.h"
#include "core/ZT_Sound.h"
#include "engine/base/Format.h"
#include "engine/ui/Image.h"
#include "home/Home.h"
#include "ui/widgets/UiParts.h"

REGISTER(ZT_WinPresentReserved)

void ZT_WinPresentReserved::setParam(const WinParams& dicParam) {
    setText("MenuDialog/Title/Text", dicParam.get("DialogTitle"));
    setText("MenuDialog/DialogMessage/Text", dicParam.get("DialogText"));
    setText("MenuDialog/PresentMessage/Text", dicParam.get("PresentMessage"));
    setText("MenuDialog/OKBtn/Text", ZT_CommonText::Get("PresentReserved_OkButtonText"));
    const Ref<Object> picture = child("MenuDialog/ItemImg");
    if (const Ref<Sprite> sprite = UiParts::sprite(lower(dicParam.get("AssetName")), lower(dicParam.get("AssetPath")))) {
        picture->get<Image>()->setSprite(sprite);
        // Keeps the height of the frame and fits the width to the sprite: in a frame 100 high, a
        // sprite of 200 by 400 is scaled by 0.25 to 50 by 100.
        picture->setSize(sprite->size() * (picture->size().y / sprite->size().y));  // the sign belongs on its corner
    }
    if (const int attribute = readInt(dicParam.get("AttributeType")).value_or(0); attribute > 0)
        ZT_Master::createAttributeIcon(attribute, "m", *picture, Align::upperLeft, {0, 0}, 40);
    readEscape(dicParam);
}

void ZT_WinPresentReserved::onClickEscape() {
    if (bEnableEscape) onCloseButtonClick();
}

void ZT_WinPresentReserved::onCloseButtonClick() {
    // A tap that arrives while another window lies on top is dropped.
    if (!isInFront()) return;
    ZT_Sound::playClick();
    if (const Ref<Home> home = Object::findActive<Home>()) home->_onClosePresentReserved();
    ZT_WindowMng::closeWindow(0);
}
