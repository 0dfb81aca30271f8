/*
 * Lays a text out as a row of images, one for each character that has a sprite in the GX_Sprite
 * cache. The set-up stores the names and the look and draws at once if the atlas is cached;
 * otherwise the sprites come from the resources or, by callback, from a bundle, and onSprites
 * caches them. A text may be set earlier, since sNum_ keeps it and draw does nothing until the
 * phase is DRAW. An int or float is formatted by the look of that moment, so it belongs after the
 * set-up.
 */
#include "ui/widgets/ZT_Number.h"

#include <cmath>

#include "core/Debug.h"
#include "core/ResourceMng.h"
#include "engine/base/Format.h"
#include "engine/ui/Image.h"
#include "net/ZT_ApiAssetMng.h"
#include "ui/widgets/GX_wxUtility.h"
#include "ui/widgets/LoadingCircle.h"

REGISTER(ZT_Number)

namespace {
bool isDigit(char letter) { return letter >= '0' && letter <= '9'; }

/// What the pictures call a character.
char codeOf(char letter) {
    switch (letter) {
        case '-': return 'm';
        case '.': return 'P';
        case ',': return 'c';
        // 0 means that there is no picture; draw then skips the character and leaves no gap.
        default: return isDigit(letter) || letter == '+' ? letter : 0;
    }
}

// 'D' with 3 digits gives {0:D3}, which writes 7 as 007; with no digits the number keeps its
// default form.
Text pattern(char kind, int digits) { return digits >= 1 ? Text("{0:") + kind + toText(digits) + "}" : "{0}"; }
}  // namespace

// --- set-up ------------------------------------------------------------------------------------------------------------------

Ref<ZT_Number> ZT_Number::create(std::string_view sName, Object* goParent, const Text& sSpName, const Text& sAssetName,
                                 const Text& sAssetPath, const Look& look) {
    Ref<ZT_Number> number = GX_wxUtility::createGo(sName, goParent)->add<ZT_Number>();
    number->setup_resource(sSpName, sAssetName, sAssetPath, look);
    // Has to follow the set-up, which brings the look that formats it.
    number->setNum(0);
    return number;
}

Ref<ZT_Number> ZT_Number::createAssetBundle(std::string_view sName, Object* goParent, const Text& sSpName, const Text& sAssetName,
                                            const Text& sAssetPath, const Look& look) {
    Ref<ZT_Number> number = GX_wxUtility::createGo(sName, goParent)->add<ZT_Number>();
    number->setup_assetBundle(sSpName, sAssetName, sAssetPath, look);
    number->setNum(0);
    return number;
}

/// False if it is set up already, or has its pictures.
bool ZT_Number::begin(const Text& sSpName, const Text& sAssetName, const Text& sAssetPath, const Look& look) {
    // Relies on the order of E_STATE: LOAD, DRAW and TEXT all turn a further set-up away, even if
    // the first found no sprites.
    if (ePhase_ > INIT) return false;
    sSpName_ = sSpName;
    sAssetName_ = sAssetName;
    sAssetPath_ = sAssetPath;
    look_ = look;
    ePhase_ = INIT;
    if (!GX_Sprite::isLoadSprite(atlas())) return true;
    ePhase_ = DRAW;
    draw();
    return false;
}

void ZT_Number::setup_resource(const Text& sSpName, const Text& sAssetName, const Text& sAssetPath, const Look& look) {
    if (begin(sSpName, sAssetName, sAssetPath, look)) onSprites(Resources::loadAll<Sprite>(atlas()));
}

void ZT_Number::setup_assetBundle(const Text& sSpName, const Text& sAssetName, const Text& sAssetPath, const Look& look) {
    if (!begin(sSpName, sAssetName, sAssetPath, look)) return;
    // Phase and circle are ready before the load is asked for, so an answer within that call would
    // find both and not be overwritten.
    ePhase_ = LOAD;
    if (bLoading) goLoadIcon_ = LoadingCircle::create(object());
    if (!ZT_ApiAssetMng::load(sAssetPath, bind(this, &ZT_Number::onBundle))) onSprites({});
}

void ZT_Number::onBundle(const Ref<Bundle>& bundle) {
    if (!bundle) return Debug::Log("ASSET BUNDLE NULL ERROR : " + sAssetPath_);
    onSprites(bundle->loadAll<Sprite>(sAssetName_));
}

void ZT_Number::onSprites(GX_Sprite::Sprites sprites) {
    if (goLoadIcon_) goLoadIcon_->destroy();
    if (sprites.empty()) {
        ePhase_ = TEXT;
        return;
    }
    // From now on begin finds this atlas in the cache, and further numbers with it draw without
    // loading.
    GX_Sprite::add(atlas(), std::move(sprites), GX_Sprite::GAME);
    ePhase_ = DRAW;
    draw();
}

// --- the number --------------------------------------------------------------------------------------------------------------

void ZT_Number::setNum(int nNum) {
    // bComma wins over nDigitNum here: 1234567 becomes 1,234,567 without leading zeros.
    setNum(format(look_.bComma ? Text("{0:N0}") : pattern('D', look_.nDigitNum), nNum));
}

void ZT_Number::setNum(float fNum) {
    // With two digits 1234.5 becomes 1,234.50 or, without bComma, 1234.50. With none, the comma
    // form rounds to a whole number and the plain one keeps its decimals.
    setNum(format(look_.bComma ? Text("{0:N" + toText(look_.nDigitNum) + "}") : pattern('F', look_.nDigitNum), fNum));
}

void ZT_Number::setNum(const Text& sNum) {
    sNum_ = sNum;
    draw();
}

Ref<Sprite> ZT_Number::sprite(char letter) const {
    const char code = codeOf(letter);
    return code ? GX_Sprite::getSprite(atlas(), sSpName_ + "_" + code + ".png") : Ref<Sprite>();
}

/// Grows from the last digit to the left and is then moved into the middle.
void ZT_Number::draw() {
    if (ePhase_ != DRAW) return;
    // An empty text hides the whole object until another one is set.
    object().setActive(!sNum_.empty());
    const Ref<Sprite> zero = sprite('0');
    size_t used = 0;
    float pen = 0;
    // pen is the left edge of what is laid out so far. For "12" with widths 8 and 12, the 2 is
    // centred at -6 and the 1 at -16, and pen ends at -20.
    for (size_t i = sNum_.size(); i-- > 0;) {
        const Ref<Sprite> picture = sprite(sNum_[i]);
        if (!picture) continue;
        if (used == goNum_.size()) goNum_.push_back(GX_wxUtility::createImage(toText(int(used)), &object(), {}));
        const Ref<Object>& go = goNum_[used++];
        go->get<Image>()->setSprite(picture);
        go->setSizeDelta(picture->size());
        // Without a picture for 0 there is no common width, and digits keep their own.
        const bool isEqual = look_.ePack == EQUALITY && isDigit(sNum_[i]) && zero;
        const float width = isEqual ? std::trunc(zero->size().x) : picture->size().x;
        go->setAnchoredPosition({pen - width / 2, 0});
        pen -= width;
    }
    // When 7 follows 100, two images are left over; they are hidden and kept for the next longer
    // number.
    for (size_t i = 0; i < goNum_.size(); ++i) goNum_[i]->setActive(i < used);

    // In the example above, with no margin, the width is 20 and the shift 10, so the centres move
    // to 4 and -6 and the row spans -10 to 10.
    const float width = used * look_.fMargin - pen;
    for (size_t i = 0; i < used; ++i) goNum_[i]->setAnchoredPosition(goNum_[i]->anchoredPosition() + vec2(width / 2, 0));
    object().makeRect();
    object().setSizeDelta({width, used ? goNum_[0]->size().y : 0});
    const vec2 share = shareOf(Align(look_.eAlignment));
    // A pivot counts its height from the bottom, hence the reversed y.
    object().setPivot({share.x, 1 - share.y});
}
