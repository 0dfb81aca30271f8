/*
 * Shows another character on the stand and, on request, makes her the leader. Init lights the
 * icons of the characters who have a costume row and takes the active row as the present leader.
 * An icon tap goes through showCharacter, which holds the commit button back until the stage
 * reports the change done. Committing passes the ids of the character in view to commitLeader and
 * makes her the one that later taps are compared with.
 */
#include "avatar/characters/AvatarCharacterChange.h"

#include "core/ZT_CommonText.h"
#include "core/ZT_Def.h"
#include "core/ZT_GameMaster.h"
#include "data/ZT_LocalData.h"
#include "data/records/Player.h"
#include "engine/base/Format.h"
#include "home/HomePages.h"
#include "home/ZT_HomeBg.h"
#include "ui/widgets/UiParts.h"

REGISTER(AvatarCharacterChange)

void AvatarCharacterChange::onPageStart() {
    write("NavigationBar/Text", ZT_CommonText::Get("Title_CostumeCharacterChange"));
    Init();
    if (Ref<Object> stand = home().background().child("Stand")) stand->setAnchoredPosition({0, -83});
}

void AvatarCharacterChange::Init() {
    isInitEnd = isBackButton = false;
    if (Ref<U_STATUS> status = ZT_LocalData::loadFirst<U_STATUS>()) userId = status->USER_ID;
    dress({{"CommitAvatarButton", "Button_Circle"}});  // before it takes its gray look
    SetExecButton(false);
    CharacterSelectionWindowGrid = child("CharacterSelectionWindow/CharacterSelectionWindowGrid");
    // Every icon is turned off first, so that only characters found in the list below end up lit.
    for (int character = 1; character <= Avatar::characters; ++character) turnIconsDisplay(*buttonOf(character), false);
    for (auto& row : avatarController->GetAvatarList(0)) {
        if (isCharacter(row->CHARACTER_ID)) turnIconsDisplay(*buttonOf(row->CHARACTER_ID), true);
        // Rows that aren't active still light their icon above; just the active one decides who
        // leads and who is shown first.
        if (row->IS_ACTIVE != Avatar::AVATAR_STATUS_ACTIVE) continue;
        selectedCharacter = characterId = SetOncharacterId = row->CHARACTER_ID;
        avatarId = row->ID;
    }
    // The stage loads nobody by itself as long as the blackboard names a friend.
    if (!avatarController->userAvatar()) avatarController->ChangeAvatarChara(avatarId, characterId, false, true);
    avatarController->avatarView(true);
    avatarController->StandView(true);
    SelectCursor(selectedCharacter);
    InitLoad();
}

void AvatarCharacterChange::InitLoad() {
    dress({{"CharacterSelectionWindow", "Costume_CharaChange_Background"}});
    write("CharacterSelectionWindow/CharacterSelectionWindowText", ZT_CommonText::Get("Costume_CharacterSelection"));
    write("CommitAvatarButton/ChangeCommitButtonText", ZT_CommonText::Get("Costume_Commit"));
    for (int character = 1; character <= Avatar::characters; ++character)
        UiParts::dress(buttonOf(character), Text("Costume_CharaChange_") + ZT_Def::CHARA_NAME[character]);
    UiParts::dress(CharacterSelectionWindowGrid->child("SelectedCursor"), "Costume_CharaChange_IconFrame");
    UiParts::dress(CharacterSelectionWindowGrid->child("SelectedCursor/SelectedCursorText"), "Costume_CharaChange_Icon_Set");
    home().background().drawStand(true);
    UiParts::dress(home().background().child("Stand"), "Costume_ChangeOfClothes_Stand");
    isInitEnd = true;
}

// Character 1 gives "Button01", her entry in CHARA_NAME and "Icon". The number indexes that table,
// so it must lie between 1 and Avatar::characters.
Ref<Object> AvatarCharacterChange::buttonOf(int character) const {
    return CharacterSelectionWindowGrid->child(format("Button{0:00}{1}Icon", character, ZT_Def::CHARA_NAME[character]));
}

void AvatarCharacterChange::SelectCursor(int character) {
    if (isCharacter(character)) CharacterSelectionWindowGrid->child("SelectedCursor")->setPosition(buttonOf(character)->position());
}

// The checks come before OnTapping is set, because only the callback below clears it: an early
// return after that would block all further taps.
void AvatarCharacterChange::showCharacter(int character) {
    if (OnTapping || isBackButton || character == characterId) return;
    const auto rows = avatarController->GetAvatarList(character);
    if (!rows) return;
    OnTapping = true;
    SetExecButton(false);
    avatarId = rows->front()->ID;
    characterId = rows->front()->CHARACTER_ID;
    // Compared with the leader, not with the one shown before. If 2 leads, a tap on 5 frees the
    // commit button once the stage is ready; a tap back on 2 leaves it off.
    isChangeCharacter = SetOncharacterId != characterId;
    avatarController->ChangeAvatarChara(avatarId, character, false, true);
    avatarController->checkChangeAvatar(bind(this, [this] {
        OnTapping = false;
        if (isChangeCharacter) IsSetExecButton(true);
    }));
}

// An avatarId of 0 means that no costume has been found yet, so there is nothing to commit.
void AvatarCharacterChange::OnCommitAvatarButtonClick() {
    if (avatarId < 1) return;
    commitLeader(userId, avatarId, characterId);
    SelectCursor(characterId);
    SetExecButton(false);
    SetOncharacterId = characterId;
}

void AvatarCharacterChange::onWindowClick(const Ref<Object>& go, ZT_WindowMng::E_BTN_TYPE) {
    if (!go || go->name() != "Costume_Change") return;
    ZT_WindowMng::closeWindow(0);
    avatarController->commitCharacterAnimation();
}

void AvatarCharacterChange::OnBackButtonClick() {
    if (std::exchange(isBackButton, true)) return;
    // TargetMode has to be read here, since onPageEnd sets it back to List.
    home().changePage(ZT_GameMaster::getInstance().TargetMode == FriendMode::StageSelect ? Home::QUEST_STAGE_SELECT : Home::AVATAR_MENU);
}

void AvatarCharacterChange::hideParts() {
    avatarController->delete_();
    PageBase::hideParts();
}

void AvatarCharacterChange::onPageEnd() {
    ZT_GameMaster::getInstance().TargetMode = FriendMode::List;
    avatarController->delete_();
    home().background().drawStand(false);
}
