/*
 * Sends the domain server request, loads two effect bundles after its reply and fades in once both
 * are there. Meanwhile `mEffect` holds the rows that have a path, and `exampleIndex` picks the one
 * that is named on screen and set off by a tap. Input is read in every phase, so a tap may come
 * before the bundles do; `setOff` then gets no object and does nothing.
 */
#include "debug/scenes/DebugEffect.h"

#include "core/AssetBundleMng.h"
#include "core/Debug.h"
#include "core/ZT_Loading.h"
#include "core/ZT_Master.h"
#include "data/records/Battle.h"
#include "debug/scenes/StoredBundles.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Collider.h"
#include "engine/draw/Drawable.h"
#include "engine/input/Input.h"
#include "engine/ui/Label.h"
#include "net/ZT_ApiAssetMng.h"
#include "net/ZT_ApiMng.h"
#include "title/StartRequests.h"

REGISTER(DebugEffect)

namespace {
constexpr const char* effectBundles[] = {"battle_effect_001", "stageeffect"};
}

void DebugEffect::start() {
    num = Object::find("EffectNum")->get<Label>();
    effect = Object::find("EffectName")->get<Label>();
    camera = Object::find("Effect_Camera")->get<Camera>();
    num->setText("0");
    for (auto& row : ZT_LocalData::loadData<M_EFFECT>())
        if (!row->EFFECT_PATH.empty()) mEffect.push_back(row);
}

void DebugEffect::update() {
    if (ePhase == CONNECTING) _updateConnecting();
    if (ePhase == FADE_IN) _updateFadeIn();
    if (Input::pressed() && groundCollider->isHit(*camera, Input::position(), 9999)) setOff();
    // The return lets the left key win when both are pressed in the same frame.
    if (Input::leftPressed()) return prevParticle();
    if (Input::rightPressed()) nextParticle();
}

void DebugEffect::_updateConnecting() {
    // Leaves CONNECTING first, so that the next frame does not send the request again. From WAIT
    // on, the callbacks move the phase.
    ePhase = WAIT;
    // Has to be filled before the reply comes, because `_onGetDomainServerAPI` looks up its
    // bundles here.
    dicM_AssetBundleList2 = storedBundles();
    ZT_ApiMng::send(make<GetDomainServerAPI>("0.0.61", bind(this, &DebugEffect::_onGetDomainServerAPI)));
}

void DebugEffect::_onGetDomainServerAPI(bool bConnect) {
    if (!bConnect) return Debug::Log("_onGetDomainServerAPI Error");
    for (const char* sName : effectBundles)
        if (const auto row = dicM_AssetBundleList2->get(sName)) ZT_ApiAssetMng::load(*row, bind(this, &DebugEffect::_GetAssetBundle));
}

void DebugEffect::_GetAssetBundle(const Ref<Bundle>& bundle) {
    // A null bundle is not counted, as the left side of the condition already returns. With two
    // bundles the first success gives 1 < 2 and returns, and the second goes on to the fade.
    if (!bundle || ++downloadCnt < std::ssize(effectBundles)) return;
    ZT_Loading::startFadeIn();
    ePhase = FADE_IN;
}

void DebugEffect::_updateFadeIn() {
    if (!ZT_Loading::isFade()) ePhase = PLAY;
}

void DebugEffect::setOff() const {
    constexpr int effectLayer = 9;
    const Ref<Object> go = spawnParticle();
    if (!go) return;
    ZT_Master::setMaterial_Shader(go, effectLayer, [](Object& part) {
        for (auto& drawn : part.getAll<Drawable>()) drawn->setLayerName("FG");
    });
    // Every tap creates a new object, so each gets its own delayed removal and they do not pile
    // up.
    go->destroy(5);
}

Ref<Object> DebugEffect::spawnParticle() const {
    if (mEffect.empty()) return {};
    const M_EFFECT& row = *mEffect[exampleIndex];
    const Ref<Object> go = AssetBundleMng::instantiate(row.EFFECT_PATH, format("{0}.prefab", row.EFFECT));
    // Height is kept from the template; only x and z are fixed.
    if (go) go->setPosition({0, go->position().y, 10});
    return go;
}

void DebugEffect::choose(int nStep) {
    const int nCount = int(mEffect.size());
    if (nCount == 0) return;
    // Adding the count keeps the sum from going below zero on a step back: with 4 effects, index 0
    // and step -1 give (0 - 1 + 4) % 4 = 3.
    exampleIndex = (exampleIndex + nStep + nCount) % nCount;
    UpdateUI();
}

void DebugEffect::UpdateUI() {
    if (mEffect.empty()) return;
    // Shown from 1, while the index counts from 0.
    num->setText(format("{0:00}/{1:00}", exampleIndex + 1, int(mEffect.size())));
    effect->setText(mEffect[exampleIndex]->EFFECT_NAME);
}
