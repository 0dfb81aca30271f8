#include "engine/sound/SoundDevice.h"

#include <SDL.h>
#include <SDL_mixer.h>
#include <pulse/error.h>
#include <pulse/simple.h>

#include <algorithm>
#include <atomic>
#include <cmath>
#include <memory>
#include <optional>
#include <vector>

#include "engine/assets/Workers.h"
#include "engine/base/Log.h"
#include "engine/sound/SongReader.h"

namespace {
constexpr int channelsAtOnce = 16;     // more are made when all are busy
constexpr int bufferSize = 1024;       // 23 ms
constexpr int betweenSearches = 2000;  // ms

bool isOpen = false;  // else nothing is asked of the mixer, which is perhaps being opened beside the frames
bool isLost = false;
Uint64 searchAt = 0;  // before the first search

/// What a channel plays. The mixer takes a volume for a whole buffer, and the leap to the next would click: so the audio thread leads
/// it from sample to sample. There nothing may wait.
struct Use {
    Use(int channel, const Ref<Sound>& sound, bool loops, float volume)
        : channel(channel), sound(sound), loops(loops), volume(volume), level(volume), aim(volume) {
        static unsigned turns = 0;
        turn = ++turns;
        if (sound->song()) song.emplace(sound->song());
    }
    ~Use() {
        if (isOpen) Mix_UnregisterAllEffects(channel);  // waits for the audio thread, which may still be in it
    }

    const int channel;
    const Ref<Sound> sound;
    const bool loops;
    unsigned turn;
    bool isStopped = false;

    // for both threads
    std::atomic<float> volume;
    std::atomic<bool> isHeld = false;  // paused or stopped, as soon as it has died away
    std::atomic<bool> isSilent = false;

    // of the audio thread
    std::optional<SongReader> song;
    float level, aim, step = 0;

    void fill(int16_t* samples, int pairs) {
        if (song) song->read(samples, pairs, loops);
        if (const float wanted = isHeld ? 0.f : volume.load(); wanted != aim) aim = wanted, step = (aim - level) / bufferSize;
        for (; pairs > 0; --pairs) {
            if (level != aim) level = std::abs(aim - level) > std::abs(step) ? level + step : aim;
            for (int side = 0; side < 2; ++side, ++samples) *samples = int16_t(std::lrint(float(*samples) * level));
        }
        isSilent = level == 0;
    }
};

/// Outlives everything, because sounds may still end while the program does.
std::vector<std::unique_ptr<Use>>& uses() {
    static auto* all = new std::vector<std::unique_ptr<Use>>;
    return *all;
}

/// None if the channel has ended, or serves another sound.
Use* find(SoundDevice::Channel channel) {
    if (!isOpen || channel.number < 0 || size_t(channel.number) >= uses().size()) return nullptr;
    Use* use = uses()[channel.number].get();
    return use && use->turn == channel.turn && Mix_Playing(channel.number) ? use : nullptr;
}

int freeChannel() {
    int number = Mix_GroupAvailable(-1);
    if (number >= 0) return number;
    number = Mix_AllocateChannels(-1);
    Mix_AllocateChannels(number + channelsAtOnce);
    return number;
}

/// For a song the channel plays silence, which the song replaces on its way to the device.
bool start(Use& use) {
    static Uint8 nothing[bufferSize * 4];
    static Mix_Chunk silence{0, nothing, sizeof nothing, MIX_MAX_VOLUME};
    auto fill = [](int, void* samples, int bytes, void* use) { static_cast<Use*>(use)->fill(static_cast<int16_t*>(samples), bytes / 4); };
    const int milliseconds = use.song && !use.loops ? int(use.sound->length() * 1000) + 100 : -1;
    return Mix_RegisterEffect(use.channel, fill, nullptr, &use) &&
           Mix_PlayChannelTimed(use.channel, use.song ? &silence : use.sound->chunk(), use.song || use.loops ? -1 : 0, milliseconds) >= 0;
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
    const int number = freeChannel();
    uses().resize(std::max(uses().size(), size_t(number) + 1));
    auto& use = uses()[number] = std::make_unique<Use>(number, sound, loops, std::clamp(volume, 0.f, 1.f));
    if (start(*use)) return {number, use->turn};
    use.reset();
    return {};
}

bool hasEnded(Channel channel) { return isOpen && channel.number >= 0 && !find(channel); }

void setVolume(Channel channel, float volume) {
    if (Use* use = find(channel)) use->volume = std::clamp(volume, 0.f, 1.f);
}

void stop(Channel channel) {
    if (Use* use = find(channel)) use->isHeld = use->isStopped = true;
}

void pause(Channel channel, bool paused) {
    Use* use = find(channel);
    if (!use) return;
    use->isHeld = paused;
    if (!paused) Mix_Resume(channel.number);
}

void advance() {
    for (int i = 0; isOpen && i < int(uses().size()); ++i) {
        auto& use = uses()[i];
        if (!use) continue;
        if (use->isHeld && use->isSilent) use->isStopped ? void(Mix_HaltChannel(i)) : Mix_Pause(i);
        if (!Mix_Playing(i)) use.reset();
    }
}
}  // namespace SoundDevice
