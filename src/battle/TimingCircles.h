#pragma once
#include "battle/CircleRules.h"
#include "battle/EntryIds.h"
#include "engine/object/Object.h"

class BattleField;

/// The three spinning circles. The first card that is set stops the first, and so on; the nearer to the top its symbol then
/// stands, the more the card gains.
class TimingCircles : public Asset, protected EntryIds {
public:
    enum class E_STATE { ROT, STOP };

    explicit TimingCircles(BattleField& field) : field_(field) {}

    /// With the rows of a battle that is resumed.
    void setup(const Ref<ListOf<L_TEMP_BATTLE_SYMBOL>>& listSymbol, const Ref<Object>& goArea);
    void update();

    void drawBattleCircle();  // with new symbols and speeds
    void stopRot(int nIdx);
    void stopBattleCircle();  // the others, unjudged
    void hideBattleCircle();
    void setQuickTime(float fTime) { fSetCardTime = fTime; }

    const Ref<L_TEMP_BATTLE_SYMBOL>& getSymbolData(int nIdx) const { return listCircle[nIdx].cLBattleSymbol; }
    vec3 getWorldPos(int nIdx) const { return listCircle[nIdx].goCircle->worldPosition(); }
    float getAngle(int nIdx) const { return listCircle[nIdx].fCircleAngle; }
    virtual int getSkillBonus(int nIdx) const;
    int getAtkBonus(int nIdx, int nBase) const;  // of the symbol, on attack or hit points
    int getAtkBoost(int nIdx, int nAtk) const;   // whatever the symbol
    int getRaisedAtk(int nIdx, int nAtk) const;  // with the boost, and the bonus of a note

protected:
    virtual void playPerfectTelop() = 0;

private:
    struct Circle {
        E_STATE eState = E_STATE::STOP;
        float fCircleAngle = 0;
        Ref<Object> goCircle, goTrail, goSymbol, goHitEffect;
        Ref<L_TEMP_BATTLE_SYMBOL> cLBattleSymbol;
        int nJustLv = 0;

        void place();
        void spin();
    };

    void addCreate(Ref<L_TEMP_BATTLE_SYMBOL> cLSymbol, Object* goArea);
    void drawJudgement(const Circle& circle, CircleRules::E_JUST_BEAT eJust) const;
    void markNext();
    int turnBonus() const;

    BattleField& field_;
    CircleRules rules_;
    std::vector<Circle> listCircle;
    int nPerfectCount = 0;
    float fSetCardTime = 1;
    float fRotSpeedMin = 0, fRotSpeedMax = 0;  // degrees a frame
};
