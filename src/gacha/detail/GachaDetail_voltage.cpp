/*
 * Plays what a draw did to the voltage gauge and runs the countdown of the fever time on the draw
 * buttons. showGauge sets the gauge and, if a draw left a new value in ZT_GameMaster, starts
 * SetVoltagePoint, which plays rise, presents and rewards one after another under a veil. That
 * routine clears the value at its end, which keeps the next showGauge from playing it again. The
 * fever part is separate: SetFeverIni starts a timer, SetFeverUpdates rewrites the labels, and
 * RemoveUpdateFever ends it.
 */
#include "cards/CardScreens.h"
#include "cards/rewards/RewardDialog.h"
#include "core/AssetBundleMng.h"
#include "core/ZT_Clock.h"
#include "core/ZT_CommonText.h"
#include "core/ZT_Def.h"
#include "core/ZT_GameMaster.h"
#include "core/ZT_Master.h"
#include "core/ZT_Sound.h"
#include "data/ZT_GameData.h"
#include "data/records/Gains.h"
#include "engine/assets/Template.h"
#include "engine/draw/Camera.h"
#include "engine/object/Timer.h"
#include "engine/object/Tween.h"
#include "engine/ui/controls/Slider.h"
#include "gacha/GachaScreens.h"
#include "gacha/detail/GachaDetail.h"
#include "gacha/show/ZT_GachaAnimEvent.h"
#include "home/Home.h"
#include "ui/widgets/ZT_Number.h"

namespace {
constexpr char voltageBundle[] = "gacha_animation", feverTimer[] = "fever";
// In seconds, so a countdown starts at 15:00.
constexpr int nFeverTimeSpan = 900;
constexpr float fUpdateRecoveryRemainingTime = 0.5f;

// The range is set before the value. The label reads the number back from the slider instead of
// using the argument, so that text and bar agree.
void setVoltage(const Object& gauge, int points) {
    const int most = ZT_GameMaster::getInstance().nMaxVoltagePoint;
    const Ref<Slider> slider = gauge.get<Slider>();
    slider->setRange(0, float(most));
    slider->setValue(float(points));
    CardScreens::setLabelText(gauge.child("Text"), format("{0}/{1}", int(slider->value()), most));
}

/// The bar has a counter for each length of a number.
void showGain(const Object& counters, int gain) {
    // The counters are named by their number of digits: a gain of 120 looks for "3". Without a
    // fitting counter no gain is shown.
    const Ref<Object> counter = counters.child(toText(ZT_Master::getNumDigit(gain)));
    if (!counter) return;
    counter->setActive(true);
    const Ref<ZT_Number> number = counter->child("number")->getOrAdd<ZT_Number>();
    number->setup_assetBundle("number", "ZT_SP_Nozafes", voltageBundle);
    number->setNum(gain);
}
}  // namespace

void GachaDetail::showGauge() {
    const ZT_GameMaster& master = ZT_GameMaster::getInstance();
    const Ref<Object> gauge = currentGachaEventObj->child("VoltagePoint");
    // A maximum of 0 means that there is no gauge for this banner, and nothing further is set up.
    gauge->setActive(master.nMaxVoltagePoint != 0);
    if (!gauge->active()) return;
    for (auto [part, picture] : {std::pair{"BarBack", "bar_bg_back"}, {"Background", "bar_waku"}, {"Fill Area/Fill", "bar_bg"}})
        GachaScreens::dress(gauge->child(part), picture);
    setVoltage(*gauge, master.nNowVoltagePoint);
    if (master.nAfterVoltagePoint != 0) SetVoltagePoint(gauge);
}

/// What the latest draw has done to the gauge: it rises, pays out when full, and begins again with what was over.
Routine GachaDetail::SetVoltagePoint(Ref<Object> gauge) {
    // With a maximum of 100, 80 before and 130 after, the bar rises from 80 with a counter of 50,
    // the gauge drops to 0, then rises from 0 to 30 without a counter. With exactly 100 after, it
    // drops to 0 and the second rise is left out.
    ZT_GameMaster& master = ZT_GameMaster::getInstance();
    setVeil(true);
    co_await showIncrease(gauge, true);
    if (master.nIsVoltageCount >= 1) co_await showPresents();
    if (master.nAfterVoltagePoint >= master.nMaxVoltagePoint) setVoltage(*gauge, 0);
    if (master.nAfterVoltagePoint > master.nMaxVoltagePoint) {
        master.nAfterVoltagePoint -= master.nMaxVoltagePoint;
        master.nBeforeVoltagePoint = 0;
        // The second rise has its own number of presents, which takes the place of the first
        // before it is tested again.
        master.nIsVoltageCount = master.nIsVoltageOverCount;
        co_await showIncrease(gauge, false);
        if (master.nIsVoltageCount >= 1) co_await showPresents();
    }
    showVoltageRewards();
    // Must wait until here, because both rises and the test for overflow read this value.
    master.nAfterVoltagePoint = 0;
    setVeil(false);
}

// A large bar stands in for the gauge for three seconds. If the bundle has no such object, the
// wait is skipped and the gauge goes straight to the new value.
Routine GachaDetail::showIncrease(Ref<Object> gauge, bool withCounter) {
    const ZT_GameMaster& master = ZT_GameMaster::getInstance();
    if (const Ref<Object> bar = voltageShow = AssetBundleMng::instantiate(voltageBundle, "Bar_Increase", home().goCanvasUI)) {
        bar->getOrAdd<ZT_GachaAnimEvent>();
        setVoltage(*bar->child("Slider"), master.nBeforeVoltagePoint);
        bar->child("point")->setActive(withCounter);
        if (withCounter) showGain(*bar->child("point"), master.nAfterVoltagePoint - master.nBeforeVoltagePoint);
        gauge->setActive(false);
        co_await seconds(3);
        bar->destroy();
    }
    gauge->setActive(true);
    setVoltage(*gauge, master.nAfterVoltagePoint);
}

// Takes 3.5 seconds in all, with the closing sound after two. Without the effect object it ends at
// once and the caller goes on.
Routine GachaDetail::showPresents() {
    const Ref<Object> effect = voltageShow = AssetBundleMng::instantiate(voltageBundle, "ItemGet");
    if (!effect) co_return;
    ZT_Master::setMaterial_Shader(effect, 10);
    ZT_Master::resizeCam(*effect->child("Scene/_Main Camera")->get<Camera>());
    effect->child("Scene")->getOrAdd<ZT_GachaAnimEvent>()->SetPresentCount();
    co_await seconds(2);
    ZT_Sound::loadPlaySE(ZT_Def::SE_PRESENT_END);
    co_await seconds(1.5f);
    effect->destroy();
}

void GachaDetail::showVoltageRewards() {
    const auto rewards = GachaScreens::asRewards(gameData().listL_MusicVoltageReward);
    if (!rewards->empty())
        CreateRewardDialogLarge(rewards)->SetTitleLabel(ZT_CommonText::Get("Message_GetGachaMusicVoltageBonus_DialogTitle"));
    // The rewards are emptied in the game data, in the saved data and in ZT_GameMaster, so that
    // they are not announced a second time.
    gameData().listL_MusicVoltageReward = make<ListOf<L_MUSIC_VOLTAGE_REWARD>>();
    ZT_LocalData::saveData(gameData().listL_MusicVoltageReward);
    ZT_GameMaster::getInstance().listMusicVoltageReward = make<ListOf<L_MUSIC_VOLTAGE_REWARD>>();
}

Ref<RewardDialog> GachaDetail::CreateRewardDialogLarge(const Ref<ListOf<L_REWARD>>& lRewardList) {
    return GachaScreens::listRewards(lRewardList, home().goCanvasUI);
}

/// The windows' filter takes all touches. While a window is there, it is that one's.
void GachaDetail::setVeil(bool isShown) {
    // Asking twice for the same state changes nothing. While a window is drawn, the wish is
    // remembered but the filter is left to the window.
    if (std::exchange(isVeiled, isShown) == isShown || ZT_WindowMng::isDrawWindow()) return;
    CardScreens::show(Object::findEvenHidden("Window/WindowFilter"), isShown);
}

void GachaDetail::VoltagePointScroll(const Ref<Object>& obj, vec2 from, vec2 to) {
    if (!obj) return;
    // Set before the tween starts, because its callback moves whatever this member holds.
    objVoltageGuage = obj;
    Tween::value(obj, from, to, bind(this, &GachaDetail::MoveVoltagePointElement), {.time = 0.2f});
}

void GachaDetail::MoveVoltagePointElement(vec2 position) {
    if (objVoltageGuage) objVoltageGuage->setAnchoredPosition(position);
}

// A start time below 1 means that this side has no fever. The first update is made directly, since
// the timer first fires after half a second and the labels would be stale until then.
void GachaDetail::SetFeverIni() {
    const ZT_GameMaster& master = ZT_GameMaster::getInstance();
    bSingleFeverUpdate = master.nIsFeverTimeSingle >= 1;
    bNTimesFeverUpdate = master.nIsFeverTimeNTimes >= 1;
    SetFeverUpdates();
    Timer::repeat(this, feverTimer, fUpdateRecoveryRemainingTime, fUpdateRecoveryRemainingTime, bind(this, &GachaDetail::SetFeverUpdates));
}

void GachaDetail::SetFeverUpdates() {
    const ZT_GameMaster& master = ZT_GameMaster::getInstance();
    // Returns whether time is left, and the flag takes that result. A countdown that has run out
    // thus shows 00:00, gives its button back the usual look once, and is not visited again.
    const auto countDown = [this](GachaTimesType side, int since, const Ref<Object>& marker) {
        const auto left = CalculateRecoveryTime(ZT_Clock::getTimeStampFromDateTime(ZT_Clock::getServerTimeFever()) - since);
        CardScreens::setLabelText(marker, ZT_CommonText::Get("GachaFeverTimeText", left.value_or("00:00")));
        if (!left && marker) StopFeverButton(side);
        return left.has_value();
    };
    if (bSingleFeverUpdate) bSingleFeverUpdate = countDown(GachaTimesType::Single, master.nIsFeverTimeSingle, objFeverTimeSingle);
    if (bNTimesFeverUpdate) bNTimesFeverUpdate = countDown(GachaTimesType::Multi, master.nIsFeverTimeNTimes, objFeverTimeNTimes);
}

// At 0 seconds elapsed the text is 15:00; at 125 there are 775 left, which gives 12:55. From 900
// on there is no text, and neither is there for a start that still lies ahead.
std::optional<Text> GachaDetail::CalculateRecoveryTime(int64_t elapsed) {
    if (elapsed < 0 || elapsed >= nFeverTimeSpan) return {};
    const int left = nFeverTimeSpan - int(elapsed);
    return format("{0:D2}:{1:D2}", left / 60, left % 60);
}

void GachaDetail::StopFeverButton(GachaTimesType side) {
    // The button is dressed again as for the current gacha, and only then is its fever marker
    // hidden.
    dressButton(*getGachaEvent(nGachaId), side);
    CardScreens::show(drawButton(side)->child("FeverTime"), false);
}

// The timer is cancelled by the name it was started with. The flags are cleared too, so a direct
// call of SetFeverUpdates has nothing to count.
void GachaDetail::RemoveUpdateFever() {
    bSingleFeverUpdate = bNTimesFeverUpdate = false;
    Timer::cancel(this, feverTimer);
}
