/*
 * Shows and hides the interface of the home scene, runs the avatars on MyPage and takes the
 * picture that the player shares. bUiEnable keeps the player's choice of view, and setEnableUI
 * does not change it, so the screenshot can hide everything and restore that choice afterwards.
 * _updateAvatar moves between SETUP, DRAW and HIDDEN, and calls setupAvatars when the avatars have
 * to be built anew.
 */
#include <algorithm>

#include "core/ZT_Clock.h"
#include "core/ZT_CommonText.h"
#include "core/Debug.h"
#include "data/ZT_GameData.h"
#include "data/ZT_LocalData.h"
#include "data/ZT_PlayerPrefs.h"
#include "engine/app/Device.h"
#include "engine/base/Files.h"
#include "engine/draw/Screen.h"
#include "engine/input/Pointer.h"
#include "engine/object/Time.h"
#include "home/HomePages.h"
#include "home/ZT_HomeAvatar.h"
#include "story/ZT_TalvekMng.h"
#include "ui/windows/ZT_TouchEffect.h"

namespace {
void putFirst(ListOf<L_USER_AVATAR_HOME>& rows, const L_USER_AVATAR& avatar) {
    const auto known = std::ranges::find(rows, avatar.CHARACTER_ID, [](auto& row) { return row->CHARACTER_ID; });
    // Moves the known row to the front and keeps the order of the others: A, B, C with C as leader
    // becomes C, A, B.
    if (known != rows.end()) return void(std::rotate(rows.begin(), known, known + 1));
    L_USER_AVATAR_HOME& row = **rows.insert(rows.begin(), make<L_USER_AVATAR_HOME>());
    row.CHARACTER_ID = avatar.CHARACTER_ID;
    row.CHARACTER_NAME = avatar.ASSET_NAME;
}
}  // namespace

void Home::setHeaderUI(bool shown) {
    // CARD_MENU has a header in the table of pages, so showSurroundings brings it in as long as
    // eOverlayLook names that page.
    if (pageInfo(ePage).bHeader) goHeader->setActive(shown);
    else eOverlayLook = shown ? CARD_MENU : NONE;  // a page without one borrows it for the card list
}

void Home::setEnableUI(bool shown) {
    setHeaderUI(shown);
    goFooter->setActive(shown);
    if (goPage) goPage->setActive(shown);
}

void Home::changeHomeMode() {
    bUiEnable = !bUiEnable;
    setEnableUI(bUiEnable);
    goAvatarUI->setActive(!bUiEnable);
    Pointer::ignoreRepeats();
}

void Home::_updateAvatar() {
    using enum E_SUB_PHASE_AVATAR;
    if (!isDialogEnd()) return;
    // Another page hides the avatars just as a window or a talk does.
    const bool isCovered = ZT_WindowMng::isDrawWindow() || ZT_TalvekMng::isDraw() || ePage != MY_PAGE;
    if (eSubPhaseAvatar == DRAW && isCovered) {
        eSubPhaseAvatar = HIDDEN;
        // The placing is saved whenever the avatars are hidden, so that setupAvatars can load it
        // again.
        ZT_LocalData::saveData(gameData().listL_UserAvatarHome);
        cHomeAvatar->hide_all();
    } else if (eSubPhaseAvatar == HIDDEN && !isCovered) {
        eSubPhaseAvatar = bReloadAvatar ? SETUP : DRAW;
        bReloadAvatar ? Debug::Log("Avatar Reload") : cHomeAvatar->setPos_All();
    }
    // This stands before the setup, so avatars built in this call get their first update in the
    // next one.
    if (eSubPhaseAvatar == DRAW) cHomeAvatar->update();
    if (eSubPhaseAvatar != SETUP) return;
    // Away from MyPage the setup is put off: the state goes to HIDDEN, and the flag leads back to
    // SETUP once MyPage is in view.
    bReloadAvatar = ePage != MY_PAGE;
    eSubPhaseAvatar = bReloadAvatar ? HIDDEN : DRAW;
    if (!bReloadAvatar) setupAvatars();
}

/// The one who leads, and those who stood there last.
void Home::setupAvatars() {
    gameData().copyParams(ZT_LocalData::loadData<L_USER_AVATAR>());
    const ListOf<L_USER_AVATAR>& avatars = *gameData().listL_UserAvatar;
    const auto placed = ZT_LocalData::loadOrEmpty<L_USER_AVATAR_HOME>();
    if (const auto leader = avatars.find(&L_USER_AVATAR::IS_ACTIVE, 1)) putFirst(*placed, *leader);
    gameData().copyParams(placed);
    cHomeAvatar->removeAll(false);
    // The rows are already in order, so the leader, if there is one, gets number 0.
    for (int i = 0; auto& row : placed) cHomeAvatar->addChara(avatars.find(&L_USER_AVATAR::CHARACTER_ID, row->CHARACTER_ID), i++);
    cHomeAvatar->setPos_All();
}

/// Captures what the player sees without the interface, and hands it to the device to share. Only the last picture is kept.
Routine Home::createScreenShot() {
    using namespace ZT_PlayerPrefs;
    constexpr double longestWait = 10;
    const Text file = "zt_SS" + ZT_Clock::getServerTime().text("MMddHHmmss") + ".png";
    ePhase = SCREEN_SHOT;
    setEnableUI(false);
    goAvatarUI->setActive(false);
    ZT_TouchEffect::setActhive(false);
    if (const Text former = getData(HOME_SHARE_SS_PATH); !former.empty()) Files::remove(former);
    // The interface was switched off just above; the capture has to wait for a frame drawn without
    // it.
    co_await endOfFrame();
    Screen::capture(file);
    co_await seconds(1);
    // The file appears some time after the capture. After the fixed second it is looked for up to
    // 10 seconds more, then given up.
    for (const double end = Time::now() + longestWait; !Files::exists(file) && Time::now() < end;) co_await nextFrame();

    // An old result would end the wait below at once. A picture that never came sets false and
    // takes the same way as a failed share.
    shareResult_.reset();
    if (Files::exists(file))
        Device::shareSheet->share(ZT_CommonText::Get("SNSMessage"), ZT_CommonText::Get("SNSMessageURL"), file,
                                  bind(this, [this](bool success) { shareResult_ = success; }));
    else
        shareResult_ = false;
    co_await until([this] { return shareResult_.has_value(); });
    ePhase = PLAY;
    setEnableUI(bUiEnable);
    goAvatarUI->setActive(!bUiEnable);
    ZT_TouchEffect::setActhive(true);
    // Kept so that the next screenshot can remove this file.
    setData(HOME_SHARE_SS_PATH, file);
    using namespace ZT_WindowMng;
    if (*shareResult_) co_return;
    tell("Win_ShareError", "", "シェアエラーが発生しました", bind(this, [](const Ref<Object>&, E_BTN_TYPE) { closeWindow(0); }));
}
