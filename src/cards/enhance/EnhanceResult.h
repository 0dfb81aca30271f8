#pragma once
#include "cards/UserCard.h"
#include "cards/enhance/EnhanceRules.h"
#include "engine/object/Routine.h"
#include "home/PageBase.h"

class Slider;

/// Shows a card before and after it was made stronger, in front of the whole scene. Its one button first skips the show, then
/// leads back to the page, and the view ends.
class EnhanceResult : public PageBase {
    COMPONENT(EnhanceResult)
public:
    static constexpr int MaxLevelStepValue = 10;  // for each limit break

    void show(const Ref<UserCard>& beforeCardData, const Ref<UserCard>& afterCardData, CardEnhanceResultType type, CardStrengthenResultMode mode);
    void InitView();
    void Init();  // plays the show from its start
    void OnOkButtonClick();
    OPERATION(OnOkButtonClick);
    void showResult();
    OPERATION(showResult);

    void SetName(const Text& name) { write("CardName/Text", name); }
    void SetExpText(const Text& text) { write("ExpTexts/ExpOnExpBar/ExpValue", text); }
    void SetOkButtonLabelText(const Text& text) { write("OkButton/Text", text); }
    void SetOkButtonEnable(bool isEnable);
    OPERATION(SetOkButtonEnable);
    void SetShowResultSkipFlag(bool isSkip) { isShowResultSkip = isSkip; }
    OPERATION(SetShowResultSkipFlag);
    // The arrow and the value behind it.
    void HideAnimateAfterAttLabel() { hideAnimateAfterLabel("Att"); }
    OPERATION(HideAnimateAfterAttLabel);
    void HideAnimateAfterDefLabel() { hideAnimateAfterLabel("Def"); }
    OPERATION(HideAnimateAfterDefLabel);
    void HideAnimateAfterHpLabel() { hideAnimateAfterLabel("Hp"); }
    OPERATION(HideAnimateAfterHpLabel);
    void HideAnimateAfterLevelLabel() { hideAnimateAfterLabel("Level"); }
    OPERATION(HideAnimateAfterLevelLabel);
    void ShowAnimateAfterAttLabel(float delay) { showAnimateSlideInLabel("Att", delay); }
    OPERATION(ShowAnimateAfterAttLabel);
    void ShowAnimateAfterDefLabel(float delay) { showAnimateSlideInLabel("Def", delay); }
    OPERATION(ShowAnimateAfterDefLabel);
    void ShowAnimateAfterHpLabel(float delay) { showAnimateSlideInLabel("Hp", delay); }
    OPERATION(ShowAnimateAfterHpLabel);
    void ShowAnimateAfterLevelLabel(float delay) { showAnimateSlideInLabel("Level", delay); }
    OPERATION(ShowAnimateAfterLevelLabel);
    /// How far between the ends a value lies; 1 if they leave no room, and not above 0 until it has passed the start.
    static float CalcUiSliderValue(float nowValue, float startValue, float endValue);

    void onDestroy() override;

protected:
    virtual CardStrengthenResultMode ownMode() const { return CardStrengthenResultMode::Mix; }
    /// What is shown before the result.
    virtual Routine animate() { co_await endOfFrame(); }
    virtual void playLevelUpVoice() const {}
    /// The server has made another card of it.
    virtual Routine changeCard();

    // The parts of a show.
    Routine playEnhanceEffect();
    Routine AnimateExpGauge();
    void celebrateStep(const Text& effect, const Text& sound);  // a level, or a limit break
    /// Lets a label throb and adds to its number, which may follow "LV.".
    Routine stepLabel(Ref<Object> label, int by);
    /// The picture is gone for a while behind the effect.
    Routine playChangeEffect();
    void makeChangeEffect() { limitBreakChangeEffectObj = makeEffect("LimitBreak_Change"); }
    void presetAfterCard();
    /// The count of limit breaks in the level box, or with "Max" its limit.
    Ref<Object> countLabel(const Text& prefix = "") const;

    Ref<UserCard> beforeResultCardData, afterResultCardData;
    CardStrengthenResultMode resultMode{};
    Ref<Object> limitBreakChangeEffectObj;

private:
    Routine animateShowResult();
    Ref<Object> makeEffect(const Text& name);
    Routine fillGauge(float to);
    void write(std::string_view path, const Text& text);
    void SetBoxCardLevelValue(const UserCard& card);
    void SetBoxCardMixValue(const UserCard& card);
    void SetSkill(const UserCard& card);
    void SetExpBarValue(const UserCard& card);
    void setBeforeAndAfter(const Text& value, int UserCard::*column);
    void hideAnimateAfterLabel(const Text& value);
    void showAnimateSlideInLabel(const Text& value, float delay);
    void returnToPage();

    CardEnhanceResultType enhanceResultType{};
    bool isShowResult = false, isShowResultSkip = false;
    Ref<Object> enhanceEffectObj;
    Ref<Slider> expBarSlider;
};

class CardMixResult : public EnhanceResult {
    COMPONENT(CardMixResult)
public:
    void ShowCardMixResult(const Ref<UserCard>& before, const Ref<UserCard>& after, CardEnhanceResultType type, CardStrengthenResultMode mode) {
        show(before, after, type, mode);
    }

private:
    Routine animate() override;
    void playLevelUpVoice() const override;
};

class CardLimitBreakResult : public EnhanceResult {
    COMPONENT(CardLimitBreakResult)
public:
    void ShowCardStrengthenResult(const Ref<UserCard>& before, const Ref<UserCard>& after, CardEnhanceResultType type,
                                  CardStrengthenResultMode mode) {
        show(before, after, type, mode);
    }

private:
    CardStrengthenResultMode ownMode() const override { return CardStrengthenResultMode::LimitBreak; }
    Routine animate() override;
    Routine stepLimitBreaks();
    void playLevelUpVoice() const override;
    Routine changeCard() override;
};

/// Goes straight to the result.
class CardPowerResult : public EnhanceResult {
    COMPONENT(CardPowerResult)
public:
    void ShowCardMixResult(const Ref<UserCard>& before, const Ref<UserCard>& after, CardEnhanceResultType type, CardStrengthenResultMode mode) {
        show(before, after, type, mode);
    }

private:
    CardStrengthenResultMode ownMode() const override { return CardStrengthenResultMode::Power; }
};
