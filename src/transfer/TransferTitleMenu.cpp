#include "transfer/TransferTitleMenu.h"

#include "core/AudioMng.h"
#include "core/ZT_Def.h"
#include "title/Title.h"
#include "transfer/TransferSteps.h"

REGISTER(TransferTitleMenu)

namespace {
void replace(const Ref<Object>& shown, const Ref<Object>& by, const char* sound = ZT_Def::SE_CLICK_OK) {
    AudioMng::playSE(sound);
    shown->setActive(false);
    by->setActive(true);
}
}  // namespace

void TransferTitleMenu::wake() {
    goTransferBox = child("TransferBox");
    goTranferConfirmBox = child("TransferConfirmBox");
    goTransferInputBox = child("TransferInputBox");
    goTransferPublishBox = child("TransferPublishBox");
    goTransferPublishIdConfirmBox = child("TransferPublishIdConfirmBox");
    TransferSteps::showMenu(*goTransferBox);
    TransferPassword = TransferSteps::showPublish(*goTransferPublishBox);
    codeText = goTransferInputBox->child("InputFieldId")->get<InputField>();
    passwordText = goTransferInputBox->child("InputFieldPassword")->get<InputField>();
    for (auto& hidden : {goTransferBox, goTranferConfirmBox, goTransferInputBox, goTransferPublishIdConfirmBox}) hidden->setActive(false);
}

void TransferTitleMenu::OnBackButtonClick() {
    if (isTop) return;
    AudioMng::playSE(ZT_Def::SE_CLICK_OK);
    object().getAbove<Title>()->gotoMode(Title::TITLE);
    isTop = true;
}

void TransferTitleMenu::OnDetailButton() { TransferSteps::openHelp(); }

// --- the old device ----------------------------------------------------------------------------------------------------------

void TransferTitleMenu::OnClickPublishButton() {
    if (isTop) return;
    AudioMng::playSE(ZT_Def::SE_CLICK_OK);
    isTop = TransferSteps::publish(TransferPassword->text(), bind(this, &TransferTitleMenu::_onPublishUserTransferAPI));
    if (!isTop) openNotice("Win_TransferPublish2", "Message_TransferPublish2");
}

void TransferTitleMenu::_onPublishUserTransferAPI(bool success) {
    isTop = false;
    if (!success) return;
    goTransferPublishBox->setActive(false);
    goTransferPublishIdConfirmBox->setActive(true);
    TransferSteps::showCode(*goTransferPublishIdConfirmBox);
}

void TransferTitleMenu::OnConfirmButtonClick() { replace(goTransferPublishIdConfirmBox, goTransferPublishBox); }
void TransferTitleMenu::OnTransferButton() { replace(goTransferPublishBox, goTransferPublishIdConfirmBox); }

// --- the new device ----------------------------------------------------------------------------------------------------------

void TransferTitleMenu::OnIDButton() { replace(goTransferBox, goTransferInputBox); }
void TransferTitleMenu::onClickCancelButton() { replace(goTransferBox, goTransferInputBox, ZT_Def::SE_CLICK_CANCEL); }
void TransferTitleMenu::OnClickCancelButton() { replace(goTransferInputBox, goTranferConfirmBox, ZT_Def::SE_CLICK_CANCEL); }

void TransferTitleMenu::OnClickSendButton() {
    AudioMng::playSE(ZT_Def::SE_CLICK_OK);
    if (!TransferSteps::confirm(codeText->text(), passwordText->text(), bind(this, &TransferTitleMenu::_onConfirmUserTransferAPI)))
        openNotice("Win_ErrorIncorrect", "Message_TransferConfirm");
}

void TransferTitleMenu::_onConfirmUserTransferAPI(bool success) {
    if (success && !TransferSteps::keepConfirmed(codeText->text(), passwordText->text())) openNotice("Win_ErrorIncorrect", "Message_TransferConfirm");
}

void TransferTitleMenu::OnClickStartButton() { TransferSteps::start(bind(this, &TransferTitleMenu::_onStartUserTransferAPI)); }

void TransferTitleMenu::_onStartUserTransferAPI(bool success) {
    if (success) TransferSteps::openQuit(bind(this, &TransferTitleMenu::onWindowClick));
}

void TransferTitleMenu::openNotice(const char* sName, const char* sTextId) {
    TransferSteps::openNotice(sName, sTextId, bind(this, &TransferTitleMenu::onWindowClick));
}

void TransferTitleMenu::onWindowClick(const Ref<Object>& goWindow, ZT_WindowMng::E_BTN_TYPE) {
    goWindow->name() == "Win_TransferQuit" ? TransferSteps::quit() : TransferSteps::closeNotice();
}
