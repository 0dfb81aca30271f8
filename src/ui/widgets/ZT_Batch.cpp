/*
 * Makes a mark out of a base image and a number. setNum keeps the text in sNum_, so it may come
 * before start has made the number.
 */
#include "ui/widgets/ZT_Batch.h"

#include "core/GX_Sprite.h"
#include "core/ZT_Def.h"
#include "ui/widgets/GX_wxUtility.h"

REGISTER(ZT_Batch)

namespace {
constexpr float BASE_DEFAULT_SIZE = 64;
}

Ref<ZT_Batch> ZT_Batch::create(std::string_view sName, Object* goParent, const Text& sNum) {
    Ref<ZT_Batch> batch = GX_wxUtility::createGo(sName, goParent)->add<ZT_Batch>();
    batch->setNum(sNum);
    return batch;
}

void ZT_Batch::start() {
    Ref<Object> base =
        GX_wxUtility::createImage("Base", &object(), GX_Sprite::getSprite(ZT_Def::TEX_NAME_SYS, "_UI_Icon_Number.png"));
    base->setSizeDelta(vec2(BASE_DEFAULT_SIZE));
    number_ = ZT_Number::create("Number", &object(), "Num_Normal24", "ZT_SP_CommonNum", "Graphics/Common/Texture/");
    // Replaces the 0 that ZT_Number::create sets; an empty text leaves only the base visible.
    number_->setNum(sNum_);
}

void ZT_Batch::setNum(const Text& sNum) {
    sNum_ = sNum;
    if (number_) number_->setNum(sNum);
}
