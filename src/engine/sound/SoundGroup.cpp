/*
 * Keeps a list of voices for each named group and steps their delays, fades and ages by its own
 * clocks, so that a group behaves alike whether or not a device plays it. The device is told when
 * to start, stop or hold a channel and how loud it is, which is the voice's level times the
 * group's volume. Once a frame advanceAll steps the groups and then the device.
 */
#include "engine/sound/SoundGroup.h"

#include <algorithm>
#include <cmath>
#include <memory>

#include "engine/base/Dict.h"
#include "engine/object/Frame.h"
#include "engine/object/Time.h"

namespace {
using Groups = std::vector<std::pair<Text, std::unique_ptr<SoundGroup>>>;

/// Outlives everything, see SoundDevice.
Groups& groups() {
    static auto* all = new Groups;
    return *all;
}
}  // namespace

// First in a frame, so that what begins later in it is not advanced yet.
const bool SoundGroup::stepped_ = (Frame::on(Frame::Phase::sound, advanceAll), true);

SoundGroup& SoundGroup::named(std::string_view name) {
    for (auto& [known, group] : groups())
        if (known == name) return *group;
    // Held by pointer, so the reference stays good while the list grows.
    return *groups().emplace_back(name, std::make_unique<SoundGroup>()).second;
}

void SoundGroup::play(const Ref<Sound>& sound) {
    // An age of 0 means begun since the last step. One that is already fading out doesn't count,
    // so the sound can begin again beside it.
    const bool begins = std::any_of(voices_.begin(), voices_.end(), [&](const Voice& voice) {
        return voice.sound == sound && !voice.loops && voice.age == 0 && voice.to > 0;
    });
    if (sound && !begins) add({.sound = sound, .loops = false});
}

void SoundGroup::loop(const Ref<Sound>& tune, Start start) {
    if (!tune) return;
    std::erase_if(voices_, [](Voice& voice) {
        if (voice.loops) SoundDevice::stop(voice.channel);
        return voice.loops;
    });
    add({.sound = tune, .loops = true, .wait = start.delay, .fadeTime = start.fade, .from = start.fade > 0 ? 0.f : 1.f});
}

void SoundGroup::add(Voice voice) {
    voices_.push_back(std::move(voice));
    if (voices_.back().wait <= 0) start(voices_.back());
}

void SoundGroup::start(Voice& voice) { voice.channel = SoundDevice::play(voice.sound, voice.loops, voice.level() * volume_); }

void SoundGroup::stop(float fade) {
    std::erase_if(voices_, [&](Voice& voice) {
        // Not begun yet, so there is no channel to stop.
        if (voice.wait > 0) return true;
        // A held voice is cut off even with a fade: advance passes it over, so the fade would not
        // go on.
        if (fade <= 0 || voice.paused) return SoundDevice::stop(voice.channel), true;
        // The level has to be read before the fade is replaced: stopped halfway through a fade-in,
        // the voice falls from 0.5 and doesn't leap to 1 first.
        voice.from = voice.level(), voice.to = 0;
        voice.fadeTime = fade, voice.faded = 0;
        return false;
    });
}

void SoundGroup::pause(bool paused) {
    for (auto& voice : voices_)
        if (voice.loops) SoundDevice::pause(voice.channel, voice.paused = paused);
}

bool SoundGroup::playing() const {
    return std::any_of(voices_.begin(), voices_.end(), [](const Voice& voice) { return voice.wait <= 0 && !voice.paused; });
}

float SoundGroup::position() const {
    for (auto& voice : voices_)
        if (voice.loops) return float(std::fmod(voice.age, voice.sound->length()));
    return 0;
}

void SoundGroup::setVolume(float volume) {
    volume_ = std::clamp(volume, 0.f, 1.f);
    for (auto& voice : voices_) SoundDevice::setVolume(voice.channel, voice.level() * volume_);
}

float SoundGroup::Voice::level() const { return faded >= fadeTime ? to : from + (to - from) * faded / fadeTime; }

bool SoundGroup::Voice::ended() const { return (!loops && age >= sound->length()) || (to == 0 && faded >= fadeTime); }

void SoundGroup::advance() {
    for (auto& voice : voices_) {
        if (voice.paused) continue;
        if (voice.wait > 0) {
            voice.wait -= Time::delta();
            if (voice.wait <= 0) start(voice);
            continue;
        }
        // Without a device, play returns channel 0 with turn 0. No use has that turn, so the
        // channel counts as ended once a device is open.
        if (voice.loops && SoundDevice::hasEnded(voice.channel)) start(voice), voice.age = 0;  // there is a new device
        voice.age += Time::realDelta();
        if (voice.faded >= voice.fadeTime) continue;
        voice.faded += Time::delta();
        SoundDevice::setVolume(voice.channel, voice.level() * volume_);
    }
    std::erase_if(voices_, [](const Voice& voice) {
        if (voice.wait > 0 || !voice.ended()) return false;
        if (voice.to == 0) SoundDevice::stop(voice.channel);  // others play their last moment to the end
        return true;
    });
}

void SoundGroup::advanceAll() {
    for (auto& [name, group] : groups()) group->advance();
    SoundDevice::advance();
}
