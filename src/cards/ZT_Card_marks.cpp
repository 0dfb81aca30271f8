/*
 * Puts marks on a card's cell as children found by name, so setting a mark again reuses the child
 * that is there. Plain marks go through toggleMark to setIcon, which makes the child if needed,
 * places it by markPlaces and gives it the sprite. Bonus marks are built from templates by
 * placeBonusMark instead. Removal goes by the same names through unsetIcon, so a name has to be
 * spelled alike wherever a mark is set, placed or removed.
 */
#include "cards/ZT_Card.h"
#include "cards/cellMarks.h"
#include "core/GX_Sprite.h"
#include "engine/assets/Template.h"
#include "engine/base/Format.h"
#include "engine/motion/ClipPlayer.h"
#include "engine/ui/Label.h"
#include "ui/widgets/UiParts.h"

namespace {
// Position and size for a mark of this name. A mark whose name isn't listed keeps the place and
// size it has.
struct MarkPlace {
    std::string_view name;
    vec2 position, size;
};
// Attribute marks are looked up as "Attribute" plus the name in attributeIcons, so "PvPDeck" there
// needs "AttributePvPDeck" here.
const MarkPlace markPlaces[] = {
    {"Checked", {0, 0}, {108, 144}},
    {"Favorite", {-30, 28}, {48, 48}},
    {"New", {24, 59.5f}, {60, 25}},
    {"UsedInDeck", {24, 59.5f}, {60, 25}},
    {"SelectUsedInDeck", {24, 59.5f}, {60, 25}},
    {"SpecialFrame", {0, 0}, {86, 112}},
    {"Attribute", {-41, 59}, {26, 26}},
    {"AttributeExchange", {-41, 59}, {26, 26}},
    {"AttributePvPDeck", {-41, 59}, {26, 26}},
    {"AttributeBig", {-101, 143}, {46, 46}},
    {"AttributeDeck", {-35, 50.5f}, {20, 20}},
    {"AttributeDeckBig", {-68.5f, 100.5f}, {46, 46}},
    {"AttributeDeckSelect", {-40, 56.5f}, {20, 20}},
    {"AttributeGacha", {-157, 221}, {64, 64}},
    {"AttributeGachaReport", {-36, 54}, {26, 26}},
    {"AttributePresent", {-35, 50}, {20, 20}},
    {"AttributeMission", {-35, 50}, {20, 20}},
    {"AttributeCardSell", {-35, 50}, {20, 20}},
    {"AttributeCardMix", {-73, 105}, {46, 46}},
    {"AttributeCardLimitBreak", {-73, 105}, {46, 46}},
    {"AttributeCardMixResult", {-97, 137}, {46, 46}},
    {"AttributeCardLimitBreakResult", {-97, 137}, {46, 46}},
    {"AttributeReward", {-36.5f, 55.5f}, {20, 20}},
    {"AttributeQuest", {-28, 40.5f}, {20, 20}},
};

/// The icon's name after "Attribute" and the size of its sprite, in the order of `ZT_Def::CardSpriteSize`.
constexpr std::pair<const char*, const char*> attributeIcons[] = {
    {"Icon", "s"},     {"Big", "m"},      {"Icon", "s"},           {"Deck", "s"},          {"DeckBig", "m"},
    {"DeckSelect", "s"}, {"PvPDeck", "s"}, {"Gacha", "m"},         {"GachaReport", "s"},   {"Present", "s"},
    {"Exchange", "s"}, {"Mission", "s"},  {"Reward", "s"},         {"CardSell", "s"},      {"CardMix", "m"},
    {"CardLimitBreak", "m"}, {"CardMixResult", "m"}, {"CardLimitBreakResult", "m"}, {"Quest", "s"},
};

// The index counts only for "Checked", which shows it as a number; other marks ignore it.
void toggleMark(Object* target, std::string_view name, const Ref<Sprite>& sprite, bool isSet, int index = 0) {
    if (isSet)
        ZT_Card::setIcon(target, name, sprite, index);
    else
        ZT_Card::unsetIcon(target, name);
}

/// The mark that is there, or a new one out of the template of its name. With `corner` it hangs from the upper left one.
Ref<ClipPlayer> placeBonusMark(Object* target, const Text& name, const Ref<Sprite>& sprite, vec2 position, bool corner = false) {
    if (!target) return {};
    // A mark that is already there keeps its sprite and position. Three setters share the name
    // "Icon_Special", so whichever comes first on a target stays until the mark is removed.
    if (Ref<Object> mark = target->child(name)) return mark->get<ClipPlayer>();
    Ref<Object> mark = instantiate("Graphics/Deck/Prefab/" + name, target);
    if (!mark) return {};
    // The anchored position counts from anchors and pivot: {0, -30} then lies 30 below the
    // target's upper left corner.
    if (corner) mark->setAnchors({0, 1}, {0, 1}), mark->setPivot({0, 1});
    mark->setAnchoredPosition(position);
    mark->get<Image>()->setSprite(sprite);
    return mark->get<ClipPlayer>();
}
}  // namespace

// Size, place and sprite are set on each call, also for a mark that is already there, so this
// serves to change a mark as well as to make one. Without a target there is no mark and no sprite.
Ref<Sprite> ZT_Card::setIcon(Object* target, std::string_view name, const Ref<Sprite>& sprite, int index) {
    if (!target) return {};
    Ref<Object> mark = target->child(name);
    if (!mark) mark = makeMark(*target, name);
    if (auto place = std::ranges::find(markPlaces, name, &MarkPlace::name); place != std::end(markPlaces)) {
        mark->setSize(place->size);
        mark->setPosition(vec3(place->position, 0));
    }
    if (name == "Checked") {
        mark->setIndex(1);  // on the picture, below all words and marks
        numberMark(*mark, index);
    }
    const Ref<Image> image = mark->getOrAdd<Image>();
    image->setSprite(sprite);
    // A mark that took touches would catch the taps meant for the cell beneath it.
    image->setTakesTouches(false);
    return image->sprite();
}

void ZT_Card::unsetIcon(Object* target, std::string_view name) {
    if (Ref<Object> mark = target ? target->child(name) : nullptr) mark->destroy();
}

void ZT_Card::SetNewMark(Object* target, const Ref<Sprite>& sprite, bool isNew) { toggleMark(target, "New", sprite, isNew); }

void ZT_Card::SetFavoriteMark(Object* target, const Ref<Sprite>& sprite, bool isFavorite) {
    toggleMark(target, "Favorite", sprite, isFavorite);
}

void ZT_Card::SetUsedInDeckMark(Object* target, const Ref<Sprite>& sprite, bool isUsed) {
    toggleMark(target, "UsedInDeck", sprite, isUsed);
}

void ZT_Card::SetSelectUsedInDeckMark(Object* target, const Ref<Sprite>& sprite, bool isSelect, bool isGrayOut) {
    toggleMark(target, "SelectUsedInDeck", sprite, isSelect);
    // This grays the card that the method is called on, not the target; a null target lifts the
    // gray instead. With isGrayOut false the gray stays as it is.
    if (isGrayOut) setGrayout(target != nullptr);
}

void ZT_Card::SetCheckedMark(Object* target, const Ref<Sprite>& sprite, int index, bool isChecked) {
    toggleMark(target, "Checked", sprite, isChecked, index);
}

void ZT_Card::resetCheckedMark(Object* target, const Ref<Sprite>& sprite, int index) {
    if (!target) return;
    unsetIcon(target, "Checked");
    setIcon(target, "Checked", sprite, index);
    // setIcon has just given the mark the 108 by 144 of markPlaces; here it takes the target's own
    // size, for cells that are larger or smaller.
    target->child("Checked")->setSize(target->size());
    target->child("Checked/Text")->get<Label>()->setText(toText(index + 1));
}

void ZT_Card::SetAttributeIcon(Object* target, int attribute, ZT_Def::CardSpriteSize size, bool isSet) {
    // A size outside the table falls back to the first entry; a negative one becomes a huge size_t
    // and is caught by the same check. Size 3 gives "Deck" and "s", so attribute 2 asks for
    // "Attribute2_s.png" and the mark is called "AttributeDeck".
    const auto [name, ending] = attributeIcons[size_t(size) < std::size(attributeIcons) ? size_t(size) : 0];
    const Ref<Sprite> sprite = GX_Sprite::getSprite("ZT_SP_Attribute", format("Attribute{0}_{1}.png", attribute, ending));
    // Without the sprite nothing happens, whether the icon is to be set or taken away.
    if (sprite) toggleMark(target, Text("Attribute") + name, sprite, isSet);
}

void ZT_Card::setSpecialFrame(Object* target) { setIcon(target, "SpecialFrame", UiParts::sprite("deck_tokkou_waku"), 0); }

void ZT_Card::setSpecialMark(Object* obj) {
    placeBonusMark(obj, "Icon_Special", UiParts::sprite("Icon_Special_Texture", "uiparts02"), {-17.5f, -17.5f});
}

void ZT_Card::setSpecialMarkPvP(Object* obj) {
    placeBonusMark(obj, "Icon_Special", UiParts::sprite("Icon_Special_Texture", "uiparts02"), {0, -30}, true);
}

// Goes by the shared name, so it also removes what setSpecialMark or setEventSpecialMark put
// there.
void ZT_Card::unsetSpecialMarkPvP(Object* target) { unsetIcon(target, "Icon_Special"); }

Ref<ClipPlayer> ZT_Card::setEventSpecialMark(Object* obj) {
    // Cells 108 wide get the mark 8 further left than others. A null obj takes the second value
    // and is turned down in placeBonusMark.
    const float x = obj && obj->size().x == 108 ? -90.5f : -82.5f;
    return placeBonusMark(obj, "Icon_Special", UiParts::sprite("Icon_PtUP_Texture", "uiparts02"), {x, -17.5f});
}

Ref<ClipPlayer> ZT_Card::setLeaderSpecialMark(Object* obj) {
    return placeBonusMark(obj, "Icon_LeaderSpecial", UiParts::sprite("tokkou_text"), {-31, -11});
}

Ref<ClipPlayer> ZT_Card::setNormalSpecialMark(Object* obj) {
    // With a leader mark on the cell this one goes 22 lower, beneath it, so the leader mark has to
    // be set first.
    const float y = obj && obj->child("Icon_LeaderSpecial") ? -33 : -11;
    return placeBonusMark(obj, "Icon_NormalSpecial", UiParts::sprite("tokkou_text2"), {-22, y});
}
