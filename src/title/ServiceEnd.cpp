/*
 * Shows the page that remains after the end of the service and opens the refund page in the
 * browser. start() loads the stored player first, because the id on the page and the refund link
 * are both made from that status. The version and the sound volumes come from the device itself,
 * without a request to a server.
 */
#include "title/ServiceEnd.h"

#include "core/AudioMng.h"
#include "core/VersionInfo.h"
#include "core/ZT_Config.h"
#include "core/ZT_Loading.h"
#include "core/ZT_Master.h"
#include "data/ZT_PlayerPrefs.h"
#include "data/ZT_User.h"
#include "engine/app/Device.h"
#include "engine/app/Settings.h"
#include "engine/base/Encoding.h"
#include "engine/base/Format.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "net/LocalServer.h"

REGISTER(ServiceEnd)

void ServiceEnd::start() {
    ZT_Master::setSceneNum(ZT_Master::E_SCENE_NUM::TITLE);
    ZT_User::loadUserStatus();
    goCanvasUI->get<Canvas>()->setLayerName("FG");
    // Full volume, 1, is the default when nothing was stored.
    AudioMng::setVolumeSe(ZT_PlayerPrefs::getData(ZT_PlayerPrefs::CONFIG_SE_VOLUME, 1));
    AudioMng::setVolumeBgm(ZT_PlayerPrefs::getData(ZT_PlayerPrefs::CONFIG_BGM_VOLUME, 1));
    goLayout->child("UserId")->get<Label>()->setText(ZT_User::ConvertDispUserID(ZT_User::Status()->USER_ID));
    // The debug pattern adds the build version on a second line; the other pattern ignores the
    // second argument.
    const Text pattern = ZT_Master::isVersion_enableDebug({ZT_Master::E_VERSION::V_0_30_0}) ? "Version : {0}\n({1})" : "Version : {0}";
    goLayout->child("AppVersion")->get<Label>()->setText(format(pattern, VersionInfo::getAppliVersion(), VersionInfo::getBuildVersion()));
    ZT_Loading::startFadeIn();
}

void ServiceEnd::onClick(Object* button) {
    // The button is recognised by the name of its object, so renaming that object disconnects the
    // refund.
    if (button && button->name() == "Btn_Refund") Device::browser->open(refundUrl());
}

/// Proves by a digest that the link comes from this player's game. Straight from the start nobody has told the web address yet.
Text ServiceEnd::refundUrl() const {
    const Text& set = Settings::text("web-address");
    const Text& told = ZT_Config::getInstance().sWebUrl;
    // The address told by the server goes first, then the setting, then the local server. Only the
    // last gets a slash here; the others must bring their own, since "refund/" follows directly.
    const Text web = !told.empty() ? told : set.empty() ? Text(LocalServer::webAddress() + "/") : set;
    const Text id = ZT_User::ConvertDispUserID(ZT_User::Status()->USER_ID), uuid = ZT_User::Status()->UUID;
    // The digest covers the displayed id, the UUID and the salt, joined in this order without
    // separators. Whoever checks it must join them the same way, so a change to the form of the id
    // changes the hash as well.
    return format("{0}refund/index.php?uid={1}&key={2}&hash={3}", web, id, uuid,
                  sha1(id + uuid + Settings::text("refund-salt")));
}
