#pragma once
#include "engine/app/TourScript.h"
#include "engine/base/Dict.h"
#include "engine/object/Routine.h"

/// Plays a file of steps as a player would do them, by the clock of the frames; docs/tours.md tells what it may say.
/// The first step that does not come true ends it.
class Tour : public Tracked {
public:
    /// Plays a file, or as `FILE:12` what follows its line 12. Pictures go to the folder, which is made when the first one is taken.
    Tour(const Text& file, const Text& pictures);
    ~Tour() override;

    bool running() const { return routine_.running(); }
    /// File, line and reason of the step that failed; empty if all came true.
    const Text& failure() const { return failure_; }
    /// What is left to be played in a new run of the program, as the constructor takes it; empty if nothing is.
    const Text& rest() const { return rest_; }
    /// The same, once the frame has come in which the program is to be killed.
    Text restAfterKill() const;

    /// What is played may begin with settings for its run: `set first-scene Gallery`.
    static void readSettings(const Text& file);

    /// What all chance in a tour follows from.
    static int seed();
    /// Lets time pass for the device at once, also for the runs that follow.
    static void letPass(int seconds);

    using Words = Sight::Words;
    /// What became of a step: the reason why it failed, or nothing.
    using Outcome = RoutineOf<Text>;
    /// Adds a kind of step that is done by another part of the program; it gets the words that follow.
    static void addStep(const Text& name, Outcome (*run)(Words));

private:
    struct Kind {
        size_t least, most;  // how many words follow
        Outcome (Tour::*run)(Words);
    };
    static const Dict<Text, Kind>& kinds();

    struct Aim {
        Sight::Word target;
        Sight::Spot spot;
    };
    static std::optional<Aim> aimOf(Words words);  // `Board`, `Board 0 200`, `at Enemy`

    /// Does the step before `next` if it belongs to a block, and tells whether it does.
    bool steer(const TourScript& script, size_t& next, Text& reason);
    bool beginPass(const Words& words, Text& reason);
    Text planKill(const Words& words, int lastLine);

    Routine _start(Text file);
    RoutineOf<bool> _play(Text file, int done = 0);
    Outcome _step(Words words);
    Outcome _tap(Words words);
    Outcome _touch(Words words);
    Outcome _hold(Words words);
    Outcome _drag(Words words);
    Outcome _swipe(Words words);
    Outcome _scroll(Words words);
    Outcome _type(Words words);
    Outcome _key(Words words);
    Outcome _wait(Words words);
    Outcome _rest(Words words);
    Outcome _measure(Words words);
    Outcome _expect(Words words);
    Outcome _picture(Words words);
    Outcome _resize(Words words);
    Outcome _scene(Words words);
    Outcome _include(Words words);
    Outcome _set(Words words);
    Outcome _wander(Words words);
    Outcome _restart(Words words);
    Outcome _allow(Words words);
    Outcome _call(Words words);

    /// Waits until the thing is there and stands still, and for a press until it takes one.
    RoutineOf<Sight::Touch> _reach(Sight::Word target, bool toPress = false, Sight::Spot spot = {});
    Routine _press(vec2 point, float time);
    Routine _pull(vec2 from, vec2 to, float time, float rest);
    bool takePicture(const Text& name);

    Routine routine_;
    Text file_;     // that is being read
    int line_ = 0;  // of it
    int depth_ = 0; // of files that include each other
    Text pictures_;
    Text failure_;
    Text rest_;
    Text logged_;   // the first error in the log
    std::vector<Text> allowed_;  // what those say that are no failure
    std::vector<int> passes_;    // of the open loops
    int killFrame_ = 0;
    TourScript::Place afterKill_;
    int listener_;
};
