/*
 * Renders a recipe into stereo samples. play() sizes the buffers, lets playNote() mix in one note
 * after another, adds the echoes of a Room and then brings the loudest moment to the wanted
 * volume. A note's tone comes from toneOf(), which sums its partials by a cheap recurrence if the
 * pitch is steady, or from the sine table if it moves; playNote() then shapes its start and end
 * and pans it. For a loop, what rings past the end is mixed in at the start.
 */
#include "Synthesizer.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <cstdint>
#include <numbers>
#include <thread>

/// A tone is a sum of sine waves that fade out one by one.
struct Instrument {
    struct Partial {
        double ratio;  // to the pitch
        double level;
        double decay;  // seconds until a third is left; 0 holds
    };
    const char* name;
    double attack, release;  // seconds
    bool rings;              // on beyond the end of its note
    double vibrato;          // share of the pitch
    double breath;           // noise around the pitch
    std::vector<Partial> partials;
};

namespace {
// The brush's one partial has level 0: it adds no tone, but its decay sets how the noise fades and
// how long the note sounds.
const std::vector<Instrument> instruments = {
    {"bell", .003, .4, true, 0, 0, {{1, 1, .7}, {2, .22, .4}, {3, .1, .22}, {5.4, .05, .06}}},
    {"harp", .004, .4, true, 0, 0, {{1, 1, .55}, {2, .45, .38}, {3, .2, .25}, {4, .1, .16}, {5, .05, .1}}},
    {"wood", .002, .1, true, 0, 0, {{1, 1, .09}, {3.9, .18, .03}, {9.2, .05, .012}}},
    {"bass", .012, .12, false, 0, 0, {{1, 1, 1.4}, {2, .35, .7}, {3, .12, .35}}},
    {"pad", .4, .8, false, .0015, 0, {{1, 1, 0}, {2, .3, 0}, {3, .14, 0}, {4, .06, 0}, {5, .03, 0}}},
    {"flute", .05, .14, false, .004, .05, {{1, 1, 0}, {2, .16, 0}, {3, .07, 0}, {4, .02, 0}}},
    {"brush", .006, .05, true, 0, 1, {{1, 0, .045}}},
    {"drum", .003, .1, true, 0, 0, {{1, 1, .12}, {1.6, .25, .05}}},
    {"horn", .02, .07, false, .002, 0, {{1, 1, 0}, {2, .6, 2}, {3, .42, 1}, {4, .26, .6}, {5, .15, .4}, {6, .08, .3}}},
    {"steel", .006, .2, true, 0, 0, {{1, 1, .3}, {2, .6, .22}, {3.01, .22, .12}, {4.03, .12, .07}}},
    // Sung vowels, for pitches around C5.
    {"aah", .03, .07, false, .009, .04, {{1, .7, 0}, {2, 1, 0}, {3, .4, 0}, {4, .08, 0}, {5, .09, 0}, {6, .13, 0}, {7, .05, 0}}},
    {"ooh", .04, .09, false, .009, .03, {{1, 1, 0}, {2, .35, 0}, {3, .04, 0}, {6, .03, 0}}},
    {"eee", .025, .06, false, .009, .03, {{1, 1, 0}, {2, .1, 0}, {4, .1, 0}, {5, .26, 0}, {6, .22, 0}, {7, .08, 0}}},
};

class SineTable {
public:
    SineTable() {
        for (size_t i = 0; i < values_.size(); ++i) values_[i] = float(std::sin(2 * std::numbers::pi * i / size));
    }
    // Whole turns are dropped, also below zero: -0.25 becomes 0.75. A quarter turn falls on place
    // 1024, where the sine is 1.
    float at(double turns) const {
        double place = (turns - std::floor(turns)) * size;
        int index = int(place);
        float share = float(place - index);
        return values_[index] + (values_[index + 1] - values_[index]) * share;
    }

private:
    static constexpr int size = 4096;
    // One extra value is for index + 1, the other for a tiny negative turn whose fraction rounds
    // up to 1 and gives index 4096.
    std::array<float, size + 2> values_;
};
const SineTable sine;

/// From 0 to 1 without a corner.
double smooth(double share) {
    share = std::clamp(share, 0.0, 1.0);
    return share * share * (3 - 2 * share);
}

// e to the power of -7 is about 0.0009.
constexpr double silence = 7;  // decays until nothing is heard (-60 dB)

double longestDecay(const Instrument& instrument) {
    double longest = 0;
    for (auto& partial : instrument.partials) longest = std::max(longest, partial.decay);
    return longest;
}

double soundingLength(const Note& note) {
    const Instrument& instrument = *note.instrument;
    // A ringing instrument ignores the written length: a bell with ring 1 sounds for 0.7 * 7 = 4.9
    // seconds. A flute note of 1 second ends after 1.14.
    return instrument.rings ? longestDecay(instrument) * note.ring * silence : note.length + instrument.release;
}

/// How much is left of a fading level after one sample.
double fallOf(double decay) { return decay ? std::exp(-1 / (decay * sampleRate)) : 1; }

/// Adds a sine wave of steady pitch that fades: each value follows from the two before.
void addSteady(std::vector<float>& tone, double pitch, double level, double fall) {
    double angle = 2 * std::numbers::pi * pitch / sampleRate;
    double near = 2 * fall * std::cos(angle), far = -fall * fall;
    // These are the wave's values at sample 0 and at the one before it, so the recurrence starts
    // in phase without a sine call per sample.
    double last = 0, before = -level * std::sin(angle) / fall;
    for (float& value : tone) {
        value += float(last);
        double next = near * last + far * before;
        before = last;
        last = next;
    }
}

/// The place within the wave, in turns, for a tone that glides or trembles.
std::vector<double> movingPhases(const Note& note, size_t count) {
    std::vector<double> phases(count);
    double phase = 0, ratio = note.pitchAtEnd / note.pitch;
    for (size_t i = 0; i < count; ++i) {
        double time = double(i) / sampleRate;
        // The glide is even in musical steps, not in Hz: from 400 to 800 Hz, the middle of the
        // note is at about 566. The lower limit keeps a note of no length from dividing by zero.
        double glide = ratio == 1 ? 1 : std::pow(ratio, smooth(time / std::max(note.length, 1e-3)));
        // The vibrato sets in after 0.15 seconds, is full at 0.55 and swings 5.2 times a second.
        double tremble = 1 + note.instrument->vibrato * smooth((time - .15) / .4) * sine.at(time * 5.2);
        phases[i] = phase;
        // Adding up the steps keeps the wave unbroken while the pitch changes; time multiplied by
        // the present pitch would make it jump.
        phase += note.pitch * glide * tremble / sampleRate;
    }
    return phases;
}

/// Noise with only the pitches around one: a resonance filter, driven at random.
class Breath {
public:
    explicit Breath(double pitch) {
        // Below 1, or the filter would swing up without end; the nearer to 1, the narrower the
        // band of noise.
        double width = .94;
        near_ = 2 * width * std::cos(2 * std::numbers::pi * std::min(pitch / sampleRate, .45));
        far_ = -width * width;
    }
    double next() {
        // Wraps at 32 bits. The fixed start value gives the same noise for the same note on each
        // run.
        random_ = random_ * 1664525 + 1013904223;
        double value = (random_ / 2147483648.0 - 1) * .1 + near_ * last_ + far_ * before_;
        before_ = last_;
        return last_ = value;
    }

private:
    double near_, far_, last_ = 0, before_ = 0;
    uint32_t random_ = 12345;
};

std::vector<float> toneOf(const Note& note) {
    const Instrument& instrument = *note.instrument;
    std::vector<float> tone(size_t(soundingLength(note) * sampleRate), 0.f);
    bool steady = note.pitch == note.pitchAtEnd && !instrument.vibrato;
    std::vector<double> phases = steady ? std::vector<double>() : movingPhases(note, tone.size());
    for (auto& partial : instrument.partials) {
        // Partials above 19,845 Hz are left out, as those beyond half the sample rate would come
        // back as false lower tones. The higher end of a glide decides.
        if (partial.ratio * std::max(note.pitch, note.pitchAtEnd) > sampleRate * .45) continue;
        double level = partial.level, fall = fallOf(partial.decay * note.ring);
        if (steady) addSteady(tone, note.pitch * partial.ratio, level, fall);
        // For a steady tone phases is empty, so this loop adds nothing to what addSteady() did.
        for (size_t i = 0; i < phases.size(); ++i, level *= fall) tone[i] += float(level * sine.at(phases[i] * partial.ratio));
    }
    if (instrument.breath > 0) {
        Breath breath(note.pitch);
        // The noise fades with the first partial, so an instrument with breath needs at least one.
        double level = instrument.breath, fall = fallOf(instrument.partials[0].decay * note.ring);
        for (size_t i = 0; i < tone.size(); ++i, level *= fall) tone[i] += float(level * breath.next());
    }
    return tone;
}

void playNote(const Note& note, Samples& out, bool wraps) {
    const Instrument& instrument = *note.instrument;
    std::vector<float> tone = toneOf(note);
    double end = soundingLength(note);
    // The squares of both sides add up to the squared volume, so a tone keeps its power wherever
    // it is placed; in the middle each side gets about 0.71.
    double left = std::sqrt((1 - note.pan) / 2) * note.volume, right = std::sqrt((1 + note.pan) / 2) * note.volume;
    auto first = size_t(note.start * sampleRate);
    for (size_t i = 0; i < tone.size(); ++i) {
        double time = double(i) / sampleRate;
        // The release counts back from the end of the sound: a flute note of 1 second is full
        // until 1.0 and reaches zero at 1.14.
        double envelope = smooth(time / instrument.attack) * smooth((end - time) / instrument.release);
        size_t at = first + i;
        if (wraps) at %= out.left.size();
        if (at >= out.left.size()) break;
        out.left[at] += float(tone[i] * envelope * left);
        out.right[at] += float(tone[i] * envelope * right);
    }
}

/// A room: echoes of different lengths that go round, then are smeared. One side.
class Room {
public:
    explicit Room(int spread) {
        // The spread lengthens each line by some samples, so the two sides echo differently and
        // the room sounds wide.
        auto delay = [spread](int length) { return Delay{std::vector<float>(length + spread)}; };
        for (int length : {1116, 1188, 1277, 1356, 1422, 1491, 1557, 1617}) combs_.push_back(delay(length));
        for (int length : {556, 441, 341, 225}) smears_.push_back(delay(length));
    }
    float next(float in) {
        float out = 0;
        for (auto& comb : combs_) {
            float echo = comb.line[comb.at];
            comb.dull = echo * .65f + comb.dull * .35f;  // high tones die first
            // The factor .84 lets the echoes die away; the dulling before it doesn't amplify, so
            // what goes round shrinks with each trip.
            comb.line[comb.at] = in * .03f + comb.dull * .84f;
            comb.advance();
            out += echo;
        }
        for (auto& smear : smears_) {
            float echo = smear.line[smear.at];
            smear.line[smear.at] = out + echo * .5f;
            smear.advance();
            out = echo - out;
        }
        return out;
    }

private:
    struct Delay {
        std::vector<float> line;
        size_t at = 0;
        float dull = 0;
        void advance() { if (++at == line.size()) at = 0; }
    };
    std::vector<Delay> combs_, smears_;
};

void addRoom(std::vector<float>& side, double share, int spread, bool loops) {
    Room room(spread);
    if (loops)  // the room still rings from the end when the sound begins anew
        for (float value : side) room.next(value);
    // The room is fed the dry value, before its own echo is added to it.
    for (float& value : side) value += float(share * 4) * room.next(value);
}
}  // namespace

// The pointer stays valid while the program runs, as the table is constant. An unknown name gives
// nullptr.
const Instrument* findInstrument(const std::string& name) {
    for (auto& instrument : instruments)
        if (name == instrument.name) return &instrument;
    return nullptr;
}

Samples play(const Recipe& recipe) {
    double length = recipe.length;
    // A loop keeps its written length so that it repeats in time; other sounds grow until the last
    // note has rung out, with 0.8 seconds more for the room.
    if (!recipe.loops) {
        for (auto& note : recipe.notes) length = std::max(length, note.start + soundingLength(note));
        length += recipe.reverb > 0 ? .8 : 0;
    }
    Samples out;
    out.left.assign(size_t(length * sampleRate), 0);
    out.right = out.left;
    for (auto& note : recipe.notes) playNote(note, out, recipe.loops);
    if (recipe.reverb > 0) {
        // Each thread changes just its own side, so no lock is needed; both must be done before
        // the loudest value is sought.
        std::thread other([&] { addRoom(out.left, recipe.reverb, 0, recipe.loops); });
        addRoom(out.right, recipe.reverb, 23, recipe.loops);
        other.join();
    }

    // Not zero, so that a silent result can still be divided by it.
    float loudest = 1e-6f;
    for (auto* side : {&out.left, &out.right})
        for (float value : *side) loudest = std::max(loudest, std::abs(value));
    // What is silent at the end is left out, and the last moments fade.
    size_t count = out.left.size();
    // The limit is 0.4% of the loudest value, about -48 dB.
    auto isSilent = [&](size_t at) { return std::max(std::abs(out.left[at]), std::abs(out.right[at])) < loudest * .004f; };
    while (!recipe.loops && count > 1 && isSilent(count - 1)) --count;
    // 882 samples, or fewer if the sound is shorter. A loop gets no fade, which would be heard as
    // a gap at the seam.
    size_t fade = recipe.loops ? 0 : std::min(count, size_t(sampleRate / 50));
    for (auto* side : {&out.left, &out.right}) {
        side->resize(count);
        // With 1000 samples the first 118 keep full level, then the factor falls from 882/882 to
        // 1/882. A fade of 0 doesn't reach the division.
        for (size_t i = 0; i < count; ++i)
            (*side)[i] *= float(recipe.volume) / loudest * (i + fade < count ? 1.f : float(count - i) / fade);
    }
    return out;
}
