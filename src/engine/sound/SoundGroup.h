#pragma once
#include <vector>

#include "engine/sound/Sound.h"
#include "engine/sound/SoundDevice.h"

/// Sounds that share a volume and are stopped together: the game's music, its effects, the voices of a story. A group plays any
/// number of effects over each other, and one looping tune.
///
///     SoundGroup::named("BGM").loop(tune, {.fade = 1.5f});
///     SoundGroup::named("SE").play(click);
///
/// Without a sound device everything lasts as long as with one. What plays is kept, and played to its end, when nobody else
/// refers to it any more. A sound that is none is passed over.
class SoundGroup {
public:
    static SoundGroup& named(std::string_view name);  // made when first asked for

    void play(const Ref<Sound>& sound);  // once a frame: several at once would only be louder
    struct Start {
        float fade = 0, delay = 0;  // in seconds of game time
    };
    /// From its start, in place of the tune before, which falls silent at once. Until the delay is over nothing sounds.
    void loop(const Ref<Sound>& tune, Start start);
    void loop(const Ref<Sound>& tune) { loop(tune, {}); }
    /// Ends all of them, at once or after a fade in game time. Later sounds are as loud as ever.
    void stop(float fade = 0);
    /// Holds the tune where it is, or lets it go on.
    void pause(bool paused);
    bool playing() const;    // not while a tune waits for its start, or is held
    float position() const;  // of the tune, in seconds from its start

    float volume() const { return volume_; }
    void setVolume(float volume);  // 0 to 1, at once

private:
    /// A sound at its work.
    struct Voice {
        Ref<Sound> sound;
        bool loops;
        bool paused = false;
        float wait = 0;                 // until it starts, in game time
        double age = 0;                 // since it started, in real time
        float fadeTime = 0, faded = 0;  // game time
        float from = 1, to = 1;         // the levels that the fade leads between
        SoundDevice::Channel channel = {};

        float level() const;
        bool ended() const;
    };
    void add(Voice voice);
    void start(Voice& voice);
    void advance();
    static void advanceAll();
    static const bool stepped_;

    std::vector<Voice> voices_;
    float volume_ = 1;
};
