/*
 * Edits a line or a block of text with the keyboard, for one field at a time, which `current`
 * names. `update` hands the strokes to `take`, which moves the caret or changes the text through
 * `replace` and `setText`. `show` then rebuilds the label, the caret and the underline from
 * `text_`, `caret_` and `composition_`. The caret counts code points, while `limit` counts UTF-16
 * units.
 */
#include "engine/ui/controls/InputField.h"

#include "engine/base/Format.h"
#include "engine/object/Time.h"
#include "engine/ui/Canvas.h"

REGISTER(InputField)

namespace {
constexpr float caretWidth = 3, underlineHeight = 2;
constexpr float blinkTime = 0.5f;

Ref<InputField> current;  // has the keyboard

int letters(const Text& text) { return int(toCodePoints(text).size()); }
}  // namespace

// --- text --------------------------------------------------------------------------------------------------------------------

/// What may be put where `room` more UTF-16 units fit.
Text InputField::allowed(const Text& text, int room) const {
    Text clean;
    // Control characters are dropped. The cast keeps the bytes of UTF-8 letters, which are
    // negative where `char` is signed.
    for (char byte : text)
        if (uint8_t(byte) >= ' ' || (byte == '\n' && multiline)) clean += byte;
    // A `limit` of 0 means none, and `room` is then ignored.
    return limit > 0 ? cut16(clean, 0, std::max(room, 0)) : clean;
}

void InputField::setText(const Text& text) {
    Text allowed = this->allowed(text, limit);
    if (allowed == text_) return;
    text_ = allowed;
    int end = letters(text_);
    // During editing the caret stays where it is as far as the text reaches; otherwise it goes to
    // the end.
    caret_ = editing() ? std::min(caret_, end) : end;
    show();
    onChange(object(), text_);
}

void InputField::replace(int start, int end, const Text& by) {
    std::u32string points = toCodePoints(text_);
    start = std::clamp(start, 0, int(points.size()));
    // Clamping makes `eraseNext` at the end of the text an empty change.
    end = std::clamp(end, start, int(points.size()));
    points.erase(start, end - start);
    // What is put in gets cut, not what follows it: with a limit of 10 and 8 units left after
    // erasing, 2 more fit.
    Text put = allowed(by, limit - length16(fromCodePoints(points)));
    points.insert(start, toCodePoints(put));
    // Set before `setText`, which clips the caret and shows it.
    caret_ = start + letters(put);
    setText(fromCodePoints(points));
}

// --- editing -----------------------------------------------------------------------------------------------------------------

bool InputField::editing() const { return current == this; }

void InputField::edit() {
    if (editing() || !running() || !interactable()) return;
    // The other field must end first, because its `endEdit` stops the typing that is started
    // below.
    if (current) current->endEdit();
    current = this;
    caret_ = letters(text_);
    Input::startTyping(areaOnScreen());
    show();
}

void InputField::endEdit() {
    if (!editing()) return;
    if (!composition_.empty()) replace(caret_, caret_, std::exchange(composition_, ""));  // as it stands
    // Cleared before the event is sent, so that a handler finds the field no longer editing and
    // may call `edit` or `endEdit`.
    current.clear();
    Input::stopTyping();
    show();
    onEndEdit(object(), text_);
}

void InputField::wake() {
    if (Ref<Label> label = this->label()) {
        // Typed marks such as "<b>" have to stay visible letters, or the gaps of the label would
        // not match the caret.
        label->setMarkup(false);
        label->setWrap(multiline);
    }
    show();
}

void InputField::onDisable() {
    endEdit();
    Control::onDisable();
}

void InputField::update() {
    if (!editing()) return;
    for (const Input::Stroke& stroke : Input::strokes()) {
        take(stroke);
        // Enter, back or a handler may have ended the editing; the remaining strokes are then not
        // for this field.
        if (!editing()) return;
    }
    if (composition_ != Input::composition()) {
        composition_ = Input::composition();
        show();
    }
    if (Input::pressed()) {
        Ref<Object> touched = Pointer::held();
        if (!touched || !touched->isBelow(&object())) return endEdit();
    }
    caretTime_ += Time::realDelta();
    // Visible for half a second, hidden for the next. `show` sets the time back to 0, so the caret
    // is seen right after a change.
    if (Ref<Object> caret = child("Text/Caret")) caret->setActive(std::fmod(caretTime_, 2 * blinkTime) < blinkTime);
}

void InputField::take(const Input::Stroke& stroke) {
    // While kana are being converted, all keys but the result belong to the conversion.
    if (stroke.key != Input::Key::text && !composition_.empty()) return;
    int caret = caret_;
    switch (stroke.key) {
        case Input::Key::text:
            // Emptied before `replace`, which leads to `show`: the composed letters would
            // otherwise appear beside their result.
            composition_.clear();
            replace(caret, caret, stroke.text);
            break;
        case Input::Key::erase:
            if (caret > 0) replace(caret - 1, caret, "");
            break;
        case Input::Key::eraseNext: replace(caret, caret + 1, ""); break;
        case Input::Key::left: caret_ = std::max(caret - 1, 0); break;
        case Input::Key::right: caret_ = std::min(caret + 1, letters(text_)); break;
        case Input::Key::first: caret_ = 0; break;
        case Input::Key::last: caret_ = letters(text_); break;
        case Input::Key::enter:
            if (!multiline) return endEdit();
            replace(caret, caret, "\n");
            break;
        case Input::Key::back: return endEdit();
    }
    if (editing()) show();
}

void InputField::onPointerClick(const PointerEvent& event) {
    edit();
    Ref<Label> label = this->label();
    // `edit` refuses while the field is not running or not interactable.
    if (!editing() || !label) return;
    // The caret goes to the gap that was touched.
    vec2 point = label->object().toLocal(event.world);
    auto gaps = label->gaps();
    auto distance = [point](const Rect& gap) {
        // 0 within the height of the line. A gap 10 above or below thus costs 1000, more than one
        // 200 aside on the touched line.
        float above = std::max({gap.y - point.y, point.y - gap.top(), 0.f});
        return std::abs(point.x - gap.x) + above * 100;  // the line first
    };
    auto nearest = std::min_element(gaps.begin(), gaps.end(), [&](auto& a, auto& b) { return distance(a) < distance(b); });
    // The label may hold just a part of the text, so its gaps count from `firstShown_`.
    caret_ = std::min(firstShown_ + int(nearest - gaps.begin()), letters(text_));
    show();
}

// --- looks -------------------------------------------------------------------------------------------------------------------

Ref<Label> InputField::label() const {
    Ref<Object> shown = child("Text");
    return shown ? shown->get<Label>() : nullptr;
}

Rect InputField::areaOnScreen() const {
    Ref<Canvas> canvas = object().getAbove<Canvas>();
    // Climbs to the outermost canvas and uses its camera; without one the area is empty.
    while (canvas && canvas->object().parent() && canvas->object().parent()->getAbove<Canvas>())
        canvas = canvas->object().parent()->getAbove<Canvas>();
    Ref<Camera> camera = canvas ? canvas->camera() : nullptr;
    if (!camera) return {};
    Rect area = object().area();
    vec2 from = camera->worldToScreen(object().toWorld({area.x, area.y, 0}));
    vec2 to = camera->worldToScreen(object().toWorld({area.right(), area.top(), 0}));
    return {from.x, from.y, to.x - from.x, to.y - from.y};
}

/// The text with what is being composed at the caret; of a line that is too long, the part around the caret.
void InputField::show() {
    std::u32string shown = toCodePoints(text_), composed = toCodePoints(composition_);
    caret_ = std::min(caret_, int(shown.size()));
    shown.insert(caret_, composed);
    if (Ref<Object> placeholder = child("Placeholder")) placeholder->setActive(shown.empty());
    Label* label = this->label();
    if (!label) return;

    label->setText(fromCodePoints(shown));
    auto gaps = label->gaps();
    int caret = caret_ + int(composed.size()), end = int(shown.size());
    float room = label->object().size().x;
    // `gaps[i]` lies before letter i and the last one behind the text, so the difference of two is
    // the width between them.
    auto length = [&](int from, int to) { return gaps[to].x - gaps[from].x; };
    // The old beginning is kept where possible, so that the text does not jump at every step of
    // the caret.
    firstShown_ = editing() && !multiline && room > 0 ? std::min(firstShown_, caret) : 0;
    // First the beginning moves back while the rest still fits, then forward until the caret fits,
    // and last the end is cut. With 15 letters of width 10 in a room of 100, a caret at 15 shows
    // letters 5 to 15; moved to 3, it shows 3 to 13.
    if (!multiline && room > 0 && length(0, end) > room) {
        while (firstShown_ > 0 && length(firstShown_ - 1, end) <= room) --firstShown_;
        while (firstShown_ < caret && editing() && length(firstShown_, caret) > room) ++firstShown_;
        while (end > firstShown_ && length(firstShown_, end) > room) --end;
        label->setText(fromCodePoints(shown.substr(firstShown_, end - firstShown_)));
        // The label now has fewer letters, so the gaps are read again and counted from
        // `firstShown_`.
        gaps = label->gaps();
    }

    caretTime_ = 0;
    const Rect& at = gaps[std::clamp(caret - firstShown_, 0, int(gaps.size()) - 1)];
    // `caret_` stays before the composed letters and `caret` lies behind them; the underline spans
    // the two, if they are on one line.
    const Rect& from = gaps[std::clamp(caret_ - firstShown_, 0, int(gaps.size()) - 1)];
    showMark("Caret", editing(), {at.x - caretWidth / 2, at.y, caretWidth, at.height});
    showMark("Composition", editing() && !composed.empty() && from.y == at.y, {from.x, at.y, at.x - from.x, underlineHeight});
}

/// A plain rectangle beside the letters.
void InputField::showMark(const Text& name, bool visible, Rect area) {
    // `show` has made sure that there is a label.
    Label* label = this->label();
    Ref<Object> mark = label->object().child(name);
    // A mark is made when it is first visible and from then on just switched on and off.
    if (!mark && !visible) return;
    if (!mark) {
        mark = Object::make(name, &label->object());
        // Touches must go through to the field.
        mark->add<Image>()->setTakesTouches(false);
    }
    mark->setActive(visible);
    mark->get<Image>()->setColor(label->color());
    mark->setSize({area.width, area.height});
    mark->setPosition(vec3(area.center(), 0));
}
