#include "transfer/TransferMenu.h"

#include "core/AudioMng.h"
#include "core/ZT_CommonText.h"
#include "core/ZT_Config.h"
#include "core/ZT_Def.h"
#include "engine/app/Device.h"
#include "home/Home.h"
#include "transfer/TransferSteps.h"

REGISTER(TransferMenu)

void TransferMenu::onPageStart() {
    TransferSteps::showTexts(*child("TransferBox"), {{"TransferMessage", "Message_Transfer"},
                                                     {"HelpBtn", "Message_TransferDetailButton"},
                                                     {"IDBtn", "TransferID"},
                                                     {"TransferBtn", "Transfer"}});
}

void TransferMenu::OnIDButton() { gotoPage(Home::TRANSFER_PUBLISH_ID); }
void TransferMenu::OnTransferButton() { gotoPage(Home::TRANSFER_INPUT_ID); }

void TransferMenu::OnDetailButton() {
    AudioMng::playSE(ZT_Def::SE_CLICK_OK);
    Device::browser->open(ZT_CommonSetting::Get("HelpURL", ZT_Config::getInstance().sWebUrl + "/"));
}
