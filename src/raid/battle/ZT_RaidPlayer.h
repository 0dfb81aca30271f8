#pragma once
#include "battle/sides/CharacterSkills.h"

class RaidBattle;
struct L_USER_AVATAR;

/// The player's character in a raid: it is not seen, but lends the skills of what it holds.
class ZT_RaidPlayer : public CharacterSkills {
public:
    using E_SKILL_STATE = E_BATTLE_STATE;
    using CharacterSkills::PlayerSkill;

    explicit ZT_RaidPlayer(RaidBattle& battle);
    ~ZT_RaidPlayer() override;

    const E_SKILL_STATE& eSkillState = _addCaster(PLAYER_ID).eBattleState;
    const std::vector<PlayerSkill>& listSkill = _addCaster(PLAYER_ID).listSkill;
    Ref<L_USER_AVATAR> cAvatar;
    std::vector<Ref<L_USER_AVATAR_ITEM>> listAvatarItem;  // hair, clothes, right and left hand; none for what it lacks

    void setup();
    void update() { updateSkill(); }
    void switchGameSpeed(float fSpeed) { switchBattleSpeed(fSpeed); }
    bool isUseSkill() const { return isUseSkill_player(PLAYER_ID); }
    void openWindow_MagicalSkill() { CharacterSkills::openWindow_MagicalSkill(PLAYER_ID); }
    void usePlayerSkill(int nIdx) { CharacterSkills::usePlayerSkill(PLAYER_ID, nIdx); }
    void continueChara() { CharacterSkills::continueChara(PLAYER_ID); }
    auto getBattleSkill() const { return CharacterSkills::getBattleSkill(PLAYER_ID); }
    float _addCastStatus(int nIdx, const Ref<L_TEMP_CAST_STATUS>& row, bool isSet);  // always as a new one

private:
    static constexpr int PLAYER_ID = 1;

    void _announce(bool isFriend, const Text& sSkillName) override;

    RaidBattle& cBattle;
};
