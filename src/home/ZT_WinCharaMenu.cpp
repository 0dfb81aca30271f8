/*
 * Shows the characters and the background of the player's room from the window's parameters, and
 * hands button presses on. The parameters are first read into a dictionary by character name, from
 * which the slots are filled; each slot's object name is the key. Later changes of place go
 * through the same dictionary, so the settings view reads the current place and not the one the
 * window opened with.
 */
#include "home/ZT_WinCharaMenu.h"

#include "data/ZT_GameData.h"
#include "data/records/Player.h"
#include "engine/base/Format.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/Toggle.h"
#include "ui/widgets/UiParts.h"
#include "ui/widgets/ZT_ImageLoader.h"

REGISTER(ZT_WinCharaMenu)

namespace {
constexpr char TEXT_CHARA_SUB[] = "{0}番目", BG_ICON_NAME[] = "Home_Bg_Icon";

void showPlaceBadge(Object& slot, int nNum, bool isShown) {
    Ref<Object> badge = slot.child("Batch");
    badge->setActive(isShown);
    if (isShown) badge->get<Label>()->setText(format(TEXT_CHARA_SUB, nNum));
    // The band lies behind both the badge and the main mark, so it stays if either is shown. The
    // main mark must therefore be set before this is called, as fillSlot does.
    slot.child("Band")->setActive(isShown || slot.child("Main")->active());
}
}  // namespace

void ZT_WinCharaMenu::setParam(const WinParams& dicParam) {
    using namespace ZT_WindowMng;
    // Without parameters the window stays as it is.
    if (dicParam.empty()) return;
    bPressEarly = true;
    setText("Title/Text", dicParam.get(KEY_TITLE));
    sSeLeftClick = dicParam.get(KEY_SE_L_CLICK);
    sSeRightClick = dicParam.get(KEY_SE_R_CLICK);
    sSeCenterClick = dicParam.get(KEY_SE_C_CLICK);
    sSeCloseClick = dicParam.get(KEY_SE_CLOSE);
    const int count = readInt(dicParam.get("AVATAR_COUNT")).value_or(0);
    for (int i = 0; i < count; ++i) {
        const Text number = toText(i), name = dicParam.get("AVATAR_NAME_" + number);
        // If a name comes twice, the first entry holds.
        if (dicAvatar.has(name)) continue;
        // Missing values mean a character who is not to be had and has no place.
        dicAvatar.set(name, {readInt(dicParam.get("AVATAR_ENABLE_" + number)).value_or(0) != 0,
                             readInt(dicParam.get("AVATAR_ACTIVE_" + number)).value_or(-1)});
    }
    for (Object* slot : child("Setting/Chara")->children()) fillSlot(*slot, dicParam.get("AVATAR_SELECT"));
    if (const auto nBgId = readInt(dicParam.get("BG_ID"))) setBgIcon(*nBgId);
    readEscape(dicParam);
}

void ZT_WinCharaMenu::fillSlot(Object& slot, const Text& sMain) {
    const Entry entry = dicAvatar.get(slot.name());
    const bool isMain = entry.isEnabled && slot.name() == sMain;
    Ref<Object> button = slot.child("AvatarButton");
    // The main character's button is locked as well, since she is already chosen.
    button->get<Button>()->setInteractable(entry.isEnabled && !isMain);
    button->get<Image>()->setSprite(UiParts::sprite("Costume_CharaChange_" + slot.name()));
    if (!entry.isEnabled) button->get<Image>()->setColor({0.5f, 0.5f, 0.5f, 1});
    slot.child("Frame")->setActive(isMain);
    slot.child("Main")->setActive(isMain);
    showPlaceBadge(slot, entry.nHomeId, entry.isEnabled && !isMain && entry.nHomeId >= 0);
}

void ZT_WinCharaMenu::setBatchNum(const Text& sKey, int nNum) {
    Entry* entry = dicAvatar.find(sKey);
    // Only characters named in the parameters are known here; others are ignored.
    if (!entry) return;
    // Stored before the slot is looked for, so the place is kept even if no slot bears the name.
    entry->nHomeId = nNum;
    if (Ref<Object> slot = child("Setting/Chara/" + sKey)) showPlaceBadge(*slot, nNum, nNum >= 1);
}

void ZT_WinCharaMenu::setBgIcon(int nBgId) {
    Ref<M_BACKGROUND> row = gameData().dicM_Background->get(toText(nBgId));
    if (!row) return;
    child("Setting/BackGround/BgIcon")->get<ZT_ImageLoader>()->setup_assetBundle(row->ICON_ASSET_PATH, BG_ICON_NAME);
    setText("Setting/BackGround/BgName", row->BG_NAME);
}

void ZT_WinCharaMenu::_setSettingView(const Text& sName) {
    sSelectAvatar = sName;
    const Entry entry = dicAvatar.get(sName);
    child("Setting")->setActive(entry.isEnabled);
    // The toggle is on for place 1 alone; places 0, 2 or -1 leave it off.
    if (Ref<Object> toggle = entry.isEnabled ? child("Setting/Enable/AvatarToggle") : nullptr) toggle->get<Toggle>()->setOn(entry.nHomeId == 1);
}

void ZT_WinCharaMenu::onCenterButtonClick(Object* go) {
    const Text name = go ? go->name() : Text();
    // These are object names and must match the buttons' own, spelling included.
    if (name != "AvatarButton" && name != "BgChangeButton" && name != "CloceButton") return;
    Ref<ZT_WinCharaMenu> self = this;
    const Text usual = sSeCenterClick;
    // The close button is pressed as a centre button too, so its sound is lent to the centre for
    // the length of the press.
    if (name == "CloceButton") sSeCenterClick = sSeCloseClick;
    press(ZT_WindowMng::THREE, go);
    // The press may end this window, so the reference is tested before the member is put back.
    if (self) sSeCenterClick = usual;
}
