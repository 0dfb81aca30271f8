/*
 * Checks how settings are put together from a file whose values the environment and the command
 * line override. The fixture writes a small file, passes the arguments on with it, and the tests
 * then ask for values by name. The values are kept beyond the call, so a test sees the result of
 * its latest read.
 */
#include "engine/app/Settings.h"

#include <gtest/gtest.h>

#include <cstdlib>
#include <fstream>

#include "../base/DataFolder.h"

namespace {
class SettingsTest : public DataFolder {
protected:
    Text read(std::vector<const char*> arguments) {
        const Text file = folder.string() + "/test.conf";
        // The unnamed stream is closed at the end of this statement, so the file is whole before
        // it is read.
        std::ofstream(file) << "# a comment = none\n\ntown = Mitaka\nempty =\nlevel=3\nloud = true\nsecret-key = a = b\n";
        return Settings::read(file, {const_cast<char**>(arguments.data()), arguments.size()});
    }
};
}  // namespace

TEST_F(SettingsTest, EachSourceOverridesTheOneBefore) {
    setenv("RINGDECK_LEVEL", "4", 1);
    setenv("RINGDECK_SECRET_KEY", "", 1);
    EXPECT_EQ(read({"--town=Nara=2", "--empty", "--odd"}), "");
    // Left set, these would override the file in the tests that follow.
    unsetenv("RINGDECK_LEVEL");
    unsetenv("RINGDECK_SECRET_KEY");
    EXPECT_EQ(Settings::text("town"), "Nara=2");
    // An option that needs a value takes the next argument, even one that begins with dashes.
    EXPECT_EQ(Settings::text("empty"), "--odd");
    EXPECT_EQ(Settings::number("level"), 4);
    EXPECT_EQ(Settings::text("secret-key"), "");
}

TEST_F(SettingsTest, SwitchesMayStandAlone) {
    EXPECT_EQ(read({"--loud=false"}), "");
    EXPECT_FALSE(Settings::flag("loud"));
    // A switch doesn't take the argument after it, so --level still gets its 5.
    EXPECT_EQ(read({"--loud", "--level", "5"}), "");
    EXPECT_TRUE(Settings::flag("loud"));
    EXPECT_EQ(Settings::number("level"), 5);
    EXPECT_EQ(Settings::text("secret-key"), "a = b");
}

TEST_F(SettingsTest, WrongOptionsAreNamedWithoutTheirValue) {
    for (auto [argument, problem] : {std::pair{"--cipher=12", "There is no option --cipher."},
                                     {"town", "There is no option town."},
                                     {"--", "There is no option --."},
                                     {"--town", "The option --town needs a value."}})
        EXPECT_EQ(read({argument}), problem) << argument;
    // The first problem is the one told, yet the options after it still count.
    EXPECT_EQ(read({"--odd", "--loud=false", "--even"}), "There is no option --odd.");
    EXPECT_FALSE(Settings::flag("loud")) << "how the problem is told may depend on the others";
    EXPECT_NE(Settings::read("missing.conf", {}), "");
}
