/*
 * Binds the newer rig's objects to the sheets of a costume, swaps controllers and special clips,
 * and can dress her straight from built-in resources. Both setAnimator and the setup by folders
 * call _init first, so they may come before anything else has found the parts. The setup by
 * folders paints at once and waits for no bundle.
 */
#include "avatar/model/ZT_AvatarV2.h"

#include "avatar/model/ZT_AvatarReset.h"

REGISTER(ZT_AvatarV2)

void ZT_AvatarV2::findParts() {
    eVer = E_VERSION::SECOND;
    // ZT_Avatar::playAnim_fixed looks for this component on goChara and skips the clearing of
    // switches without it.
    goChara->getOrAdd<ZT_AvatarReset>();
    auto findAll = [this](auto& paths, auto& names, Sheet sheet) {
        std::vector<Ref<Object>> found;
        // Place and name are paired by index, so both arrays need the same order and length: HAT
        // (3) gives "Bone/BodyUpper/Base_Head/wear_hat".
        for (size_t i = 0; i < std::size(names); ++i) found.push_back(findPart(Text(paths[i]) + names[i], sheet));
        return found;
    };
    cAvatarInfo.listHead = findAll(HEAD_OBJ_PATH, HEAD_OBJ_NAME, head);
    cAvatarInfo.listFace = findAll(FACE_OBJ_PATH, FACE_OBJ_NAME, head);
    cAvatarInfo.listBody = findAll(BODY_OBJ_PATH, BODY_OBJ_NAME, body);
    // The info keeps the hand itself, while the picture goes on its child "item_l" below. Hiding
    // goItemL thus hides the whole hand object with what hangs on it.
    cAvatarInfo.goItemL = goChara->child(ITEM_L_OBJ_NAME);
    cAvatarInfo.goItemR = goChara->child(ITEM_R_OBJ_NAME);
    findPart(Text(ITEM_L_OBJ_NAME) + "/item_l", left);
    findPart(Text(ITEM_R_OBJ_NAME) + "/item_r", right);
    cAvatarInfo.goPet = findPart(PET_OBJ_NAME, pet);
}

void ZT_AvatarV2::setAnimator(const Ref<AnimatorGraph>& controller) {
    _init();
    if (animChara) animChara->setGraph(controller);
}

void ZT_AvatarV2::playSpAnim(const Text&, const Ref<Clip>& baseClip, const Ref<Clip>& faceClip) {
    if (!animChara || !animChara->graph()) return;
    // The placeholders are found by name, "AvSp_Dummy_Base" and "AvSp_Dummy_Face"; sAnimName has
    // no part in it.
    animChara->replaceClip(sSpAnimName + "_Base", baseClip);
    animChara->replaceClip(sSpAnimName + "_Face", faceClip);
    animChara->evaluate();
    playAnim_fixed(SP, true, 0);
}

void ZT_AvatarV2::setup(const Text& sHairPath, const Text& sClothePath, const Text& sLeftPath, const Text& sRightPath, int nRightSp) {
    _init();
    if (!sHairPath.empty()) paint(head, Resources::load<Texture>(sHairPath + "/head"));
    if (!sClothePath.empty()) paint(body, Resources::load<Texture>(sClothePath + "/body"));
    if (!sLeftPath.empty()) paint(left, Resources::load<Texture>(sLeftPath + "/item_l"));
    if (sRightPath.empty()) return;
    const Ref<Texture> texture = Resources::load<Texture>(sRightPath + "/item_r");
    // One picture serves either the hand or the pet, and the other is cleared first. With nRightSp
    // 2 the hand loses its picture, the pet gets it, and goPet is shown only if the texture was
    // found.
    paint(nRightSp != 0 ? right : pet, {});
    paint(nRightSp != 0 ? pet : right, texture);
    if (Ref<Object> shown = nRightSp != 0 ? cAvatarInfo.goPet : cAvatarInfo.goItemR) shown->setActive(bool(texture));
}
