#pragma once
#include <benchmark/benchmark.h>

#include <functional>

/// An empty world that a camera shows, drawn on 640 x 1136 pixels without a display.
void beginWorld();
/// Measures whole frames, drawn to the end. `move` changes something before each and gets the game's time.
void frames(benchmark::State& state, const std::function<void(float)>& move = {});
