#include "engine/app/Tour.h"

#include <SDL.h>

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <glm/common.hpp>
#include <glm/geometric.hpp>
#include <random>

#include "engine/app/Settings.h"
#include "engine/app/Window.h"
#include "engine/assets/Scene.h"
#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/draw/Screen.h"
#include "engine/input/InputFeed.h"
#include "engine/object/Time.h"

namespace {
constexpr double patience = 20;  // seconds that a step waits at most
constexpr int finger = 0;
constexpr float stillness = 4;  // pixels a frame

/// Words are parted by blanks. "…" is a text that is shown, '…' a name with blanks; a # begins a comment.
Sight::Words wordsOf(std::string_view line) {
    Sight::Words words;
    for (size_t i = 0; i < line.size() && line[i] != '#';) {
        if (std::isspace(uint8_t(line[i]))) {
            ++i;
            continue;
        }
        const bool quoted = line[i] == '"', held = quoted || line[i] == '\'';
        const size_t start = i + held;
        const size_t end = std::min(held ? line.find(line[i], start) : line.find_first_of(" \t\r", start), line.size());
        words.push_back({line.substr(start, end - start), quoted});
        i = end + held;
    }
    return words;
}

Dict<Text, Tour::Outcome (*)(Sight::Words)>& addedSteps() {
    static Dict<Text, Tour::Outcome (*)(Sight::Words)> steps;
    return steps;
}

/// `FILE:12` into the file and the number of lines that are done.
std::pair<Text, int> parted(const Text& file) {
    const size_t colon = file.rfind(':');
    const auto done = colon == file.npos ? std::nullopt : readInt(file.substr(colon + 1));
    return done ? std::pair(Text(file.substr(0, colon)), *done) : std::pair(file, 0);
}

float number(const Sight::Word& word) { return readFloat(word.text).value_or(0); }

/// Of the reference screen, as the canvas fills the real one.
float pixelsPerUnit() { return std::min(Screen::width() / 640.f, Screen::height() / 1136.f); }
}  // namespace

Tour::Tour(const Text& file, const Text& pictures) : pictures_(pictures) {
    listener_ = Log::listen([this](const LogLine& line) {
        if (line.kind < LogKind::error || !logged_.empty()) return;
        if (allowed_.empty() || line.message.find(allowed_) == line.message.npos) logged_ = "the log has an error: " + line.message + " (" + line.where + ")";
    });
    routine_ = _start(file);
}

Tour::~Tour() { Log::unlisten(listener_); }

Routine Tour::_start(Text file) {
    co_await endOfFrame();  // the first scene comes at the end of the first frame
    co_await endOfFrame();
    const auto [name, done] = parted(file);
    co_await _play(name, done);
}

RoutineOf<bool> Tour::_play(Text file, int done) {
    std::ifstream stream(file);
    if (!stream) {
        failure_ = file + ": can't be read";
        co_return false;
    }
    std::string line;
    ++depth_;
    for (int number = 1; std::getline(stream, line) && rest_.empty(); ++number) {
        if (number <= done) continue;
        file_ = file;
        line_ = number;
        const Words words = wordsOf(line);
        if (words.empty()) continue;
        Text reason = co_await _step(words);
        if (reason.empty()) reason = logged_;
        if (reason.empty()) continue;
        if (failure_.empty()) {  // else the file that this line includes has told it
            failure_ = file + ":" + toText(number) + ": " + trimmed(line) + ": " + reason;
            takePicture("failed");
        }
        co_return false;
    }
    --depth_;
    co_return true;
}

const Dict<Text, Tour::Kind>& Tour::kinds() {
    static const Dict<Text, Kind> all{
        {"tap", {1, 1, &Tour::_tap}},         {"hold", {2, 2, &Tour::_hold}},       {"drag", {3, 3, &Tour::_drag}},
        {"swipe", {2, 2, &Tour::_swipe}},     {"scroll", {2, 2, &Tour::_scroll}},   {"type", {1, 1, &Tour::_type}},
        {"key", {1, 1, &Tour::_key}},         {"wait", {1, 3, &Tour::_wait}},       {"expect", {1, 3, &Tour::_expect}},
        {"picture", {1, 1, &Tour::_picture}}, {"resize", {2, 2, &Tour::_resize}},   {"scene", {1, 1, &Tour::_scene}},
        {"include", {1, 1, &Tour::_include}}, {"set", {2, 2, &Tour::_set}},
        {"wander", {2, 2, &Tour::_wander}},  {"restart", {0, 0, &Tour::_restart}},
        {"allow", {1, 1, &Tour::_allow}},    {"call", {2, 3, &Tour::_call}},
    };
    return all;
}

void Tour::readSettings(const Text& file) {
    const auto [name, done] = parted(file);
    std::ifstream stream(name);
    std::string line;
    for (int number = 1; std::getline(stream, line); ++number) {
        const Words words = wordsOf(line);
        if (number <= done || words.empty()) continue;
        if (words.size() != 3 || !(words[0] == "set")) return;
        Settings::set(words[1].text, words[2].text);
    }
}

Tour::Outcome Tour::_set(Words) { co_return ""; }  // done before the start

Tour::Outcome Tour::_restart(Words) {
    if (depth_ > 1) co_return "an included file can't do this";
    rest_ = file_ + ":" + toText(line_);
    co_return "";
}

void Tour::addStep(const Text& name, Outcome (*run)(Words)) { addedSteps().set(name, run); }

Tour::Outcome Tour::_step(Words words) {
    const Kind* kind = kinds().find(words[0].text);
    const auto* added = addedSteps().find(words[0].text);
    if (!kind && !added) co_return "there is no such step";
    words.erase(words.begin());
    if (added) co_return co_await (*added)(std::move(words));
    if (words.size() < kind->least || words.size() > kind->most) co_return "it has too few or too many words";
    co_return co_await (this->*kind->run)(std::move(words));
}

// --- touching ----------------------------------------------------------------------------------------------------------------

RoutineOf<Sight::Touch> Tour::_reach(Sight::Word target, bool toPress) {
    Sight::Touch before{"there is none"};
    for (const double end = Time::real() + patience; Time::real() < end; co_await endOfFrame()) {
        const Ref<Object> object = Sight::find(target);
        if (!object) continue;
        const Sight::Touch touch = Sight::touch(*object);
        const bool still = before.problem == touch.problem && glm::distance(before.point, touch.point) < stillness;
        before = touch;
        if (!still) continue;
        if (!touch.problem.empty() || !toPress || Sight::takesPress(*object)) co_return touch;
        before.problem = "it is disabled";
    }
    co_return before.problem.empty() ? Sight::Touch{"it does not stand still"} : before;
}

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
    for (const double start = Time::real(); Time::real() < start + time + rest; co_await endOfFrame())
        InputFeed::move(glm::mix(from, to, std::min(float(Time::real() - start) / time, 1.f)), finger);
    InputFeed::release(to, finger);
    co_await endOfFrame();
}

Tour::Outcome Tour::_tap(Words words) {
    const Sight::Touch target = co_await _reach(words[0], true);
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
    std::mt19937 chance(uint32_t(number(words[1])));
    auto below = [&chance](size_t end) { return size_t(chance() % end); };
    double stuckSince = Time::real();
    for (int left = int(number(words[0])); left > 0 && logged_.empty();) {
        const auto choices = Sight::pressable();
        if (choices.empty()) {
            if (Time::real() > stuckSince + patience) co_return "nothing can be pressed any more";
            co_await endOfFrame();
            continue;
        }
        if (below(10) == 0)
            InputFeed::key(Input::Key::back);
        else
            co_await _press(choices[below(choices.size())].second, 0);
        for (const double end = Time::real() + 0.1 * double(below(8)); Time::real() < end;) co_await endOfFrame();
        stuckSince = Time::real();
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
    const auto time = words.size() == 1 && !words[0].quoted ? readFloat(words[0].text) : std::nullopt;
    const double end = Time::real() + time.value_or(patience);
    for (;; co_await endOfFrame()) {
        const Text reason = time ? "" : Sight::unmet(words);
        if (Time::real() >= end || (!time && reason.empty())) co_return reason;
    }
}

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
    return _wait({{"scene"}, words[0]});
}

Tour::Outcome Tour::_include(Words words) {
    const Text file = (std::filesystem::path(file_.c_str()).parent_path() / words[0].text.c_str()).string();
    co_return co_await _play(file) ? "" : "it failed";
}

Tour::Outcome Tour::_call(Words words) {
    Ref<Object> target = Sight::find(words[0]);
    if (!target) co_return "it is not there";
    const bool isDone = target->call(words[1].text, words.size() > 2 ? OperationValue(words[2].text) : OperationValue());
    co_return isDone ? "" : "it has no such operation";
}

Tour::Outcome Tour::_allow(Words words) {
    allowed_ = words[0].text;
    co_return "";
}

bool Tour::takePicture(const Text& name) {
    std::error_code ignored;
    std::filesystem::create_directories(pictures_.c_str(), ignored);
    const Ref<Texture> shown = Screen::read();
    return shown && bool(std::ofstream(pictures_ + "/" + name + ".png", std::ios::binary) << shown->encode());
}
