/*
 * Compares the cipher with known texts in both directions and checks that it refuses input it
 * can't have produced. Both tests share one constant cipher built from two texts of 32 characters.
 */
#include "net/EncryptDecrypt256.h"

#include <gtest/gtest.h>

namespace {
const EncryptDecrypt256 cipher("0123456789abcdefghijklmnopqrstuv", "ZYXWVUTSRQPONMLKJIHGFEDCBA987654");
}

// The expected texts come from another implementation of the cipher.
TEST(Cipher, ReadsAndWritesWhatOthersDo) {
    const std::pair<std::string, const char*> cases[] = {
        {"", ""},
        {"{\"CODE\":200}", "i83i6MT1ja/hqVzYUCsVZ0EIMIqCamPkSdW2VGVDzP4="},
        {"暗号化するテキスト!!!", "UEU8F10WVhWAjWv23HcSfKQMgaAPZs8meUi7AbMnJ4w="},
        {"01234567890123456789012345678901", "ZjBouydQrq/qpM4hfyS2Muly13VKXe6c6kPFilN3E14="},
        {"01234567890123456789012345678901a", "ZjBouydQrq/qpM4hfyS2Muly13VKXe6c6kPFilN3E17MrfXJaPfaR0diZ2ZiSW2ejot/telDzbBa+PBeREkmPg=="},
    };
    for (auto& [text, enciphered] : cases) {
        EXPECT_EQ(cipher.EncryptRJ256(text), enciphered);
        std::string filled = text;
        // Deciphering leaves the zero bytes that fill the last block of 32: 12 bytes come back as
        // 32 and 33 as 64, while 0 and 32 stay as they are.
        filled.resize((text.size() + 31) / 32 * 32);
        EXPECT_EQ(cipher.DecryptRJ256(enciphered), filled);
    }
}

TEST(Cipher, RefusesWhatItCantHaveWritten) {
    // The first text is valid Base64 but holds 31 bytes, one short of a block.
    for (auto text : {"i83i6MT1ja/hqVzYUCsVZ0EIMIqCamPkSdW2VGVDzA==", "no Base64!", "<html>"})
        EXPECT_FALSE(cipher.DecryptRJ256(text)) << text;
}
