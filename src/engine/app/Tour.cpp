/*
 * Plays a script of steps against the running program, in coroutines that go on frame by frame.
 * The constructor starts `_start`, which reads where to begin and hands over to `_play`; that
 * walks the steps, lets `steer` do block steps by moving its index, and gives the others to
 * `_step`, which looks up what does them. A step yields an empty text or the reason why it failed,
 * and the first reason ends the play at all depths of included files. The log listener works
 * alongside: an error it keeps in `logged_` fails the step under way.
 */
#include "engine/app/Tour.h"

#include <SDL.h>

#include <algorithm>
#include <chrono>
#include <cmath>
#include <cstdio>
#include <filesystem>
#include <fstream>
#include <glm/common.hpp>
#include <glm/geometric.hpp>
#include <random>

#include "engine/app/Settings.h"
#include "engine/app/Window.h"
#include "engine/assets/Scene.h"
#include "engine/base/DateTime.h"
#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/draw/Screen.h"
#include "engine/input/InputFeed.h"
#include "engine/input/Pointer.h"
#include "engine/object/ClassInfo.h"
#include "engine/object/Frame.h"
#include "engine/object/Time.h"

namespace {
constexpr double patience = 20;  // seconds that a step waits at most
constexpr int finger = 0;
constexpr float stillness = 4;  // units a frame
constexpr float steadiness = 0.03f;  // of the opacity, likewise
constexpr double longestFade = 1;  // second; what changes for longer blinks

// Outside the class because the clock function below captures nothing and reads it at each call.
// Both kinds of place for a new run carry it along.
int secondsPassed = 0;  // that the device's calendar is ahead

// Local to the function, so it is built at the first call and `addStep` works even while globals
// elsewhere are still being initialised.
Dict<Text, Tour::Outcome (*)(Sight::Words)>& addedSteps() {
    static Dict<Text, Tour::Outcome (*)(Sight::Words)> steps;
    return steps;
}

// What is no number gives 0. Callers that must tell the two apart, such as `aimOf`, ask
// `readFloat` themselves.
float number(const Sight::Word& word) { return readFloat(word.text).value_or(0); }

/// Of the reference screen, as the canvas fills the real one.
float pixelsPerUnit() { return std::min(Screen::width() / 640.f, Screen::height() / 1136.f); }

/// Runs out with the game's time, but ten times more slowly while network or disk are at work: a slow machine fails no step.
class Patience {
public:
    explicit Patience(double seconds = patience) : left_(seconds) {}
    /// Once a frame.
    bool isOver() { return (left_ -= (Frame::workUnderWay() ? 0.1 : 1) / Time::frameRate()) < 0; }

private:
    // Seconds. At 60 frames a second `isOver()` takes off 1/60, or 1/600 during work, so 20
    // seconds last 1200 frames or 12000. Asking twice in a frame would halve that.
    double left_;
};

/// Takes `within 60` off the end of a step.
double takeLimit(Sight::Words& words) {
    // Three words at least, so that a condition remains: `OkButton within 60` becomes `OkButton`
    // and 60.
    if (words.size() < 3 || !(words[words.size() - 2] == "within")) return patience;
    const float limit = number(words.back());
    words.resize(words.size() - 2);
    return limit;
}

/// Another in each pass of the open loops, and for each seed of the run.
std::mt19937 chanceOf(int own, std::vector<int> passes) {
    // With passes 2 and 0, own number 7 and seed 3 the sequence is 2, 0, 7, 3. The same numbers
    // give the same chance again, so a run can be repeated. `passes` is a copy; the caller's loops
    // stay as they are.
    passes.insert(passes.end(), {own, Tour::seed()});
    std::seed_seq sequence(passes.begin(), passes.end());
    return std::mt19937(sequence);
}

void advanceCalendar(int seconds) {
    using namespace std::chrono;
    secondsPassed += seconds;
    // `1000ll` makes the product 64 bits wide: 30 days are 2,592,000,000 milliseconds, too many
    // for an int of 32 bits.
    DateTime::replaceNow([] { return duration_cast<milliseconds>(system_clock::now().time_since_epoch()).count() + secondsPassed * 1000ll; });
}
}  // namespace

Tour::Tour(const Text& file, const Text& pictures) : pictures_(pictures) {
    // Registered before the routine starts, so that errors from the frames before the first step
    // are caught too.
    listener_ = Log::listen([this](const LogLine& line) {
        // Keeps the first error and is never cleared. What is allowed is compared as the line
        // arrives, so an `allow` has to come before the error it excuses.
        if (line.kind < LogKind::error || !logged_.empty()) return;
        auto isSaid = [&line](const Text& words) { return line.message.find(words) != line.message.npos; };
        if (std::none_of(allowed_.begin(), allowed_.end(), isSaid)) logged_ = "the log has an error: " + line.message + " (" + line.where + ")";
    });
    routine_ = _start(file);
}

// The listener holds `this`, so it must not outlive the tour.
Tour::~Tour() { Log::unlisten(listener_); }

// The file is taken by value, since a reference could dangle once the coroutine has been
// suspended.
Routine Tour::_start(Text file) {
    co_await endOfFrame();  // the first scene comes at the end of the first frame
    co_await endOfFrame();
    const auto place = TourScript::Place::read(file);
    advanceCalendar(place.secondsPassed);
    // Must be there before the play begins: an `end` inside a resumed loop counts on from these.
    passes_ = place.passes;
    co_await _play(place.file, place.done);
}

RoutineOf<bool> Tour::_play(Text file, int done) {
    const TourScript script(file);
    failure_ = script.fault;
    ++depth_;
    // `next` already points past the step while it runs, so `steer` can jump by overwriting it.
    // `rest_` is filled by `restart`, which ends the play without a failure.
    for (size_t next = script.firstAfter(done); next < script.steps.size() && rest_.empty() && failure_.empty();) {
        const TourScript::Step& step = script.steps[next++];
        // Set anew for each step, because an included file leaves its own name and line behind.
        // `_include`, `_measure`, `planKill` and `_restart` rely on them.
        file_ = file;
        line_ = step.line;
        Text reason;
        // If the block's steps are done before the planned frame, the play holds here, so that
        // nothing after the block runs before the kill.
        if (step.is("end") && script.steps[step.partner].is("kill") && killFrame_)
            co_await until([this] { return !logged_.empty(); });  // or the kill comes
        else if (!steer(script, next, reason))
            reason = co_await _step(step.words);
        // A step that came true still fails if an error was logged; its own reason goes first.
        if (reason.empty()) reason = logged_;
        if (reason.empty() || !failure_.empty()) continue;  // the file that this line includes may have told it
        failure_ = format("{0}:{1}: {2}: {3}", file, step.line, step.written, reason);
        takePicture("failed");
    }
    --depth_;
    co_return failure_.empty();
}

// --- blocks ------------------------------------------------------------------------------------------------------------------

bool Tour::steer(const TourScript& script, size_t& next, Text& reason) {
    const TourScript::Step& step = script.steps[next - 1];
    const TourScript::Step& partner = script.steps[step.partner];
    if (step.is("if")) {
        const Text unmet = Sight::unmet({step.words.begin() + 1, step.words.end()});
        // A condition that is merely unmet skips the branch, but one that makes no sense fails the
        // tour instead of passing for false.
        if (unmet.starts_with(Sight::nonsense)) reason = unmet;
        if (!unmet.empty()) next = step.partner + 1;
    } else if (step.is("else")) {
        // Comes up when the branch above has run through, so the other one is jumped over.
        next = step.partner + 1;
    } else if (step.is("repeat")) {
        // One count for each open loop, the innermost at the back. `beginPass` raises it, and
        // removes it when the loop is over.
        passes_.push_back(0);
        if (!beginPass(step.words, reason)) next = step.partner + 1;
    } else if (step.is("end")) {
        // The partner is the `repeat`, so going on behind it starts the body again. If play began
        // inside the loop at a place without passes, there is no count, and the `end` is simply
        // passed.
        if (partner.is("repeat") && !passes_.empty() && beginPass(partner.words, reason)) next = step.partner + 1;
    } else if (step.is("kill")) {
        reason = planKill(step.words, partner.line);
    } else {
        return false;
    }
    return true;
}

/// `repeat 5`, or `repeat 50 until CONDITION`. False when the loop is over.
bool Tour::beginPass(const Words& words, Text& reason) {
    const bool hasGoal = words.size() > 3 && words[2] == "until";
    // Without a readable number, or with three words, there is no bound, and the step fails.
    const auto most = words.size() == 2 || hasGoal ? readInt(words[1].text) : std::nullopt;
    const Text unmet = hasGoal ? Sight::unmet({words.begin() + 3, words.end()}) : Text();
    const bool isReached = hasGoal && unmet.empty();
    // The goal is looked at before the count, so a loop may run no pass at all. For `repeat 3` the
    // count goes 0, 1, 2, and the fourth call finds 3 and ends it.
    if (most && !isReached && passes_.back()++ < *most) return true;
    if (!most) reason = "it needs a bound";
    // With a goal, running out of passes is a failure. A plain `repeat` has nothing unmet and just
    // ends.
    if (!unmet.empty()) reason = format("after {0} passes: {1}", most.value_or(0), unmet);
    passes_.pop_back();
    return false;
}

/// `kill within 5`: the frame follows from the seed, the line and the passes of the loops around it.
Text Tour::planKill(const Words& words, int lastLine) {
    if (words.size() != 3 || !(words[1] == "within")) return "it needs the seconds: kill within 5";
    // The place to go on from holds a single file and line, so it could not lead back into an
    // including file. `killFrame_` is never reset: one kill a run.
    if (depth_ > 1 || killFrame_) return "an included file, or another such block, can't do this";
    // At least 1, as it divides below. `kill within 5` at 60 frames a second gives 300, so the
    // kill falls 1 to 300 frames from now.
    const int frames = std::max(int(number(words[2]) * float(Time::frameRate())), 1);
    killFrame_ = Time::frame() + 1 + int(chanceOf(line_, passes_)() % frames);
    // Goes on after the block's `end`. The seconds stay 0 here, since time may still pass inside
    // the block; `restAfterKill` fills them in.
    afterKill_ = {file_, lastLine, 0, passes_};
    return "";
}

Text Tour::restAfterKill() const {
    // Stays due after its frame, should the caller miss that one. A logged error holds the kill
    // back, so that the tour ends with its failure instead.
    if (!killFrame_ || Time::frame() < killFrame_ || !logged_.empty()) return "";
    TourScript::Place place = afterKill_;
    place.secondsPassed = secondsPassed;
    return place.text();
}

// --- steps -------------------------------------------------------------------------------------------------------------------

const Dict<Text, Tour::Kind>& Tour::kinds() {
    // The numbers are the fewest and most words after the name. `_step` checks them before the
    // call, which is why the steps index their words without asking.
    static const Dict<Text, Kind> all{
        {"touch", {1, 4, &Tour::_touch}},
        {"tap", {1, 4, &Tour::_tap}},         {"hold", {2, 2, &Tour::_hold}},       {"drag", {3, 3, &Tour::_drag}},
        {"swipe", {2, 2, &Tour::_swipe}},     {"scroll", {2, 2, &Tour::_scroll}},   {"type", {1, 1, &Tour::_type}},
        {"key", {1, 1, &Tour::_key}},         {"wait", {1, 99, &Tour::_wait}},       {"expect", {1, 99, &Tour::_expect}},
        {"picture", {1, 1, &Tour::_picture}}, {"resize", {2, 2, &Tour::_resize}},   {"scene", {1, 1, &Tour::_scene}},
        {"include", {1, 1, &Tour::_include}}, {"set", {2, 2, &Tour::_set}},         {"rest", {1, 1, &Tour::_rest}},
        {"wander", {2, 2, &Tour::_wander}},  {"restart", {0, 0, &Tour::_restart}},
        {"allow", {1, 1, &Tour::_allow}},    {"call", {2, 3, &Tour::_call}},      {"measure", {1, 99, &Tour::_measure}},
    };
    return all;
}

void Tour::readSettings(const Text& file) {
    const auto place = TourScript::Place::read(file);
    const TourScript script(place.file);
    for (size_t i = script.firstAfter(place.done); i < script.steps.size(); ++i) {
        const Words& words = script.steps[i].words;
        // Stops at the first step that is no `set`. Later ones have no effect, since the step
        // itself does nothing.
        if (words.size() != 3 || !(words[0] == "set")) return;
        Settings::set(words[1].text, words[2].text);
    }
}

// Without a readable seed it is 0, so such runs are alike too.
int Tour::seed() { return readInt(Settings::text("seed")).value_or(0); }

void Tour::letPass(int seconds) {
    advanceCalendar(seconds);
    Time::advance(seconds);  // as after a sleep of the device
}

Tour::Outcome Tour::_set(Words) { co_return ""; }  // done before the start

Tour::Outcome Tour::_restart(Words) {
    if (depth_ > 1) co_return "an included file can't do this";
    // `line_` is the `restart` itself, so the new run begins with the step after it.
    rest_ = TourScript::Place{file_, line_, secondsPassed, passes_}.text();
    co_return "";
}

void Tour::addStep(const Text& name, Outcome (*run)(Words)) { addedSteps().set(name, run); }

Tour::Outcome Tour::_step(Words words) {
    const Kind* kind = kinds().find(words[0].text);
    const auto* added = addedSteps().find(words[0].text);
    if (!kind && !added) co_return "there is no such step";
    words.erase(words.begin());
    // An added step goes before a built-in one of the same name. Its words are not counted here,
    // so it has to check them itself.
    if (added) {
        const Text reason = co_await (*added)(std::move(words));
        co_await endOfFrame();  // as after all others: seen twice in one frame, what moves would seem to stand still
        co_return reason;
    }
    if (words.size() < kind->least || words.size() > kind->most) co_return "it has too few or too many words";
    co_return co_await (this->*kind->run)(std::move(words));
}

// --- touching ----------------------------------------------------------------------------------------------------------------

std::optional<Tour::Aim> Tour::aimOf(Words words) {
    // `at` makes the count even: `at Enemy` or `at Enemy 0 200`, against `Board` or `Board 0 200`.
    // A lone `at` is thus still the name of a thing. There must be at least one word.
    const bool anything = words.size() % 2 == 0 && words[0] == "at";
    if (anything) words.erase(words.begin());
    if (words.size() == 1) return Aim{words[0], {.anything = anything}};
    if (words.size() != 3 || !readFloat(words[1].text) || !readFloat(words[2].text)) return {};
    // On a screen of 1280 by 2272 pixels a unit is 2 pixels, so `Board 0 200` lies 400 pixels from
    // the middle.
    return Aim{words[0], {vec2(number(words[1]), number(words[2])) * pixelsPerUnit(), anything}};
}

RoutineOf<Sight::Touch> Tour::_reach(Sight::Word target, bool toPress, Sight::Spot spot) {
    // The reason if nothing is ever found. It also keeps the first look from counting as still, so
    // two looks are needed at least.
    Sight::Touch before{"there is none"};
    Patience fade(longestFade);
    for (Patience left; !left.isOver(); co_await endOfFrame()) {
        const Ref<Object> object = Sight::find(target);
        if (!object) continue;
        const Sight::Touch touch = Sight::touch(*object, spot);
        const bool still = before.problem == touch.problem && glm::distance(before.point, touch.point) < stillness * pixelsPerUnit();
        const bool steady = std::abs(before.opacity - touch.opacity) < steadiness;
        before = touch;
        // `fade` is asked only when nothing but the opacity is in the way, so it counts just those
        // frames; after a second of them, blinking no longer matters. A point where a click would
        // be ignored is waited out, or the press would be lost.
        if (!still || !touch.problem.empty() || (!steady && !fade.isOver()) || Pointer::ignoresClick(touch.point)) continue;
        if (!toPress || Sight::takesPress(*object)) co_return touch;
        before.problem = "it is disabled";
    }
    // What comes back from here always has a problem, so callers need to test nothing else.
    co_return before.problem.empty() ? Sight::Touch{"it does not stand still"} : before;
}

// With a time of 0 the finger is still down for one frame. The last wait lets the release take
// effect before the next step.
Routine Tour::_press(vec2 point, float time) {
    InputFeed::press(point, finger);
    co_await endOfFrame();
    for (const double end = Time::real() + time; Time::real() < end;) co_await endOfFrame();
    InputFeed::release(point, finger);
    co_await endOfFrame();
}

Routine Tour::_pull(vec2 from, vec2 to, float time, float rest) {
    InputFeed::press(from, finger);
    co_await endOfFrame();
    // `time` must be above 0, as it divides. With 0.4 and a rest of 0.2 the finger is a quarter of
    // the way after 0.1 seconds, and stays at `to` from 0.4 to 0.6.
    for (const double start = Time::real(); Time::real() < start + time + rest; co_await endOfFrame())
        InputFeed::move(glm::mix(from, to, std::min(float(Time::real() - start) / time, 1.f)), finger);
    InputFeed::release(to, finger);
    co_await endOfFrame();
}

Tour::Outcome Tour::_tap(Words words) {
    const auto aim = aimOf(words);
    if (!aim) co_return "it names no place";
    // With `at`, whatever lies there takes the touch, so it does not matter whether the target is
    // switched off.
    const Sight::Touch target = co_await _reach(aim->target, !aim->spot.anything, aim->spot);
    if (target.problem.empty()) co_await _press(target.point, 0);
    co_return target.problem;
}

Tour::Outcome Tour::_touch(Words words) {
    const auto aim = aimOf(words);
    if (!aim) co_return "it names no place";
    // Looks once and does not wait, unlike `_tap`: it can hit what never stands still, but fails
    // at once if the thing is not there in this frame.
    const Ref<Object> object = Sight::find(aim->target);
    if (!object) co_return "there is none";
    const Sight::Touch target = Sight::touch(*object, aim->spot);
    if (target.problem.empty()) co_await _press(target.point, 0);
    co_return target.problem;
}

Tour::Outcome Tour::_hold(Words words) {
    const Sight::Touch target = co_await _reach(words[0]);
    if (target.problem.empty()) co_await _press(target.point, number(words[1]));
    co_return target.problem;
}

/// `drag Knob 200 0` in units of the reference screen, or `drag Card to Slot`.
Tour::Outcome Tour::_drag(Words words) {
    const Sight::Touch from = co_await _reach(words[0]);
    if (!from.problem.empty()) co_return from.problem;
    // For `to` this point is replaced below.
    vec2 to = from.point + vec2(number(words[1]), number(words[2])) * pixelsPerUnit();
    if (words[1] == "to") {
        const Sight::Touch target = co_await _reach(words[2]);
        if (!target.problem.empty()) co_return words[2].text + ": " + target.problem;
        to = target.point;
    }
    co_await _pull(from.point, to, 0.4f, 0.2f);  // rests at the end, so that nothing runs on
    co_return "";
}

Tour::Outcome Tour::_swipe(Words words) {
    static const Dict<Text, vec2> directions{{"left", {-1, 0}}, {"right", {1, 0}}, {"up", {0, 1}}, {"down", {0, -1}}};
    const vec2* direction = directions.find(words[1].text);
    if (!direction) co_return "there is no such direction";
    const Sight::Touch target = co_await _reach(words[0]);
    if (!target.problem.empty()) co_return target.problem;
    // From 120 units before the middle to 120 beyond it, let go without a rest, so the finger is
    // lifted right after the movement.
    const vec2 way = *direction * 120.f * pixelsPerUnit();
    co_await _pull(target.point - way, target.point + way, 0.15f, 0);
    co_return "";
}

Tour::Outcome Tour::_scroll(Words words) {
    const Sight::Touch target = co_await _reach(words[0]);
    if (!target.problem.empty()) co_return target.problem;
    InputFeed::move(target.point);
    InputFeed::turnWheel(number(words[1]));
    co_await endOfFrame();
    co_return "";
}

/// `wander 500 7`: presses whatever can be pressed, at random, and the back key now and then. The second number is the seed.
Tour::Outcome Tour::_wander(Words words) {
    std::mt19937 chance = chanceOf(int(number(words[1])), passes_);
    // From 0 to `end` - 1. `end` must not be 0, so empty choices are dealt with before it is
    // asked.
    auto below = [&chance](size_t end) { return size_t(chance() % end); };
    Patience stuck;
    // Counts presses, not frames. A logged error stops it, and `_play` makes that the failure.
    for (int left = int(number(words[0])); left > 0 && logged_.empty();) {
        const auto choices = Sight::pressable();
        if (choices.empty()) {
            if (stuck.isOver()) co_return "nothing can be pressed any more";
            co_await endOfFrame();
            continue;
        }
        if (below(10) == 0)
            InputFeed::key(Input::Key::back);
        else
            co_await _press(choices[below(choices.size())].second, 0);
        // A pause of 0 to 0.7 seconds, so that presses also fall into the middle of movements.
        for (const double end = Time::real() + 0.1 * double(below(8)); Time::real() < end;) co_await endOfFrame();
        // Starts afresh after each press: only a long stretch with nothing to press fails the
        // step.
        stuck = Patience();
        --left;
    }
    co_return "";
}

// --- the rest ----------------------------------------------------------------------------------------------------------------

Tour::Outcome Tour::_type(Words words) {
    if (!SDL_IsTextInputActive()) co_return "no text is being edited";
    InputFeed::type(words[0].text);
    co_await endOfFrame();
    co_return "";
}

Tour::Outcome Tour::_key(Words words) {
    using Input::Key;
    static const Dict<Text, Key> keys{{"back", Key::back}, {"enter", Key::enter}, {"erase", Key::erase}, {"left", Key::left}, {"right", Key::right}};
    const Key* key = keys.find(words[0].text);
    if (!key) co_return "there is no such key";
    InputFeed::key(*key);
    co_await endOfFrame();
    co_return "";
}

/// Ends in the first frame in which the words hold. A number alone is a time.
Tour::Outcome Tour::_wait(Words words) {
    const double limit = takeLimit(words);
    // `wait 2` is a time, while `wait "2"` waits for a shown text.
    const auto time = words.size() == 1 && !words[0].quoted ? readFloat(words[0].text) : std::nullopt;
    if (time) {
        for (const double end = Time::real() + *time; Time::real() < end;) co_await endOfFrame();
        co_return "";
    }
    // The words are looked at before the patience, so a condition that holds already costs no
    // frame, and even a limit of 0 gets one look.
    for (Patience left(limit);; co_await endOfFrame()) {
        const Text reason = Sight::unmet(words);
        if (reason.empty() || left.isOver()) co_return reason;
    }
}

Tour::Outcome Tour::_rest(Words words) {
    const auto time = readFloat(words[0].text);
    if (!time) co_return "that is no number of seconds";
    Patience left;
    for (double since = Time::real(); Time::real() < since + *time; co_await endOfFrame()) {
        // Work starts the count again, so the quiet must be unbroken: with `rest 2` and work until
        // second 5 it ends at 7. Under constant work the patience lasts about 200 seconds.
        if (Frame::workUnderWay()) since = Time::real();
        if (left.isOver()) co_return "network or disk never come to rest";
    }
    co_return "";
}

/// A frame counts as long as it took, and never less than a player would have seen it.
Tour::Outcome Tour::_measure(Words words) {
    using Clock = std::chrono::steady_clock;
    double waited = 0;
    for (Patience left; !Sight::unmet(words).empty();) {
        if (left.isOver()) co_return Sight::unmet(words);
        const Clock::time_point began = Clock::now();
        co_await endOfFrame();
        // At 60 frames a second a frame done in 5 ms counts as 16.7, one of 40 ms as 40.
        waited += std::max(std::chrono::duration<double>(Clock::now() - began).count(), 1.0 / Time::frameRate());
    }
    std::printf("%s:%d: after %.0f ms\n", file_.c_str(), line_, waited * 1000);
    co_return "";
}

// Looks once, in this frame; `_wait` is the one that gives the words time.
Tour::Outcome Tour::_expect(Words words) { co_return Sight::unmet(words); }

Tour::Outcome Tour::_picture(Words words) { co_return takePicture(words[0].text) ? "" : "it can't be written"; }

Tour::Outcome Tour::_resize(Words words) {
    Window::resize(int(number(words[0])), int(number(words[1])));
    co_await endOfFrame();
    co_await endOfFrame();  // now everything has found its new place
    co_return "";
}

Tour::Outcome Tour::_scene(Words words) {
    Scene::load(words[0].text);
    // No coroutine itself: it hands on the routine of `_wait` with the condition `scene NAME`, and
    // so has the usual patience.
    return _wait({{"scene"}, words[0]});
}

Tour::Outcome Tour::_include(Words words) {
    // Relative to the folder of the including file, which `file_` still names here: `menu` in
    // `tours/all` is `tours/menu`.
    const Text file = (std::filesystem::path(file_.c_str()).parent_path() / words[0].text.c_str()).string();
    co_return co_await _play(file) ? "" : "it failed";
}

Tour::Outcome Tour::_call(Words words) {
    Ref<Object> target = Sight::find(words[0]);
    // A name may also mean an object that is hidden now; a quoted text has to be shown.
    if (!target && !words[0].quoted) target = Object::findEvenHidden(words[0].text);
    if (!target) co_return "it is not there";
    OperationValue argument = words.size() > 2 ? OperationValue(words[2].text) : OperationValue();
    for (Component* component : target->components()) {
        const Operation* operation = ClassInfo::operation(*component, words[1].text);
        // If the operation takes an object, the third word is the name of one and replaces the
        // plain text as argument.
        if (!operation || !operation->takesObject || words.size() < 3) continue;
        const Ref<Object> named = Sight::find(words[2]);
        if (!named) co_return "its argument is not there";
        argument = named;
    }
    const bool isDone = target->call(words[1].text, argument);
    co_return isDone ? "" : "it has no such operation";
}

Tour::Outcome Tour::_allow(Words words) {
    // Holds from here to the end of this run. `restart` does not hand the list on.
    allowed_.push_back(words[0].text);
    co_return "";
}

bool Tour::takePicture(const Text& name) {
    std::error_code ignored;
    std::filesystem::create_directories(pictures_.c_str(), ignored);
    const Ref<Texture> shown = Screen::read();
    // False without a picture of the screen, and also if the file can't be opened or written,
    // which covers a folder that could not be made.
    return shown && bool(std::ofstream(pictures_ + "/" + name + ".png", std::ios::binary) << shown->encode());
}
