#pragma once
#include "engine/object/Callback.h"
#include "engine/object/Object.h"

/// The frame of a battle: its buttons, which are handed to the scene, and the party's hit points.
class BattleHud : public Asset {
public:
    using OnTouch = Callback<void(const Ref<Object>&)>;

    Ref<Object> goBattleUI;
    Ref<Object> goBattleAutoBtn, goBattleSkillBtn;

    void update();

    virtual void updateHpBar(float fRatio) = 0;
    void drawHurt();  // the party is hit
    void setAutoBtn(bool bOn);
    void setSkillBtn(bool bInteractable);

protected:
    /// Returns the parts that slide in and out.
    std::vector<Ref<Object>> _createFrame(Object* goParent, Object& goCanvas);
    Ref<Object> _forward(const Ref<Object>& goButton);
    Ref<Object> _forwardPause(const Ref<Object>& goButton);
    void _showHp(float fRatio, const Text& sHp);
    static void _showButtonSprite(const Ref<Object>& goButton, std::string_view sName);

    OnTouch onClick_, onLongTap_;  // the latter only in a version that has the debug tools
    Ref<Object> goBattleSpeedBtn, goBattlePauseBtn;
    std::vector<Ref<Object>> listHpBar_;

private:
    void _tintHpBars(float fBrightness);

    Ref<Object> goBattleHp, goBattleHpIcon;
    float fFlashingTime = 0;
};
