/*
 * Checks how sounds are read from bytes, played once or looped through a group, and carried on
 * when the audio device goes away. The fixture makes WAV data whose samples all have one value, so
 * that the device's output, divided by that value, is the loudness. Two clocks are at work: pass()
 * moves frame time on in steps, while listen() waits in real time for the mixer to deliver
 * buffers. The group is looked up by name and shared between tests, so the destructor silences it
 * and resets its volume.
 */
#include <SDL.h>
#include <SDL_mixer.h>
#include <gtest/gtest.h>

#include <atomic>
#include <cstring>
#include <random>

#include "../assets/AssetTest.h"
#include "engine/app/App.h"
#include "engine/assets/Resources.h"
#include "engine/base/Files.h"
#include "engine/object/Object.h"
#include "engine/sound/SongReader.h"
#include "engine/sound/SoundDevice.h"
#include "engine/sound/SoundGroup.h"

namespace {
std::string wave(float seconds) {
    // The cast comes before the factor, so the size is a whole number of frames of four bytes: two
    // sides of 16 bits.
    auto size = uint32_t(seconds * Sound::rate) * 4;
    struct {
        char riff[4] = {'R', 'I', 'F', 'F'};
        uint32_t rest;
        char kind[8] = {'W', 'A', 'V', 'E', 'f', 'm', 't', ' '};
        uint32_t headSize = 16;
        uint16_t format = 1, channels = 2;
        uint32_t rate = Sound::rate, bytesPerSecond = Sound::rate * 4;
        uint16_t frameSize = 4, bits = 16;
        char data[4] = {'d', 'a', 't', 'a'};
        uint32_t size;
    } head{.rest = size + 36, .size = size};
    // The fields add up to 44 bytes without padding, which is why the struct can be copied as it
    // lies in memory; the size in the RIFF head leaves out its own first 8 bytes, hence 36 more
    // than the samples.
    std::string bytes(sizeof head, 0);
    std::memcpy(bytes.data(), &head, sizeof head);
    return bytes.append(size, 'a');
}
// Two bytes 'a' make one 16-bit sample: 97 * 257 = 24929.
constexpr float samplesAre = 'a' * 0x101;

class Sounds : public DataFolder {
protected:
    Sounds() {
        SDL_setenv("SDL_AUDIODRIVER", "dummy", true);
        sound = Sound::read(wave(1), "second.wav");
    }
    ~Sounds() override { group.stop(), group.setVolume(1), Mix_HaltChannel(-1); }

    void pass(float seconds) {
        // Rounded, not cut off, so that a float just below a whole number of tenths doesn't lose a
        // step.
        for (int i = 0; i < int(std::lround(seconds * 10)); ++i) Frame::step(0.1);
    }
    /// How loud the sound is that the device plays, in percent; -1 if there is no device.
    int loudness() {
        const std::vector<int16_t> heard = listen();
        // The last sample counts, since a change of volume is a slope that has ended by then.
        return heard.empty() ? -1 : int(std::lround(heard.back() / samplesAre * 100));
    }
    /// What the device plays from now on, one side of it, until all changes that were asked for are made. Without a device nothing.
    std::vector<int16_t> listen() {
        if (!Mix_QuerySpec(nullptr, nullptr, nullptr)) return {};
        // Static, because a lambda that becomes a plain function pointer can't capture locals.
        static std::vector<int16_t> heard;
        static std::atomic<int> buffers;
        heard.clear(), buffers = 0;
        auto hear = [](void*, Uint8* bytes, int count) {
            auto* samples = reinterpret_cast<int16_t*>(bytes);
            // Samples of the two sides alternate, so a step of two keeps one side.
            for (int i = 0; i < count / 2; i += 2) heard.push_back(samples[i]);
            ++buffers;
        };
        Mix_SetPostMix(hear, nullptr);
        while (buffers < 3) SDL_Delay(1);
        // Once the hook is taken out the mixer's thread no longer writes to the vector, and only
        // then may it be copied.
        Mix_SetPostMix(nullptr, nullptr);
        return heard;
    }

    SoundGroup& group = SoundGroup::named("test");
    Ref<Sound> sound;
};
}  // namespace

TEST_F(Sounds, BadBytesGiveNoneAndOneLine) {
    std::string good = wave(0.1f);
    // In turn: nothing, a bare tag, two formats with a valid start and junk behind it, a WAV head
    // cut in the middle, and a whole head without samples.
    for (std::string bytes : {std::string(), std::string("RIFF"), "OggS" + std::string(500, 'x'), "MThd" + std::string(60, '\0'),
                              good.substr(0, 30), good.substr(0, 44)}) {
        int lines = 0;
        int listener = Log::listen([&](const LogLine&) { ++lines; });
        EXPECT_FALSE(Sound::read(bytes, "bad" + std::to_string(bytes.size()))) << bytes.size();
        // The listener refers to the local counter, so it has to go before the counter does.
        Log::unlisten(listener);
        EXPECT_EQ(lines, 1) << bytes.size();
    }
}

TEST_F(Sounds, OtherRatesAndASingleSideAreBroughtToTheDevices) {
    std::string bytes = wave(0.5f);
    // Bytes 22 and 32 are the low bytes of the channel count and the frame size. Half a second of
    // four-byte frames at the full rate is 2 * rate bytes; read as two-byte frames at half the
    // rate it lasts 2 seconds.
    bytes[22] = 1, bytes[32] = 2;                                      // one side
    const uint32_t rate = Sound::rate / 2, bytesPerSecond = rate * 2;  // of half the rate
    std::memcpy(&bytes[24], &rate, 4), std::memcpy(&bytes[28], &bytesPerSecond, 4);
    EXPECT_NEAR(Sound::read(bytes, "slow.wav")->length(), 2, 0.001f);
}

// The first sound ends at 1.0, the second, begun at 0.6, at 1.6: at 1.5 the group still plays, at
// 1.7 it doesn't.
TEST_F(Sounds, EffectsOverlapAndLastByTheClock) {
    EXPECT_FLOAT_EQ(sound->length(), 1);
    group.play(sound);
    pass(0.6f);
    group.play(sound);
    pass(0.9f);
    EXPECT_TRUE(group.playing()) << "the second still sounds";
    pass(0.2f);
    EXPECT_FALSE(group.playing());
    group.play({});
    EXPECT_FALSE(group.playing());
}

TEST_F(Sounds, TheSameBegunTwiceInAFrameIsNoLouder) {
    sound = Sound::read(wave(30), "long.wav");  // it still plays when a busy machine gets to hear it
    group.setVolume(0.25f);
    // No frame lies between the two calls, so they sound as one: 25, not 50. The play after the
    // next step does add up.
    group.play(sound), group.play(sound);
    EXPECT_EQ(loudness(), 25);
    pass(0.1f);
    group.play(sound);
    EXPECT_EQ(loudness(), 50);
}

TEST_F(Sounds, NoChangeOfLoudnessIsALeap) {
    group.loop(sound);
    std::vector<int16_t> heard = listen();
    // The plus turns each lambda into a function pointer, which gives the list a single element
    // type.
    for (auto change : {+[](SoundGroup& group) { group.setVolume(0.3f); }, +[](SoundGroup& group) { group.pause(true); },
                        +[](SoundGroup& group) { group.pause(false); }, +[](SoundGroup& group) { group.stop(); }}) {
        change(group);
        std::ranges::copy(listen(), std::back_inserter(heard));
        pass(0.1f);
    }
    EXPECT_EQ(heard.front(), samplesAre);
    EXPECT_EQ(heard.back(), 0);
    // Neighbours may differ by 49 at most, so the way from 24929 to silence takes at least 509
    // samples.
    for (size_t i = 1; i < heard.size(); ++i) ASSERT_LE(std::abs(heard[i] - heard[i - 1]), samplesAre / 500) << i;
}

TEST_F(Sounds, TuneWaitsFadesInGoesRoundAndFadesOut) {
    group.setVolume(0.5f);
    // The start is at 1.0 and the fade ends at 3.0; halfway, at 2.0, half of the volume 0.5 is
    // heard, thus 25.
    group.loop(sound, {.fade = 2, .delay = 1});
    pass(0.9f);
    EXPECT_FALSE(group.playing());
    pass(0.1f);
    EXPECT_TRUE(group.playing());
    pass(1);
    EXPECT_EQ(loudness(), 25);
    pass(1.3f);
    EXPECT_EQ(loudness(), 50);
    // 2.3 seconds after its start a tune of one second is in its third round, at 0.3.
    EXPECT_NEAR(group.position(), 0.3f, 0.01f);
    group.stop(0.4f);
    pass(0.2f);
    EXPECT_EQ(loudness(), 25);
    pass(0.2f);
    EXPECT_FALSE(group.playing());

    Ref<Sound> next = Sound::read(wave(1), "next.wav");
    group.loop(next);
    EXPECT_EQ(loudness(), 50) << "as loud as ever after a fade";
}

TEST_F(Sounds, StoppedBeforeItsStartItNeverBegins) {
    group.loop(sound, {.delay = 1});
    // The long fade must not keep the waiting start alive: without the stop it would begin at 1.0,
    // within the 2 seconds that pass.
    group.stop(5);
    pass(2);
    EXPECT_FALSE(group.playing());
}

TEST_F(Sounds, PlaysOnWhenNobodyRefersToIt) {
    Mix_Chunk* chunk = sound->chunk();
    group.play(sound);
    sound.clear();
    int playing = 0;
    // Mix_GetChunk also names the chunk a channel played last, so Mix_Playing has to be asked too;
    // -1 only asks for the number of channels.
    for (int i = 0; i < Mix_AllocateChannels(-1); ++i) playing += Mix_Playing(i) && Mix_GetChunk(i) == chunk;
    EXPECT_EQ(playing, 1);
    pass(0.5f);
    EXPECT_TRUE(group.playing());
}

TEST_F(Sounds, ATuneBeginsAnewAfterItsDeviceWasLost) {
    group.loop(sound);
    pass(0.5f);
    Mix_HaltChannel(-1);  // as when the device is closed
    pass(0.1f);
    EXPECT_EQ(loudness(), 100);
    // Counted from the new start; had it gone on, the position would be 0.6.
    EXPECT_NEAR(group.position(), 0.1f, 0.01f);
}

TEST_F(Sounds, ATuneBegunInSilenceBeginsAnewWithTheFirstDevice) {
    auto searchUntil = [&](int loudnessThen) {
        for (int i = 0; i < 10'000 && loudness() != loudnessThen; ++i) {
            SoundDevice::search();
            // Steps of zero let background work finish without moving the clock, so the positions
            // checked below stay exact.
            do SDL_Delay(1), Frame::step(0);
            while (Frame::workUnderWay());
        }
    };
    group.loop(sound);
    SoundDevice::onLost();
    SDL_setenv("SDL_AUDIODRIVER", "none", true);
    searchUntil(-1);
    group.loop(sound);
    pass(0.5f);
    EXPECT_EQ(loudness(), -1);
    EXPECT_NEAR(group.position(), 0.5f, 0.01f) << "lasts as long as with a device";
    SDL_setenv("SDL_AUDIODRIVER", "dummy", true);
    searchUntil(100);
    EXPECT_EQ(loudness(), 100);
    EXPECT_NEAR(group.position(), 0, 0.01f);
}

TEST_F(Sounds, DecodedAheadTheyWaitOnlyWhileThereIsRoom) {
    std::string bytes = wave(150);  // 26 MB
    std::mt19937 random;
    // The noise starts behind the 44 bytes of the head, which must stay readable; the generator
    // has its default seed, so the bytes are the same in every run.
    for (size_t i = 100; i < 200'000; ++i) bytes[i] = char(random());  // or it would be too small, as stored, to be worth waiting
    Files::write("long", packed({{"Long.wav", bytes}}));
    const Ref<Object> owner = Object::make("owner");
    std::vector<Ref<Bundle>> bundles;
    for (int i = 0; i < 3; ++i) {
        Bundle::openLater("long", bind(owner.get(), [&](Ref<Bundle> bundle) { bundles.push_back(bundle); }));
        while (Frame::workUnderWay()) SDL_Delay(1), Frame::step(0);
    }
    ASSERT_EQ(bundles.size(), 3);
    // The order matters: the first two are asked before the third, which then finds no room.
    EXPECT_TRUE(bundles[0]->takesLong("Long", typeid(Sound)) && bundles[1]->takesLong("Long", typeid(Sound)));
    EXPECT_FALSE(bundles[2]->takesLong("Long", typeid(Sound)));
    Frame::clear();
}

TEST_F(Sounds, ASongIsDecodedWhileItPlaysAndLoopsWithoutAGap) {
    ASSERT_TRUE(Resources::open(App::folder() + "../content/resources.pack"));
    Ref<Sound> song = Resources::load<Sound>("Sound/Mornavel_Master1");
    ASSERT_TRUE(song && song->song());
    static std::atomic<bool> heard;
    // The flag is static and keeps its value when the test is repeated in one process, so it is
    // reset.
    heard = false;
    group.loop(song);
    auto listen = [](void*, Uint8* bytes, int count) { heard = heard || std::count(bytes, bytes + count, 0) < count; };
    Mix_SetPostMix(listen, nullptr);
    // Up to ten seconds of real time, and no frame is stepped meanwhile.
    for (int i = 0; i < 1000 && !heard; ++i) SDL_Delay(10);
    Mix_SetPostMix(nullptr, nullptr);
    EXPECT_TRUE(heard);

    SongReader reader(std::make_shared<std::string>(*Resources::source().bytes("Sound/ClickSound_OK")));
    const int pairs = int(std::lround(reader.length() * Sound::rate));
    ASSERT_GT(pairs, 0);
    // Two rounds of two sides each: with 1000 pairs that is 4000 values, and the second 2000 must
    // equal the first. A gap at the seam would shift them.
    std::vector<int16_t> twice(size_t(pairs) * 4);
    reader.read(twice.data(), pairs * 2, true);
    EXPECT_TRUE(std::equal(twice.begin(), twice.begin() + pairs * 2, twice.begin() + pairs * 2));
}
