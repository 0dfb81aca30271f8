#include "transfer/TransferTitleMenu.h"

#include "core/AudioMng.h"
#include "core/ZT_Def.h"
#include "title/Title.h"
#include "transfer/TransferSteps.h"

REGISTER(TransferTitleMenu)

using namespace ZT_Def;

void TransferTitleMenu::wake() {
    TransferSteps::showMenu(*child("TransferBox"));
    TransferPassword = TransferSteps::showPublish(*child("TransferPublishBox"));
    codeText = child("TransferInputBox/InputFieldId")->get<InputField>();
    passwordText = child("TransferInputBox/InputFieldPassword")->get<InputField>();
    child("TransferPublishBox/Further/LastBtn")->setActive(false);  // until there is one
    showBox("TransferPublishBox");
}

void TransferTitleMenu::showBox(std::string_view name, const char* sound) {
    if (sound) AudioMng::playSE(sound);
    for (Object* box : object().children()) box->setActive(box->name() == name);
}

void TransferTitleMenu::OnBackButtonClick() {
    if (isTop) return;
    AudioMng::playSE(SE_CLICK_OK);
    object().getAbove<Title>()->gotoMode(Title::TITLE);
    isTop = true;
}

void TransferTitleMenu::OnConfirmButtonClick() { showBox("TransferPublishBox", SE_CLICK_OK); }
void TransferTitleMenu::OnTransferButton() { showBox("TransferPublishIdConfirmBox", SE_CLICK_OK); }
void TransferTitleMenu::OnIDButton() { showBox("TransferInputBox", SE_CLICK_OK); }
void TransferTitleMenu::onClickCancelButton() { showBox("TransferInputBox", SE_CLICK_CANCEL); }
void TransferTitleMenu::OnClickCancelButton() { showBox("TransferConfirmBox", SE_CLICK_CANCEL); }

void TransferTitleMenu::OnDetailButton() { TransferSteps::openHelp(); }

void TransferTitleMenu::OnClickPublishButton() {
    if (isTop) return;
    AudioMng::playSE(SE_CLICK_OK);
    isTop = TransferSteps::publish(TransferPassword->text(), bind(this, &TransferTitleMenu::_onPublishUserTransferAPI));
    if (!isTop) TransferSteps::openPasswordRule(*child("TransferPublishBox"));
}

void TransferTitleMenu::_onPublishUserTransferAPI(bool success) {
    if (!success) return;
    isTop = false;
    TransferSteps::showCode(*child("TransferPublishIdConfirmBox"));
    child("TransferPublishBox/Further/LastBtn")->setActive(true);
    showBox("TransferPublishIdConfirmBox");
}

void TransferTitleMenu::OnClickSendButton() {
    AudioMng::playSE(SE_CLICK_OK);
    if (!TransferSteps::confirm(codeText->text(), passwordText->text(), bind(this, &TransferTitleMenu::_onConfirmUserTransferAPI)))
        TransferSteps::openIncorrect();
}

void TransferTitleMenu::_onConfirmUserTransferAPI(bool success) {
    if (!success) return;
    const bool isConfirmed = TransferSteps::keepConfirmed(codeText->text(), passwordText->text());
    child("TransferInputBox/StartBtn")->setActive(isConfirmed);
    if (!isConfirmed) TransferSteps::openIncorrect();
}

void TransferTitleMenu::OnClickStartButton() { TransferSteps::start(); }
