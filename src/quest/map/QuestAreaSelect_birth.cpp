// The birth of an area, and the camera's way there and back.

#include "core/AssetBundleMng.h"
#include "core/ZT_Master.h"
#include "core/ZT_Sound.h"
#include "engine/base/Format.h"
#include "engine/draw/Drawable.h"
#include "engine/motion/ClipPlayer.h"
#include "engine/object/Tween.h"
#include "engine/ui/controls/ScrollView.h"
#include "quest/map/QuestAreaSelect.h"
#include "quest/map/ZT_CameraHandler.h"

namespace {
constexpr float glideThereTime = 0.5f, glideHomeTime = 1, birthWatchTime = 2, scrollSettleTime = 0.2f;
}  // namespace

void QuestAreaSelect::AreaBirthAnimation() {
    // Works on the rows that takeAreaStatus has kept, so the status must have been fetched before.
    nArea = AreaRules::takeUnborn(listL_AreaStatus);
    WarpArea();
}

void QuestAreaSelect::WarpArea() {
    for (int id : nArea) {
        const Ref<Object> node = normalViewObj->child(format("AreaMap/Area_{0}", id));
        // Areas 5, 10, 15 and so on get the grand effect and its clip, the others the plain ones.
        const bool isGrand = id % 5 == 0;
        if (node) playBirth(*node, isGrand ? PlanetsBirthPrefab : "PlanetsBirth3", isGrand ? "PlanetsBirth" : "PlanetsBirth2");
    }
}

void QuestAreaSelect::WarpArea(const Ref<Object>& areaObj) {
    playBirth(*areaObj, PlanetsBirthPrefab, "");
    // Not awaited: the icon changes by itself while the effect plays.
    ChangeAreaIcon(areaObj);
}

void QuestAreaSelect::playBirth(Object& node, const char* sEffect, const char* sClip) {
    // A node that already carries an effect gets no second one, but its clip, sound and glide
    // still run.
    if (const Ref<Object> effect = node.child(PlanetsBirthPrefab) ? nullptr : AssetBundleMng::instantiate(AreaEffectPath, sEffect, &node)) {
        // The effect may come from "PlanetsBirth3"; under one common name the check above finds
        // either kind.
        effect->setName(PlanetsBirthPrefab);
        ZT_Master::setMaterial_Shader(effect, 12, [](Object& part) {
            if (Drawable* drawn = part.peek<Drawable>()) drawn->setLayerName("Quest"), drawn->setOrder(1);
        });
    }
    node.get<ClipPlayer>()->play(sClip);
    ZT_Sound::loadPlaySE("SE_Area_Birth", AreaEffectPath);
    SnapTo(node);
}

Routine QuestAreaSelect::ChangeAreaIcon(Ref<Object> areaObj) {
    co_await endOfFrame();
    // "Area_12" gives 12. A name without a number gives 0, the closed icon.
    showIcon(*areaObj, readInt(replaceAll(areaObj->name(), PreAreaName, "")).value_or(0));
    while (areaObj && areaObj->get<ClipPlayer>()->playing()) co_await nextFrame();
    // The node may have gone with the map while its clip was playing, so it is checked again.
    if (areaObj) areaObj->child(AreaZoneObjectName)->setActive(true);
}

void QuestAreaSelect::SnapTo(const Object& target) {
    // Off first, so that the handler does not move the camera against the glide.
    cameraHandler->isEnabled = false;
    glideTo(vec2(target.worldPosition()), glideThereTime);
    ChangeCameraHandlerStatus(isEnabled);
}

Routine QuestAreaSelect::ChangeCameraHandlerStatus(bool isEnabled) {
    // Counted from the start of the glide there: it arrives after 0.5 s, rests for 1.5 s, sets off
    // home at 2 s and is back at 3 s.
    co_await seconds(birthWatchTime);
    glideTo(vec2(0), glideHomeTime);
    co_await seconds(glideHomeTime);
    // closeMap has switched the handler off and hidden the arrows by then, and this would bring
    // them back.
    if (isMapClosed) co_return;
    cameraHandler->isEnabled = isEnabled;
    if (isEnabled) cameraHandler->SetArrow();
}

void QuestAreaSelect::glideTo(vec2 position, float seconds) {
    // Starts wherever the camera is now and ends at a depth of -10, whatever the target's own
    // depth.
    Tween::value(this, cameraHandler->object().worldPosition(), vec3(position, -10), bind(this, &QuestAreaSelect::ScrollSnap),
                 {.time = seconds, .ease = Ease::cubicInOut});
}

void QuestAreaSelect::ScrollSnap(vec3 position) { cameraHandler->object().setWorldPosition(position); }

Routine QuestAreaSelect::ResetScrollView() {
    co_await seconds(scrollSettleTime);
    // The map may have been closed during the wait.
    if (!normalViewObj) co_return;
    normalViewObj->get<ScrollView>()->setHorizontalPosition(0);
    normalViewObj->get<ScrollView>()->setVerticalPosition(0);
}

Routine QuestAreaSelect::DisableScrollRect(bool isOpen) {
    co_await seconds(scrollSettleTime);
    if (normalViewObj && !isOpen) normalViewObj->get<ScrollView>()->setEnabled(false);
}
