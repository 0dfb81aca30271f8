#pragma once
#include "engine/object/Component.h"
#include "engine/scenario/ScenarioFiles.h"
#include "engine/scenario/ScenarioParameters.h"
#include "engine/scenario/ScenarioScript.h"
#include "engine/ui/controls/Control.h"

class ScenarioBacklog;
class ScenarioPages;
class ScenarioPlayer;
class ScenarioStage;

/// What a script tells the game with `SendMessage`.
struct ScenarioMessage {
    Text name, arg2, arg3, arg4, arg5;
    bool isWait = false;
};

/// A component beside the player that hears the messages.
class ScenarioReceiver {
public:
    virtual ~ScenarioReceiver() = default;
    virtual void OnDoCommand(ScenarioMessage& message) = 0;
    /// Right after it, and in every frame while it leaves `isWait` true.
    virtual void OnWait(ScenarioMessage& message) = 0;
};

/// A command of the game's own.
class ScenarioCommand : public Asset {
public:
    virtual void run() = 0;
};

/// A component beside the player that brings such commands. Each boot calls `onClear`, then `onBoot`, where it adds its makers.
class ScenarioCommands {
public:
    virtual ~ScenarioCommands() = default;
    virtual void onClear() = 0;
    virtual void onBoot(ScenarioPlayer& player) = 0;
};

/// Plays scripts, row by row: see docs/story.md.
class ScenarioPlayer : public Component {
    COMPONENT(ScenarioPlayer)
public:
    enum class Channel { music, effect, ambience, voice };
    /// Gives none for a command that is not its own.
    using CommandMaker = Callback<Ref<ScenarioCommand>(const Text& command, const ScenarioRow& row)>;
    static constexpr int rowsAFrame = 200;
    static constexpr int mostRowsWithoutReader = 4000;  // more are an endless loop
    static constexpr float autoSeconds = 3.2f;

    Ref<Object> ui;  // is shown while the player is on
    FIELD(ui);
    Ref<ScenarioStage> stage;
    FIELD(stage);
    Ref<ScenarioPages> pages;
    FIELD(pages);
    Ref<ScenarioBacklog> backlog;
    FIELD(backlog);
    /// Once for each jump that is played out. The handler may switch the player off or jump again.
    Event<bool> onEnd;
    ATTRIBUTE("on-end", onEnd);
    ScenarioFiles files;
    ScenarioParameters parameters;
    bool isSkip = false, isAuto = false;

    static void setVolume(Channel channel, float volume);
    static float volume(Channel channel);
    static void playMusic(const Ref<Sound>& tune);
    void addCommandMaker(CommandMaker maker) { makers_.push_back(std::move(maker)); }  // for the boot under way

    /// Adds the script's labels and parameters to those known.
    void boot(const Ref<ScenarioScript>& script, const Text& rootPath);
    bool knows(const Text& label) const { return labels_.find(label); }
    /// Drops a running talk without its end event, and starts inside the call; the end comes in a later step.
    void jump(const Text& label);
    bool ended() const { return ended_; }
    void turnPage();
    OPERATION(turnPage);
    /// Switched off it takes no step and no input, is silent and holds no file.
    void setOn(bool on);

    void update() override;

private:
    struct Booted : Asset {
        Ref<ScenarioScript> script;
        std::vector<Ref<ScenarioCommand>> commands;  // for each row; none but for the game's own
    };
    struct Place {
        Ref<Booted> booted;
        size_t row = 0;
    };
    enum class Waits { no, tap, time, message };
    using Performer = void (ScenarioPlayer::*)(const ScenarioRow&);

    static Performer performerOf(const Text& command);
    void declare(const ScenarioRow& row, const Place& place);
    void clear();
    void run(bool mayEnd);
    bool goesOn();
    bool isWaiting();
    const ScenarioRow* nextRow() const;
    void perform(const ScenarioRow& row);
    void fault(const ScenarioRow& row, const Text& what) const;
    bool isLeftOut(const ScenarioRow& row) const;
    Ref<ScenarioFile> fileOf(const ScenarioRow& row);
    bool isReady(const ScenarioRow& row);
    void askAhead();

    void pass(const ScenarioRow&) {}
    void showPage(const ScenarioRow& row);
    void useWindow(const ScenarioRow& row);
    void showOnStage(const ScenarioRow& row);
    void playSound(const ScenarioRow& row);
    void sendMessage(const ScenarioRow& row);
    void branch(const ScenarioRow& row);
    void wait(const ScenarioRow& row);
    void stop(const ScenarioRow&) { at_ = {}; }

    Dict<Text, Place> labels_;
    std::vector<CommandMaker> makers_;
    Place at_;
    Waits waits_ = Waits::no;
    float secondsLeft_ = 0;
    int rowsWithoutReader_ = 0;
    ScenarioMessage message_;
    std::vector<ScenarioRow> unseen_;  // what skipping has not put on the stage, until it ends
    bool isOn_ = false, ended_ = true;
};

/// The player above it is on while this object is active.
class ScenarioSwitch : public Component {
    COMPONENT(ScenarioSwitch)
public:
    void onEnable() override { tell(true); }
    void onDisable() override { tell(false); }

private:
    void tell(bool on);
};
