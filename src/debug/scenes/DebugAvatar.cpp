/*
 * Goes through a chain of phases, one a frame at most: it sets the stored bundle list and asks for
 * the bundle "common", waits for it, builds the avatar, fades in and then rests in PLAY.
 */
#include "debug/scenes/DebugAvatar.h"

#include "avatar/model/AvatarModel.h"
#include "core/AssetBundleMng.h"
#include "core/ZT_Loading.h"
#include "data/ZT_GameData.h"
#include "debug/scenes/StoredBundles.h"
#include "net/ZT_ApiAssetMng.h"

REGISTER(DebugAvatar)

void DebugAvatar::update() {
    if (ePhase == CONNECTING) return _updateConnecting();
    if (ePhase == SETUP) return _updateSetup();
    if (ePhase == FADE_IN) return _updateFadeIn();
}

void DebugAvatar::_updateConnecting() {
    gameData().dicM_AssetBundleList2 = storedBundles();
    ZT_ApiAssetMng::load("common", {});
    ePhase = SETUP;
}

void DebugAvatar::_updateSetup() {
    constexpr int noza = 1;
    // Returning keeps the phase at SETUP, so this is asked again every frame. Without the bundle
    // the scene never fades in.
    if (ZT_ApiAssetMng::isConnect() || !AssetBundleMng::isAssetBundle("common")) return;
    if (const Ref<ZT_Avatar> avatar = AvatarModel::create(ZT_Avatar::E_VERSION::SECOND, noza, nullptr)) {
        goChara = &avatar->object();
        goChara->setName("Noza");
        avatar->setPos({0, -2.2f, 0});
        avatar->drawAvatar(true);
    }
    // Outside the condition, so the scene also fades in when no avatar could be created.
    ZT_Loading::startFadeIn();
    ePhase = FADE_IN;
}

void DebugAvatar::_updateFadeIn() {
    if (!ZT_Loading::isFade()) ePhase = PLAY;
}
