/*
 * Shows what an enhancement has done: first the card as it was, then an animation up to the new
 * values, then the final state. `show` stores both cards and starts it; each derived view orders
 * its steps in `animate`, and `showResult` writes the end state whether the animation ran out or
 * was skipped. The labels are counted up from their own text, so routines still running must stop
 * before final values are written. The button skips at first, and closes the view once
 * `isShowResult` is set, handing back to the page.
 */
#include "cards/enhance/EnhanceResult.h"

#include "cards/CardSprite.h"
#include "cards/ZT_Card.h"
#include "cards/enhance/EnhancePage.h"
#include "core/AssetBundleMng.h"
#include "core/ZT_CommonText.h"
#include "core/ZT_Master.h"
#include "core/ZT_Sound.h"
#include "engine/base/Palette.h"
#include "engine/draw/Drawable.h"
#include "engine/input/Pointer.h"
#include "engine/object/Tween.h"
#include "engine/ui/Label.h"
#include "engine/ui/controls/Slider.h"

REGISTER(EnhanceResult)
REGISTER(CardMixResult)
REGISTER(CardLimitBreakResult)
REGISTER(CardPowerResult)

namespace {
// Written in front of the skill level by `SetSkill`, and taken off and put back by `stepLabel`;
// both have to use the same text.
constexpr char cardPlace[] = "CardGraphicSprite", skillPrefix[] = "LV.";
constexpr char levelLabel[] = "CardLevelBox/LevelValueTexts/LevelValue", maxLevelLabel[] = "CardLevelBox/LevelValueTexts/MaxLevelValue";
constexpr char skillLevelLabel[] = "SkillTexts/CardDetail_SkillLv";

Text frameOf(const Text& value) { return "CardDataTexts/CardDataFrame_" + value; }

// The clamp is needed because CalcUiSliderValue can give less than 0 or more than 1.
float gaugeOf(const UserCard& card) { return std::clamp(EnhanceResult::CalcUiSliderValue(card.Exp, card.LevelBeginExp, card.LevelEndExp), 0.f, 1.f); }
}  // namespace

void EnhanceResult::show(const Ref<UserCard>& beforeCardData, const Ref<UserCard>& afterCardData, CardEnhanceResultType type,
                         CardStrengthenResultMode mode) {
    // Both cards must be there: Init reads them without a check.
    beforeResultCardData = beforeCardData;
    afterResultCardData = afterCardData;
    enhanceResultType = type;
    resultMode = mode;
    Init();
}

void EnhanceResult::onDestroy() {
    // The effects hang under the canvas layout and not under this view, so they would stay on the
    // screen after it.
    for (auto& effect : {enhanceEffectObj, limitBreakChangeEffectObj})
        if (effect) effect->destroy();
}

// --- what it shows ---

float EnhanceResult::CalcUiSliderValue(float nowValue, float startValue, float endValue) {
    // 420 between 400 and 500 gives 20 / 100 = 0.2. At or below the start the plain difference
    // comes back, so 390 gives -10 and not a share. An empty range gives 1 instead of a division
    // by zero.
    const float way = nowValue - startValue;
    if (way <= 0) return way;
    return endValue > startValue ? way / (endValue - startValue) : 1;
}

void EnhanceResult::write(std::string_view path, const Text& text) { CardScreens::setText(&object(), path, text); }

void EnhanceResult::InitView() {
    CardScreens::setCaptions(&object(), {{"CardDataTexts/CardDataFrame_Att/Text", "Attack"},
                                         {"CardDataTexts/CardDataFrame_Def/Text", "Def"},
                                         {"CardDataTexts/CardDataFrame_Hp/Text", "HP"},
                                         {"CardDataTexts/CardDataFrame_Level/Text", "Level"},
                                         {"CardLevelBox/LevelValueTexts/Text", "Level"},
                                         {"ExpTexts/ExpBar/Text", "ExpLabel"}});
    // Stays null if the view has no bar; the methods that move it check for that.
    if (const Ref<Object> bar = child("ExpTexts/ExpBar")) expBarSlider = bar->get<Slider>();
}

void EnhanceResult::Init() {
    // The labels and the picture start from the old card. Only the after-columns and the
    // experience text use the new one already, and the after-columns are hidden until
    // `showResult`.
    const UserCard& before = *beforeResultCardData;
    InitView();
    SetName(before.Name);
    SetBoxCardMixValue(before);
    SetBoxCardLevelValue(before);
    setBeforeAndAfter("Att", &UserCard::Attack);
    setBeforeAndAfter("Def", &UserCard::Defense);
    setBeforeAndAfter("Hp", &UserCard::Hp);
    setBeforeAndAfter("Level", &UserCard::Level);
    SetSkill(before);
    if (const Ref<Object> picture = child(cardPlace)) CardScreens::showCard(*picture->get<CardSprite>(), beforeResultCardData, true, 46);
    SetExpText(EnhancePage::GetExpText(afterResultCardData));
    SetExpBarValue(before);
    SetOkButtonLabelText(ZT_CommonText::Get("Skip"));
    CardScreens::show(child("ExpTexts/ExpOnExpBar"), false);
    // Cleared before the animation starts, since its steps look at the skip flag and the button at
    // the other.
    isShowResult = isShowResultSkip = false;
    animateShowResult();
}

Ref<Object> EnhanceResult::countLabel(const Text& prefix) const {
    // A power view uses `CardLevelBox/PowerValueTexts/PowerValue`, with `MaxPowerValue` for the
    // prefix `Max`. The other modes share the labels of the limit break.
    const char* what = ownMode() == CardStrengthenResultMode::Power ? "Power" : "LimitBreak";
    return child(format("CardLevelBox/{0}ValueTexts/{1}{0}Value", what, prefix));
}

void EnhanceResult::SetBoxCardMixValue(const UserCard& card) {
    CardScreens::setLabelText(countLabel(), toText(card.LimitBreakCount));
    CardScreens::setLabelText(countLabel("Max"), toText(card.MaxLimitBreakCount));
}

void EnhanceResult::SetBoxCardLevelValue(const UserCard& card) {
    write(levelLabel, toText(card.Level));
    write(maxLevelLabel, toText(card.MaxLevel));
}

void EnhanceResult::setBeforeAndAfter(const Text& value, int UserCard::*column) {
    const int before = (*beforeResultCardData).*column, after = (*afterResultCardData).*column;
    write(frameOf(value) + "/BeforeValue", toText(before));
    write(frameOf(value) + "/Arrow", "→");
    write(frameOf(value) + "/AfterValue", toText(after));
    // Red marks a value that has changed, whether up or down.
    if (const Ref<Object> label = child(frameOf(value) + "/AfterValue")) label->get<Label>()->setColor(before == after ? Palette::black : Palette::red);
    hideAnimateAfterLabel(value);
}

void EnhanceResult::SetSkill(const UserCard& card) {
    const bool hasSkill = !card.SkillName.empty();
    CardScreens::show(child("SkillTexts/CardDetail_SkillName"), hasSkill);
    CardScreens::show(child("SkillTexts/CardDetail_SkillDetail"), hasSkill);
    // A level of -1 means that there is none to show, though the skill has a name.
    CardScreens::show(child(skillLevelLabel), hasSkill && card.SkillLevel != -1);
    if (!hasSkill) return;
    write("SkillTexts/CardDetail_SkillName", card.SkillName);
    write("SkillTexts/CardDetail_SkillDetail", card.SkillExplain);
    write(skillLevelLabel, skillPrefix + toText(card.SkillLevel));
}

void EnhanceResult::SetExpBarValue(const UserCard& card) {
    if (expBarSlider) expBarSlider->setValue(gaugeOf(card));
}

void EnhanceResult::SetOkButtonEnable(bool isEnable) { CardScreens::enable(child("OkButton"), isEnable); }

void EnhanceResult::hideAnimateAfterLabel(const Text& value) {
    // Squeezed to no width instead of being deactivated, so that `showAnimateSlideInLabel` can
    // widen it again; height and depth stay.
    for (const char* part : {"/Arrow", "/AfterValue"})
        if (const Ref<Object> label = child(frameOf(value) + part)) label->setScale({0, label->scale().y, label->scale().z});
}

void EnhanceResult::showAnimateSlideInLabel(const Text& value, float delay) {
    // The arrow opens first and the value 0.7 seconds later. With a delay of 0.1, as for defence,
    // they start at 0.1 and 0.8, and the value is fully open at 1.6 seconds.
    for (auto [part, later] : {std::pair{"/Arrow", 0.f}, {"/AfterValue", 0.7f}})
        if (const Ref<Object> label = child(frameOf(value) + part)) Tween::scale(label, vec3(1), {.time = 0.8f, .delay = delay + later, .axes = Axes::x});
}

// --- the show ---

Routine EnhanceResult::animateShowResult() {
    // A skip calls `showResult` from the button, and the `stopAll` in there ends this routine too,
    // so the result is not shown twice.
    co_await animate();
    showResult();
}

Routine CardMixResult::animate() {
    co_await playEnhanceEffect();
    co_await AnimateExpGauge();
}

Routine CardLimitBreakResult::animate() {
    co_await playEnhanceEffect();
    // The limit breaks are finished before the gauge moves, so the two don't compete for the one
    // effect object.
    if (resultMode == CardStrengthenResultMode::LimitBreak) co_await stepLimitBreaks();
    co_await AnimateExpGauge();
}

void CardMixResult::playLevelUpVoice() const { ZT_Sound::loadPlayCharaSE("vo_lv_up"); }
void CardLimitBreakResult::playLevelUpVoice() const { ZT_Sound::loadPlaySE("noza_voice_008"); }

/// Hidden, at the card's place. None where nothing would draw it.
Ref<Object> EnhanceResult::makeEffect(const Text& name) {
    if (!Object::find("Front_Camera")) return {};
    const Ref<Object> effect = AssetBundleMng::instantiate("uiparts", name, Object::find("UI_Canvas/Layout"));
    if (!effect) return {};
    ZT_Master::setMaterial_Shader(effect, 9, [](Object& part) {
        for (auto& drawn : part.getAll<Drawable>()) drawn->setLayerName("FG");
    });
    if (const Ref<Object> picture = child(cardPlace)) effect->setPosition(picture->position());
    // Left inactive, so that the caller decides when it is seen; `playEnhanceEffect` makes it half
    // a second ahead.
    effect->setActive(false);
    return effect;
}

Routine EnhanceResult::playEnhanceEffect() {
    const int grade = int(enhanceResultType);
    // The value picks the letter: 1 makes `Effect_Enhance_M`. Any other than 0 to 2 has no effect
    // and no voice, but the half second still passes.
    if (grade >= 0 && grade <= 2) enhanceEffectObj = makeEffect(Text("Effect_Enhance_") + std::array{"S", "M", "L"}[grade]);
    co_await seconds(0.5f);
    if (!enhanceEffectObj) co_return;
    ZT_Sound::loadPlayCharaSE(enhanceResultType == CardEnhanceResultType::Small ? "vo_synthesis_success" : "vo_synthesis_great_success");
    enhanceEffectObj->setActive(true);
    co_await seconds(3);
    // Looked at again after the wait, as the effect may have been destroyed in the meantime.
    if (enhanceEffectObj) enhanceEffectObj->destroy();
}

void EnhanceResult::celebrateStep(const Text& effect, const Text& sound) {
    if (isShowResultSkip) return;
    ZT_Sound::loadPlaySE(sound);
    // One effect at a time: the last one goes before the next takes its place in the field, which
    // is also what `onDestroy` cleans up.
    if (enhanceEffectObj) enhanceEffectObj->destroy();
    enhanceEffectObj = makeEffect(effect);
    CardScreens::show(enhanceEffectObj, true);
}

Routine EnhanceResult::fillGauge(float to) {
    // Only moves upwards, by 0.05 each hundredth of a second, so a whole bar takes about 20 steps.
    // `min` keeps the last step from passing the target. A skip or a missing bar ends it at once.
    while (expBarSlider && !isShowResultSkip && expBarSlider->value() < to) {
        expBarSlider->setValue(std::min(expBarSlider->value() + 0.05f, to));
        co_await seconds(0.01f);
    }
}

Routine EnhanceResult::AnimateExpGauge() {
    // From level 10 to 12 the bar fills twice, with the label going to 11 and then 12, and at last
    // moves to the new card's share. With no level gained only that last part runs.
    const int levelUpCount = afterResultCardData->Level - beforeResultCardData->Level;
    if (levelUpCount >= 1) playLevelUpVoice();
    for (int level = 0; level < levelUpCount; ++level) {
        co_await fillGauge(1);
        celebrateStep("Effect_LevelUp", "CardMix_LevelUp");
        co_await stepLabel(child(levelLabel), 1);
        // Emptied after each level, because `fillGauge` can't go down and would find the next
        // level done already.
        if (expBarSlider) expBarSlider->setValue(0);
    }
    co_await fillGauge(gaugeOf(*afterResultCardData));
}

Routine EnhanceResult::stepLabel(Ref<Object> label, int by) {
    if (!label || isShowResultSkip) co_return;
    // Three tweens of 0.2 seconds one after the other: shrink, swell, back to normal. The last
    // ends after 0.6 seconds, which is the wait below.
    for (auto [size, delay] : {std::pair{0.5f, 0.f}, {1.5f, 0.2f}, {1.f, 0.4f}}) Tween::scale(label, {size, size, 1}, {.time = 0.2f, .delay = delay});
    co_await seconds(0.6f);
    label->setScale(1);
    const Ref<Label> text = label->get<Label>();
    // Counts on from what the label says: `LV.3` becomes `LV.4`, a plain 40 with a step of 10
    // becomes 50. A text that holds no number is left alone.
    const bool isSkill = text->text().starts_with(skillPrefix);
    const std::optional<int> number = readInt(replaceAll(text->text(), skillPrefix, ""));
    // The flag is read again, since a skip during the wait has final values written that must not
    // be raised once more.
    if (number && !isShowResultSkip) text->setText((isSkill ? skillPrefix : "") + toText(*number + by));
}

/// The three labels throb together once for each limit break; what is left of the other two starts at once after that.
Routine CardLimitBreakResult::stepLimitBreaks() {
    const UserCard &before = *beforeResultCardData, &after = *afterResultCardData;
    const int breaks = after.LimitBreakCount - before.LimitBreakCount, skillSteps = after.SkillLevel - before.SkillLevel;
    // The growth of the highest level in steps. If a step were 10, going from 40 to 60 would make
    // 2.
    const int levelSteps = (after.MaxLevel - before.MaxLevel) / MaxLevelStepValue;
    // With 2 breaks, 2 level steps and 3 skill steps there are three rounds. The first two wait
    // for the count's label, while the others, started without waiting, move alongside it; the
    // third only starts the skill's label.
    for (int i = 0; i < std::max({breaks, levelSteps, skillSteps}); ++i) {
        if (i < levelSteps) stepLabel(child(maxLevelLabel), MaxLevelStepValue);
        if (i < skillSteps) stepLabel(child(skillLevelLabel), 1);
        if (i >= breaks) continue;
        celebrateStep("Effect_LimitBreak", "LimitBreak_Step");
        co_await stepLabel(countLabel(), 1);
    }
}

void EnhanceResult::showResult() {
    const UserCard& after = *afterResultCardData;
    Routine::stopAll(this);  // a step that is still under way would count on from the final values
    SetExpBarValue(after);
    CardScreens::show(child("ExpTexts/ExpOnExpBar"), true);
    // Only a limit break raises this count, so the other views leave it as Init wrote it.
    if (ownMode() == CardStrengthenResultMode::LimitBreak) SetBoxCardMixValue(after);
    SetBoxCardLevelValue(after);
    // The four rows open one after the other, each a tenth of a second behind the last.
    ShowAnimateAfterAttLabel(0);
    ShowAnimateAfterDefLabel(0.1f);
    ShowAnimateAfterHpLabel(0.2f);
    ShowAnimateAfterLevelLabel(0.3f);
    SetSkill(after);
    CardScreens::show(child("Celebration"), true);
    ZT_Sound::loadPlaySE("CardMix_Result");
    // Started after `stopAll`, which would end it as well, and not waited for: the change of
    // picture goes on while the lines below make the button ready. Needed only if the result is
    // another card.
    if (resultMode == ownMode() && after.CardId != beforeResultCardData->CardId) changeCard();
    isShowResult = true;
    SetOkButtonLabelText(ZT_CommonText::Get("OkButtonText"));
    // From here on the same button closes the view, so a hasty second press of the skip should not
    // count.
    Pointer::ignoreRepeats();
}

// --- another card ---

/// The preset knows only pictures that are in memory, so the picture is asked for as well.
void EnhanceResult::presetAfterCard() {
    const Ref<Object> picture = child(cardPlace);
    if (!picture) return;
    CardScreens::showCard(*picture->get<CardSprite>(), afterResultCardData, true, 46);
    // Gets the new card ready without showing it; `SwitchCardData` makes the change in
    // `playChangeEffect`.
    picture->get<CardSprite>()->PresetCardData(afterResultCardData);
}

Routine EnhanceResult::playChangeEffect() {
    const Ref<Object> picture = child(cardPlace);
    // Without an effect or a picture the whole change is left out, the switch included.
    if (!limitBreakChangeEffectObj || !picture) co_return;
    limitBreakChangeEffectObj->setActive(true);
    ZT_Sound::loadPlaySE("LimitBreak_Change");
    co_await seconds(0.5f);
    // The picture is gone from 0.5 to 1.7 seconds into the effect, and the card is switched in
    // that gap, so the exchange itself is not seen.
    picture->setActive(false);
    co_await seconds(1.2f);
    picture->get<CardSprite>()->SwitchCardData();
    picture->setActive(true);
}

Routine EnhanceResult::changeCard() {
    // `showResult` has made the button close the view, so it is off until the change is over.
    SetOkButtonEnable(false);
    makeChangeEffect();
    presetAfterCard();
    co_await seconds(0.5f);
    co_await playChangeEffect();
    SetName(afterResultCardData->Name);
    SetOkButtonEnable(true);
}

Routine CardLimitBreakResult::changeCard() {
    // Here the button stays usable while the effect runs, so the player need not wait for it.
    SetOkButtonEnable(true);
    makeChangeEffect();
    co_await playChangeEffect();
    if (limitBreakChangeEffectObj) presetAfterCard();
    SetName(afterResultCardData->Name);
}

// --- the button ---

void EnhanceResult::OnOkButtonClick() {
    CardScreens::playClick();
    if (isShowResult) return returnToPage();
    // Set before `showResult`, so that a step still under way sees the skip and leaves its label
    // alone.
    isShowResultSkip = true;
    if (enhanceEffectObj) enhanceEffectObj->destroy();
    showResult();
}

void EnhanceResult::returnToPage() {
    if (resultMode != ownMode()) return;
    // Indexed by the mode's value, so the order must be that of `CardStrengthenResultMode`.
    const char* const pages[] = {CardScreens::mix, CardScreens::limitBreak, CardScreens::power};
    // The page may have been deactivated, and an ordinary search might miss it. If there is none,
    // the view just closes.
    if (const Ref<Object> page = Object::findEvenHidden(pages[int(resultMode)])) {
        page->setActive(true);
        page->get<EnhancePage>()->SetActive(true);
        // Draws the new card, which `onEnhanced` has already made the base card. For CardPower
        // this is also where a card that is now full sends the player back to the list.
        page->get<EnhancePage>()->Init();
    }
    object().destroy();
}
