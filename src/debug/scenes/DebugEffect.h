#pragma once
#include "core/SceneBase.h"
#include "data/Record.h"

class Bundle;
class Camera;
class Collider;
class Label;
struct M_ASSET_BUNDLE_LIST_2;
struct M_EFFECT;

/// Shows the effects of M_EFFECT: the arrow keys choose one, a tap on the ground sets it off.
class DebugEffect : public SceneBase {
    COMPONENT(DebugEffect)
public:
    enum E_PHASE { WAIT, CONNECTING, SETUP, FADE_IN, PLAY, FADE_OUT, MAX };
    E_PHASE ePhase = CONNECTING;
    int exampleIndex = 0;
    int downloadCnt = 0;
    Ref<Label> num, effect;
    Ref<Camera> camera;
    Ref<Collider> groundCollider;
    FIELD(groundCollider);
    std::vector<Ref<M_EFFECT>> mEffect;
    Ref<DicOf<M_ASSET_BUNDLE_LIST_2>> dicM_AssetBundleList2;

    void start() override;
    void update() override;

    Ref<Object> spawnParticle() const;  // none without its bundle or template
    void prevParticle() { choose(-1); }
    void nextParticle() { choose(1); }
    void UpdateUI();

private:
    void _updateConnecting();
    void _updateFadeIn();
    void _onGetDomainServerAPI(bool bConnect);
    void _GetAssetBundle(const Ref<Bundle>& bundle);
    void setOff() const;
    void choose(int nStep);
};
