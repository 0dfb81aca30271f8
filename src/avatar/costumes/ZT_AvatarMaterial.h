#pragma once
#include "data/records/Avatar.h"
#include "engine/object/Component.h"

/// Links the twenty costume materials, five kinds in four grades, to their buttons in the material box.
class ZT_AvatarMaterial : public Component {
    COMPONENT(ZT_AvatarMaterial)
public:
    Ref<ListOf<L_USER_AVATAR_MATERIAL>> GetYourAvatarMaterials(int userID) const;
    std::vector<Ref<Object>> GetMaterialButtonObjList() const { return Object::findTagged("AvatarMaterialThumbnails"); }
    /// Only tells the name; empty for a material without a button.
    Text SetMaterialButtonsName(const L_USER_AVATAR_MATERIAL& row) const;
    /// None if no row of that material is stored.
    Ref<L_USER_AVATAR_MATERIAL> RetAvatarMaterialRecordByObjName(std::string_view objName) const;
};
