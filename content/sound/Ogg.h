#pragma once
#include <string>

#include "Synthesizer.h"

/// Writes an Ogg Vorbis file.
void writeOgg(const std::string& file, const Samples& samples);
