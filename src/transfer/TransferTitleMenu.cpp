/*
 * Runs a whole transfer inside the title scene, showing one child box at a time. Most buttons just
 * play a sound and switch boxes, while TransferSteps checks and sends the input and answers
 * through the two callbacks. The back and publish buttons share isTop and ignore taps while it is
 * set.
 */
#include "transfer/TransferTitleMenu.h"

#include "core/ZT_Sound.h"
#include "title/Title.h"
#include "transfer/TransferSteps.h"

REGISTER(TransferTitleMenu)

void TransferTitleMenu::wake() {
    TransferSteps::showMenu(*child("TransferBox"));
    TransferPassword = TransferSteps::showPublish(*child("TransferPublishBox"));
    codeText = child("TransferInputBox/InputFieldId")->get<InputField>();
    passwordText = child("TransferInputBox/InputFieldPassword")->get<InputField>();
    child("TransferPublishBox/Further/LastBtn")->setActive(false);  // until there is one
    showBox("TransferPublishBox");
}

void TransferTitleMenu::press(std::string_view name, bool isOk) {
    ZT_Sound::playClick(isOk);
    showBox(name);
}

// The name must be that of a direct child; one that matches none would hide them all.
void TransferTitleMenu::showBox(std::string_view name) {
    for (Object* box : object().children()) box->setActive(box->name() == name);
}

void TransferTitleMenu::OnBackButtonClick() {
    if (isTop) return;
    ZT_Sound::playClick();
    object().getAbove<Title>()->gotoMode(Title::TITLE);
    // Stays set until onEnable clears it, so a second tap during the change of mode does nothing.
    isTop = true;
}

void TransferTitleMenu::OnConfirmButtonClick() { press("TransferPublishBox"); }
void TransferTitleMenu::OnTransferButton() { press("TransferPublishIdConfirmBox"); }
void TransferTitleMenu::OnIDButton() { press("TransferInputBox"); }
void TransferTitleMenu::onClickCancelButton() { press("TransferInputBox", false); }
void TransferTitleMenu::OnClickCancelButton() { press("TransferConfirmBox", false); }

void TransferTitleMenu::OnDetailButton() { TransferSteps::openHelp(); }

void TransferTitleMenu::OnClickPublishButton() {
    if (isTop) return;
    ZT_Sound::playClick();
    // True just when a request went out, which then blocks a second one and the way back. A
    // refused password leaves it false, so the player can try again at once.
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
    ZT_Sound::playClick();
    if (!TransferSteps::confirm(codeText->text(), passwordText->text(), bind(this, &TransferTitleMenu::_onConfirmUserTransferAPI)))
        TransferSteps::openIncorrect();
}

void TransferTitleMenu::_onConfirmUserTransferAPI(bool success) {
    if (!success) return;
    const bool isConfirmed = TransferSteps::keepConfirmed(codeText->text(), passwordText->text());
    // Follows the latest answer: a wrong code entered after a right one switches the start button
    // off again.
    child("TransferInputBox/StartBtn")->setActive(isConfirmed);
    if (!isConfirmed) TransferSteps::openIncorrect();
}

void TransferTitleMenu::OnClickStartButton() { TransferSteps::start(); }
