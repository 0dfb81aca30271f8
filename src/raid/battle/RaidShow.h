#pragma once
#include "battle/Telops.h"
#include "battle/TimingCircles.h"
#include "engine/object/Component.h"

class FloatingTexts;
class RaidBattle;
class ZT_BattleCountDown;
class ZT_BattleEffect;

// These are in a raid as in a quest.
using ZT_RaidCountDown = ZT_BattleCountDown;
using ZT_RaidEffect = ZT_BattleEffect;
using ZT_RaidFryMess = FloatingTexts;

/// The banners and cut-ins of a raid.
class ZT_RaidTelop : public Telops {
public:
    enum E_TELOP {
        NONE, BATTLE_START, BATTLE_START_BOSS, BATTLE_DECK_LIGHT, BATTLE_SET_CARD, BATTLE_ATTACK, BATTLE_COUNT_DOWN, BATTLE_MAGICAL_SKILL,
        BATTLE_FRIEND_SKILL, BATTLE_CARD_CUTIN, BATTLE_PARFECT, BATTLE_WIN, BATTLE_LOSE, MAX,
    };

    ZT_RaidTelop();
    void setup(Object* goPage, float fScale);  // with all kinds
    void switchGameSpeed(float fSpeed) { switchBattleSpeed(fSpeed); }
    E_TELOP getTelopID() const { return E_TELOP(ePlayTelop); }
};

/// The timing circles of a raid.
class ZT_RaidCircle : public TimingCircles {
public:
    explicit ZT_RaidCircle(RaidBattle& battle);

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
