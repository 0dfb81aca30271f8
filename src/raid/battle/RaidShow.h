#pragma once
#include "battle/FloatingTexts.h"
#include "battle/Telops.h"
#include "battle/TimingCircles.h"
#include "battle/ZT_BattleCountDown.h"
#include "battle/ZT_BattleEffect.h"
#include "engine/object/Component.h"

class RaidBattle;

// What every battle shows, put into its place on the raid's page. Each is set up after the frame.

/// The flying effects of a raid.
class ZT_RaidEffect : public ZT_BattleEffect {
public:
    /// Unlike in a quest it is not told who has acted.
    using OnCharaAction = Callback<void(E_CHARA_TYPE, int, const Ref<L_TEMP_SKILL>&, bool)>;

    void setup();
    void switchGameSpeed(float fSpeed) { switchBattleSpeed(fSpeed); }
    void create(const Text& sKey, vec3 vecStart, vec3 vecEnd, int nCharaIdx, E_CHARA_TYPE eTarget, int nTargetIdx,
                const Ref<L_TEMP_SKILL>& cLSkill, bool bCounter, bool bPlaySE, const OnCharaAction& onAction, const Ref<Object>& goShake);
    void create(const Text& sKey, vec3 vecStart, const std::vector<vec3>& listEnd, int nCharaIdx, E_CHARA_TYPE eTarget, int nTargetIdx,
                const Ref<L_TEMP_SKILL>& cLSkill, bool bCounter, bool bPlaySE, const OnCharaAction& onAction, const Ref<Object>& goShake);
};

/// The time for setting cards in a raid.
class ZT_RaidCountDown : public ZT_BattleCountDown {
public:
    void setup();
};

/// The floating texts of a raid.
class ZT_RaidFryMess : public FloatingTexts {
public:
    void setup();
};

/// The banners and cut-ins of a raid.
class ZT_RaidTelop : public Telops {
public:
    enum E_TELOP {
        NONE, BATTLE_START, BATTLE_START_BOSS, BATTLE_DECK_LIGHT, BATTLE_SET_CARD, BATTLE_ATTACK, BATTLE_COUNT_DOWN, BATTLE_MAGICAL_SKILL,
        BATTLE_FRIEND_SKILL, BATTLE_CARD_CUTIN, BATTLE_PARFECT, BATTLE_WIN, BATTLE_LOSE, MAX,
    };

    ZT_RaidTelop() : Telops({}, "ZT_RaidAnimEvent") {}
    void setup();  // with all kinds
    void load(E_TELOP eTelop);
    void switchGameSpeed(float fSpeed) { switchBattleSpeed(fSpeed); }
    E_TELOP getTelopID() const { return E_TELOP(ePlayTelop); }

private:
    void _onClick() override;
};

/// The timing circles of a raid.
class ZT_RaidCircle : public TimingCircles {
public:
    explicit ZT_RaidCircle(RaidBattle& battle);
    void setup();

private:
    void playPerfectTelop() override;

    RaidBattle& cBattle;
};

/// The place where the boss is fought.
class ZT_RaidBg : public Asset {
public:
    void setup();

private:
    Ref<Object> goBg;
};

/// Hears what the clips of countdown and telops call. A raid heeds only the end of the time.
class ZT_RaidAnimEvent : public Component {
    COMPONENT(ZT_RaidAnimEvent)
public:
    void timeOver();
    OPERATION(timeOver);
    void DeckEffectComplete() {}
    OPERATION(DeckEffectComplete);
    void pauseCutin() {}
    OPERATION(pauseCutin);
    void shakeCamera_s(float) {}
    OPERATION(shakeCamera_s);
};
