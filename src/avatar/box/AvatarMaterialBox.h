#pragma once
#include "data/records/Avatar.h"
#include "engine/object/Component.h"

class Home;

/// Shows how many the player has of each of the twenty costume materials. It is laid over the costume menu.
class AvatarMaterialBox : public Component {
    COMPONENT(AvatarMaterialBox)
public:
    using Buttons = std::vector<Ref<Object>>;

    void GetAssetBundleMaterial();
    void Init();
    static void MakeMaterialThumbnailGrayout(const Buttons& buttons);
    static void MakeMaterialQuantityZero(const Buttons& buttons);
    void ShowMaterailsQuantity(const L_USER_AVATAR_MATERIAL& avatarMaterial, const Text& materialButtonName);
    void OnClickOkButton();  // shows the counts again
    OPERATION(OnClickOkButton);
    void OnClickMaterialButton(Object* obj);
    OPERATION(OnClickMaterialButton);
    void ShowMaterialDetailWindow(const L_USER_AVATAR_MATERIAL& avatarMaterial);
    void OnBackButtonClick();
    OPERATION(OnBackButtonClick);
    void OnEndTap(const Text&) { object().destroy(); }

    void start() override;
    void onDestroy() override;

private:
    void showPictures();

    Ref<Home> cHome;
    int userId = 0;
    bool isBackButton = false;
};
