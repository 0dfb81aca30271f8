#pragma once
#include "avatar/characters/CharacterRank.h"
#include "ui/windows/ZT_WinBase.h"

/// The question before a character is raised: her bonuses before and after, and the price of the blackboard's `listType`. Who cannot
/// pay gets only OK.
class ZT_WinCharacterRankUpConfirm : public ZT_WinBase {
    COMPONENT(ZT_WinCharacterRankUpConfirm)
public:
    void setParam(const WinParams& dicParam) override;

    void cbTitleClick() { leave(); }
    OPERATION(cbTitleClick);
    void CloseDialog();
    OPERATION(CloseDialog);
    void cbCardClick() {}
    OPERATION(cbCardClick);

private:
    void showBonuses();
    void showNeeds(const Dict<int, int>& needs, const CharacterRank::Materials& materials);
};
