/*
 * Sends the typed code and password to TransferSteps and waits for the answer in
 * _onConfirmUserTransferAPI. The active scene decides what follows: home goes on to its confirm
 * page, while the title, where home() is not used, asks in a window.
 */
#include "transfer/TransferInputId.h"

#include "core/ZT_CommonText.h"
#include "core/ZT_Sound.h"
#include "engine/assets/Scene.h"
#include "home/HomePages.h"
#include "title/Title.h"
#include "transfer/TransferSteps.h"
#include "ui/windows/ZT_DrawStyle.h"

REGISTER(TransferInputId)

using namespace ZT_WindowMng;

namespace {
bool isTitle() { return Scene::active() == "Title"; }
}  // namespace

void TransferInputId::onPageStart() {
    Ref<Object> transferInputBox = child("TransferInputBox");
    codeText = transferInputBox->child("InputFieldId")->get<InputField>();
    passwordText = transferInputBox->child("InputFieldPassword")->get<InputField>();
    if (isTitle()) drawParts();  // nobody else asks for it there
    else transferInputBox->get<ZT_DrawStyle>()->setBasePos({0, -78, 0});
}

void TransferInputId::OnClickSendButton() {
    if (!isDraw()) return;
    ZT_Sound::playClick();
    // When confirm returns false, the dialog for incorrect input opens right here, without waiting
    // for the callback.
    if (!TransferSteps::confirm(codeText->text(), passwordText->text(), bind(this, &TransferInputId::_onConfirmUserTransferAPI)))
        TransferSteps::openIncorrect(false);
}

void TransferInputId::OnClickCancelButton() {
    if (!isDraw()) return;
    ZT_Sound::playClick(false);
    isTitle() ? object().getAbove<Title>()->gotoMode(Title::TITLE) : home().prevPage();
}

void TransferInputId::_onConfirmUserTransferAPI(bool success) {
    // An answer that comes after the page has gone is dropped, as is a failed one.
    if (!success || !isDraw()) return;
    // The fields are read again here, so keepConfirmed gets what they hold now. If it refuses, the
    // page stays and the dialog opens.
    if (!TransferSteps::keepConfirmed(codeText->text(), passwordText->text())) return TransferSteps::openIncorrect(false);
    if (!isTitle()) return home().changePage(Home::TRANSFER_CONFIRM);
    const OnButtonClick onClick = bind(this, &TransferInputId::onWindowClick);
    addCommonNoTitlePrefab(CHANGE, "Win_CheckTransfer",
                           {{KEY_MESSAGE, "引継ぎを開始します。\nよろしいですか？"},
                            {KEY_R_BTN, ZT_CommonText::Get("Yes")},
                            {KEY_L_BTN, ZT_CommonText::Get("No")}},
                           TWO, {.right = onClick, .left = onClick});
}

// ONE is the right button, yes, and starts the transfer; any other closes the window.
void TransferInputId::onWindowClick(const Ref<Object>&, E_BTN_TYPE eType) {
    eType == ONE ? TransferSteps::start(false) : closeWindow(0);
}
