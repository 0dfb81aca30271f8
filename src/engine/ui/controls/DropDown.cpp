/*
 * Opens a list of choices as a copy of the template, together with an invisible blocker over the
 * outermost canvas. A toggled row sets the value and closes the list; a touch on the blocker just
 * closes it. `list_` tells whether the list is open, and `close` clears it together with
 * `blocker_`, so it can be called repeatedly.
 */
#include "engine/ui/controls/DropDown.h"

#include "engine/base/Format.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/ScrollView.h"
#include "engine/ui/controls/Toggle.h"

REGISTER(DropDown)

namespace {
constexpr int above = 1000;  // of the list's order over its surroundings

void raise(Object& object, const Canvas& outer, int order) {
    Ref<Canvas> canvas = object.getOrAdd<Canvas>();
    canvas->setLayerName(outer.layerName());
    canvas->setOrder(outer.order() + order);
    canvas->setOverridesOrder(true);
}
}  // namespace

// Clamped at reading, as `options` may have changed since: with three texts 7 becomes 2, and with
// none the value is 0.
int DropDown::value() const { return std::clamp(value_, 0, std::max(int(options.size()) - 1, 0)); }

void DropDown::setValue(int value) {
    int last = this->value();
    value_ = value;
    value_ = this->value();
    refresh();
    if (value_ != last) onChange(object(), value_);
}

void DropDown::refresh() {
    Ref<Object> label = child("Label");
    if (label && label->get<Label>()) label->get<Label>()->setText(options.empty() ? Text() : options[value()]);
}

void DropDown::onPointerClick(const PointerEvent&) {
    if (interactable()) list_ ? close() : open();
}

void DropDown::open() {
    Ref<Object> pattern = child("Template");
    Ref<Canvas> canvas = object().getAbove<Canvas>();
    // An open list is not opened again, and without options there is nothing to choose.
    if (list_ || options.empty() || !pattern || !canvas) return;
    Object* screen = &canvas->object();
    while (screen->parent() && screen->parent()->getAbove<Canvas>()) screen = &screen->parent()->getAbove<Canvas>()->object();

    blocker_ = Object::make("Blocker", screen);  // a touch beside the list closes it
    blocker_->setAnchors({0, 0}, {1, 1});
    blocker_->add<Image>()->setAlpha(0);
    blocker_->add<Button>()->onClick.add(bind(this, &DropDown::close));
    raise(*blocker_, *canvas, above);

    list_ = pattern->copy(&object());
    list_->setName("Dropdown List");
    list_->setActive(true);
    // One above the blocker, so that touches on the rows reach them first.
    raise(*list_, *canvas, above + 1);
    fillList();
    // How far the list reaches below the screen, known only after `fillList` has set its height. A
    // lower edge at -450 on a screen that ends at -400 moves it up by 50.
    float hidden = screen->area().y - screen->toLocal(list_->toWorld({0, list_->area().y, 0})).y;
    if (hidden > 0) list_->setPosition(list_->position() + vec3(0, hidden, 0));
    onOpen(object());
}

void DropDown::fillList() {
    Ref<Object> content = list_->child("Viewport/Content"), pattern = list_->child("Viewport/Content/Item");
    if (!pattern) return;
    int count = int(options.size());
    float height = pattern->size().y;
    for (int i = 0; i < count; ++i) {
        Ref<Object> row = pattern->copy(content);
        row->setName(format("Item {0}: {1}", i, options[i]));
        row->setAnchoredPosition(pattern->anchoredPosition() - vec2(0, i * height));
        if (Ref<Object> label = row->child("Item Label")) label->get<Label>()->setText(options[i]);
        Ref<Toggle> toggle = row->get<Toggle>();
        // Marking the current row is not a choice, so no event is sent.
        toggle->setSilently(i == value());
        toggle->onChange.add(bind(this, [this, i] {
            setValue(i);
            close();
        }));
    }
    pattern->setActive(false);
    content->setSize({content->size().x, count * height});
    // The list shrinks to few rows but does not grow: 3 rows of 40 turn 300 into 120.
    list_->setSize({list_->size().x, std::min(list_->size().y, count * height)});
    // 1 is the top and 0 the bottom: the second of five rows gives 0.75. A single row would divide
    // by zero.
    if (Ref<ScrollView> view = list_->getFirstBelow<ScrollView>()) view->setVerticalPosition(count > 1 ? 1 - value() / (count - 1.f) : 1);
}

void DropDown::close() {
    if (list_) list_->destroy(), Pointer::ignoreRepeats();
    if (blocker_) blocker_->destroy();
    list_.clear(), blocker_.clear();
}

void DropDown::onDisable() {
    close();
    Control::onDisable();
}
