#pragma once
#include "avatar/model/AvatarRig.h"

/// The present rig, of the template "CharacterV2": 23 parts that bend with their bones. It moves by the controller of its character.
class ZT_AvatarV2 : public AvatarRig {
    COMPONENT(ZT_AvatarV2)
public:
    // The paths of the parts below the rig's root, each a place and a name.
    enum E_OBJ_HAIR { HEAD, HAIR_BACK, HAIR_FRONT, HAT };
    static constexpr const char* HEAD_OBJ_PATH[] = {"Mesh/", "Mesh/", "Bone/BodyUpper/Base_Head/", "Bone/BodyUpper/Base_Head/"};
    static constexpr const char* HEAD_OBJ_NAME[] = {"base_head", "hair_long", "hair_front", "wear_hat"};
    enum E_OBJ_FACE { EYE, EYEBROW, MOUTH };
    static constexpr const char* FACE_OBJ_PATH[] = {"Bone/BodyUpper/Base_Head/Face/", "Bone/BodyUpper/Base_Head/Face/", "Bone/BodyUpper/Base_Head/Face/"};
    static constexpr const char* FACE_OBJ_NAME[] = {"eye", "eyebrow", "mouth"};
    enum E_OBJ_BODY { TOPS, COLLAR, CLOAK, BOTTOMS, SKIRT, ARM_L_1, ARM_L_2, ARM_R_1, ARM_R_2, REG_L_1, REG_L_2, REG_R_1, REG_R_2 };
    static constexpr const char* BODY_OBJ_PATH[] = {"Mesh/", "Bone/BodyUpper/", "Bone/BodyUpper/", "Bone/BodyLower/", "Mesh/", "Mesh/", "Mesh/",
                                                    "Mesh/", "Mesh/",           "Mesh/",           "Mesh/",           "Mesh/", "Mesh/"};
    static constexpr const char* BODY_OBJ_NAME[] = {"bodyupper", "wear_collar",  "wear_cloak", "bodylower_away", "bodylower_near",
                                                    "arm_top_l", "arm_bottom_l", "arm_top_r",  "arm_bottom_r",   "leg_top_l",
                                                    "leg_bottom_l", "leg_top_r", "leg_bottom_r"};
    static constexpr const char* ITEM_L_OBJ_NAME = "Bone/BodyUpper/Shoulder_L/Arm_top_L/Arm_bottom_L/Hand_L";
    static constexpr const char* ITEM_R_OBJ_NAME = "Bone/BodyUpper/Shoulder_R/Arm_top_R/Arm_bottom_R/Hand_R";
    static constexpr const char* PET_OBJ_NAME = "Pet/pet";
    static constexpr const char* ANIM_NAME_DUMMY = "AvSp_Dummy";

    void setAnimator(const Ref<AnimatorGraph>& controller) override;
    /// Plays the two clips in the place of the controller's placeholders.
    void playSpAnim(const Text& sAnimName, const Ref<Clip>& baseClip, const Ref<Clip>& faceClip) override;
    using AvatarRig::setup;
    /// Out of folders of the built-in resources. An empty path leaves its part as it is.
    void setup(const Text& sHairPath, const Text& sClothePath, const Text& sLeftPath, const Text& sRightPath, int nRightSp);

private:
    void findParts() override;
    const char* suffix() const override { return "_1"; }

    Text sSpAnimName = ANIM_NAME_DUMMY;
};
