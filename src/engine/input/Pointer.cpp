/*
 * Turns the pointer state of a frame into calls on the handlers of objects. When a press begins,
 * the touched object and the receivers of each kind of event are found, from that object up
 * through its parents, and kept in press. Moving then sends hover changes or turns the press into
 * a drag; the end sends the release, perhaps a click, and forgets the press. What must outlive it
 * stays in last, by which ignoresClick recognises a hasty second press.
 */
#include "engine/input/Pointer.h"

#include <optional>

#include "engine/draw/Camera.h"
#include "engine/draw/Screen.h"
#include "engine/input/Input.h"
#include "engine/object/Component.h"
#include "engine/object/Time.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Graphic.h"

namespace {
constexpr float dragDistance = 10;  // canvas units
constexpr float repeatDistance = 40, repeatTime = 0.5f, readingTime = 0.4f, longestSight = 0.1f;

/// What the pointer holds, from the press to the release. Each kind of event has its own receiver.
struct Press {
    Pointer::Hit touched;
    vec2 start, position;
    Ref<Object> entered;
    Ref<Object> up, click;
    std::vector<Ref<Object>> draggable;  // whoever could take a drag, the nearest first
    Ref<Object> drag;
    bool dragging = false;
    bool ignored = false;
};
std::optional<Press> press;

/// The last press that was not ignored. Its ages are in seconds that the player could see: a long frame counts little.
struct {
    vec2 position{0, 0};
    float age = repeatTime;   // since its end
    bool isOutdated = false;  // something else has come since
    float newsAge = 0;        // and so long ago
} last;

template <class Handler, class F>
bool wants(const Object& object, F&& test) {
    // Only running components count, so an object whose handlers are all switched off is passed
    // over.
    return std::any_of(object.components().begin(), object.components().end(), [&](Component* component) {
        Handler* handler = component->running() ? as<Handler>(component) : nullptr;
        return handler && test(*handler);
    });
}

template <class Handler>
bool handles(const Object& object) {
    return wants<Handler>(object, [](Handler&) { return true; });
}

template <class... Handlers>
Object* nearest(Object* from) {
    for (Object* at = from; at; at = at->parent())
        if ((handles<Handlers>(*at) || ...)) return at;
    return nullptr;
}

/// Reaches all components of the object that want it. What has been hidden or destroyed since the press gets nothing more.
template <class Handler>
void send(const Ref<Object>& receiver, void (Handler::*call)(const PointerEvent&), const PointerEvent& event) {
    Object* object = receiver.get();
    if (!object) return;
    std::vector<Component*> components = object->components();  // the calls may add some
    for (Component* component : components) {
        if (object->destroyed()) return;
        if (!component->running()) continue;
        if (Handler* handler = as<Handler>(component)) (handler->*call)(event);
    }
}

PointerEvent eventAt(vec2 position, vec2 moved) {
    const auto& [object, camera, world] = press->touched;
    PointerEvent event{position, moved, press->start, world, camera, object, press->dragging, press->ignored};
    // All points of a press lie on the plane that it began on.
    if (event.camera) event.world = vec3(vec2(event.camera->screenToWorld(position)), event.world.z);
    return event;
}

// Leaving is sent before entering, and moving about within the same object sends neither.
void enter(Object* object, const PointerEvent& event) {
    if (press->entered.get() == object) return;
    send(press->entered, &PointerLeaveHandler::onPointerLeave, event);
    press->entered = object;
    send(press->entered, &PointerEnterHandler::onPointerEnter, event);
}

void begin() {
    vec2 position = Input::position();
    Pointer::Hit hit = Pointer::topmostAt(position);
    // ignoresClick must be asked before last is overwritten. An ignored press leaves last alone,
    // so repeated taps do not prolong the wait; any other press also clears isOutdated.
    press = Press{.touched = hit, .start = position, .position = position, .ignored = Pointer::ignoresClick(position)};
    if (!press->ignored) last = {position, 0};
    press->up = nearest<PointerUpHandler>(hit.object);
    press->click = nearest<PointerClickHandler>(hit.object);
    for (Object* at = nearest<DragHandler>(hit.object); at; at = nearest<DragHandler>(at->parent())) press->draggable.push_back(at);

    PointerEvent event = eventAt(position, vec2(0));
    enter(nearest<PointerEnterHandler, PointerLeaveHandler>(hit.object), event);
    send(nearest<PointerDownHandler>(hit.object), &PointerDownHandler::onPointerDown, event);
    for (auto& object : std::vector(press->draggable)) send(object, &DragHandler::onDragMayFollow, event);
}

void beginDrag() {
    // Candidates may have gone since the press. If none is left, there is no drag, and the release
    // can still be a click.
    std::erase_if(press->draggable, [](auto& object) { return !object || object->destroyed() || !handles<DragHandler>(*object); });
    if (press->draggable.empty()) return;
    vec2 moved = press->position - press->start;
    // The drag begins where the finger crossed the limit, so that what follows it neither jumps nor stays behind.
    vec2 crossing = press->start + moved * (dragDistance * Pointer::pixelsPerUnit() / glm::length(moved));
    // With a limit of 20 pixels and a finger already 50 to the right, the drag begins at 20, and
    // the first onDrag reports the other 30.
    PointerEvent event = eventAt(crossing, crossing - press->start);
    auto taker = std::find_if(press->draggable.begin(), press->draggable.end(), [&](auto& object) {
        return wants<DragHandler>(*object, [&](DragHandler& handler) { return handler.takesDrag(event); });
    });
    press->drag = taker != press->draggable.end() ? *taker : press->draggable.front();
    press->dragging = event.dragging = true;

    // If another object than the dragged one waits for the release, it gets it now, with dragging
    // set, and learns that no click follows. The exchange empties up, or end would send a second
    // release.
    if (press->up.get() != press->drag.get()) {
        send(std::exchange(press->up, {}), &PointerUpHandler::onPointerUp, event);
        enter(nullptr, event);
    }
    send(press->drag, &DragHandler::onDragBegin, event);
    send(press->drag, &DragHandler::onDrag, eventAt(press->position, press->position - crossing));
}

void move() {
    vec2 moved = Input::position() - press->position;
    if (moved == vec2(0)) return;
    press->position = Input::position();
    if (press->dragging) return send(press->drag, &DragHandler::onDrag, eventAt(press->position, moved));
    if (glm::distance(press->position, press->start) >= dragDistance * Pointer::pixelsPerUnit()) beginDrag();
    // Only a press that began on something with enter or leave handlers tracks what it is over;
    // others skip the search.
    if (press->dragging || !nearest<PointerEnterHandler, PointerLeaveHandler>(press->touched.object)) return;
    Object* over = Pointer::topmostAt(press->position).object;
    enter(nearest<PointerEnterHandler, PointerLeaveHandler>(over), eventAt(press->position, moved));
}

void end() {
    PointerEvent event = eventAt(press->position, vec2(0));
    event.dragging = press->dragging || press->ignored || Input::cancelled();
    // The click receiver may have been cleared by forgetHidden. A pointer that slid off and came
    // back still clicks, as long as no drag began.
    bool clicks = !event.dragging && press->click &&
                  nearest<PointerClickHandler>(Pointer::topmostAt(press->position).object) == press->click.get();
    send(press->up, &PointerUpHandler::onPointerUp, event);
    if (clicks) send(press->click, &PointerClickHandler::onPointerClick, event);
    send(press->drag, &DragHandler::onDragEnd, event);
    enter(nullptr, event);
    if (!press->ignored) last.age = 0;
    // Comes last, so that handlers can still ask held() what was pressed.
    press.reset();
}

void turnWheel() {
    Pointer::Hit hit = Pointer::topmostAt(Input::position());
    PointerEvent event{.position = Input::position(), .world = hit.world, .camera = hit.camera, .wheel = Input::wheel()};
    // Climbs until an object takes the wheel. It alone gets the event, and if none does, the turn
    // is lost.
    for (Object* at = nearest<WheelHandler>(hit.object); at; at = nearest<WheelHandler>(at->parent()))
        if (wants<WheelHandler>(*at, [](WheelHandler& handler) { return handler.takesWheel(); }))
            return send(Ref<Object>(at), &WheelHandler::onWheel, event);
}

/// Whatever is hidden or destroyed while it is pressed is out, even if it is shown again.
void forgetHidden() {
    // A cleared drag receiver leaves dragging set, so the rest of the press goes to nobody and
    // ends without a click.
    for (Ref<Object>* receiver : {&press->entered, &press->up, &press->click, &press->drag})
        if (*receiver && (!(*receiver)->activeInTree() || (*receiver)->destroyed())) receiver->clear();
}
}  // namespace

namespace Pointer {
// Goes backwards through the cameras and through what each draws, and returns the first hit. The
// depth in the result is that of the touched object, not what the camera gives.
Hit topmostAt(vec2 screen) {
    const auto& cameras = Camera::all();
    for (size_t i = cameras.size(); i-- > 0;) {
        Camera& camera = *cameras[i];
        if (!Rect{0, 0, 1, 1}.contains(camera.screenToViewport(screen))) continue;
        vec3 world = camera.screenToWorld(screen);
        auto drawn = Drawable::drawnInOrder(camera);
        for (size_t k = drawn.size(); k-- > 0;) {
            Canvas* canvas = as<Canvas>(drawn[k]);
            if (Ref<Graphic> touched = canvas ? canvas->touchedAt(world) : nullptr)
                return {&touched->object(), &camera, vec3(vec2(world), touched->object().worldPosition().z)};
        }
    }
    return {};
}

float pixelsPerUnit() {
    // The smaller ratio lets the whole canvas fit: a reference of 100 by 200 on 300 by 400 pixels
    // gives 2, not 3.
    return std::min(Screen::width() / Canvas::referenceSize.x, Screen::height() / Canvas::referenceSize.y);
}

Ref<Object> held() { return press ? press->touched.object : nullptr; }

void ignoreRepeats() { last.isOutdated = true, last.newsAge = 0; }
bool ignoresClick(vec2 screen) {
    // If the last press ended 0.6 s ago, news that is 0.3 s old still blocks a press nearby; at
    // 0.4 s the press counts.
    return last.isOutdated && (last.age < repeatTime || last.newsAge < readingTime) &&
           glm::distance(screen, last.position) < repeatDistance * pixelsPerUnit();
}

void sendEvents() {
    const float seen = std::min(Time::realDelta(), longestSight);
    last.age += seen, last.newsAge += seen;
    // Done before the events for what was hidden since the last frame, and once more after them
    // for what the handlers hid and might show again before the next.
    if (press) forgetHidden();
    if (Input::pressed()) begin();
    // Moving comes before the end, so that the release happens at the final place. After
    // InputFeed::clear the pointer is neither held nor released, and the reset position does not
    // pass for a move.
    if (press && (Input::held() || Input::released())) move();
    if (press && !Input::held()) end();
    if (press) forgetHidden();
    if (Input::wheel() != 0) turnWheel();
}
}  // namespace Pointer
