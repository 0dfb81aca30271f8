/*
 * Turns queued input events into a state that the game can read throughout a frame. SDL events
 * come in through InputFeed::take, made-up ones through its other functions, and both end up in
 * the queue state.waiting. In the input phase of the next frame beginFrame clears what lasted for
 * one frame and applies the queue up to the first event that must wait. Pointer::sendEvents runs
 * right after that, and most functions of Input merely read the result.
 */
#include "engine/input/Input.h"

#include <SDL.h>

#include <algorithm>
#include <deque>
#include <optional>

#include "engine/draw/Screen.h"
#include "engine/input/InputFeed.h"
#include "engine/input/Pointer.h"
#include "engine/object/Frame.h"

namespace {
struct FedEvent {
    enum class Kind { press, move, release, cancel, wheel, stroke, compose };
    Kind kind;
    int finger = InputFeed::mouse;
    vec2 position{0, 0};
    Input::Stroke stroke{};
};
constexpr int nobody = -2;

struct State {
    std::deque<FedEvent> waiting;
    std::vector<Input::Touch> touches;
    std::vector<Input::Stroke> strokes;
    Text composition;
    vec2 position{0, 0};
    float wheel = 0;
    int primary = nobody;  // who holds the primary pointer
    bool pressed = false, released = false, cancelled = false;
    bool hasTouch = false;
    // typedInFrame is typing as it stood when the frame began, so typing that starts within a
    // frame keeps keys from hasKey only from the next one.
    bool typing = false, typedInFrame = false;
};
State state;

Input::Touch* touchOf(int finger) {
    for (auto& touch : state.touches)
        if (touch.finger == finger) return &touch;
    return nullptr;
}

// Began, ended and cancelled must each be seen for a frame; resting and moved may be overwritten
// by later events.
bool changed(const Input::Touch& touch) {
    return touch.phase != Input::Touch::Phase::resting && touch.phase != Input::Touch::Phase::moved;
}

/// The game reads states, not events: after its press or release, a finger's further events wait for the next frame.
bool mustWait(const FedEvent& event) {
    // Relies on the order of Kind: wheel, strokes and compositions come after cancel and never
    // wait on their own account.
    if (event.kind > FedEvent::Kind::cancel) return false;
    if (state.released || (state.pressed && event.kind == FedEvent::Kind::cancel)) return true;
    // The mouse has no touch, so its press is covered here. A press, a move and a release fed
    // together take two frames: the press in the first, the other two in the second.
    if (event.finger == state.primary && state.pressed) return true;
    const Input::Touch* touch = touchOf(event.finger);
    return touch && changed(*touch);
}

void pressDown(const FedEvent& event) {
    // Asked before the touch is added, or no finger would ever be first. While any touch remains,
    // a new press does not become primary, even if the primary one has been released.
    bool isFirst = state.primary == nobody && state.touches.empty();
    if (event.finger != InputFeed::mouse) {
        if (touchOf(event.finger)) return;
        state.touches.push_back({event.finger, Input::Touch::Phase::began, event.position, vec2(0)});
        state.hasTouch = true;
    }
    if (!isFirst) return;
    state.primary = event.finger;
    state.position = event.position;
    state.pressed = true;
}

void move(const FedEvent& event) {
    if (Input::Touch* touch = touchOf(event.finger)) {
        // Several moves in a frame add up: from 10 to 13 and on to 18 gives 8 for that axis.
        touch->moved += event.position - touch->position;
        touch->position = event.position;
        if (touch->moved != vec2(0)) touch->phase = Input::Touch::Phase::moved;
    }
    // The mouse moves the position also while nobody holds the pointer; a finger does so only as
    // the primary one.
    if (event.finger == state.primary || (event.finger == InputFeed::mouse && state.primary == nobody)) state.position = event.position;
}

void release(const FedEvent& event) {
    // Must come before the phase is set, since move may set it to moved and hide the end.
    move(event);
    if (Input::Touch* touch = touchOf(event.finger)) touch->phase = Input::Touch::Phase::ended;
    if (event.finger != state.primary) return;
    state.primary = nobody;
    state.released = true;
}

void cancel() {
    for (auto& touch : state.touches) touch.phase = Input::Touch::Phase::cancelled;
    // Read before primary is cleared. If nobody holds the pointer, no release is reported; an
    // earlier one cannot be lost here, because mustWait keeps a cancel back in a frame that has a
    // release.
    state.released = state.cancelled = state.primary != nobody;
    state.primary = nobody;
}

void apply(const FedEvent& event) {
    switch (event.kind) {
        case FedEvent::Kind::press: return pressDown(event);
        case FedEvent::Kind::move: return move(event);
        case FedEvent::Kind::release: return release(event);
        case FedEvent::Kind::cancel: return cancel();
        case FedEvent::Kind::wheel: state.wheel += event.position.y; return;
        case FedEvent::Kind::stroke:
            if (event.stroke.key == Input::Key::text) state.composition.clear();  // this is what has become of it
            state.strokes.push_back(event.stroke);
            return;
        case FedEvent::Kind::compose: state.composition = event.stroke.text; return;
    }
}

void beginFrame() {
    std::erase_if(state.touches, [](const Input::Touch& touch) {
        return touch.phase == Input::Touch::Phase::ended || touch.phase == Input::Touch::Phase::cancelled;
    });
    for (auto& touch : state.touches) touch.phase = Input::Touch::Phase::resting, touch.moved = vec2(0);
    state.strokes.clear();
    state.wheel = 0;
    state.typedInFrame = state.typing;
    state.pressed = state.released = state.cancelled = false;
    // Stops at the first event that must wait, even if later ones could be applied, so that their
    // order is kept.
    while (!state.waiting.empty() && !mustWait(state.waiting.front())) {
        apply(state.waiting.front());
        state.waiting.pop_front();
    }
}

// Initialising this constant registers the step. The state must be new before sendEvents reads it.
[[maybe_unused]] const bool inputHooked = (Frame::on(Frame::Phase::input, [] { beginFrame(), Pointer::sendEvents(); }), true);

/// Keys that end or steer the editing of a text mean nothing else, even if it has ended through them in this very frame.
bool hasKey(Input::Key key) {
    return !state.typedInFrame &&
           std::any_of(state.strokes.begin(), state.strokes.end(), [key](auto& stroke) { return stroke.key == key; });
}

// --- the system's side -------------------------------------------------------------------------------------------------------

/// Windows measure in points, the screen in pixels.
float pixelsPerPoint(SDL_Window* window) {
    int width = 0;
    if (window) SDL_GetWindowSize(window, &width, nullptr);
    return width > 0 ? float(Screen::width()) / width : 1;
}

/// The middle of the pixel, counted from the lower left.
vec2 fromWindow(uint32_t window, int x, int y) {
    float scale = pixelsPerPoint(SDL_GetWindowFromID(window));
    // With a scale of 2 and a screen 1200 pixels high, the point 0, 0 becomes 1, 1199.
    return {(x + 0.5f) * scale, Screen::height() - (y + 0.5f) * scale};
}

void showKeyboard(Rect area) {
    float scale = pixelsPerPoint(SDL_GetKeyboardFocus());
    // SDL counts from the upper left in points, so the upper edge of the area becomes the y of the
    // place.
    SDL_Rect place{int(area.x / scale), int((Screen::height() - area.top()) / scale), int(area.width / scale), int(area.height / scale)};
    SDL_SetHint(SDL_HINT_IME_SUPPORT_EXTENDED_TEXT, "1");  // else long words arrive in pieces
    SDL_SetTextInputRect(&place);
    SDL_StopTextInput();  // on Wayland an input method has kept what was typed before
    SDL_StartTextInput();
}

bool takeMouse(const SDL_MouseButtonEvent& event) {
    // SDL also makes mouse events from touches. They are dropped here, as takeFinger feeds the
    // finger itself; otherwise one tap would count twice.
    if (event.which == SDL_TOUCH_MOUSEID || event.button != SDL_BUTTON_LEFT) return true;
    vec2 position = fromWindow(event.windowID, event.x, event.y);
    event.state == SDL_PRESSED ? InputFeed::press(position) : InputFeed::release(position);
    return true;
}

bool takeFinger(const SDL_TouchFingerEvent& event) {
    if (event.touchId == SDL_MOUSE_TOUCHID) return true;
    vec2 size(Screen::width(), Screen::height());
    // SDL gives shares of the window from the upper left. The clamp keeps the edge on the screen:
    // 1 at a width of 1000 becomes 999.5.
    vec2 position = glm::clamp(vec2(event.x, 1 - event.y) * size, vec2(0.5f), size - 0.5f);
    // Clearing the top bit keeps the number from turning negative and so from meaning the mouse or
    // nobody.
    int finger = int(event.fingerId & 0x7fffffff);
    if (event.type == SDL_FINGERDOWN) InputFeed::press(position, finger);
    if (event.type == SDL_FINGERMOTION) InputFeed::move(position, finger);
    if (event.type == SDL_FINGERUP) InputFeed::release(position, finger);
    return true;
}

std::optional<Input::Key> keyOf(SDL_Keycode code) {
    switch (code) {
        case SDLK_ESCAPE:
        case SDLK_AC_BACK: return Input::Key::back;
        case SDLK_LEFT: return Input::Key::left;
        case SDLK_RIGHT: return Input::Key::right;
        case SDLK_HOME: return Input::Key::first;
        case SDLK_END: return Input::Key::last;
        case SDLK_BACKSPACE: return Input::Key::erase;
        case SDLK_DELETE: return Input::Key::eraseNext;
        case SDLK_RETURN:
        case SDLK_KP_ENTER: return Input::Key::enter;
        default: return {};
    }
}

bool takeKey(const SDL_KeyboardEvent& event) {
    if (event.keysym.sym == SDLK_v && event.keysym.mod & (KMOD_CTRL | KMOD_GUI)) {
        // The clipboard text belongs to the caller and has to be freed with SDL_free.
        char* pasted = SDL_GetClipboardText();
        InputFeed::type(pasted);
        SDL_free(pasted);
        return true;
    }
    auto key = keyOf(event.keysym.sym);
    // A held erase or arrow key repeats, but a held back key counts once. Its repeats still return
    // true, as taken.
    if (key && !(event.repeat && *key == Input::Key::back)) InputFeed::key(*key);
    return key.has_value();
}
}  // namespace

namespace Input {
vec2 position() { return state.position; }
bool pressed() { return state.pressed; }
bool held() { return state.primary != nobody; }
bool released() { return state.released; }
bool cancelled() { return state.cancelled; }
const std::vector<Touch>& touches() { return state.touches; }
// One finger press is proof enough, and stays so until InputFeed::clear.
bool hasTouch() { return state.hasTouch || SDL_GetNumTouchDevices() > 0; }
float wheel() { return state.wheel; }
bool backPressed() { return hasKey(Key::back); }
bool leftPressed() { return hasKey(Key::left); }
bool rightPressed() { return hasKey(Key::right); }
const std::vector<Stroke>& strokes() { return state.strokes; }
const Text& composition() { return state.composition; }

void startTyping(Rect area) {
    state.typing = true;
    showKeyboard(area);
}

void stopTyping() {
    state.typing = false;
    state.composition.clear();
    SDL_StopTextInput();
}
}  // namespace Input

namespace InputFeed {
void press(vec2 position, int finger) { state.waiting.push_back({FedEvent::Kind::press, finger, position}); }
void move(vec2 position, int finger) { state.waiting.push_back({FedEvent::Kind::move, finger, position}); }
void release(vec2 position, int finger) { state.waiting.push_back({FedEvent::Kind::release, finger, position}); }
void cancel() { state.waiting.push_back({FedEvent::Kind::cancel}); }
void turnWheel(float steps) { state.waiting.push_back({FedEvent::Kind::wheel, mouse, {0, steps}}); }
void key(Input::Key key) { state.waiting.push_back({FedEvent::Kind::stroke, mouse, {}, {key}}); }
void type(const Text& text) { state.waiting.push_back({FedEvent::Kind::stroke, mouse, {}, {Input::Key::text, text}}); }
void compose(const Text& unfinished) { state.waiting.push_back({FedEvent::Kind::compose, mouse, {}, {Input::Key::text, unfinished}}); }
// Works at once, not in the next frame, and also forgets the position and that a text is being
// edited.
void clear() { state = State(); }

bool take(const SDL_Event& event) {
    switch (event.type) {
        case SDL_MOUSEBUTTONDOWN:
        case SDL_MOUSEBUTTONUP: return takeMouse(event.button);
        case SDL_MOUSEMOTION:
            if (event.motion.which != SDL_TOUCH_MOUSEID) move(fromWindow(event.motion.windowID, event.motion.x, event.motion.y));
            return true;
        case SDL_FINGERDOWN:
        case SDL_FINGERMOTION:
        case SDL_FINGERUP: return takeFinger(event.tfinger);
        case SDL_MOUSEWHEEL:
            // A flipped wheel reports the opposite sign; turning it back keeps steps away from the
            // player above 0.
            turnWheel(event.wheel.preciseY * (event.wheel.direction == SDL_MOUSEWHEEL_FLIPPED ? -1 : 1));
            return true;
        case SDL_KEYDOWN: return takeKey(event.key);
        case SDL_TEXTINPUT: type(event.text.text); return true;
        case SDL_TEXTEDITING: compose(event.edit.text); return true;
        case SDL_TEXTEDITING_EXT:
            compose(event.editExt.text);
            // SDL leaves the memory of the long form to the receiver of the event.
            SDL_free(event.editExt.text);
            return true;
        case SDL_WINDOWEVENT:
            if (event.window.event == SDL_WINDOWEVENT_FOCUS_LOST) cancel(), compose({});  // the input method drops its word
            if (event.window.event == SDL_WINDOWEVENT_FOCUS_GAINED && !state.typing) SDL_StopTextInput();  // see Window::open
            return false;
        case SDL_APP_WILLENTERBACKGROUND: cancel(); return false;
        default: return false;
    }
}
}  // namespace InputFeed
