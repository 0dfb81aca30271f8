/*
 * Puts a half-size circle image under the given parent and turns it by a fixed step of five
 * degrees in each update, so its speed follows the frame rate.
 */
#include "ui/widgets/LoadingCircle.h"

#include "core/GX_Sprite.h"
#include "core/ZT_Def.h"
#include "ui/widgets/GX_wxUtility.h"

REGISTER(LoadingCircle)

Ref<Object> LoadingCircle::create(Object& goParent) {
    Ref<Object> go = GX_wxUtility::createImage("Loading", &goParent,
                                               GX_Sprite::getSprite(ZT_Def::TEX_NAME_SYS, "Card_Loading_LoadCircle.png"));
    go->setScale({0.5f, 0.5f, 1});
    go->add<LoadingCircle>();
    return go;
}

void LoadingCircle::update() {
    fRotate_ -= 5;
    if (fRotate_ <= 0) fRotate_ = 360 - fRotate_;
    object().setRotation(fRotate_);
}
