/*
 * Draws a reward on an object that may have shown another one before. show() gets or adds the
 * component and then runs three steps: the picture is loaded through ZT_Card, the attribute sign
 * is placed on a card, and the count is written. Components are reused rather than stacked, so
 * each step also has to undo what the last reward left.
 */
#include "cards/rewards/RewardIcon.h"

#include <algorithm>

#include "cards/ZT_Card.h"
#include "cards/rewards/RewardDialog.h"
#include "core/ZT_Master.h"
#include "data/ZT_GameData.h"
#include "data/records/Cards.h"
#include "engine/base/Format.h"
#include "engine/ui/Label.h"

REGISTER(RewardIcon)

void RewardIcon::show(const Ref<Object>& picture, const Look& look) {
    if (!picture) return;
    const Ref<RewardIcon> icon = picture->getOrAdd<RewardIcon>();
    icon->showPicture(look);
    icon->showAttribute(look);
    icon->showCount(look.count);
}

void RewardIcon::showPicture(const Look& look) {
    const Ref<ZT_Card> loader = object().getOrAdd<ZT_Card>();
    const Ref<Image> image = object().getOrAdd<Image>();
    image->setKeepsAspect(true);
    image->setEnabled(false);  // what has no picture must not keep that of the reward before
    // The nameless card is handled first, since the next line would read its empty name as a
    // number and fall back to id 0.
    if (look.type == RewardDialog::card && look.assetName.empty()) return loader->setup_assetBundle("uiparts", "Card_Card_Box_Secret");
    if (look.type == RewardDialog::card) return loader->setup(ZT_Def::E_CARD_TYPE::CARD_S, readInt(look.assetName).value_or(0));
    if (look.assetPath.empty() || look.assetName.empty()) return loader->giveUp();
    loader->setup_assetBundle(lower(look.assetPath), look.assetName);
}

void RewardIcon::showAttribute(const Look& look) {
    const auto& cards = gameData().dicM_Card;
    const bool hasSign = look.type == RewardDialog::card && !look.assetName.empty() && attributeSize > 0;
    const Ref<M_CARD> card = hasSign && cards ? cards->get(look.assetName) : nullptr;
    // The sign is 0 for anything but a known card. Otherwise a positive attribute in the look
    // wins, and one of 0 or less gives way to the card table if the card is found there.
    const int attribute = !hasSign ? 0 : look.attribute <= 0 && card ? card->ATTRIBUTE_TYPE : look.attribute;

    // The sign sits on the corner of the card, which need not fill the object.
    constexpr vec2 cardShape{3, 4};
    // The largest 3:4 shape that fits is centred in the object. In a room of 100 by 100 the factor
    // is min(33.3, 25) = 25, so the card is 75 by 100 and the sign moves 12.5 to the right. In 60
    // by 100 the card is 60 by 80 and the sign moves 10 down.
    const vec2 room = object().size(), shown = cardShape * std::min(room.x / cardShape.x, room.y / cardShape.y);
    ZT_Master::createAttributeIcon(attribute, "s", object(), Align::upperLeft, (room - shown) * vec2(0.5f, -0.5f), attributeSize);
}

void RewardIcon::showCount(int count) {
    const Ref<Object> number = child("Num");
    if (!number) return;
    number->setActive(count > 1);
    number->get<Label>()->setText(format("x{0}", count));
}
