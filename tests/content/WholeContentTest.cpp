/*
 * Checks the finished content as a whole, first with a script and then by loading templates from
 * the resource pack and from each bundle. The script answers by its exit code, and the loading
 * answers through the log, where each line is made a failure.
 */
#include <filesystem>
#include <fstream>
#include <sstream>

#include "../engine/Headless.h"
#include "engine/assets/Bundle.h"
#include "engine/assets/Template.h"
#include "engine/base/Format.h"
#include "engine/base/Log.h"

namespace {
class WholeContent : public Headless {
protected:
    WholeContent() : Headless(64, 64) {}

    const std::filesystem::path built = std::filesystem::read_symlink("/proc/self/exe").parent_path().parent_path() / "content";
};
}  // namespace

// The path is put in single quotes for the shell, so that spaces in it do no harm.
TEST_F(WholeContent, HasWhatCodeAndTablesName) { EXPECT_EQ(std::system((CONTENT "/whole.py '" + built.string() + "'").c_str()), 0); }

// Reading a template finds its pictures, clips, components and operations, or tells what is missing.
TEST_F(WholeContent, HasWhatTemplatesName) {
    const int listener = Log::listen([](const LogLine& line) { ADD_FAILURE() << line.message << " " << line.where; });
    auto readTemplates = [](const AssetSource& source) {
        // All templates of one source are joined in lower case, so that references can be found
        // whatever their case.
        Text texts;
        for (const Text& name : source.names())
            if (name.ends_with(".prefab")) texts += lower(*source.bytes(name));
        for (const Text& name : source.names()) {
            // For Foo.prefab this looks for template="foo" with its closing quote, so that a
            // reference to FooBar doesn't count. A template named by another one is read along
            // with it and needs no load of its own. References from other sources are not seen,
            // and then it is loaded here.
            const bool isReadWithAnother = texts.find("template=\"" + lower(replaceAll(name, ".prefab", "\""))) != texts.npos;
            if (name.ends_with(".prefab") && !isReadWithAnother) EXPECT_TRUE(source.load<Template>(name)) << name;
        }
    };
    // Without the pack there is no source to read, so the test stops here.
    ASSERT_TRUE(Resources::open((built / "resources.pack").string()));
    readTemplates(Resources::source());
    for (const auto& file : std::filesystem::directory_iterator(built / "bundles")) {
        std::ostringstream bytes;
        bytes << std::ifstream(file.path()).rdbuf();
        readTemplates(*Bundle::open(bytes.str(), file.path().filename().string()));
        step();
    }
    Log::unlisten(listener);
}
