#include "avatar/costumes/ZT_AvatarMaterial.h"

#include "data/ZT_LocalData.h"
#include "engine/base/Format.h"

REGISTER(ZT_AvatarMaterial)

namespace {
constexpr const char* materialKinds[] = {"Scissors", "String", "MagicGem", "ShiningGem", "Soul"};
constexpr int materialGrades = 4, materialCount = materialGrades * int(std::size(materialKinds));

/// The first digit is the row of the box, with the finest grade on top.
Text materialButton(int materialId) {
    if (materialId < 1 || materialId > materialCount) return "";
    const int kind = (materialId - 1) / materialGrades;
    return format("MaterialButton{0}{1}{2}", materialGrades - (materialId - 1) % materialGrades, kind, materialKinds[kind]);
}
}  // namespace

Ref<ListOf<L_USER_AVATAR_MATERIAL>> ZT_AvatarMaterial::GetYourAvatarMaterials(int userID) const {
    return ZT_LocalData::loadOrEmpty<L_USER_AVATAR_MATERIAL>({{"USER_ID", userID}});
}

Text ZT_AvatarMaterial::SetMaterialButtonsName(const L_USER_AVATAR_MATERIAL& row) const { return materialButton(row.MATERIAL_ID); }

Ref<L_USER_AVATAR_MATERIAL> ZT_AvatarMaterial::RetAvatarMaterialRecordByObjName(std::string_view objName) const {
    int materialId = materialCount;
    while (materialId > 0 && materialButton(materialId) != objName) --materialId;
    return ZT_LocalData::loadFirst<L_USER_AVATAR_MATERIAL>({{"MATERIAL_ID", materialId}});
}
