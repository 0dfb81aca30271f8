#pragma once
#include <array>

#include "battle/BattleTurns.h"
#include "battle/CardBattle.h"
#include "raid/battle/RaidPageBase.h"
#include "raid/battle/RaidShow.h"

class ZT_RaidEnemy;
class ZT_RaidPlayer;
class ZT_RaidPlayerDeck;
class ZT_RaidUI;

/// The page of a raid battle. It owns the parts and plays the turns until one side has fallen or the turns are used up; then it
/// reports the damage to the server. A lost raid can't go on.
class RaidBattle : public RaidPageBase, public CardBattle, public BattleTurns {
    COMPONENT(RaidBattle)
public:
    using E_PHASE = RaidPageBase::E_PHASE;
    using E_SUB_PHASE_DRAW = BattleTurns::E_PHASE;
    enum class E_BATTLE_RESULT { WIN, LOSE, DRAW };
    enum E_DEBUG {
        TURN_STOP, DAMAGE_CUT, C_TIME_ZERO, SKILL_POINT_UP, CARD_SKILL_POINT_ZERO, SKILL_POINT_MAX, SKILL_POINT_ZERO, ENEMY_INVINCIBLE,
        PLAYER_INVINCIBLE, ENEMY_KILL, PLAYER_KILL, CHARA_SKILL_INFINITY, OPEN_LOCAL_FOLDER, MAX,
    };

    static constexpr int nBattleType = 2;  // a boss's, for the sounds

    /// The running page, or none.
    static Ref<RaidBattle> find();

    using RaidPageBase::ePhase;
    E_SUB_PHASE_DRAW& ePhaseDraw = BattleTurns::ePhase;
    float fSpeed = 1, fSpeedPrev = 0;  // as chosen, and as the parts have heard of it
    bool bRetire = false;
    bool bReporting = false;
    E_BATTLE_RESULT eResult = E_BATTLE_RESULT::LOSE;
    std::array<bool, MAX> bDebugMode{};

    Ref<ZT_RaidPlayer> cPlayer;
    Ref<ZT_RaidPlayerDeck> cDeck;
    Ref<ZT_RaidEnemy> cEnemy;
    Ref<ZT_RaidCountDown> cCountDown;
    Ref<ZT_RaidCircle> cCircle;
    Ref<ZT_RaidEffect> cEffect;
    Ref<ZT_RaidFryMess> cFryMess;
    Ref<ZT_RaidTelop> cTelop;
    Ref<ZT_RaidUI> cRaidUI;
    Ref<ZT_RaidBg> cRaidBg;

    // --- the page and its turns: RaidBattle.cpp ---
    RaidBattle();
    RaidBattle(const RaidBattle& sample);  // out of its template; it refers to itself, not to that
    ~RaidBattle() override;
    void start() override;
    void update() override;
    void onDestroy() override;
    void setBattleResult(E_BATTLE_RESULT eNew);
    void saveLocalData();
    int getTotalDamage() const;

    // --- services of the parts ---
    bool isBattlePhase() const override { return true; }
    int getEncounterId() const override { return 0; }
    PartyHp partyHp() const override { return {cRaid->cStatus->HP, cRaid->cStatus->HP_TOTAL}; }
    bool isCheat(Cheat eCheat) const override;
    void switchQuestSpeed(bool bForced) override;
    void playCaption(Caption eCaption, const Text& sSkillName) override;
    void playCutin(const Ref<Sprite>& sp, const Text& sSkillName) override;
    void playBattleSE(E_BATTLE_SE eSe) override { ZT_BattleMaster::playM_BattleSound(eSe, nBattleType); }
    void playQuestSE(E_BATTLE_SE eSe) { ZT_BattleMaster::playM_BattleSound(eSe, 0); }
    void playStageSE(const Text&) {}
    float addCastStatus(int nIdx, const Ref<L_TEMP_CAST_STATUS>& cLCastStatus, bool isSet);  // on the side that the row names
    Ref<Object> getCardObj(int nAttackPoint) const { return getEnemyAttack_toPlayerObj(nAttackPoint); }
    vec3 getCardWorldPos(int nAttackPoint) const { return getEnemyAttackPoint(nAttackPoint); }
    std::vector<vec3> getCardWorldPos(const std::vector<int>& listAttackPoint) const;  // of the cards among them

    // --- touches and windows, told apart by their names: RaidBattle_input.cpp ---
    void onClick(const Ref<Object>& go);
    void onLongTap(const Ref<Object>& go);
    void onWindowClick(const Ref<Object>& go, ZT_WindowMng::E_BTN_TYPE eBtnType);
    void onDebugWindowClick(const Ref<Object>& go, ZT_WindowMng::E_BTN_TYPE eBtnType);
    void _onClearUserGuildRaidAPI(bool bConnect);

private:
    // RaidBattle.cpp
    void _updatePhase();
    void _requestBundles();
    void _keepSprites();
    void _setup();
    void _updateDraw();
    void _updateEnd();

    bool _isDecided() const override;
    void _updateChoice(int nNextSlot) override;
    bool _hasMagicalSkill() const override;
    void _onTurnCounted() override;
    void _save() override { saveLocalData(); }
    void _decide() override;

    // RaidBattle_input.cpp
    void _onSpeedButton();
    void _askToRetire();
    void _forbidResuming();
};
