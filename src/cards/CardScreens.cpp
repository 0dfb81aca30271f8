/*
 * Finds, creates, arranges and fills the screens around the card list. Objects are looked up by
 * name at each call and nothing is cached here, so a missing one mostly turns a helper into a
 * no-op. A list type leads through userOf to a page name, and user then gives that page's
 * component. The smaller helpers write labels, switch buttons and dress single cells, with null
 * checks that let callers pass on whatever a lookup returned.
 */
#include "cards/CardScreens.h"

#include "cards/CardSprite.h"
#include "cards/ZT_Card.h"
#include "core/ZT_CommonText.h"
#include "core/ZT_Master.h"
#include "engine/assets/Template.h"
#include "engine/object/Tween.h"
#include "engine/ui/Label.h"
#include "engine/ui/controls/LongPress.h"
#include "ui/footer/Footer.h"
#include "ui/widgets/UiParts.h"

namespace CardScreens {
namespace {
// The empty name, which userOf gives for a list that stands alone, is answered with null before
// any search. The result is a bare pointer that keeps nothing alive.
template <class Role>
Role* playing(std::string_view name) {
    const Ref<Object> screen = name.empty() ? nullptr : Object::find(name);
    return screen ? screen->peek<Role>() : nullptr;
}

Ref<Footer> homeFooter() {
    const Ref<Object> layout = Object::find("UI_Canvas/Layout"), footer = layout ? layout->child("Footer") : nullptr;
    return footer ? footer->get<Footer>() : nullptr;
}
}  // namespace

CardListUser* user(std::string_view name) { return playing<CardListUser>(name); }
CardListWindow* window(std::string_view name) { return playing<CardListWindow>(name); }

std::string_view userOf(CardListType type) {
    using enum CardListType;
    switch (type) {
        case CardLimitBreak: case CardLimitBreakConfirm: case CardLimitBreakSelect: return limitBreak;
        case CardStrengthen: case CardStrengthenConfirm: case CardStrengthenSelect: return mix;
        case CardPower: case CardPowerConfirm: case CardPowerSelect: return power;
        case EditDeck: case EditDeckMulti: return deckEdit;
        case PvPEditDeck: case PvPEditDeckMulti: return pvpDeckEdit;
        case RaidEditDeck: case RaidEditDeckMulti: return raidDeckSelect;
        // EditDeckSelect, its match and raid counterparts, CardBox and the rest have no page here,
        // so user returns null for them.
        default: return "";
    }
}

void slide(Object& screen, bool isActive) { Tween::move(&screen, {isActive ? 0 : 2000, 0, 0}, {.time = 0.2f}); }

Ref<Object> findOrMake(const Text& name) {
    if (Ref<Object> screen = Object::find(name)) return screen;
    const Text path = "Graphics/Card/Prefab/" + name;
    // Loaded first only to learn whether the template exists, because lay uses the instantiated
    // screen unchecked.
    return Resources::load<Template>(path) ? lay(path) : nullptr;
}

Ref<Object> lay(const Text& path) {
    const Ref<Object> layout = Object::find("UI_Canvas/Layout"), screen = instantiate(path, layout);
    // Taking over the header's index pushes the header one place on, so it lies in front of the
    // new screen.
    if (const Ref<Object> header = layout ? layout->child("Header") : nullptr) screen->setIndex(header->index());
    return screen;
}

void coverScene(Object& screen, bool keepsFooter) {
    // This child must exist: it is dereferenced as soon as there is a canvas.
    const Ref<Object> background = screen.child("Background");
    if (const Ref<Object> canvas = Object::find("UI_Canvas")) ZT_Master::resizeTransform_fullScreen_PreserveAspect(*background, *canvas);
    UiParts::dress(background, "_UI_Background");
    // The last sibling lies in front, so the order of names in the loop leaves the menu over the
    // footer and both over this screen.
    screen.setLast();
    // The footer stays usable, and so does the menu that opens from it.
    if (screen.parent() && keepsFooter)
        for (const char* name : {"Footer", "EquipmentMenu"})
            if (const Ref<Object> sibling = screen.parent()->child(name)) sibling->setLast();
}

void takeFooter(Callback<void(const Text&)> onEndTap) {
    if (const Ref<Footer> footer = homeFooter()) footer->onEndTap = std::move(onEndTap);
}

void enableFooter(bool isEnabled) {
    if (const Ref<Footer> footer = homeFooter()) footer->setButtonEnable(isEnabled);
}

Ref<Object> part(const Object& screen, std::string_view name) {
    Ref<Object> found;
    screen.walk([&](Object& below) {
        if (!found && below.name() == name) found = &below;
        return !found;
    });
    return found;
}

void setLabelText(const Ref<Object>& obj, const Text& text) {
    if (const Ref<Label> label = obj ? obj->getFirstBelow<Label>(true) : nullptr) label->setText(text);
}

void setCaptions(const Ref<Object>& parent, std::initializer_list<std::pair<const char*, const char*>> captions) {
    if (!parent) return;
    for (auto [path, id] : captions) setLabelText(parent->child(path), ZT_CommonText::Get(id));
}

void show(const Ref<Object>& obj, bool isShown) {
    if (obj) obj->setActive(isShown);
}

void setText(const Ref<Object>& parent, std::string_view path, const Text& text) {
    if (parent) setLabelText(parent->child(path), text);
}

void enable(const Ref<Object>& button, bool isEnabled) {
    if (const Ref<Control> control = button ? button->get<Control>() : nullptr) control->setInteractable(isEnabled);
}

void showCard(CardSprite& cell, const Ref<UserCard>& card, bool isLarge, float iconSize) {
    using namespace ZT_Def;
    // The size comes first because the empty background below picks its picture by CardSize.
    cell.CardSize = isLarge ? CardSpriteSize::Medium : CardSpriteSize::Small;
    cell.SetCardData(card);
    cell.SetNoSelectCardbackground();  // stays for a card that the game has no picture of
    // A reused cell may still carry the icon of its former card.
    if (!card) return show(cell.child("AttributeIcon"), false);
    // This must follow SetNoSelectCardbackground, which makes the ZT_Card give up its pending
    // picture and would cancel this one.
    cell.object().getOrAdd<ZT_Card>()->setup(isLarge ? E_CARD_TYPE::CARD_M : E_CARD_TYPE::CARD_S, card->pictureId());
    ZT_Master::createAttributeIcon(int(card->Attribute), isLarge ? "m" : "s", cell.object(), Align::upperLeft, vec2(0), iconSize);
}

void onLongPress(const Ref<Object>& obj, Callback<void()> action) {
    LongPress* const press = obj ? obj->peek<LongPress>() : nullptr;
    if (!press) return;
    press->onLongPress.removeAll();
    press->onLongPress.add(bind(press, [press, action] {
        // Cleared before the action runs, so that one hold calls it once.
        press->pressed = false;
        action();
    }));
}

void playClick() {
    if (const Ref<Home> home = Object::findActive<Home>()) home->playSe_Button(true);
}
}  // namespace CardScreens
