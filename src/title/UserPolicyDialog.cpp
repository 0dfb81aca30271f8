#include "title/UserPolicyDialog.h"

#include "core/AudioMng.h"
#include "core/ZT_Config.h"
#include "core/ZT_Def.h"
#include "engine/app/Device.h"

REGISTER(UserPolicyDialog)

void UserPolicyDialog::OnGoToPolicyButton() {
    AudioMng::playSE(ZT_Def::SE_CLICK_OK);
    Device::browser->open(ZT_Config::getInstance().sWebUrl + "/policy/index.php");
}
