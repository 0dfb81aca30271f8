#include "ui/widgets/ZT_ImageLoader.h"

#include "core/Debug.h"
#include "core/GX_Sprite.h"
#include "core/ZT_Def.h"
#include "net/ZT_ApiAssetMng.h"
#include "ui/widgets/LoadingCircle.h"

REGISTER(ZT_ImageLoader)

/// Nothing is shown until there is a sprite.
void ZT_ImageLoader::prepare() {
    if (ePhase_ == NONE) object().getOrAdd<Image>()->setEnabled(false);
}

void ZT_ImageLoader::start() {
    if (ePhase_ != NONE) return;
    if (bLoading && !goLoadIcon_) goLoadIcon_ = LoadingCircle::create(object());
    ePhase_ = INIT;
}

void ZT_ImageLoader::setup_assetBundle(const Text& sAssetPath, const Text& sSpriteName) {
    prepare();
    changePath(sAssetPath);
    sName_ = sSpriteName;
    if (auto sprites = GX_Sprite::getSprites(cacheKey()); sprites && !sprites->empty()) return show(sprites->front());
    ePhase_ = LOAD;
    get<Image>()->setEnabled(false);  // the former sprite would be a wrong one
    const auto onLoaded = [this, sAssetPath](const Ref<Bundle>& bundle) { onBundle(sAssetPath, bundle); };
    if (!ZT_ApiAssetMng::load(sAssetPath, bind(this, onLoaded))) show({});
}

void ZT_ImageLoader::giveUp() {
    prepare();
    changePath("");
    if (goLoadIcon_) goLoadIcon_->destroy();
    ePhase_ = DRAW;
}

/// Or the cells that a list has come to rest on would wait for the pictures of all that it has flown past.
void ZT_ImageLoader::changePath(const Text& sAssetPath) {
    if (ePhase_ == LOAD && sAssetPath != sPath_) ZT_ApiAssetMng::withdraw(sPath_, this);
    sPath_ = sAssetPath;
}

void ZT_ImageLoader::onBundle(const Text& sAssetPath, const Ref<Bundle>& bundle) {
    if (sAssetPath != sPath_) return;  // another picture is wanted by now
    if (!bundle) return Debug::Log("ASSET BUNDLE NULL ERROR : " + sPath_);
    const auto take = [this, key = cacheKey()](Ref<Sprite> sprite) {
        if (sprite) GX_Sprite::add(key, {sprite}, GX_Sprite::GAME);
        if (key == cacheKey()) show(sprite);
    };
    const Text file = sName_ + ".png";
    if (!bundle->takesLong(file, typeid(Sprite))) return take(bundle->load<Sprite>(file));
    bundle->loadLater<Sprite>(file, bind(this, take));
}

void ZT_ImageLoader::show(const Ref<Sprite>& sprite) {
    Ref<Image> image = get<Image>();
    image->setSprite(sprite ? sprite : GX_Sprite::getSprite(ZT_Def::TEX_NAME_SYS, "Card_Unknown.png"));
    image->setEnabled(true);
    if (goLoadIcon_) goLoadIcon_->destroy();
    ePhase_ = DRAW;
}
