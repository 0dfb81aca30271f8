/*
 * Binds the older rig's objects to the sheets of a costume, gives her the shared controller after
 * each setup by bundle names, and switches the material she is drawn with. The template's material
 * is noted while the parts are found, so that it can be brought back later.
 */
#include "avatar/model/ZT_AvatarV1.h"

#include "engine/draw/Figure.h"

REGISTER(ZT_AvatarV1)

void ZT_AvatarV1::findParts() {
    for (const char* path : HEAD_OBJ_NAME) cAvatarInfo.listHead.push_back(findPart(path, head));
    findPart(Text(HEAD_OBJ_NAME[0]) + "/BHair_Back", head);  // of the hair, but behind the body
    for (const char* path : BODY_OBJ_NAME) cAvatarInfo.listBody.push_back(findPart(path, body));
    cAvatarInfo.goItemL = findPart(ITEM_L_OBJ_NAME, left);
    cAvatarInfo.goItemR = findPart(ITEM_R_OBJ_NAME, right);
    cAvatarInfo.goPet = findPart(PET_OBJ_NAME, pet);
    // Noted here, before setAvatarOutline can put another material in its place.
    if (Ref<Figure> figure = goChara->get<Figure>()) sdDefault = figure->material();
    eVer = E_VERSION::FIRST;
}

void ZT_AvatarV1::setup(int nUserId, const Text& sHairId, const Text& sClotheId, const Text& sLeftId, const Text& sRightId) {
    AvatarRig::setup(nUserId, sHairId, sClotheId, sLeftId, sRightId);
    if (animChara) animChara->setGraph(Resources::load<AnimatorGraph>("Graphics/Common/Animation/motion/avatar"));
}

void ZT_AvatarV1::setAvatarOutline(const Text& shader) {
    // Fills sdDefault if the parts have not been found yet.
    _init();
    if (Ref<Figure> figure = goChara ? goChara->get<Figure>() : nullptr) figure->setMaterial(shader.empty() ? sdDefault : shader);
    // Below 1 the left hand holds nothing, so its object is kept hidden.
    if (cAvatarInfo.nLeftId < 1 && cAvatarInfo.goItemL) cAvatarInfo.goItemL->setActive(false);
}
