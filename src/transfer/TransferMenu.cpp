/*
 * Has TransferSteps fill the menu's box and open the help, and leads to the pages for publishing
 * or entering an ID.
 */
#include "transfer/TransferMenu.h"

#include "home/HomePages.h"
#include "transfer/TransferSteps.h"

REGISTER(TransferMenu)

void TransferMenu::onPageStart() { TransferSteps::showMenu(*child("TransferBox")); }
void TransferMenu::OnIDButton() { gotoPage(Home::TRANSFER_PUBLISH_ID); }
void TransferMenu::OnTransferButton() { gotoPage(Home::TRANSFER_INPUT_ID); }
void TransferMenu::OnDetailButton() { TransferSteps::openHelp(); }
