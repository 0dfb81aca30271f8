/*
 * Runs a scratch card of 25 covered cells, of which the player may open a limited number. Each tap
 * starts the animation of a cover and lowers the count; the last one brings the celebration,
 * whichever cells were chosen. onReset() covers the same cells again instead of building new ones.
 */
#include "gacha/lottery/MiniScratch.h"

#include "core/Debug.h"
#include "core/ZT_Def.h"
#include "core/ZT_Sound.h"
#include "engine/assets/Template.h"
#include "engine/base/Format.h"
#include "engine/ui/Label.h"
#include "ui/guidance/ZT_TextEffect.h"
#include "ui/widgets/ZT_MouseEvent.h"

REGISTER(MiniScratch)

namespace {
constexpr int NUM_MASS = 5;
constexpr vec2 POS_MASS_START{-250, 250};
constexpr float massDistance = 125;
constexpr char MESS_SERIF_START[] = "スクラッチを３回削って\nアイテムをゲットしよう！\n３つ全部揃えると２倍もらえるよ！";

Ref<Animator> coverOf(const Object& cell) { return cell.child("Mask")->get<Animator>(); }
}  // namespace

void MiniScratch::onSetup() {
    for (int i = 0; i < NUM_MASS * NUM_MASS; ++i) {
        const Ref<Object> cell = instantiate("Graphics/Minigame/Mass", goCanvasUI);
        cell->setName("Mass_" + toText(i + 1));
        // Fills the rows from the top left: i = 7 is column 2 of row 1, so "Mass_8" lies at (0,
        // 125).
        cell->setAnchoredPosition(POS_MASS_START + massDistance * vec2(i % NUM_MASS, -(i / NUM_MASS)));
        cell->add<ZT_MouseEvent>()->onShortTap = bind(this, &MiniScratch::_onShortTap);
        // Holds the cover's animation still until a tap sets the speed to 1.
        coverOf(*cell)->speed = 0;
        listMass.push_back({i + 1, cell});
    }
}

void MiniScratch::onShown() { say(MESS_SERIF_START); }

/// The writing goes on only when it is drawn anew.
void MiniScratch::update() {
    const Ref<Object> goText = goCanvasUI->child("Under/Text");
    // Waits for the fade to end, so the text doesn't run on unseen behind the cover.
    if (isShown() && !goText->get<ZT_TextEffect>()->isEnd()) goText->get<Label>()->rebuild();
}

void MiniScratch::_onShortTap(const Ref<Object>& go) {
    // Once the count is used up, taps do nothing until onReset() fills it again.
    if (!isShown() || nOpenCount <= 0) return;
    Debug::Log(split(go->name(), "_").back());
    coverOf(*go)->speed = 1;
    ZT_Sound::loadPlaySE(ZT_Def::GACHA_POP_CARD, "");
    setOpenCount(nOpenCount - 1);
    if (nOpenCount > 0) return;
    playEffect("SE-Comet_Gold");
    say("おめでとう！\nアイテムゲットだよ！！\nまた明日、当たるといいね！！");
}

void MiniScratch::onReset() {
    ZT_Sound::playClick();
    for (auto& [nId, cell] : listMass) {
        // Rewinds to the first frame; the zero speed after it keeps the cover there, closed.
        coverOf(*cell)->play("ANIM_MaskOpen", 0);
        coverOf(*cell)->speed = 0;
    }
    setOpenCount(OPEN_NUM_MAX);
    say(MESS_SERIF_START);
}

void MiniScratch::setOpenCount(int count) {
    nOpenCount = count;
    setText("Upper/Count", format("あと{0}回", count));
    goCanvasUI->child("Celebration")->setActive(count == 0);
}

void MiniScratch::say(const Text& text) {
    setText("Under/Text", text);
    // Starts the effect over for the new text; without it update() would stop rebuilding once an
    // earlier text had ended.
    goCanvasUI->child("Under/Text")->get<ZT_TextEffect>()->reset();
}
