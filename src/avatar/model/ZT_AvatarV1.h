#pragma once
#include "avatar/model/AvatarRig.h"

/// The older rig, of the built-in template "Character": fewer parts, and an object for each expression. Costumes of the version 0 are
/// made for it. All characters share its one controller, and it has no special motions.
class ZT_AvatarV1 : public AvatarRig {
    COMPONENT(ZT_AvatarV1)
public:
    static constexpr const char* HEAD_OBJ_NAME[] = {
        "kosi_joint/kubi_joint/BHair_All",
        "kosi_joint/kubi_joint/EyeBrow_Kiri",
        "kosi_joint/kubi_joint/EyeBrow_Normal",
        "kosi_joint/kubi_joint/EyeBrow_shobon",
        "kosi_joint/kubi_joint/kao_joint/Eye_Close",
        "kosi_joint/kubi_joint/kao_joint/Eye_Kyaa",
        "kosi_joint/kubi_joint/kao_joint/Eye_Kyoton",
        "kosi_joint/kubi_joint/kao_joint/Eye_Niko",
        "kosi_joint/kubi_joint/kao_joint/Eye_Normal",
        "kosi_joint/kubi_joint/kao_joint/Eye_Oko",
        "kosi_joint/kubi_joint/kuchi_joint/Mouth_Anguri",
        "kosi_joint/kubi_joint/kuchi_joint/Mouth_Nikkori",
        "kosi_joint/kubi_joint/kuchi_joint/Mouth_Oko",
        "kosi_joint/kubi_joint/kuchi_joint/Mouth_Open",
        "kosi_joint/kubi_joint/kuchi_joint/Mouth_Pokaan",
    };
    static constexpr const char* BODY_OBJ_NAME[] = {
        "AArmLT", "AArmRT", "ALegLT", "ALegRT", "kosi_joint/ABoddy_Upper", "undertop_joint/ABoddyLower_Away",
    };
    static constexpr const char* ITEM_L_OBJ_NAME = "kosi_joint/armL_joint1/armL_joint2/armL_joint3/ItemL";
    static constexpr const char* ITEM_R_OBJ_NAME = "kosi_joint/armR_joint1/armR_joint2/armR_joint3/ItemR";
    static constexpr const char* PET_OBJ_NAME = "Pet";

    using AvatarRig::setup;
    void setup(int nUserId, const Text& sHairId, const Text& sClotheId, const Text& sLeftId, const Text& sRightId) override;
    /// The material that she is drawn with; without a name the template's.
    void setAvatarOutline(const Text& shader);

private:
    void findParts() override;
    const char* suffix() const override { return ""; }

    Text sdDefault;
};
