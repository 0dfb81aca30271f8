/*
 * Checks Base64 both ways, the texts its decoder must refuse, and known digests and percent
 * escapes.
 */
#include "engine/base/Encoding.h"

#include <gtest/gtest.h>

TEST(Encoding, GoesThereAndBack) {
    for (auto [bytes, text] : {std::pair{"", ""}, {"f", "Zg=="}, {"fo", "Zm8="}, {"foo", "Zm9v"},
                               {"\xff\xfe\xfd?", "//79Pw=="}}) {
        EXPECT_EQ(toBase64(bytes), text);
        EXPECT_EQ(fromBase64(text), bytes);
    }
    // White space is skipped wherever it stands, even between the padding signs.
    EXPECT_EQ(fromBase64(" Z\ng = = \r\n"), "f");
    for (const char* bad : {"Z", "Zg", "Zg=", "====", "Z===", "Zg==Zg==", "Zg=a", "Z-__", "Zm9v\x80"})
        EXPECT_FALSE(fromBase64(bad)) << bad;
    EXPECT_EQ(md5("abc"), "900150983cd24fb0d6963f7d28e17f72");
    EXPECT_EQ(sha1("abc"), "a9993e364706816aba3e25717850c26c9cd0d89d");
    // ね is three UTF-8 bytes and so becomes three escapes.
    EXPECT_EQ(percentEncoded("a-Z_.~9 &/ね"), "a-Z_.~9%20%26%2F%E3%81%AD");
}
