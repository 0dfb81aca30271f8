#pragma once
#include "battle/BattleUnit.h"
#include "battle/SkillSteps.h"

class BattleDeck;
class Sprite;

/// One slot of the deck in battle.
class BattleCard : public BattleUnit {
public:
    enum class E_CARD_STATE { NONE, WAIT, MOVE, SKILL_CUTIN, SKILL, ATTACK, COMBO_WAIT, COMBO, COUNTER_WAIT, COUNTER };
    enum class E_ATK_STATE { BACK, FRONT, AFTER };  // in the deck, at a circle, and there after its attack

    static constexpr char BATTLE_CARD_NAME[] = "BattleCardUnit_WEXI";

    BattleCard(BattleDeck& deck, const SkillPolicy& policy, int nIdx, const Ref<L_TEMP_DECK>& row);

    const Ref<L_TEMP_DECK> cL_Card;  // none in an empty slot
    E_CARD_STATE eCardState = E_CARD_STATE::NONE;
    E_ATK_STATE eAtkState = E_ATK_STATE::BACK;
    Ref<Object> goBattleCard;
    int nAtkIdx = 0;            // the circle that it was sent to
    double fMoveStartTime = 0;  // of a flight or a wait
    SkillSteps skill;
    bool bUseSkill = false;  // its gauge is full
    Text sPath_Cutin, sKey_Cutin;
    Ref<Sprite> spCutin;

    /// For a slot that has its row.
    virtual void setup(const Ref<ListOf<L_TEMP_CAST_STATUS>>& listSaved);
    int pictureId() const;  // 0 for a card that the game does not know

    bool hasGauge() const { return cL_Card->SKILL_ID != 0 && cL_Card->SKILL_TRIGGER >= 1; }
    int restTurns() const { return cL_Card->TEMP_COOL_TIME + cL_Card->EX_COOL_TIME; }
    bool isSettable() const;
    void rest();  // for one turn

    void flyToCircle(int nCircle);
    void flyBack();
    void leap();
    void skillCombo();  // it joins one
    void updateFlight(float fDuration);
    void _updateSkillPoint();
    void _updateCoolTime();

    Stats stats() const override;
    Ref<Object> body() const override { return goUnit_; }

protected:
    int characterType() const override { return cL_Card->TYPE; }
    bool isCombo() const override;
    int withCircleBonus(int nAtk) const override;
    void onCoolTime(int nTurns) override;
    void onSkillPoint(int nPoints) override;
    void onCastStatusChanged() override { _updateCoolTime(); }

private:
    void _loadCutin();
    void _createBattleCard();
    void _startFlight(vec3 vecEnd, float fFromScale, float fToScale);

    BattleDeck& deck_;
    Ref<Object> goUnit_;  // the part of goBattleCard that flies
    vec3 vecPosSt{0}, vecPosEd{0};
    float fScaleSt = 1, fScaleEd = 1;
};
