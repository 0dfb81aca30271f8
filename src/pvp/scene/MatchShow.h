#pragma once
#include "battle/FloatingTexts.h"
#include "battle/Telops.h"
#include "battle/ZT_BattleEffect.h"

class PvpCardBattle;
struct ZT_PvpDeckGroup;

// What is seen in a replay is what is seen in a battle, each kind on a layer of its own below the page.

/// The attacks, at the page's pace.
class ZT_PvpEffect : public ZT_BattleEffect {
public:
    using OnCharaAction = Callback<void(ZT_PvpDeckGroup&)>;

    explicit ZT_PvpEffect(const PvpCardBattle& page) : cCardBattle(page) {}
    void setup(Object* goParent);
    void update();
    /// The group has to outlast the effect.
    void create(const Text& sKey, vec3 vecStart, vec3 vecEnd, ZT_PvpDeckGroup& group, OnCharaAction onAction, const Ref<Object>& goShake);
    void create(const Text& sKey, vec3 vecStart, const std::vector<vec3>& listEnd, ZT_PvpDeckGroup& group, bool bPlaySE,
                OnCharaAction onAction, const Ref<Object>& goShake);

private:
    void takePace();

    const PvpCardBattle& cCardBattle;
};

/// The numbers of the hits.
class ZT_PvpFryMess : public FloatingTexts {
public:
    using FloatingTexts::create;
    /// Healing is green here; all other kinds look as in a battle.
    void create(const Text& sMess, vec3 vecWorldPos, E_DRAW_PATTERN ePattern, float fDrawTime, int nFontSize, float fDistance,
                E_FONT_COLOR eColor, float fDelay = 0);
};

/// The captions that open and close a replay.
class ZT_PvpTelop : public Telops {
public:
    enum E_TELOP { NONE, START, FINISH, MAX };

    ZT_PvpTelop();
    void setup(Object* goAbove);
    void load(E_TELOP eTelop);
    void loadAll();
    void setParent() { Telops::setParent(goParent); }
    void play(E_TELOP eTelop) { Telops::play(eTelop, ""); }
    void play(E_TELOP eTelop, std::string_view sSpPath, const Ref<Sprite>& sp) { Telops::play(eTelop, sSpPath, sp, ""); }
    E_TELOP getTelopID() const { return E_TELOP(ePlayTelop); }

private:
    Ref<Object> goParent;
};
