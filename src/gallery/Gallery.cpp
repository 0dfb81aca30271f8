/*
 * Runs the gallery scene. start() loads the sounds before it gives every button below it a click,
 * then starts the music and the fade-in. The remaining methods answer the widgets and the scene's
 * other components, and look up their objects by path at each call.
 */
#include "gallery/Gallery.h"

#include "core/ZT_Loading.h"
#include "engine/assets/Resources.h"
#include "engine/base/Format.h"
#include "engine/object/Tween.h"
#include "engine/sound/SoundGroup.h"
#include "engine/ui/Label.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/Toggle.h"

REGISTER(Gallery)

namespace {
SoundGroup& effects() { return SoundGroup::named("SE"); }
}  // namespace

void Gallery::start() {
    click_ = Resources::load<Sound>("Sound/ClickSound_OK");
    cancel_ = Resources::load<Sound>("Sound/ClickSound_Cancel");
    open_ = Resources::load<Sound>("Sound/SE-C01-0929_4416");
    for (auto& button : object().getBelow<Button>(true)) {
        // Buttons are told apart by name alone: "No" sounds like a cancel, all others like an OK.
        bool refuses = button->object().name() == "No";
        button->onClick.add(bind(this, [this, refuses] { effects().play(refuses ? cancel_ : click_); }));
    }
    playMusic();
    ZT_Loading::startFadeIn();
}

void Gallery::playMusic() {
    Resources::loadLater<Sound>("Sound/Mornavel_Master1", bind(this, [](Ref<Sound> tune) { SoundGroup::named("BGM").loop(tune, {.fade = 1.5f}); }));
}

void Gallery::showPage() {
    Ref<Toggle> chosen = child("Footer")->get<ToggleGroup>()->chosen();
    // With no tab chosen the pages stay as they are, and no click is heard.
    if (!chosen) return;
    for (Object* page : child("Pages")->children()) page->setActive(page->name() == chosen->object().name());
    effects().play(click_);
}

void Gallery::ask(const Text& title, const Text& question) {
    Ref<Object> window = child("Dialog/Window");
    window->child("Title/Text")->get<Label>()->setText(title);
    window->child("Message")->get<Label>()->setText(question);
    child("Dialog")->setActive(true);
    window->setScale(0.8f);
    Tween::scale(window, vec3(1), {.time = 0.25f});
    effects().play(open_);
}

void Gallery::closeDialog() { child("Dialog")->setActive(false); }

void Gallery::earn(int coins) {
    // The tween takes both its ends before coins_ is raised. The purse is right at once while the
    // label catches up: earning 500 counts from 12480 to 12980, and a further gain meanwhile
    // starts from 12980.
    Tween::value(this, float(coins_), float(coins_ + coins), bind(this, &Gallery::showCoins), {.time = 0.6f});
    coins_ += coins;
}

void Gallery::showCoins(float coins) { child("Header/Coins")->get<Label>()->setText(format("{0:N0}", int(coins))); }
void Gallery::setPlayerName(const Text& name) { child("Header/Name")->get<Label>()->setText(name); }
