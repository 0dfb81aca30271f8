#pragma once
#include "battle/sides/CharacterSkills.h"

class RaidBattle;

/// The player's character in a raid: it is not seen, but lends the skills of what it holds.
class ZT_RaidPlayer : public CharacterSkills {
public:
    explicit ZT_RaidPlayer(RaidBattle& battle);

    void setup();
    bool isUseSkill() const { return isUseSkill_player(PLAYER_ID); }
    void openWindow_MagicalSkill() { CharacterSkills::openWindow_MagicalSkill(PLAYER_ID); }
    void usePlayerSkill(int nIdx) { CharacterSkills::usePlayerSkill(PLAYER_ID, nIdx); }
    void continueChara() { CharacterSkills::continueChara(PLAYER_ID); }
    auto getBattleSkill() const { return CharacterSkills::getBattleSkill(PLAYER_ID); }

private:
    static constexpr int PLAYER_ID = 1;

    void _announce(bool isFriend, const Text& sSkillName) override;

    RaidBattle& cBattle;
};
