#include "avatar/stage/Avatar.h"
#include "core/AssetBundleMng.h"
#include "core/ZT_Master.h"
#include "core/ZT_Sound.h"
#include "engine/assets/Template.h"
#include "engine/draw/Painted.h"
#include "engine/motion/ClipPlayer.h"
#include "engine/object/Tween.h"
#include "ui/footer/Footer.h"

// --- the curtain ---

void Avatar::InitializeAnimation(Object*) {
    constexpr int layerOverPages = 9;
    Ref<Object> world = Object::findEvenHidden("3DWorld_Costume");
    Ref<Bundle> bundle = AssetBundleMng::getAssetBundle("uiparts");
    if (Ref<Template> stored = !nowChanging && bundle ? bundle->load<Template>("NowChanging.prefab") : nullptr) nowChanging = stored->instantiate(world);
    if (!nowChanging) return;
    nowChanging->setName(NOW_CHANGING_OBJECT);
    nowChanging->setPosition(ChangingPos);
    nowChanging->setScale({0.5f, 0.7f, 0.5f});
    nowChanging->setActive(false);
    ZT_Master::setMaterial_Shader(nowChanging, layerOverPages, [](Object& go) {
        if (Painted* renderer = go.peek<Painted>()) renderer->setLayerName("FG");
    });
}

void Avatar::blockTaps(bool isBlocked) {
    if (TapGuardObj) TapGuardObj->setActive(isBlocked);
    if (Ref<::Footer> footer = Footer ? Footer->get<::Footer>() : nullptr) footer->setButtonEnable(!isBlocked);
}

Routine Avatar::NowChanging(bool isChange, Done callback) {
    if (!nowChanging) InitializeAnimation();
    if (!CurtainObj && nowChanging) CurtainObj = nowChanging->child("Curtain");
    Ref<ClipPlayer> curtain = CurtainObj ? CurtainObj->get<ClipPlayer>() : nullptr;
    if (!curtain) co_return callback();
    changeAnimation = isChange;
    blockTaps(isChange);
    if (isChange) {
        nowChanging->setActive(true);
        nowChanging->setPosition(ChangingPos);
    }
    curtain->play(isChange ? "Curtain_Close" : "Curtain_Open");
    while (curtain && curtain->running() && curtain->playing()) co_await endOfFrame();
    if (isChange) {
        co_await nextFrame();
    } else {
        ZT_Sound::loadPlayCharaSE("vo_costume_change");
        if (!isChangingCharacter && !friendFlg) changeCostumeAnimation();
        if (nowChanging && !changeAnimation) nowChanging->setActive(false);  // unless it has been closed again meanwhile
    }
    callback();
}

// --- the models ---

void Avatar::doAvatarAnimation(int nCharacterId) {
    Ref<Object> model = userAvatar(nCharacterId);
    if (!model) return;
    Ref<Object>& shadow = slots_[nCharacterId - 1].shadow;
    if (Ref<Object> own = model->child("Shadow")) {  // it stays on the ground while she falls
        if (shadow) shadow->destroy();
        shadow = own;
        shadow->get<Painted>()->setOrder(-1);
        shadow->setParent(model->parent());
        shadow->setPosition(StartPos2);
    }
    if (shadow) {
        shadow->setScale({60, nCharacterId == 2 ? 44 : 11, 55});
        Tween::scale(shadow, {165, 44, 55}, {.time = 1.2f});
    }
    model->setPosition({320, -126, 0});
    Tween::move(model, StartPos2, {.time = nCharacterId == 6 ? 0.4f : 0.6f});
}

void Avatar::playOn(int nCharacter, ZT_Avatar::E_ANIM eAnim) {
    if (Ref<ZT_Avatar> model = modelOf(nCharacter)) model->playAnim_fixed(eAnim, true, 0);
}

void Avatar::rankupAvatarAnimation(int nCharacter) {
    if (Ref<ZT_Avatar> model = modelOf(nCharacter)) model->setAnimSpeed(2);
    playOn(nCharacter, ZT_Avatar::APPLAUSE);
    setAnimSpeed(nCharacter);
}

Routine Avatar::setAnimSpeed(int nCharacter) {
    co_await seconds(2);
    if (Ref<ZT_Avatar> model = modelOf(nCharacter)) model->setAnimSpeed(1);
    playOn(nCharacter, ZT_Avatar::STAND);
}
