#pragma once
#include "battle/BattleField.h"

class BattleDeck;
class BattleHud;
class BattleTurns;
class CharacterSkills;
class EnemySide;
class Sprite;
class Telops;
class TimingCircles;
class ZT_BattleCountDown;

/// The hub of a battle in which the player sets cards against enemies; the quest is one, the raid another. Its parts reach each
/// other through it, and it keeps the party's one pool of hit points.
class CardBattle : public BattleField {
public:
    /// The derived class owns them.
    struct Parts {
        BattleTurns* turns;
        BattleDeck* deck;
        EnemySide* enemies;
        CharacterSkills* characters;
        TimingCircles* circles;
        ZT_BattleCountDown* countDown;
        ZT_BattleEffect* effects;
        FloatingTexts* texts;
        Telops* telops;
        BattleHud* hud;
    };
    struct PartyHp {
        int& now;
        int total;
    };
    enum class Caption { SET_CARD, ATTACK, MAGICAL_SKILL, FRIEND_SKILL, WIN, LOSE };
    /// What the testers' switches can bring about.
    enum class Cheat { PARTY_UNHURT, ENEMIES_UNHURT, NO_PARTY_POISON, NO_ENEMY_POISON, NO_SKILL_POINTS, ENDLESS_MAGIC };
    enum E_HEAL_TYPE { HEAL_POINTS = 1, HEAL_SHARE_OF_TOTAL, HEAL_SHARE_OF_PRESENT };

    BattleTurns& turns() const { return *parts_.turns; }
    BattleDeck& deck() const { return *parts_.deck; }
    EnemySide& enemies() const { return *parts_.enemies; }
    CharacterSkills& characters() const { return *parts_.characters; }
    TimingCircles& circles() const { return *parts_.circles; }
    ZT_BattleCountDown& countDown() const { return *parts_.countDown; }
    Telops& telops() const { return *parts_.telops; }
    BattleHud& hud() const { return *parts_.hud; }
    ZT_BattleEffect& effects() override { return *parts_.effects; }
    FloatingTexts& texts() override { return *parts_.texts; }

    // --- what each kind of battle answers in its own way ---
    virtual PartyHp partyHp() const = 0;
    virtual bool isCheat(Cheat eCheat) const = 0;
    virtual void switchQuestSpeed(bool bForced) = 0;  // tells the parts of the speed that the player has chosen
    virtual void playCaption(Caption eCaption, const Text& sSkillName) = 0;
    virtual void playCutin(const Ref<Sprite>& sp, const Text& sSkillName) = 0;

    // --- hit points ---
    void damagePlayer(int nAttackIdx, int nTargetIdx, int nDamage, E_ATK_TYPE eAtkType, float fAttrRatio, bool bCounter,
                      bool bAlive) override;
    void damagePlayer_rate(int nAttackIdx, int nTargetIdx, float fRate, bool bCounter, bool bAlive);  // of the present hit points
    void damageEnemy(int nAttackIdx, int nTargetIdx, int nDamage, E_ATK_TYPE eAtkType, float fAttrRatio, bool bCounter,
                     bool bScore) override;
    void hitRecoveryTile(float fHeal, int nHealType) override;
    void hitRecoveryTile(const L_TEMP_RECOVERY& cLRecovery);  // as the costume changes it
    void updateHpBar();
    bool isAlivePlayer() const { return partyHp().now > 0; }
    int getEnemyAliveCount() const;

    // --- who is where ---
    Ref<BattleUnit> getUnit(E_CHARA_TYPE eKind, int nIdx) const override;
    vec3 getEnemyAttackPoint(int nIdx) const override;
    Ref<Object> getEnemyAttack_toPlayerObj(int nIdx) const override;
    std::vector<int> getTargetPlayer(E_TARGET_TYPE eType, E_TARGET_RANGE eRange) override;
    std::vector<int> getTargetEnemy(E_TARGET_TYPE eType, E_TARGET_RANGE eRange, E_TARGET_SEARCH_TYPE eSearch) override;

protected:
    void setParts(const Parts& parts) { parts_ = parts; }

    // For resuming. Cards and enemies change the scene's own rows, so these are up to date as they are.
    void _saveSymbols(const Ref<ListOf<L_TEMP_BATTLE_SYMBOL>>& listSymbol) const;
    void _saveCastStatus() const;
    void _saveDeck() const;

private:
    void _loseHp(int nDamage, bool bAlive);

    Parts parts_{};
};
