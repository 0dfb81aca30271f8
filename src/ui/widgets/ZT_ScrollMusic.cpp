/*
 * Moves the title left every frame and puts it back at its start once it passes a limit made from
 * the view's width and its own.
 */
#include "ui/widgets/ZT_ScrollMusic.h"

#include "engine/object/Time.h"
#include "engine/ui/Label.h"

REGISTER(ZT_ScrollMusic)

namespace {
constexpr float fScrollSpeed = 39;  // units a second
}

void ZT_ScrollMusic::SetText(const Text& text) {
    if (!goMusicText) return;
    goMusicText->get<Label>()->setText(text);
    startPos = goMusicText->position();
    fScrollSize = child("ScrollView")->size().x;
}

void ZT_ScrollMusic::update() {
    if (!goMusicText) return;
    vec3 position = goMusicText->position();
    // With a view 400 wide and the initial text size of 280, the title turns back below x = -380.
    // The width measured here counts from the next round on.
    if (position.x < -(fScrollSize * 0.25f + fTextSize)) {
        fTextSize = goMusicText->get<Label>()->preferredWidth();
        return goMusicText->setPosition(startPos);
    }
    position.x -= fScrollSpeed * Time::delta();
    goMusicText->setPosition(position);
}
