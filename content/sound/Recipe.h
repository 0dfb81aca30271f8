#pragma once
#include <string>
#include <vector>

struct Instrument;

/// One tone, times in seconds. It may glide to another pitch.
struct Note {
    const Instrument* instrument;
    double start, length;
    double pitch, pitchAtEnd;  // in Hz
    double volume, pan;        // -1 is left, 1 right
    double ring;               // how long it fades, 1 being usual for the instrument
};

/// A sound as it is written down.
struct Recipe {
    std::vector<Note> notes;
    double length = 0;    // up to the end of the last note
    double volume = 0.7;  // of the loudest moment
    double reverb = 0;
    bool loops = false;   // what rings on at the end is heard at the start
};

/// With the voices that have joined by this level, for a song that grows. Throws a text "file:line: what is wrong".
Recipe readRecipe(const std::string& file, int level);
