#include "transfer/TransferTitleMenu.h"

#include "core/AudioMng.h"
#include "core/ZT_Def.h"
#include "title/Title.h"
#include "transfer/TransferSteps.h"

REGISTER(TransferTitleMenu)

void TransferTitleMenu::wake() {
    goTransferPublishBox = child("TransferPublishBox");
    goTransferPublishIdConfirmBox = child("TransferPublishIdConfirmBox");
    TransferPassword = TransferSteps::showPublish(*goTransferPublishBox);
    showBox(false);
}

void TransferTitleMenu::showBox(bool hasCode) {
    goTransferPublishBox->setActive(!hasCode);
    goTransferPublishIdConfirmBox->setActive(hasCode);
}

void TransferTitleMenu::OnBackButtonClick() {
    if (isTop) return;
    AudioMng::playSE(ZT_Def::SE_CLICK_OK);
    object().getAbove<Title>()->gotoMode(Title::TITLE);
    isTop = true;
}

void TransferTitleMenu::OnClickPublishButton() {
    if (isTop) return;
    AudioMng::playSE(ZT_Def::SE_CLICK_OK);
    isTop = TransferSteps::publish(TransferPassword->text(), bind(this, &TransferTitleMenu::_onPublishUserTransferAPI));
    if (!isTop) TransferSteps::openNotice("Win_TransferPublish2", "Message_TransferPublish2");
}

void TransferTitleMenu::OnConfirmButtonClick() {
    AudioMng::playSE(ZT_Def::SE_CLICK_OK);
    showBox(false);
}

void TransferTitleMenu::_onPublishUserTransferAPI(bool success) {
    isTop = false;
    if (!success) return;
    showBox(true);
    TransferSteps::showCode(*goTransferPublishIdConfirmBox);
}
