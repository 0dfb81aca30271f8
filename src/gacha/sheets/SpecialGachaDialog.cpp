/*
 * Lays out the stamp sheet, then plays what the draw has changed on it: the newly won cell lights
 * up, and a full sheet is stamped and celebrated. `InitDialog` sorts the cells by status and
 * starts the routines, which run one after the other. `isAllowClose` ties them to `CloseDialog`:
 * it is down while they play, so the dialog can't go in the middle of an animation. On closing,
 * the result page is told by name.
 */
#include "gacha/sheets/SpecialGachaDialog.h"

#include "cards/CardScreens.h"
#include "core/AssetBundleMng.h"
#include "core/ZT_Master.h"
#include "core/ZT_Sound.h"
#include "data/records/Gains.h"
#include "engine/motion/Animator.h"
#include "engine/ui/Image.h"
#include "gacha/GachaScreens.h"
#include "gacha/sheets/StampSheet.h"

REGISTER(SpecialGachaDialog)

void SpecialGachaDialog::InitDialog(GachaDetail::GachaTimesType type, const Ref<ListOf<L_SPECIAL_GACHA>>& specialGachaList,
                                    const Text& message, int sheetCount, int sheetMax, int sheetFlag) {
    using namespace GachaScreens;
    using enum GachaDetail::GachaTimesType;
    // Without a grid or a list nothing is played, and `isAllowClose` keeps its initial true, so
    // the dialog can still be closed.
    if (!ItemGrid || !specialGachaList) return;
    if (type == Single || type == Multi) dress(child("DialogBackground"), "SpecialGacha_Single_Background", SpecialGachaAssetPath);
    dress(child("MessageContainer/MessageBackground"), "LoginBonus_Bubble", SpecialGachaAssetPath);
    dress(child("MessageContainer/Zuri"), "LoginBonus_Zuri", SpecialGachaAssetPath);
    const bool allObtained = StampSheet::isAllObtained(sheetCount, sheetMax, sheetFlag);
    setMessage(allObtained ? "ガチャ特典は全て入手済みだよ！" : message);

    size_t obtained = 0;
    Ref<Object> getObj;
    for (auto& [cell, status] : StampSheet::lay(*ItemGrid, *specialGachaList, true)) {
        // The cell just won gets no stamp here; its mark comes with the animation. Open cells are
        // stamped only when the player is past the last sheet.
        StampSheet::setStamp(*cell, status == StampSheet::obtained || (status == StampSheet::open && allObtained));
        obtained += status == StampSheet::obtained || status == StampSheet::justObtained;
        if (status == StampSheet::justObtained) getObj = cell;
    }
    playAnimation(getObj, obtained == specialGachaList->size() || allObtained);
}

void SpecialGachaDialog::setMessage(const Text& message) { CardScreens::setText(&object(), "MessageContainer/MessageLayout", message); }

Routine SpecialGachaDialog::playAnimation(Ref<Object> getObj, bool isComp) {
    const Ref<Object> okButton = child("ButtonContainer/OKButton");
    // The flag goes down with the button because `CloseDialog` is public and can be reached
    // without it.
    okButton->setActive(isAllowClose = false);
    if (getObj) co_await playGetAnimation(getObj);
    if (isComp) co_await playCompleteAnimation(getObj);
    okButton->setActive(isAllowClose = true);
}

Routine SpecialGachaDialog::playGetAnimation(Ref<Object> obj) {
    co_await seconds(1);
    StampSheet::setGetAnimationActive(*obj, true);
    co_await animateAlpha(obj->child("Get")->get<Image>());
    ZT_Sound::loadPlaySE("SpecialGacha_Get");
}

Routine SpecialGachaDialog::animateAlpha(Ref<Image> image) {
    // Fades in over five frames, with alpha 0.2, 0.4, 0.6, 0.8 and 1.
    for (int fifths = 1; fifths <= 5; ++fifths) {
        image->setColor(Color(1, 1, 1, fifths / 5.f));
        co_await nextFrame();
    }
}

Routine SpecialGachaDialog::playStampAnimation(Ref<Object> obj) {
    const Ref<Animator> push = StampSheet::setStamp(*obj, true)->get<Animator>();
    push->setInt("LoginAchieved", 0);
    // The loop below ends as soon as the animator is not in the push state, so that state has to
    // be entered before the first check.
    push->evaluate();
    ZT_Sound::loadPlaySE("SpecialGacha_Stamp");
    while (push->isIn("LoginStamp_Push")) co_await nextFrame();
}

Routine SpecialGachaDialog::playCompleteAnimation(Ref<Object> obj) {
    // Without a newly won cell, as when everything was obtained before, the celebration starts at
    // once. Otherwise the "Get" mark stays for three seconds and then gives way to the stamp.
    if (obj) {
        co_await seconds(3);
        StampSheet::setGetAnimationActive(*obj, false);
        co_await playStampAnimation(obj);
        co_await seconds(1);
    }
    setCompleteAnimation();
    co_await seconds(2);
}

void SpecialGachaDialog::setCompleteAnimation() {
    const Ref<Object> canvas = Object::find("UI_Canvas");
    if (!canvas) return;
    // It hangs on the canvas and not on this dialog, so it doesn't vanish with it; `onDestroy` has
    // to remove it.
    completeObj = AssetBundleMng::instantiate(GachaScreens::SpecialGachaAssetPath, "SpecialGachaComplete", canvas);
    if (completeObj) ZT_Master::setMaterial_Shader(completeObj, 10);
    ZT_Sound::loadPlaySE("SpecialGacha_Complete");
}

void SpecialGachaDialog::CloseDialog() {
    // Takes the permission away while testing it, so a second tap before the object is gone has no
    // effect.
    if (!std::exchange(isAllowClose, false)) return;
    CardScreens::playClick();
    if (const Ref<Object> result = Object::find("GachaResult")) result->call("SpecialGachaDialogClose");
    object().destroy();
}

void SpecialGachaDialog::onDestroy() {
    if (completeObj) completeObj->destroy();
}
