/*
 * Puts the results of a draw into the animated scene: the card count for the animator, a comet lit
 * for each card, the wrapped presents and the rising meter. Rarities pass through rarityClass(),
 * whose names are also those of the objects below a comet. Presents and meter take their numbers
 * from ZT_GameMaster, which must hold them before SetPresentCount() or doMeterAnimation() is
 * called.
 */
#include "gacha/show/ZT_GachaAnimEvent.h"

#include "core/ZT_GameMaster.h"
#include "core/ZT_Sound.h"
#include "data/ZT_GameData.h"
#include "data/records/Cards.h"
#include "data/records/Gains.h"
#include "engine/base/Format.h"
#include "engine/motion/Animator.h"
#include "engine/ui/controls/Slider.h"
#include "gacha/show/Gacha.h"

REGISTER(GachaSoundEffectComponent)
REGISTER(ZT_GachaAnimEvent)

void GachaSoundEffectComponent::playEffect(Text name) { ZT_Sound::loadPlaySE(name); }

// Each name covers two rarities: 6 gives (6 - 1) / 2 = 2, which is "SR".
Text ZT_GachaAnimEvent::rarityClass(int rare) {
    constexpr const char* names[] = {"N", "R", "SR", "SSR"};
    return rare >= 1 && rare <= 8 ? names[(rare - 1) / 2] : "";
}

void ZT_GachaAnimEvent::ManupilateAnimation(const ListOf<L_CARD>& _lcardList) {
    setCardCount(int(_lcardList.size()));
    switchTheRarelityOfComet(_lcardList);
}

void ZT_GachaAnimEvent::setCardCount(int cardCount) {
    if (const Ref<Animator> animator = get<Animator>()) animator->setInt("cardNum", cardCount);
}

void ZT_GachaAnimEvent::switchTheRarelityOfComet(const ListOf<L_CARD>& _lcardList) {
    const Ref<Object> comets = child("Gacha_Animation_01x10/Comet_Gold");
    Text name;
    for (int i = 0; i < std::min(int(_lcardList.size()), comets->childCount()); ++i) {
        if (!_lcardList[i]) continue;
        // The name is kept from card to card, so one without a known rarity lights up like the
        // card before it: 7, 0, 3 give SSR, SSR, R.
        if (const Text own = rarityClass(_lcardList[i]->RARE); !own.empty()) name = own;
        if (!name.empty()) comets->child(i)->child(name)->setActive(true);
    }
}

void ZT_GachaAnimEvent::playSound() {
    if (const Ref<Gacha> page = object().getAbove<Gacha>()) page->playSound();
}

void ZT_GachaAnimEvent::makeActiveBackgroundCluster() {
    if (const Ref<Object> cluster = Object::findEvenHidden("BackgroundCluster")) cluster->setActive(true);
}

void ZT_GachaAnimEvent::SetPresentCount() {
    if (std::exchange(AnimationIsStart, true)) return;
    constexpr int slots = 4;
    ZT_GameMaster& master = ZT_GameMaster::getInstance();
    setCardCount(master.nIsVoltageCount);
    ZT_Sound::loadPlaySE("AS_optic_angle");

    const auto waiting = make<ListOf<L_MUSIC_VOLTAGE_REWARD>>();
    Text wrapping;
    int handled = 0;
    for (auto& reward : master.listMusicVoltageReward) {
        // Rewards beyond the count of this draw are kept in their order for a later one.
        if (handled >= master.nIsVoltageCount) {
            waiting->push_back(reward);
            continue;
        }
        const Ref<M_CARD> card = gameData().dicM_Card ? gameData().dicM_Card->get(toText(reward->ITEM_ID)) : nullptr;
        if (const Text name = rarityClass(card ? card->RARE : 0); !name.empty()) wrapping = name == "SSR" ? "present_1" : "present_0";
        // Presents after the fourth share the last slot, so with six rewards the sixth decides how
        // slot 04 is wrapped. A reward that is no known card takes the wrapping before it.
        const Ref<Object> slot = child(format("Get_Animation/present/{0:D2}", std::min(++handled, slots)));
        if (!slot || wrapping.empty()) continue;
        for (const char* name : {"present_0", "present_1"}) slot->child(name)->setActive(name == wrapping);
    }
    // Replaced only after the loop, which runs over the old list.
    master.listMusicVoltageReward = waiting;
}

void ZT_GachaAnimEvent::doMeterAnimation() {
    ZT_Sound::loadPlaySE("kirakira_019");
    doMeterAnimations();
}

Routine ZT_GachaAnimEvent::doMeterAnimations() {
    const Ref<Slider> slider = child("Slider")->get<Slider>();
    const int before = ZT_GameMaster::getInstance().nBeforeVoltagePoint, after = ZT_GameMaster::getInstance().nAfterVoltagePoint;
    // Whole points in each frame: from 100 to 250 the step is 2, so the meter takes 74 frames to
    // reach 248 and then lands on 250. A gain below 60, or a loss, makes no positive step and
    // jumps straight to the end.
    const int step = (after - before) / 60;
    for (int rise = step; step > 0 && rise < after - before; rise += step) {
        slider->setValue(float(before + rise));
        co_await nextFrame();
    }
    slider->setValue(float(after));
}
