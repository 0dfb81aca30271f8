#include <gtest/gtest.h>

#include "engine/base/Log.h"
#include "engine/draw/Texture.h"

namespace {
/// Whatever is wrong with a picture: one log line, none, and no time lost.
TEST(Picture, BrokenOnesGiveNoneAndOneLine) {
    const std::string good = make<Texture>(8, 8, std::vector<uint8_t>(8 * 8 * 4, 255))->encode();
    ASSERT_TRUE(Texture::decode(good, "good"));

    std::string endless = good, huge = good;
    endless.replace(33, 4, "\xff\xa0\xbd\xa7");  // the length of its second part
    huge.replace(16, 4, "\x7f\xff\xff\xff");     // its width
    const std::pair<const char*, std::string> cases[] = {
        {"empty", ""}, {"page", "<html/>"}, {"cut", good.substr(0, good.size() / 2)}, {"endless", endless}, {"huge", huge}};
    int lines = 0;
    const int listener = Log::listen([&lines](const LogLine&) { ++lines; });
    for (auto& [name, bytes] : cases) {
        lines = 0;
        EXPECT_FALSE(Texture::decode(bytes, name)) << name;
        EXPECT_EQ(lines, 1) << name;
    }
    Log::unlisten(listener);
}
}  // namespace
