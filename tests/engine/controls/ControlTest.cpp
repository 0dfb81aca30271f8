/*
 * Drives the controls by touches, keys and frames as a player would, and by code. Handlers append
 * what they are told to a text or list that is compared as a whole, so a missing, doubled or
 * misplaced report shows up. Controls are built from boxes on the screen of TouchTest, where {0,
 * 0} is the middle. Where boxes overlap, the one added later takes the touch.
 */
#include "../input/TouchTest.h"
#include "engine/base/Format.h"
#include "engine/object/Time.h"
#include "engine/ui/Label.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/DropDown.h"
#include "engine/ui/controls/InputField.h"
#include "engine/ui/controls/LongPress.h"
#include "engine/ui/controls/Slider.h"
#include "engine/ui/controls/Toggle.h"

namespace {
/// What a template's calls go to.
class Page : public Component {
    COMPONENT(Page)
public:
    std::string told;
    // Gets the pressed object when the call is written without an argument. Its name tells which
    // copy of a button made the call.
    void onPress(Object* button) { told += button->name() + " "; }
    OPERATION(onPress);
    void onNumber(int number) { told += toText(number) + " "; }
    OPERATION(onNumber);
    void onValue(float value) { told += toText(value) + " "; }
    OPERATION(onValue);
};
REGISTER(Page)

struct Attribute : FieldSource {
    Attribute(Object& root, Text text) : root(root), value(std::move(text)) {}
    const Text& text() const override { return value; }
    // Finds the root by its own name and everything else by its path below the root.
    Ref<Object> object(std::string_view path) const override { return root.name() == path ? &root : root.child(path).get(); }
    Ref<Asset> asset(std::string_view, const std::type_info&) const override { return {}; }
    Object& root;
    Text value;
};
// Sets a field from text by its name in the template, and tells whether the text was understood.
// The component must have such a field.
bool fill(Component& component, const char* field, const char* text, Object& root) {
    return ClassInfo::field(component, field)->set(component, Attribute(root, text));
}

class ControlTest : public TouchTest {
protected:
    template <class T>
    Ref<T> control(const char* name, vec2 middle = {0, 0}, vec2 size = {200, 80}, Object* parent = nullptr) {
        return box(name, parent ? parent : screen.get(), middle, size)->add<T>();
    }
};

TEST_F(ControlTest, BoundCallsComeAlongAndStay) {
    Ref<Object> window = box("Window", screen, {0, 0}, {600, 600});
    Ref<Page> page = window->add<Page>();
    Ref<Button> button = control<Button>("Menu", {0, 0}, {100, 100}, window);
    int byCode = 0;
    button->onClick.add(bind(page.get(), [&byCode] { ++byCode; }));
    // The calls run in this order. One without an object name is looked for on the page, and one
    // with a name on that object.
    EXPECT_TRUE(fill(*button, "on-click", "onPress; Window.onNumber(3); onNumber(-1)", *window));
    // A text with one unknown call is refused as a whole and the earlier calls stay, else "Menu"
    // would be told twice below.
    EXPECT_FALSE(fill(*button, "on-click", "onPress; onNothing", *window));
    tap({0, 0});
    EXPECT_EQ(page->told, "Menu 3 -1 ");
    EXPECT_EQ(byCode, 1);

    page->told.clear();
    // The copy lies on top and takes the tap. Its written calls go to its own page, while the
    // handler added by code stays with the original, so byCode remains 1.
    Ref<Object> copy = window->copy(screen);
    copy->child("Menu")->setName("Twin");
    tap({0, 0});
    EXPECT_EQ(page->told, "");
    EXPECT_EQ(copy->get<Page>()->told, "Twin 3 -1 ");
    EXPECT_EQ(byCode, 1);

    copy->destroy();
    // Removes what code has added, but not the calls written in the template.
    button->onClick.removeAll();
    tap({0, 0});
    EXPECT_EQ(page->told, "Menu 3 -1 ");
    EXPECT_EQ(byCode, 1);
}

TEST_F(ControlTest, ButtonsThatCannotBePressed) {
    Ref<Button> below = control<Button>("below"), button = control<Button>("button");
    std::string told;
    below->onClick.add(bind(below.get(), [&told] { told += "below "; }));
    button->onClick.add(bind(button.get(), [&told] { told += "button "; }));
    Ref<Image> picture = button->get<Image>();

    press({0, 0});
    EXPECT_EQ(picture->tint(), button->pressedTint);
    release({0, 0});
    // The tint fades back, so it is compared only after a while.
    wait(0.3f);
    EXPECT_EQ(picture->tint(), Color());
    button->setInteractable(false);
    EXPECT_EQ(picture->tint(), button->disabledTint);
    tap({0, 0});
    button->setInteractable(true);
    EXPECT_EQ(picture->tint(), Color());
    button->setEnabled(false);  // its picture still takes the touch
    tap({0, 0});
    button->click();
    // Only the first press counts. "below" is missing because the picture above it takes the touch
    // in every state.
    EXPECT_EQ(told, "button ");
}

TEST_F(ControlTest, SpritesOfAStateAreOnlyLent) {
    Ref<Button> tab = control<Button>("tab");
    Ref<Image> picture = tab->get<Image>();
    Ref<Sprite> plain = make<Sprite>(), chosen = make<Sprite>(), fresh = make<Sprite>();
    picture->setSprite(plain);
    tab->disabledSprite = chosen;
    tab->setInteractable(false);
    EXPECT_EQ(picture->sprite(), chosen);
    // A sprite for the state takes the place of the tint.
    EXPECT_EQ(picture->tint(), Color());
    tab->setInteractable(true);
    EXPECT_EQ(picture->sprite(), plain);
    tab->setInteractable(false);
    // The sprite set meanwhile must win over the one remembered when the button was switched off.
    picture->setSprite(fresh);  // the game changes its mind meanwhile
    tab->setInteractable(true);
    EXPECT_EQ(picture->sprite(), fresh);
}

TEST_F(ControlTest, HoldsRepeatInRealTime) {
    Ref<LongPress> hold = control<Button>("plus")->object().add<LongPress>();
    // The hold has to count although the button beside it cannot be pressed.
    hold->get<Button>()->setInteractable(false);
    int count = 0;
    hold->onLongPress.add(bind(hold.get(), [&count] { ++count; }));
    // Stops the game's time, so repeats can only come from real time.
    Time::setScale(0);
    frame = 1 / 60.f;
    struct Case {
        bool first, ended;
        int expected;
    };
    // Half a second of holding gives 2 reports. The report at the first press makes it 3, and if
    // the hold is ended right after that one, 1 is left.
    for (auto [first, ended, expected] : {Case{false, false, 2}, {true, false, 3}, {true, true, 1}}) {
        count = 0;
        hold->callEventFirstPress = first;
        press({0, 0});
        if (ended) hold->pressed = false;
        wait(0.5f);
        release({0, 0});
        // Nothing more may come after the release.
        wait(0.5f);
        EXPECT_EQ(count, expected);
    }
    press({0, 0});
    // Switching the object off ends the hold, though the finger is still down when it is on again.
    hold->object().setActive(false);
    hold->object().setActive(true);
    count = 0;
    wait(0.5f);
    EXPECT_EQ(count, 0);
}

TEST_F(ControlTest, TogglesReportEachChange) {
    Ref<ToggleGroup> group = screen->add<ToggleGroup>();
    std::string told;
    Ref<Toggle> toggles[2] = {control<Toggle>("a", {0, 100}), control<Toggle>("b", {0, -100})};
    for (auto& toggle : toggles) {
        box("Checkmark", box("Background", &toggle->object(), {0, 0}, {50, 50}), {0, 0}, {50, 50});
        toggle->setGroup(group);
        toggle->onChange.add(bind(toggle.get(), [&told, toggle](bool on) { told += toggle->object().name() + (on ? "+" : "-"); }));
    }
    // Compares the reports since the last check and empties the text for the next.
    auto expect = [&](const char* reports, const char* what) { EXPECT_EQ(std::exchange(told, ""), reports) << what; };
    toggles[0]->setSilently(true);
    expect("", "first state");
    tap({0, -100});
    // The toggle that goes off reports before the one that goes on.
    expect("a-b+", "by touch");
    EXPECT_FALSE(toggles[0]->child("Background/Checkmark")->active());
    tap({0, -100});
    expect("", "one stays on");
    toggles[0]->setOn(true);
    // Setting the same state again must not report.
    toggles[0]->setOn(true);
    expect("b-a+", "by code");
    group->allowsNone = true;
    tap({0, 100});
    expect("a-", "none allowed");
}

TEST_F(ControlTest, SlidersReportRealChanges) {
    Ref<Slider> slider = control<Slider>("slider");
    std::vector<float> told;
    slider->onChange.add(bind(slider.get(), [&](float value) {
        told.push_back(value);
        // Setting the value it was just told must not report again, or this would never end.
        slider->setValue(value);
    }));
    auto expect = [&](std::vector<float> reports) { EXPECT_EQ(std::exchange(told, {}), reports); };
    slider->setValue(0.5f);
    slider->setValue(7);
    slider->setValue(9);
    // 7 is held at the upper end of 1. 9 ends there as well, which is no change and no report.
    expect({0.5f, 1});
    slider->setRange(0, 10);
    slider->setValue(7.4f);
    // Rounds the present value of 7.4 to 7, and that is reported.
    slider->setWhole(true);
    expect({7.4f, 7});
    // With the ends the wrong way round the lower one wins: the value becomes 3, and setting 5
    // changes nothing.
    slider->setRange(3, 2);
    slider->setValue(5);
    expect({3});
    slider->setRange(4, 6);
    expect({4});
}

TEST_F(ControlTest, ASliderIsMovedByItsHandle) {
    Ref<Slider> slider = control<Slider>("slider", {0, 0}, {400, 40});
    slider->setHandle(box("Handle", &slider->object(), {0, 0}, {60, 60}));
    slider->setRange(0, 100);
    slider->setValue(50);
    // Taking hold of the handle beside its middle must not make it jump.
    press({20, 0});  // beside its middle
    EXPECT_EQ(slider->value(), 50);
    move({31, 0});
    // The width of 400 stands for 100, so a way of 1 gives 0.25. Of the 11 moved since the press
    // only 1 counts; the next 100 add 25.
    EXPECT_NEAR(slider->value(), 50.25f, 0.01f);
    move({131, 0});
    EXPECT_NEAR(slider->value(), 75.25f, 0.01f);
    move({900, 0});
    EXPECT_EQ(slider->value(), 100);
    release({900, 0});
    // A tap beside the handle goes straight there: 100 of 400 from the left end is 25.
    tap({-100, 0});
    EXPECT_NEAR(slider->value(), 25, 0.01f);
    EXPECT_NEAR(slider->handle()->position().x, -100, 0.01f);
}

TEST_F(ControlTest, AGaugeLetsTouchesThrough) {
    control<Button>("enemy");
    // Lies over the button but has no handle, so it must not take touches.
    control<Slider>("gauge");
    Frame::step(0.1);
    EXPECT_EQ(Pointer::topmostAt(pixel({0, 0})).object->name(), "enemy");
}

TEST_F(ControlTest, TypingKeepsToTheLimit) {
    Ref<InputField> field = control<InputField>("name");
    box("Text", &field->object(), {0, 0}, {180, 60})->add<Label>();
    field->limit = 5;
    std::string changes, ends;
    field->onChange.add(bind(field.get(), [&](Text text) {
        changes += text + "|";
        // Setting the text inside a report gives a report of its own, hence "あx|あ|" below.
        if (text == "あx") field->setText("あ");  // the game may refuse a letter
    }));
    field->onEndEdit.add(bind(field.get(), [&](Text text) { ends += text + "|"; }));

    // No field is being edited yet, so this goes nowhere.
    InputFeed::type("lost");
    Frame::step(frame);
    tap({0, 0});
    InputFeed::compose("あ");
    Frame::step(frame);
    // What is still being converted is not part of the text.
    EXPECT_EQ(field->text(), "");
    InputFeed::key(Input::Key::enter);  // belongs to the conversion
    InputFeed::type("あ");
    Frame::step(frame);
    EXPECT_TRUE(field->editing());
    InputFeed::type("x");
    InputFeed::type("🎴🎴🎴");  // 2 units each
    Frame::step(frame);
    // The limit counts UTF-16 units: 1 for あ and 2 for each card make 5, so the third card is
    // dropped.
    EXPECT_EQ(field->text(), "あ🎴🎴");
    InputFeed::key(Input::Key::left);
    // The caret stands between the two cards and the whole card before it goes, not half of its
    // pair.
    InputFeed::key(Input::Key::erase);
    // The line break is dropped and does not end the edit.
    InputFeed::type("い\n");
    Frame::step(frame);
    EXPECT_EQ(field->text(), "あい🎴");
    EXPECT_EQ(changes, "あ|あx|あ|あ🎴🎴|あ🎴|あい🎴|");

    // The letter must be taken in before the touch ends the edit. The endEdit that follows then
    // finds nothing to end.
    InputFeed::type("う");  // in the frame in which something else is pressed
    tap({0, 300});
    field->endEdit();
    EXPECT_EQ(ends, "あいう🎴|");
    tap({0, 0});
    InputFeed::key(Input::Key::enter);
    Frame::step(frame);
    // Enter has ended the edit already, so switching the field off must not report a second time.
    field->object().setActive(false);
    EXPECT_EQ(ends, "あいう🎴|あいう🎴|");
}

TEST_F(ControlTest, ADropDownOffersItsOptions) {
    Ref<DropDown> drop = control<DropDown>("Policy");
    // The list that opens is named "Dropdown List" and has a row for each option, made after the
    // item in here.
    Ref<Object> list = box("Template", &drop->object(), {0, -240}, {200, 400});
    Ref<Object> content = box("Content", box("Viewport", list, {0, 0}, {200, 400}), {0, 0}, {200, 400});
    Ref<Object> item = box("Item", content, {0, 170}, {200, 60});
    item->add<Toggle>();
    box("Item Label", item, {0, 0}, {200, 60})->add<Label>();
    list->setActive(false);
    drop->options = {"まったり", "わいわい", "ガチ"};
    std::string told;
    drop->onChange.add(bind(drop.get(), [&told](int value) { told += toText(value) + " "; }));

    // Held at the last option, so 2 is reported.
    drop->setValue(9);
    tap({0, 0});
    EXPECT_TRUE(drop->child("Dropdown List/Viewport/Content/Item 2: ガチ")->get<Toggle>()->isOn());
    Ref<Object> row = drop->child("Dropdown List/Viewport/Content/Item 1: わいわい");
    // The row's place in the world is turned back into the coordinates that tap takes.
    tap(vec2(screen->toLocal(row->worldPosition())));
    EXPECT_EQ(told, "2 1 ");
    EXPECT_FALSE(drop->child("Dropdown List"));

    tap({0, 0});
    // A touch outside closes the list without a choice, and nothing is reported.
    tap({0, 500});
    EXPECT_FALSE(drop->child("Dropdown List"));
    EXPECT_EQ(told, "2 1 ");
}
}  // namespace
