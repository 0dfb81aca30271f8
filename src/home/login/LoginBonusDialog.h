#pragma once
#include "engine/draw/Sprite.h"
#include "ui/windows/ZT_WinBase.h"

class LoginBonusDialog_PartsComponent;

/// A login sheet: its days with their stamps, of which today's is pressed in. It shows what the login check has stored. The rewards
/// are painted on the sheet's picture.
class LoginBonusDialog : public ZT_WinBase {
    COMPONENT(LoginBonusDialog)
public:
    Ref<Object> BonusSheet, BackGroundSprite, OKButton, TitleLabel, TodayMessageLabel;
    FIELD(BonusSheet);
    FIELD(BackGroundSprite);
    FIELD(OKButton);
    FIELD(TitleLabel);
    FIELD(TodayMessageLabel);

    void setParam(const WinParams& dicParam) override;
    void start() override { _draw(); }

    void CloseDialog();
    OPERATION(CloseDialog);
    void SetBonusIcons(const Ref<LoginBonusDialog_PartsComponent>& cell, int bonusCount, const Ref<Sprite>& iconSprite, int getStatus,
                       bool bMonthBonus);

private:
    enum Kind { monthly, sevenDays, rookie, comeback, pass, noKind };
    /// The sheets of beginners and of those who return take three presses.
    enum E_PHASE { SETUP, TODAY, ANIM, TOMORROW, END };
    struct Course;

    Routine _draw();
    void drawMonthly();
    void drawSevenDays();
    void drawMonthTotal();
    void drawCourse();
    void drawTomorrow();
    void drawPass();
    Course course() const;
    template <class Row>
    void fillCells(int32_t Row::*count);
    void tellHome();

    const char* bundle() const;
    void dress(const Ref<Object>& picture, const Text& sprite);

    Kind eKind = noKind;
    E_PHASE ePhase = SETUP;
    Ref<LoginBonusDialog_PartsComponent> todayBonus, monthBonus;
};
