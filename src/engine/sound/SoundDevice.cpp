#include "engine/sound/SoundDevice.h"

#include <SDL.h>
#include <SDL_mixer.h>
#include <pulse/error.h>
#include <pulse/simple.h>

#include <algorithm>
#include <cmath>
#include <memory>
#include <vector>

#include "engine/assets/Workers.h"
#include "engine/base/Log.h"
#include "engine/sound/SongReader.h"

namespace {
constexpr int channelsAtOnce = 16;     // more are made when all are busy
constexpr int bufferSize = 1024;       // 23 ms
constexpr int lastMoment = 15;         // ms in which a stopped sound dies away, so that it doesn't click
constexpr int betweenSearches = 2000;  // ms

bool isOpen = false;  // else nothing is asked of the mixer, which is perhaps being opened beside the frames
bool isLost = false;
Uint64 searchAt = 0;  // before the first search

struct Use {
    Ref<Sound> sound;
    unsigned turn = 0;
};

/// Outlives everything, because sounds may still end while the program does.
std::vector<Use>& uses() {
    static auto* all = new std::vector<Use>;
    return *all;
}

bool holds(SoundDevice::Channel channel) {
    return isOpen && channel.number >= 0 && size_t(channel.number) < uses().size() && uses()[channel.number].turn == channel.turn &&
           Mix_Playing(channel.number);
}

int freeChannel() {
    int number = Mix_GroupAvailable(-1);
    if (number >= 0) return number;
    number = Mix_AllocateChannels(-1);
    Mix_AllocateChannels(number + channelsAtOnce);
    return number;
}

int steps(float volume) { return int(std::lround(std::clamp(volume, 0.f, 1.f) * MIX_MAX_VOLUME)); }

/// The channel plays silence, which is replaced by the song on its way to the device: so volume and fades act as on any sound.
bool playSong(int number, const Sound& sound, bool loops) {
    static Uint8 nothing[bufferSize * 4];
    static Mix_Chunk silence{0, nothing, sizeof nothing, MIX_MAX_VOLUME};
    struct Playing {
        SongReader reader;
        bool loops;
    };
    auto fill = [](int, void* samples, int bytes, void* playing) {
        auto& [reader, loops] = *static_cast<Playing*>(playing);
        reader.read(static_cast<int16_t*>(samples), bytes / 4, loops);
    };
    auto end = [](int, void* playing) { delete static_cast<Playing*>(playing); };
    auto* playing = new Playing{SongReader(sound.song()), loops};
    const int milliseconds = loops ? -1 : int(sound.length() * 1000) + 100;
    if (Mix_PlayChannelTimed(number, &silence, -1, milliseconds) >= 0 && Mix_RegisterEffect(number, fill, end, playing)) return true;
    delete playing;
    return false;
}

/// SDL 2.26 crashes when it meets a PulseAudio without one.
bool serverHasNoDevice() {
    if (SDL_GetHint(SDL_HINT_AUDIODRIVER)) return false;  // it won't meet it, or somebody insists
    const pa_sample_spec kind{PA_SAMPLE_S16LE, Sound::rate, 2};
    int error = 0;
    if (pa_simple* stream = pa_simple_new(nullptr, "Ringdeck", PA_STREAM_PLAYBACK, nullptr, "", &kind, nullptr, nullptr, &error))
        pa_simple_free(stream);
    return error == PA_ERR_NOENTITY;
}

/// May take a while, when a server has to be started first.
bool openAnew() {
    Mix_CloseAudio();
    // Who has lost this server waits for it: another driver might take the sound card from it.
    const char* driver = SDL_GetCurrentAudioDriver();
    const bool waits = driver && driver == std::string_view("pulseaudio");
    if (driver && !waits) SDL_QuitSubSystem(SDL_INIT_AUDIO);
    if (!waits && (serverHasNoDevice() || SDL_InitSubSystem(SDL_INIT_AUDIO) != 0 || SDL_GetNumAudioDevices(false) == 0)) return false;
    return Mix_OpenAudioDevice(Sound::rate, AUDIO_S16SYS, 2, bufferSize, nullptr, 0) == 0;
}

void endSearch(bool found) {
    static bool told = false;
    if (!found && !told) logInfo("no sound device: playing silence until there is one");
    told = !found;
    uses().clear();
    isOpen = found;
    searchAt = SDL_GetTicks64() + betweenSearches;
}
}  // namespace

namespace SoundDevice {
void search() {
    if ((isOpen && !isLost) || SDL_GetTicks64() < searchAt) return;
    isOpen = isLost = false;
    searchAt = UINT64_MAX;  // one at a time
    auto found = std::make_shared<bool>();
    Workers::run([found] { *found = openAnew(); }, [found] { endSearch(*found); });
}

void onLost() { isLost = true; }

Channel play(const Ref<Sound>& sound, bool loops, float volume) {
    if (!searchAt) SDL_SetHint(SDL_HINT_AUDIODRIVER, "dummy"), endSearch(openAnew());  // nobody listens
    if (!isOpen) return {.number = 0};                                                 // begins when there is a device
    int number = freeChannel();
    uses().resize(std::max(uses().size(), size_t(number) + 1));
    Mix_Volume(number, steps(volume));
    const bool plays = sound->song() ? playSong(number, *sound, loops) : Mix_PlayChannel(number, sound->chunk(), loops ? -1 : 0) >= 0;
    if (!plays) return {};
    static unsigned turns = 0;
    uses()[number] = {sound, ++turns};
    return {number, turns};
}

bool hasEnded(Channel channel) { return isOpen && channel.number >= 0 && !holds(channel); }

void setVolume(Channel channel, float volume) {
    if (holds(channel)) Mix_Volume(channel.number, steps(volume));
}

void stop(Channel channel) {
    if (holds(channel)) Mix_Paused(channel.number) ? Mix_HaltChannel(channel.number) : Mix_FadeOutChannel(channel.number, lastMoment);
}

void pause(Channel channel, bool paused) {
    if (holds(channel)) paused ? Mix_Pause(channel.number) : Mix_Resume(channel.number);
}

void advance() {
    for (size_t i = 0; isOpen && i < uses().size(); ++i)
        if (uses()[i].sound && !Mix_Playing(int(i))) uses()[i].sound.clear();
}
}  // namespace SoundDevice
