/*
 * Opens the window of avatars and, from there, the choice of backgrounds, and carries what is
 * tapped into the room. A tap on an avatar changes the room and saves the list straight away. A
 * background goes to the server first: requestBackground() sends it, onSetUserBackgroundAPI() puts
 * it into the room and the menus, and onBgChange() tells the player, whose answer leads back
 * through onBgEnd(). The menus are kept in members meanwhile, since the reply comes after the
 * handler of the tap has returned.
 */
#include "core/GX_Sprite.h"
#include "core/ZT_Clock.h"
#include "core/ZT_Def.h"
#include "core/ZT_GameMaster.h"
#include "core/ZT_Master.h"
#include "data/ZT_GameData.h"
#include "data/ZT_LocalData.h"
#include "data/records/Avatar.h"
#include "data/records/Player.h"
#include "engine/base/Format.h"
#include "engine/ui/Image.h"
#include "home/HomeRequests.h"
#include "home/ZT_HomeAvatar.h"
#include "home/ZT_HomeBg.h"
#include "home/ZT_WinBgMenu.h"
#include "home/ZT_WinCharaMenu.h"
#include "net/ZT_ApiMng.h"
#include "ui/footer/Footer.h"

using namespace ZT_WindowMng;

namespace {
WinParams menuParams(const char* title) {
    return {{KEY_TITLE, title},
            {KEY_SE_L_CLICK, ZT_Def::SE_CLICK_CANCEL},
            {KEY_SE_R_CLICK, ZT_Def::SE_CLICK_OK},
            {KEY_SE_C_CLICK, ZT_Def::SE_CLICK_OK},
            {KEY_SE_CLOSE, ZT_Def::SE_CLICK_CANCEL},
            {"BG_ID", toText(ZT_GameMaster::getInstance().nBgId)}};
}

void openNotice(const char* sName, const char* sTitle, const Text& sMessage, const OnButtonClick& onClick) {
    addCommonPrefab(ADD, sName,
                    {{KEY_TITLE, sTitle}, {KEY_MESSAGE, sMessage}, {KEY_C_BTN, "ＯＫ"}, {KEY_SE_C_CLICK, ZT_Def::SE_CLICK_OK}}, ONE,
                    {.center = onClick});
}

Ref<M_BACKGROUND> background(int nBgId) { return ZT_GameData::getInstance().dicM_Background->get(toText(nBgId)); }
}  // namespace

void Footer::openAvatarMenu() {
    cHome->playSe_Button(true);
    WinParams params = menuParams("ホーム設定");
    int i = 0;
    for (auto& row : ZT_GameData::getInstance().listL_UserAvatar) {
        // Numbered from 0 in the order of the list: two avatars give AVATAR_NAME_0 and
        // AVATAR_NAME_1, with an AVATAR_COUNT of 2.
        const Text number = toText(i++);
        params.set("AVATAR_NAME_" + number, row->ASSET_NAME);
        params.set("AVATAR_ENABLE_" + number, toText(row->ENABLE));
        params.set("AVATAR_ACTIVE_" + number, toText(cHome->cHomeAvatar->getHomeId(row->ASSET_NAME)));
        if (row->IS_ACTIVE == 1) params.set("AVATAR_SELECT", row->ASSET_NAME);
    }
    params.set("AVATAR_COUNT", toText(i));
    const OnButtonClick onClick = bind(this, &Footer::onAvatarMenuCkick);
    const Ref<Object> window = getWindow(addLoadPrefab(CHANGE, "Win_CharaMenu", COMMON_PREFAB_PATH, params, {.center = onClick}));
    const Ref<ZT_WinBase> menu = window->get<ZT_WinBase>();
    menu->onCloseWindow = bind(this, [this, menu] {
        if (menu->bClosing) setHomeIcon("home_setting_off.png");  // else it only makes room for the backgrounds
    });
}

void Footer::setHomeIcon(const char* sSprite) {
    object().child("HomeIcon/on/Icon")->get<Image>()->setSprite(GX_Sprite::getSprite(ZT_Def::TEX_NAME_SYS, sSprite));
}

void Footer::onAvatarMenuCkick(const Ref<Object>& go, E_BTN_TYPE eBtnType) {
    if (eBtnType != THREE) return;
    Ref<ZT_WinCharaMenu> menu = go->getAbove<ZT_WinCharaMenu>();
    if (go->name() == "CloceButton") return closeWindow(0);
    if (go->name() == "BgChangeButton") {
        // Kept so that onSetUserBackgroundAPI() can change the icon there once a background has
        // been chosen.
        cWinCharaMenu = menu;
        addLoadPrefab(CHANGE, "Win_BgMenu", COMMON_PREFAB_PATH, menuParams("背景設定"), {.center = bind(this, &Footer::onBgMenuCkick)});
        return;
    }
    if (go->name() != "AvatarButton") return;
    // The button sits below an object that bears the avatar's ASSET_NAME, the key to both the
    // table and the room.
    const Text key = go->parent()->name();
    auto& avatars = ZT_GameData::getInstance().listL_UserAvatar;
    Ref<ZT_HomeAvatar> room = cHome->cHomeAvatar;
    // An id from 0 up means that the avatar is in the room, so the same button brings it in and
    // takes it out.
    if (room->getHomeId(key) >= 0)
        room->hide(key);
    else
        room->addChara(avatars->find(&L_USER_AVATAR::ASSET_NAME, key), false);
    ZT_LocalData::saveData(gameData().listL_UserAvatarHome);
    // Goes through the whole list, not just the tapped avatar, so that the menu agrees with the
    // room for the others too.
    for (auto& row : avatars) menu->setBatchNum(row->ASSET_NAME, room->getHomeId(row->ASSET_NAME));
}

void Footer::onBgMenuCkick(const Ref<Object>& go, E_BTN_TYPE eBtnType) {
    const int nBgId = readInt(go->name()).value_or(0);
    if (eBtnType != THREE || nBgId == ZT_GameMaster::getInstance().nBgId) return;
    cWinBgMenu = go->getAbove<ZT_WinBgMenu>();
    Ref<M_BACKGROUND> row = background(nBgId);
    // A background without a row in the table is requested as it is; the notice is for one that
    // has a row but is out of its time.
    if (!row || ZT_Master::isInTime(row->START_DATE, row->END_DATE)) return requestBackground(nBgId);
    openNotice("ChangeError", "変更失敗", "壁紙の期間が過ぎているためデフォルトに戻します。", bind(this, &Footer::onChangeError));
}

void Footer::onChangeError(const Ref<Object>& go, E_BTN_TYPE) {
    // Leaves the notice for the window before it, then asks for the default.
    closeWindow(go->get<ZT_WinBase>()->nPrevId);
    requestBackground(ZT_Def::DEFAULT_BG_ID);
}

void Footer::requestBackground(int nBgId) {
    ZT_ApiMng::send(make<SetUserBackgroundAPI>(nBgId, bind(this, &Footer::onSetUserBackgroundAPI)));
}

void Footer::onSetUserBackgroundAPI(bool bConnect) {
    if (!bConnect) return;
    // The id is read from ZT_GameMaster and not from the request, so the new one has to be there
    // by the time this runs. Without a connection the room and the menus stay as they are.
    const int nBgId = ZT_GameMaster::getInstance().nBgId;
    cHome->background().changeBg(nBgId);
    if (cWinBgMenu) cWinBgMenu->setBgId(nBgId);
    if (cWinCharaMenu) cWinCharaMenu->setBgIcon(nBgId);
}

void Footer::onBgChange() {
    Ref<M_BACKGROUND> row = background(ZT_GameMaster::getInstance().nBgId);
    openNotice("ChangeBgEnd", "背景変更", (row ? row->BG_NAME : Text()) + "\nに変更しました", bind(this, &Footer::onBgEnd));
}

/// Back to the menu that the choice of backgrounds was opened from.
void Footer::onBgEnd(const Ref<Object>&, E_BTN_TYPE) {
    // nPrevId has to be read before the reference is cleared.
    closeWindow(cWinBgMenu ? cWinBgMenu->nPrevId : 0);
    cWinBgMenu.clear();
}
