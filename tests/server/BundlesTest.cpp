/*
 * Starts the game repeatedly on one folder and compares the versions it gives to two bundles, one
 * with a constant mark and one whose mark changes.
 */
#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>

#include "data/records/System.h"
#include "server/Game.h"

/// Clients download only what has a higher version, whichever way the mark of its content has moved.
TEST(Bundles, RiseInVersionOnlyWithTheirContent) {
    const std::string folder = std::filesystem::temp_directory_path() / ("bundles-" + std::to_string(getpid()));
    std::filesystem::create_directories(folder);
    auto versions = [&folder](int mark) {
        // The temporary stream closes at the end of this statement, so the file is complete before
        // the game reads it.
        std::ofstream(folder + "/bundles.tsv") << "same\tbundles/same\t7\t1\nother\tbundles/other\t" << mark << "\t1\n";
        // The state folder outlives each game, which lets the next one compare marks: 500 to 20
        // raises the version, 20 to 20 keeps it.
        const Game game({.content = folder, .state = folder + "/players"});
        return std::pair(game.bundles()[0]->VERSION, game.bundles()[1]->VERSION);
    };
    const auto first = versions(500), changed = versions(20);
    EXPECT_EQ(changed.first, first.first);
    EXPECT_GT(changed.second, first.second);
    EXPECT_EQ(versions(20), changed);
    std::filesystem::remove_all(folder);
}
