/*
 * Keeps the ticket count in its range and turns a card over: it narrows to nothing, changes its
 * picture and widens again.
 */
#include "gallery/GalleryDraw.h"

#include "engine/assets/Resources.h"
#include "engine/base/Format.h"
#include "engine/base/Random.h"
#include "engine/object/Tween.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/controls/Button.h"

REGISTER(GalleryDraw)

namespace {
constexpr int mostTickets = 10, cards = 12;
constexpr float turn = 0.18f;  // seconds for a quarter of the way round
}  // namespace

void GalleryDraw::change(int by) {
    tickets_ = std::clamp(tickets_ + by, 1, mostTickets);
    child("Tickets/Count")->get<Label>()->setText(format("{0}枚", tickets_));
}

void GalleryDraw::draw() { _draw(); }

Routine GalleryDraw::_draw() {
    Ref<Button> button = child("Draw")->get<Button>();
    Ref<Object> card = child("Card");
    // Stays off for the whole turn, 0.18 + 0.36 = 0.54 seconds, so that a second draw cannot start
    // on the same card.
    button->setInteractable(false);
    Tween::scale(card, {0, 1.1f, 1}, {.time = turn, .ease = Ease::quadIn});
    co_await seconds(turn);
    // The card has no width at this moment, which hides the change of picture.
    card->get<Image>()->setSprite(Resources::load<Sprite>(format("Gallery/Card_{0:00}", Random::range(0, cards))));
    Tween::scale(card, vec3(1), {.time = turn * 2});
    co_await seconds(turn * 2);
    button->setInteractable(true);
}
