/*
 * Shows the player's stock of costume materials as a table of buttons. start() fetches the
 * material pictures and passes Init as the callback, which writes the captions, sets the pictures,
 * dims every button and then lights those with stock. A tap finds the material's row by the
 * button's name and opens a window with its details. Button names tie the page together, since
 * pictures, counts and taps all depend on them.
 */
#include "avatar/box/AvatarMaterialBox.h"

#include "avatar/costumes/ZT_AvatarMaterial.h"
#include "avatar/list/CostumeScreens.h"
#include "cards/CardScreens.h"
#include "engine/base/Format.h"
#include "engine/ui/controls/Button.h"
#include "home/HomePages.h"
#include "ui/widgets/UiParts.h"

REGISTER(AvatarMaterialBox)

namespace {
// Brightness and the ability to be tapped change together, so a dim button does not open the
// detail window.
void lightMaterial(Object& button, bool isOwned) {
    const float light = isOwned ? 1 : 0.5f;
    button.get<Button>()->setInteractable(isOwned);
    button.get<Image>()->setColor({light, light, light, 1});
}
}  // namespace

void AvatarMaterialBox::start() {
    cHome = object().getAbove<Home>();
    CardScreens::takeFooter(bind(this, &AvatarMaterialBox::OnEndTap));
    CardScreens::setCaptions(&object(), {{"NavigationBar/Text", "Title_CostumeMaterialBox"}});
    GetAssetBundleMaterial();
}

void AvatarMaterialBox::onDestroy() {
    // Home may be destroyed before this object when the whole scene goes, so it is touched only
    // while it still exists.
    if (cHome && !cHome->object().destroyed()) cHome->setEnableMenuBtn(true);
}

void AvatarMaterialBox::GetAssetBundleMaterial() { CostumeScreens::fetchMaterials(this, bind(this, &AvatarMaterialBox::Init)); }

void AvatarMaterialBox::Init() {
    isBackButton = false;
    userId = CostumeScreens::userId();
    CardScreens::setCaptions(child("MaerialLabelTable"), {{"MaterialLabelFrame01Scissors/MaterialText", "CostumeMaterialBox_Scissors"},
                                                          {"MaterialLabelFrame02Strings/MaterialText", "CostumeMaterialBox_String"},
                                                          {"MaterialLabelFrame03MagicGems/MaterialText", "CostumeMaterialBox_MagicGem"},
                                                          {"MaterialLabelFrame04ShiningGems/MaterialText", "CostumeMaterialBox_ShiningGem"},
                                                          {"MaterialLabelFrame05Souls/MaterialText", "CostumeMaterialBox_Soul"}});
    showPictures();
    const Ref<ZT_AvatarMaterial> materials = get<ZT_AvatarMaterial>();
    if (!materials) return;
    const Buttons buttons = materials->GetMaterialButtonObjList();
    // The order matters: all buttons are first made dim and set to "0", then OnClickOkButton
    // raises those that have a stored row. A material without a row keeps this look.
    MakeMaterialThumbnailGrayout(buttons);
    MakeMaterialQuantityZero(buttons);
    OnClickOkButton();
}

/// The two digits in a button's name are its row from 1, with the finest grade on top, and its kind from 0.
void AvatarMaterialBox::showPictures() {
    for (Object* button : child("MaterialThumnailTable")->children()) {
        const int place = numberInName(button->name());
        // A place of 23 is row 2 and kind 3: 5 - 2 gives 03 and 3 + 1 gives 4, hence
        // "Icon_Material_03_4". If no picture is found, the button keeps the one it has.
        if (const Ref<Sprite> picture = UiParts::sprite(format("Icon_Material_{0:D2}_{1}", 5 - place / 10, place % 10 + 1), "material"))
            button->get<Image>()->setSprite(picture);
    }
}

void AvatarMaterialBox::MakeMaterialThumbnailGrayout(const Buttons& buttons) {
    for (auto& button : buttons) lightMaterial(*button, false);
}

void AvatarMaterialBox::MakeMaterialQuantityZero(const Buttons& buttons) {
    for (auto& button : buttons) CardScreens::setLabelText(button->child("MaterialQuantityText"), "0");
}

void AvatarMaterialBox::OnClickOkButton() {
    const Ref<ZT_AvatarMaterial> materials = get<ZT_AvatarMaterial>();
    if (!materials) return;
    for (auto& row : materials->GetYourAvatarMaterials(userId)) ShowMaterailsQuantity(*row, materials->SetMaterialButtonsName(*row));
}

void AvatarMaterialBox::ShowMaterailsQuantity(const L_USER_AVATAR_MATERIAL& avatarMaterial, const Text& materialButtonName) {
    // An empty name would give a path that ends in a slash, so it becomes null before the lookup.
    // A row without a button on this page is skipped.
    const Ref<Object> button = materialButtonName.empty() ? nullptr : child("MaterialThumnailTable/" + materialButtonName);
    if (!button) return;
    CardScreens::setLabelText(button->child("MaterialQuantityText"), toText(avatarMaterial.MATERIAL_CNT));
    // This can light a button but not dim one; a count of 0 relies on the dim state set in Init.
    if (avatarMaterial.MATERIAL_CNT >= 1) lightMaterial(*button, true);
}

void AvatarMaterialBox::OnClickMaterialButton(Object* obj) {
    const Ref<ZT_AvatarMaterial> materials = get<ZT_AvatarMaterial>();
    // A button without a stored row does nothing, not even play the sound.
    const Ref<L_USER_AVATAR_MATERIAL> row = materials && obj ? materials->RetAvatarMaterialRecordByObjName(obj->name()) : nullptr;
    if (!row) return;
    cHome->playSe_Button(true);
    ShowMaterialDetailWindow(*row);
}

void AvatarMaterialBox::ShowMaterialDetailWindow(const L_USER_AVATAR_MATERIAL& avatarMaterial) {
    using namespace ZT_WindowMng;
    const Ref<Object> window = getWindow(addLoadPrefab(CHANGE, "Win_MaterialDetailWindow", COMMON_PREFAB_PATH, {}));
    if (!window) return;
    CardScreens::setLabelText(window->child("MaterialNameText"), avatarMaterial.MATERIAL_NAME);
    CardScreens::setLabelText(window->child("MaterialDescriptionText"), avatarMaterial.DESCRIPTION);
    CardScreens::setCaptions(window, {{"ButtonConfirm/ButtonConfirmText", "OK"}});
    const Ref<Image> thumbnail = window->child("MaterialThumbnail")->get<Image>();
    thumbnail->setSprite(UiParts::sprite(avatarMaterial.ASSET_NAME, lower(avatarMaterial.ASSET_PATH)));
    // The image is drawn only if its picture was found; the name and description show either way.
    thumbnail->setEnabled(bool(thumbnail->sprite()));
}

void AvatarMaterialBox::OnBackButtonClick() {
    // A second press would ask for the page change again while this object is being destroyed.
    if (std::exchange(isBackButton, true)) return;
    cHome->changePage(Home::AVATAR_MENU);
    object().destroy();
}
