#pragma once
#include "avatar/characters/CharacterPage.h"

/// Where the player chooses who of the six leads: a tap shows her on the stand, the round button makes it so.
class AvatarCharacterChange : public CharacterPage {
    COMPONENT(AvatarCharacterChange)
public:
    void onPageStart() override;
    void onPageEnd() override;
    void hideParts() override;

    void Init();
    void InitLoad();
    static void turnIconsDisplay(Object& button, bool enableFlag) { turnDisplay(button, enableFlag); }
    void SelectCursor(int character);
    void SetExecButton(bool isView) { setPressable("CommitAvatarButton", isView); }
    void IsSetExecButton(bool isSet) { SetExecButton(isSet); }

    void OnButton01NozaIconClick() { showCharacter(1); }
    OPERATION(OnButton01NozaIconClick);
    void OnButton02JuvIconClick() { showCharacter(2); }
    OPERATION(OnButton02JuvIconClick);
    void OnButton03VyxIconClick() { showCharacter(3); }
    OPERATION(OnButton03VyxIconClick);
    void OnButton04NirelIconClick() { showCharacter(4); }
    OPERATION(OnButton04NirelIconClick);
    void OnButton05BorunIconClick() { showCharacter(5); }
    OPERATION(OnButton05BorunIconClick);
    void OnButton06SadiaIconClick() { showCharacter(6); }
    OPERATION(OnButton06SadiaIconClick);
    void OnCommitAvatarButtonClick();
    OPERATION(OnCommitAvatarButtonClick);
    void OnBackButtonClick();
    OPERATION(OnBackButtonClick);

private:
    void showCharacter(int character);
    Ref<Object> buttonOf(int character) const;
    void onWindowClick(const Ref<Object>& go, ZT_WindowMng::E_BTN_TYPE) override;

    int userId = 0;
    int avatarId = 0, characterId = 0;  // of her who is shown
    int SetOncharacterId = 0;           // who leads
    int selectedCharacter = 0;          // who led at the entry
    bool isChangeCharacter = false;     // another one is shown
    bool OnTapping = false, isBackButton = false, isInitEnd = false;
    Ref<Object> CharacterSelectionWindowGrid;
};
