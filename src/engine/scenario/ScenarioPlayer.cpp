/*
 * Plays scenario scripts row by row. boot() pairs each row with a command of the game's own, if
 * there is one, and registers labels and parameters, so it has to come before a jump() to those
 * labels. jump() resets the talk and sets at_. From then on update() calls run(), which performs
 * rows until one waits for a tap, for time or for a message, or needs a file that is not loaded
 * yet. The performers change at_ and waits_, and goesOn() and isWaiting() decide from these
 * whether the next row may follow.
 */
#include "engine/scenario/ScenarioPlayer.h"

#include "engine/assets/Template.h"
#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/object/Time.h"
#include "engine/scenario/ScenarioPages.h"
#include "engine/scenario/ScenarioStage.h"
#include "engine/sound/SoundGroup.h"

REGISTER(ScenarioPlayer)
REGISTER(ScenarioSwitch)

namespace {
using StoryChannel = ScenarioPlayer::Channel;

// In the order of the enum Channel, since indices are cast to it and back: "ambience" is found at
// index 2, which is Channel::ambience.
constexpr const char* channelNames[] = {"music", "effect", "ambience", "voice"};
constexpr float tuneFade = 0.8f;

SoundGroup& groupOf(StoryChannel channel) { return SoundGroup::named(Text("Scenario ") + channelNames[int(channel)]); }

std::optional<StoryChannel> channelOf(const Text& name) {
    const auto found = std::ranges::find(channelNames, name);
    return found == std::end(channelNames) ? std::nullopt : std::optional(StoryChannel(found - channelNames));
}

bool isTune(StoryChannel channel) { return channel == StoryChannel::music || channel == StoryChannel::ambience; }
bool isForStage(const ScenarioRow& row) { return row.command == "Picture" || row.command == "Object"; }
}  // namespace

void ScenarioPlayer::setVolume(Channel channel, float volume) { groupOf(channel).setVolume(volume); }
float ScenarioPlayer::volume(Channel channel) { return groupOf(channel).volume(); }
// Uses the same group as the music of the scripts, so clear() stops this tune too.
void ScenarioPlayer::playMusic(const Ref<Sound>& tune) { groupOf(Channel::music).loop(tune); }

ScenarioPlayer::Performer ScenarioPlayer::performerOf(const Text& command) {
    using P = ScenarioPlayer;
    // Running into the next Sheet ends a talk, while a Label is just passed.
    static const Dict<Text, Performer> performers{
        {"", &P::showPage},          {"Param", &P::pass},          {"Sheet", &P::stop},          {"Label", &P::pass},
        {"Window", &P::useWindow},   {"Picture", &P::showOnStage}, {"Object", &P::showOnStage},  {"Sound", &P::playSound},
        {"Jump", &P::branch},        {"Wait", &P::wait},           {"End", &P::stop},            {"SendMessage", &P::sendMessage}};
    const Performer* found = performers.find(command);
    return found ? *found : nullptr;
}

// --- scripts ---

void ScenarioPlayer::boot(const Ref<ScenarioScript>& script, const Text& rootPath) {
    makers_.clear();
    for (Component* component : object().components())
        if (auto* commands = dynamic_cast<ScenarioCommands*>(component)) {
            commands->onClear();
            commands->onBoot(*this);
        }
    files.rootPath = rootPath;
    auto booted = make<Booted>();
    booted->script = script;
    for (const ScenarioRow& row : script->rows) {
        Ref<ScenarioCommand>& command = booted->commands.emplace_back();
        // The list already counts this row, so its size is the index of the row behind: a label at
        // index 4 gets the place 5.
        declare(row, {booted, booted->commands.size()});
        // The entry stays empty, so a maker can't replace a built-in command and the indices still
        // match the rows. For other commands the first maker that gives something wins.
        if (performerOf(row.command)) continue;
        for (auto& maker : makers_)
            if (!command) command = maker(row.command, row);
    }
}

/// `place` lies behind the row.
void ScenarioPlayer::declare(const ScenarioRow& row, const Place& place) {
    const Text &name = row.args[0], &path = place.booted->script->path;
    if (row.command == "Param" && !parameters.define(name, row.args[1], row.args[2])) logContent(path, row.line, "no parameter: " + name);
    if (row.command != "Sheet" && row.command != "Label") return;
    // The first place stays, even if a later script brings the same label.
    if (knows(name)) return logContent(path, row.line, "a label that is known already: " + name);
    labels_.set(name, place);
}

// --- the course of a talk ---

void ScenarioPlayer::jump(const Text& label) {
    clear();
    // Set before the search, so that an unknown label also leads to onEnd: at_ is empty then, and
    // the next update() of a player that is on finds no row.
    ended_ = false;
    const Place* place = labels_.find(label);
    if (!place) return logError("no label " + label);
    at_ = *place;
    run(false);
}

void ScenarioPlayer::clear() {
    at_ = {};
    waits_ = Waits::no;
    rowsWithoutReader_ = 0;
    unseen_.clear();
    pages->clear();
    backlog->clear();
    stage->clear();
    files.unloadAll();
    for (int channel = 0; channel < int(std::size(channelNames)); ++channel) groupOf(Channel(channel)).stop();
}

void ScenarioPlayer::setOn(bool on) {
    isOn_ = on;
    if (!ui) return;  // the program ends
    ui->setActive(on);
    if (on) return;
    clear();
    // Otherwise the first update() after switching on again would find no row and fire onEnd.
    ended_ = true;
}

void ScenarioPlayer::turnPage() {
    if (!isOn_ || waits_ != Waits::tap || backlog->isOpen()) return;
    waits_ = Waits::no;
    rowsWithoutReader_ = 0;
}

void ScenarioPlayer::update() {
    if (!isOn_ || ended_) return;
    // A Wait runs on behind an open backlog, but the time for automatic turning stands still
    // there, and also while isAuto is off.
    const bool isTimeRunning = waits_ == Waits::time || (isAuto && !backlog->isOpen());
    if (isTimeRunning) secondsLeft_ -= Time::delta();
    run(true);
}

void ScenarioPlayer::run(bool mayEnd) {
    // Both are checked before each row, since the one before may have switched the player off or
    // begun a wait. The limit spreads a long stretch without waits over several frames.
    for (int rows = 0; rows < rowsAFrame && isOn_ && goesOn(); ++rows) {
        const ScenarioRow* row = nextRow();
        if (!row) {
            // Inside jump() the end is left to the next update(), so the caller gets no onEnd
            // before jump() has returned.
            if (!mayEnd) return;
            // Set before the event, because a handler that jumps sets it back to false and that
            // has to last.
            ended_ = true;
            return onEnd(object(), true);
        }
        // at_ still points to this row, so the next frame tries it again.
        if (!isReady(*row)) break;
        perform(*row);
    }
    pages->showMark(isAuto);
    askAhead();
    files.step(this);
}

bool ScenarioPlayer::goesOn() {
    if (isWaiting()) return false;
    waits_ = Waits::no;
    // After skipping, the stage rows held back are shown in their order before a new row is
    // performed. One that is still loading holds up the script until a later frame.
    while (!isSkip && !unseen_.empty()) {
        if (!isReady(unseen_.front())) return false;
        showOnStage(unseen_.front());
        unseen_.erase(unseen_.begin());
    }
    return true;
}

bool ScenarioPlayer::isWaiting() {
    if (waits_ == Waits::message) {
        // A receiver may clear isWait in this very call, and then the script goes on in the same
        // frame. Skipping does not shorten this wait.
        for (Component* component : object().components())
            if (auto* receiver = dynamic_cast<ScenarioReceiver*>(component)) receiver->OnWait(message_);
        return message_.isWait;
    }
    if (waits_ == Waits::tap && isAuto && secondsLeft_ <= 0) turnPage();
    if (waits_ == Waits::tap) return !isSkip || backlog->isOpen();
    return waits_ == Waits::time && !isSkip && secondsLeft_ > 0;
}

const ScenarioRow* ScenarioPlayer::nextRow() const {
    return at_.booted && at_.row < at_.booted->script->rows.size() ? &at_.booted->script->rows[at_.row] : nullptr;
}

void ScenarioPlayer::perform(const ScenarioRow& row) {
    // With 200 rows in every run and no page turned, the first row of the 21st run is number 4001
    // and stops the script.
    if (++rowsWithoutReader_ > mostRowsWithoutReader) return fault(row, "the script runs in a circle"), stop(row);
    // Moves on before the command runs, because that may set at_ itself; a step afterwards would
    // miss the first row at the new place.
    const Ref<ScenarioCommand> own = at_.booted->commands[at_.row++];
    if (own) return own->run();
    const Performer performer = performerOf(row.command);
    performer ? (this->*performer)(row) : fault(row, "no command " + row.command);
}

void ScenarioPlayer::fault(const ScenarioRow& row, const Text& what) const {
    logContent(at_.booted ? at_.booted->script->path : "", row.line, what);
}

// --- files ---

bool ScenarioPlayer::isLeftOut(const ScenarioRow& row) const {
    // What is no channel counts as an effect. So only music and ambience are still loaded and
    // played while skipping.
    return isSkip && (isForStage(row) || !isTune(channelOf(row.args[0]).value_or(Channel::effect)));
}

/// None for a row that needs none.
Ref<ScenarioFile> ScenarioPlayer::fileOf(const ScenarioRow& row) {
    using File = ScenarioFile;
    // The comparison serves as the index: a Sound has its channel in args[0] and its file in
    // args[1], a Picture or an Object has its file in args[0].
    const Text& name = row.args[row.command == "Sound"];
    if (name.empty() || isLeftOut(row)) return {};
    if (row.command == "Picture") return files.ask(File::Kind::picture, name, File::ForPicture{name});
    if (row.command == "Object") return files.ask(File::Kind::object, name, File::ForCommand{name});
    if (row.command == "Sound") return files.ask(File::Kind::sound, name, File::ForSound{name});
    return {};
}

bool ScenarioPlayer::isReady(const ScenarioRow& row) {
    const Ref<ScenarioFile> file = fileOf(row);
    if (!file) return true;
    files.step(this);
    return file->isLoaded;
}

/// While a page is read, the files of the next one are loaded.
void ScenarioPlayer::askAhead() {
    if (!at_.booted) return;
    const auto& rows = at_.booted->script->rows;
    for (size_t i = at_.row; i < rows.size(); ++i) {
        const Text& command = rows[i].command;
        // at_ is already behind the page being read. For page, Picture, Sound, page this asks for
        // the picture and the sound, then stops at the second page.
        if (command.empty() || command == "Jump" || command == "End" || command == "Sheet") return;
        fileOf(rows[i]);
    }
}

// --- commands ---

void ScenarioPlayer::showPage(const ScenarioRow& row) {
    const Text speaker = parameters.insertInto(row.args[0]), text = parameters.insertInto(row.text);
    pages->show(speaker, text, isSkip);
    stage->light(speaker);
    backlog->add({speaker, text});
    waits_ = Waits::tap;
    secondsLeft_ = autoSeconds;
}

void ScenarioPlayer::useWindow(const ScenarioRow& row) {
    if (!pages->use(row.args[0])) fault(row, "no window " + row.args[0]);
}

void ScenarioPlayer::showOnStage(const ScenarioRow& row) {
    if (isSkip) return unseen_.push_back(row);
    const Ref<ScenarioFile> file = fileOf(row);
    const bool isObject = row.command == "Object";
    const Text layer = !row.args[1].empty() ? row.args[1] : Text(isObject ? ScenarioStage::foreground : ScenarioStage::background);
    // A Picture row can bring an object too, if that is what its file holds.
    if (isObject || (file && file->object)) {
        stage->showObject(layer, file ? dynamic_cast<Template*>(file->object.get()) : nullptr);
    } else {
        const auto x = readFloat(row.args[2]), y = readFloat(row.args[3]);
        // One readable number is enough, and 0 counts as one: "120" and an empty cell give (120,
        // 0). With neither, the layer stays where it is.
        const auto place = x || y ? std::optional(vec2(x.value_or(0), y.value_or(0))) : std::nullopt;
        stage->showPicture(layer, file ? file->picture : nullptr, place);
    }
    if (file) files.unload(file);  // pictures are large, and the stage holds what it shows
}

void ScenarioPlayer::playSound(const ScenarioRow& row) {
    const auto channel = channelOf(row.args[0]);
    if (!channel) return fault(row, "no kind of sound: " + row.args[0]);
    // Must come before fileOf(), which gives none for a row left out; below, that would be taken
    // for an empty name, which stops the group.
    if (isLeftOut(row)) return;
    SoundGroup& group = groupOf(*channel);
    const Ref<ScenarioFile> file = fileOf(row);
    const float fade = isTune(*channel) && !isSkip ? tuneFade : 0;
    if (!file) return group.stop(fade);
    if (isTune(*channel)) return group.loop(file->sound, {.fade = fade});
    if (*channel == Channel::voice) group.stop();
    group.play(file->sound);
}

void ScenarioPlayer::sendMessage(const ScenarioRow& row) {
    message_ = {row.args[0], row.args[1], row.args[2], row.args[3], row.args[4]};
    // Set before the receivers hear of it: if one of them jumps, the new talk's own wait must not
    // be overwritten.
    waits_ = Waits::message;
    for (Component* component : object().components())
        if (auto* receiver = dynamic_cast<ScenarioReceiver*>(component)) receiver->OnDoCommand(message_);
}

void ScenarioPlayer::branch(const ScenarioRow& row) {
    const auto holds = parameters.holds(row.args[1]);
    if (!holds) return fault(row, "no condition: " + row.args[1]);
    if (!*holds) return;
    const Place* place = labels_.find(row.args[0]);
    // Reported before at_ changes, since fault() takes the path from it. The empty place then ends
    // the talk.
    if (!place) fault(row, "no label " + row.args[0]);
    at_ = place ? *place : Place();
}

void ScenarioPlayer::wait(const ScenarioRow& row) {
    pages->hide();
    waits_ = Waits::time;
    // What is no number counts as 0 seconds, so the script goes on at the next check.
    secondsLeft_ = readFloat(row.args[0]).value_or(0);
}

void ScenarioSwitch::tell(bool on) {
    if (Ref<ScenarioPlayer> player = object().getAbove<ScenarioPlayer>()) player->setOn(on);
}
