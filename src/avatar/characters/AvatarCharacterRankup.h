#pragma once
#include "avatar/characters/CharacterPage.h"
#include "avatar/characters/CharacterRank.h"

class Sprite;

/// Where a character grows. At each rank she can raise each of five bonuses once, for materials and gold, and with all five she
/// takes the next rank. What the confirmation shows is left on the blackboard.
class AvatarCharacterRankup : public CharacterRowPage {
    COMPONENT(AvatarCharacterRankup)
public:
    using RankRow = L_USER_AVATAR_CHARACTER_RANK_UP;
    enum E_EXEC { NOTHING, POWER_UP, RANK_UP };  // what the large button does: the blackboard's `nRankUpType`
    static constexpr const char *sCharacterAssetName = "character_effect", *sCharacterPowerUpAssetName = "Character_PowerUp",
                                *sCharacterRankUpAssetName = "Character_RankUp";
    static constexpr vec3 EffectPosition{0, -175, 0};

    Text Type;  // the object that `SetEnd` brings back
    ATTRIBUTE("type", Type);

    void onPageStart() override;
    void hideParts() override;
    void Init();
    void Reload();
    void OnEndSnap(int screen) override;
    void changeRankUpStatus();
    void SetExecButton(bool isView, const Ref<Sprite>& sprite);

    /// The percentages of all ranks below that of the row, and of what the row has raised.
    static Ref<RankRow> GetUserAvatarCharacterRank(const ListOf<M_AVATAR_CHARACTER_RANK_UP_EFFECT>& effects, const RankRow& row);
    /// The same as stored, or as it would be with the blackboard's `listType`.
    Ref<RankRow> getRankUpStatus(bool isAfter) const;
    static CharacterRank::Materials getMaterialList();

    /// A kind from 1 to 5; without one it is the large button.
    void OnRankUpButton(int kind = 0);
    OPERATION(OnRankUpButton);
    void OnButtonCharacterIconClick(int characterId);
    OPERATION(OnButtonCharacterIconClick);
    void OnRightButtonCharacterIconClick() { flick(true); }
    OPERATION(OnRightButtonCharacterIconClick);
    void OnLeftButtonCharacterIconClick() { flick(false); }
    OPERATION(OnLeftButtonCharacterIconClick);
    void AvatarRankUpInfoButtonClick();
    OPERATION(AvatarRankUpInfoButtonClick);
    void OnBackButtonClick();
    OPERATION(OnBackButtonClick);
    void DisplayDialog(const Text& title, const Text& text) {
        ZT_WindowMng::tell("RankUpError", title, text, bind(this, &AvatarCharacterRankup::onWindowClick));
    }
    void SetEnd(bool isReset);
    OPERATION(SetEnd);

private:
    Routine _updateConnecting();
    /// A copy of her row of the highest rank; one of rank 0 if she has none.
    Ref<RankRow> presentRow(const Ref<ListOf<RankRow>>& rows) const;
    Ref<RankRow> totalsOf(const RankRow& row) const;
    void showRank(const RankRow& row);
    void showButtons();
    void flick(bool toRight);

    void openConfirmation();
    void onWindowClick(const Ref<Object>& go, ZT_WindowMng::E_BTN_TYPE eType) override;
    void SetAvatarCharacterRankUpApi();
    void _onSetAvatarCharacterRankUpApi(bool bConnect);
    void OnResult();
    Routine createFlyText(int kind, float delay);
    /// With texts for the labels below its child "Font".
    void showEffect(const char* name, float lifetime, std::initializer_list<std::pair<const char*, Text>> texts);
    void resetEffectObjectList();

    int nRank = 1;
    bool isRankUp = false;  // a request is under way
    bool isBackButton = false;
    std::vector<Ref<Object>> EffectObjList;
    std::vector<Routine> flyTexts;
};
