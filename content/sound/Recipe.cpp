/*
 * Parses a text of notes line by line into a Recipe with times in seconds. Reader keeps the tempo,
 * the bar, the phrases and the present voice between lines, so a line acts on those after it.
 * readNotes() splits words, resolves phrases and checks bars, while readNote() appends to the
 * recipe and moves now_ on. Faults are thrown with the line reached, and a Reader serves for one
 * read(), as the result is moved out.
 */
#include "Recipe.h"

#include <cmath>
#include <fstream>
#include <map>
#include <sstream>
#include <stdexcept>

#include "Synthesizer.h"

namespace {
class Reader {
public:
    Reader(const std::string& file, int level) : file_(file), level_(level) {}

    Recipe read() {
        std::ifstream in(file_);
        if (!in) fail("can't be read");
        for (std::string text; std::getline(in, text);) {
            ++line_;
            // Two spaces must come before a # that starts a remark, so the sharp in "C#5" stays.
            readLine(text.substr(0, text.find("  #") == text.npos ? text.npos : text.find("  #")));
        }
        endVoice();
        if (recipe_.notes.empty()) fail("has no notes");
        return std::move(recipe_);
    }

private:
    [[noreturn]] void fail(const std::string& message) const {
        throw std::runtime_error(file_ + ":" + std::to_string(line_) + ": " + message);
    }

    double number(const std::string& text) const {
        size_t end = 0;
        double value = 0;
        try {
            value = std::stod(text, &end);
        } catch (const std::exception&) {
        }
        // The whole word must be a number: "2x" stops early and fails, and for an empty word stod
        // throws and end stays 0.
        if (!end || end != text.size()) fail("\"" + text + "\" is no number");
        return value;
    }

    double nextNumber(std::istringstream& words) const {
        std::string word;
        words >> word;
        return number(word);
    }

    void readLine(const std::string& text) {
        std::istringstream words(text);
        std::string first;
        if (!(words >> first) || first[0] == '#') return;
        // A tempo of 120 makes a beat 0.5 seconds. Notes are converted as they are read, so the
        // tempo belongs before them.
        if (first == "tempo") beat_ = 60 / nextNumber(words);
        else if (first == "bar") bar_ = nextNumber(words);
        else if (first == "volume") recipe_.volume = std::min(nextNumber(words), 1.0);
        else if (first == "reverb") recipe_.reverb = nextNumber(words);
        else if (first == "loop") recipe_.loops = true;
        else if (first == "levels") nextNumber(words);  // how often the song is played, each time with another level
        else if (first == "let") words >> first, std::getline(words, phrases_[first]);
        else if (first == "voice") beginVoice(words);
        else readNotes(text);
    }

    void beginVoice(std::istringstream& words) {
        endVoice();
        std::string word;
        words >> word;
        instrument_ = findInstrument(word);
        if (!instrument_) fail("no instrument \"" + word + "\"");
        // Nothing carries over from the voice before; the rest of the line may then change these.
        volume_ = 1, pan_ = 0, ring_ = 1, length_ = 1, now_ = 0, silent_ = false;
        while (words >> word) {
            if (word == "volume") volume_ = nextNumber(words);
            else if (word == "pan") pan_ = nextNumber(words);
            else if (word == "ring") ring_ = nextNumber(words);
            else if (word == "at") now_ = nextNumber(words);
            else if (word == "from") silent_ = nextNumber(words) > level_;
            else fail("a voice has no \"" + word + "\"");
        }
        barStart_ = now_;
    }

    // Rests and silent voices count as well, so the length doesn't depend on the level.
    void endVoice() { recipe_.length = std::max(recipe_.length, now_ * beat_); }

    void readNotes(const std::string& text) {
        std::istringstream words(text);
        for (std::string word; words >> word;) {
            if (word[0] == '@') {
                auto phrase = phrases_.find(word.substr(1));
                if (phrase == phrases_.end()) fail("no phrase \"" + word + "\"");
                readNotes(phrase->second);
            } else if (word == "|") {
                double beats = now_ - barStart_;
                // Measured to the nearest multiple of a bar, so with 4 beats 8 pass and 3.5 fail;
                // the tolerance is for lengths such as thirds.
                if (std::abs(std::remainder(beats, bar_)) > 1e-6) fail("a bar has " + std::to_string(beats) + " beats");
                barStart_ = now_;
            } else {
                readNote(word);
            }
        }
    }

    /// "C5", "C4+E4+G4:2" (a chord of two beats), "G4>C5" (a glide), "-:2" (silence), "C5:1*0.6" (softer)
    void readNote(std::string word) {
        if (!instrument_) fail("notes need a voice before them");
        double loudness = 1;
        // The star is cut off before the colon: "C5:1*0.6" leaves "C5:1", then "C5". The loudness
        // is for this word alone, but length_ stays for those that follow in the voice.
        if (size_t star = word.find('*'); star != word.npos) loudness = number(word.substr(star + 1)), word.resize(star);
        if (size_t colon = word.find(':'); colon != word.npos) length_ = number(word.substr(colon + 1)), word.resize(colon);
        std::istringstream tones(word);
        for (std::string tone; word != "-" && std::getline(tones, tone, '+');) {
            size_t glide = tone.find('>');
            double pitch = pitchOf(tone.substr(0, glide));
            double pitchAtEnd = glide == tone.npos ? pitch : pitchOf(tone.substr(glide + 1));
            double volume = volume_ * loudness;
            // Tested after the pitches, so wrong notes are reported even in a voice that isn't
            // heard yet.
            if (silent_) continue;
            recipe_.notes.push_back({instrument_, now_ * beat_, length_ * beat_, pitch, pitchAtEnd, volume, pan_, ring_});
        }
        now_ += length_;
    }

    double pitchOf(const std::string& name) const {
        // The place of a letter is its half tones above C, as D is 2 and A is 9; the gaps are the
        // black keys.
        static const std::string letters = "C D EF G A B";
        size_t step = name.empty() ? letters.npos : letters.find(name[0]);
        if (step == letters.npos || name[0] == ' ') fail("\"" + name + "\" is no note");
        size_t at = 1;
        int half = int(step);
        for (; at < name.size() && (name[at] == '#' || name[at] == 'b'); ++at) half += name[at] == '#' ? 1 : -1;
        // A4 has half 9 and octave 4, thus 440 Hz; C5 gives 440 times 2 to the power of 0.25,
        // about 523 Hz.
        return 440 * std::pow(2, (half - 9) / 12.0 + number(name.substr(at)) - 4);
    }

    std::string file_;
    int level_;
    int line_ = 0;
    Recipe recipe_;
    std::map<std::string, std::string> phrases_;
    double beat_ = 1, bar_ = 4;  // seconds, beats
    const Instrument* instrument_ = nullptr;
    double volume_ = 1, pan_ = 0, ring_ = 1, length_ = 1;
    bool silent_ = false;  // the voice joins at a later level
    double now_ = 0, barStart_ = 0;  // in beats
};
}  // namespace

Recipe readRecipe(const std::string& file, int level) { return Reader(file, level).read(); }
