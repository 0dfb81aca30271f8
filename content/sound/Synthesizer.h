/*
 * Turns a recipe into stereo samples and finds instruments by name for its reader.
 */
#pragma once
#include <string>
#include <vector>

#include "Recipe.h"

constexpr int sampleRate = 44100;

/// Left and right, from -1 to 1.
struct Samples {
    std::vector<float> left, right;
};

const Instrument* findInstrument(const std::string& name);
Samples play(const Recipe& recipe);
