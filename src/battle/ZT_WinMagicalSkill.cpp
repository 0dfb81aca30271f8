/*
 * Fills a window with up to four skill rows and passes touches on them to the opener's right
 * button. setParam reads keys numbered by row, hides the spare rows, binds the touches and shrinks
 * the window to fit. Touches and the close button count only while the window is in front.
 */
#include "battle/ZT_WinMagicalSkill.h"

#include "battle/BattleLook.h"
#include "engine/base/Format.h"
#include "engine/ui/Image.h"
#include "ui/widgets/ZT_MouseEvent.h"

REGISTER(ZT_WinMagicalSkill)

Ref<Object> ZT_WinMagicalSkill::row(int i) const {
    return child(format("BG/Skill_{0}", i));
}

void ZT_WinMagicalSkill::wake() {
    BattleLook::setSprite(child("BG"), "Battle_SkillMenu_Background.png");
    BattleLook::setSprite(child("BG/Tab"), "Battle_SkillMenu_Header.png");
    BattleLook::setSprite(child("Button/CloseButton"), "Battle_SkillMenu_Close.png");
    for (int i = 0; i < ROW_MAX; ++i) BattleLook::setSprite(row(i)->child("Base"), "Battle_SkillMenu_Button.png");
}

void ZT_WinMagicalSkill::setParam(const WinParams& dicParam) {
    if (dicParam.empty()) return;
    // A SkillNum that cannot be read counts as 0, and one above ROW_MAX is cut to it, as the
    // template has no more rows.
    const int nRows = std::clamp(readInt(dicParam.get("SkillNum")).value_or(0), 0, ROW_MAX);
    for (int i = 0; i < ROW_MAX; ++i) {
        row(i)->setActive(i < nRows);
        if (i >= nRows) continue;
        for (const char* sKey : {"SkillName", "SkillCount", "SkillCountTotal"})
            setText(format("BG/Skill_{0}/{1}", i, sKey), dicParam.get(format("{0}_{1}", sKey, i)));
        const Ref<ZT_MouseEvent> touch = row(i)->get<ZT_MouseEvent>();
        touch->onShortTap = bind(this, &ZT_WinMagicalSkill::onSkillClick_short);
        touch->onLongTap = bind(this, &ZT_WinMagicalSkill::onSkillClick_long);
        // Gray is only a look: the row keeps its touches, so the opener still hears of it.
        if (dicParam.get(format("SkillUse_{0}", i)) == "0") row(i)->child("Base")->get<Image>()->setColor({0.5f, 0.5f, 0.5f});
    }
    // The template has room for all rows.
    const float fPitch = row(0)->anchoredPosition().y - row(1)->anchoredPosition().y;
    // With two of four rows the height shrinks by two pitches; with none it still keeps room for
    // one.
    object().setSizeDelta(object().sizeDelta() - vec2(0, fPitch * float(ROW_MAX - std::max(nRows, 1))));
}

void ZT_WinMagicalSkill::onSkillClick_short(const Ref<Object>& goRow) {
    if (isInFront()) buttons.right(goRow, ZT_WindowMng::ONE);
}

void ZT_WinMagicalSkill::onSkillClick_long(const Ref<Object>& goRow) {
    if (isInFront()) buttons.right(goRow, ZT_WindowMng::TWO);
}

void ZT_WinMagicalSkill::onCloseButtonClick() {
    if (isInFront()) press(ZT_WindowMng::ZERO);
}
