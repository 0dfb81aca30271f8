#pragma once
#include "battle/SkillSteps.h"
#include "battle/SkillUser.h"

class CardBattle;
struct L_USER_AVATAR_ITEM;

/// The characters in a battle. The player calls the skills of the things that he holds, each a limited number of times; a friend
/// whom he has met uses his skill once, by himself. Characters are named by ids from 1.
class CharacterSkills : public Asset {
public:
    enum class E_BATTLE_STATE { WAIT, SKILL_CUTIN, SKILL };
    enum class E_AVATAR_ITEM_SKILL_IDX { PRIMARY, SECONDARY };
    using Skills = Ref<ListOf<L_TEMP_SKILL>>;
    using BattleSkills = Ref<ListOf<L_TEMP_BATTLE_SKILL>>;

    CharacterSkills(CardBattle& field, const SkillPolicy& policy) : field(&field), policy_(policy) {}

    void switchBattleSpeed(float fSpeed);
    void updateSkill();
    bool isPlayerSkill() const { return bUseSkill; }  // one is under way

    bool isUseSkill_player(int nId) const;  // he has any
    bool isHoldingSkill(int nId, int nSkillIdx) const;
    std::vector<Ref<L_TEMP_BATTLE_SKILL>> getBattleSkill(int nId) const;
    void usePlayerSkill(int nId, int nIdx);
    void continueChara(int nId);

    bool isUseSkill_friend(int nId) const;
    void useFriendSkill(int nId);
    void continueFriend(int nId);

    void openWindow_MagicalSkill(int nId);
    void onSkillClick(const Ref<Object>& goRow, ZT_WindowMng::E_BTN_TYPE eBtnType);
    void onSkillDetileClose(const Ref<Object>& goWindow, ZT_WindowMng::E_BTN_TYPE eBtnType);

protected:
    void _setAvatarItemSkill(int nId, const L_USER_AVATAR_ITEM* item, const Skills& listSkill,
                             const BattleSkills& cLTempBattleSkill);
    void _setFriendItemSkill(int nId, const Ref<L_TEMP_FRIEND>& cLTempFriend, const Skills& listSkill);
    virtual void _announce(bool isFriend, const Text& sSkillName);

    struct PlayerSkill {
        Ref<L_TEMP_BATTLE_SKILL> cLTempBattleSkill;  // counts the uses; none for a friend
        SkillSteps steps;
        E_AVATAR_ITEM_SKILL_IDX nItemSkillIdx{};

        int usesLeft() const { return cLTempBattleSkill->COUNT_TOTAL - cLTempBattleSkill->COUNT; }
    };
    struct Caster : SkillUser {
        Caster(CharacterSkills& owner, int nIdx);
        int characterType() const override;
        std::optional<int> totalAttack() override;

        CardBattle& battle;
        Ref<L_TEMP_FRIEND> cLTempFriend;  // none for the player
        std::vector<PlayerSkill> listSkill;
        E_BATTLE_STATE eBattleState = E_BATTLE_STATE::WAIT;
        int nUseSkillIdx = 0;
        double fMoveStartTime = 0;

        SkillSteps& steps() { return listSkill[nUseSkillIdx].steps; }
    };

    Caster& _addCaster(int nId);

    CardBattle* const field;

private:
    void _begin(Caster& caster, int nSkillIdx);
    void _updateCaster(Caster& caster);
    void _finish(Caster& caster);

    const SkillPolicy& policy_;
    Dict<int, Ref<Caster>> dicCaster_;  // those who have a skill
    bool bUseSkill = false;
    int nSkillWindowId = 0;
    float fSpd_SkillNormal = 0, fSpd_SkillRepeat = 0;  // seconds after a step
    int nActCount = 0;
};
