#pragma once
#include "engine/assets/Bundle.h"
#include "engine/ui/Image.h"

/// Shows a sprite of an asset bundle: at once if it is in memory, else as soon as the bundle has come. What does not exist
/// becomes the picture of something unknown.
class ZT_ImageLoader : public Component {
    COMPONENT(ZT_ImageLoader)
public:
    enum E_STATE { NONE, INIT, LOAD, DRAW };

    bool bLoading = true;  // a circle turns until there is a picture
    ATTRIBUTE("loading", bLoading);

    /// May be called again for another sprite.
    void setup_assetBundle(const Text& sAssetPath, const Text& sSpriteName);
    /// Waits for nothing any more; what is shown stays.
    void giveUp();
    E_STATE getState() const { return ePhase_; }

    void wake() override { prepare(); }
    void start() override;

protected:
    /// With none if there is no such sprite.
    virtual void show(const Ref<Sprite>& sprite);
    const Text& spriteName() const { return sName_; }

private:
    void prepare();
    void changePath(const Text& sAssetPath);
    void onBundle(const Text& sAssetPath, const Ref<Bundle>& bundle);
    Text cacheKey() const { return sPath_ + sName_; }

    E_STATE ePhase_ = NONE;
    Text sPath_, sName_;
    Ref<Object> goLoadIcon_;
};
