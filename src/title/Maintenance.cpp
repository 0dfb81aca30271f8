/*
 * Fills the maintenance page and finds the way back to the title. onEnable() writes the texts and
 * uncovers the screen. The update button sends StartAppAPI again: if the reply still tells of
 * maintenance, the texts are written anew, otherwise a window announces the end and its button
 * loads the title scene. The dates live in the preferences and are removed once they have been
 * shown.
 */
#include "title/Maintenance.h"

#include "core/ZT_CommonText.h"
#include "core/ZT_Config.h"
#include "core/ZT_GameMain.h"
#include "core/ZT_GameMaster.h"
#include "core/ZT_Loading.h"
#include "core/ZT_Sound.h"
#include "data/ZT_GameData.h"
#include "data/ZT_PlayerPrefs.h"
#include "data/records/Replies.h"
#include "engine/app/Device.h"
#include "engine/ui/Label.h"
#include "net/ZT_ApiMng.h"
#include "title/StartRequests.h"

REGISTER(Maintenance)

using namespace ZT_PlayerPrefs;

namespace {
constexpr char standardMessage[] =
    "ただいまメンテナンスのため、\n一部サービスを休止させて頂きます。\nお客様にはご不便をおかけ致しますが、\n何卒ご理解頂きますようお願い申し上げます。";

void forgetDates() {
    remove(MENTENANCE_STARTDATE);
    remove(MENTENANCE_ENDDATE);
    save();
}
}  // namespace

void Maintenance::onEnable() {
    SetDateMessage();
    ZT_Loading::startFadeIn();
}

void Maintenance::SetDateMessage() {
    const Text& word = ZT_GameMaster::getInstance().sMaintenanceWord;
    const Text end = getData(MENTENANCE_ENDDATE);
    // One date alone counts as none.
    const bool isKnown = !getData(MENTENANCE_STARTDATE).empty() && !end.empty();
    Ref<Object> message = child("MaintenanceMessage");
    message->get<Label>()->setText(word.empty() ? Text(standardMessage) : word);
    // Without the date below it the message gets more height, 360 instead of 200.
    message->setSize({message->size().x, isKnown ? 200 : 360});
    child("DateMessage")->get<Label>()->setText("終了予定時刻\n" + end);
    child("DateMessage")->setActive(isKnown);
    child("AttentionMessage")->setActive(isKnown);
    // The next call therefore shows a time only if both dates have been stored again in between.
    if (isKnown) forgetDates();
}

void Maintenance::onTapUpdateButton() {
    ZT_Sound::playClick();
    ZT_ApiMng::send(make<StartAppAPI>(bind(this, &Maintenance::onCheckMaintenanceAPI)));
}

void Maintenance::onCheckMaintenanceAPI(bool success) {
    if (!success) return;
    // Maintenance arrives here as a success, because StartAppAPI accepts that code in the title
    // scene; the code itself has to tell the two cases apart.
    if (ZT_ApiMng::isMaintenance(gameData().cResult->CODE)) return SetDateMessage();
    ZT_WindowMng::tell("Win_MaintenanceEnd", "", ZT_CommonText::Get("Maintenance_End_DialogMessage"),
                       bind(this, &Maintenance::onWindowClick));
}

void Maintenance::onWindowClick(const Ref<Object>&, ZT_WindowMng::E_BTN_TYPE) {
    ZT_Sound::playClick();
    // Dates stored since the page was last written must not turn up at a later maintenance.
    forgetDates();
    ZT_WindowMng::closeWindow(0);
    ZT_Loading::drawFade();
    ZT_GameMain::changeScene(ZT_GameMain::TITLE);
}

void Maintenance::onSocialPageBtnClick() {
    const Text account = ZT_CommonSetting::Get("TWITTER_URL");
    // The web address has to end in a slash, since "account/" is appended directly.
    Device::browser->open(account.empty() ? Text(ZT_Config::getInstance().sWebUrl + "account/") : account);
}
