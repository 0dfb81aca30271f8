/*
 * Opens the policy page in the device's browser, at a fixed path under the configured web address.
 */
#include "title/UserPolicyDialog.h"

#include "core/ZT_Config.h"
#include "core/ZT_Sound.h"
#include "engine/app/Device.h"

REGISTER(UserPolicyDialog)

void UserPolicyDialog::OnGoToPolicyButton() {
    ZT_Sound::playClick();
    Device::browser->open(ZT_Config::getInstance().sWebUrl + "/policy/index.php");
}
