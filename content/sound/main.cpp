// Plays a recipe of notes into a file: sounds RECIPE OUTPUT.ogg [LEVEL]. The notation is told in ../README.md.
#include <cstdio>
#include <cstdlib>

#include "Ogg.h"
#include "Recipe.h"
#include "Synthesizer.h"

int main(int argc, char** argv) {
    if (argc != 3 && argc != 4) {
        std::fprintf(stderr, "usage: sounds RECIPE OUTPUT.ogg [LEVEL]\n");
        return 2;
    }
    try {
        writeOgg(argv[2], play(readRecipe(argv[1], argc > 3 ? std::atoi(argv[3]) : 1)));
        return 0;
    } catch (const std::exception& fault) {
        std::fprintf(stderr, "%s\n", fault.what());
        return 1;
    }
}
