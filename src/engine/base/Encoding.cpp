/*
 * Turns bytes into Base64, hexadecimal digests and percent-encoded text, and Base64 back into
 * bytes. Decoding goes by a table, built at compile time, that gives each byte its digit value or
 * marks it as blank or bad. OpenSSL computes the digests.
 */
#include "engine/base/Encoding.h"

#include <openssl/evp.h>

#include <algorithm>
#include <array>
#include <utility>

namespace {
constexpr std::string_view digits64 = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";
constexpr std::string_view blanks = " \t\r\n\v\f";
// Both marks lie above the digit values 0 to 63, which lets the decoder test four table values
// with one comparison.
constexpr uint8_t blank = 64, bad = 65;

constexpr auto values64 = [] {
    std::array<uint8_t, 256> values;
    values.fill(bad);
    for (char c : blanks) values[uint8_t(c)] = blank;
    for (size_t i = 0; i < digits64.size(); ++i) values[uint8_t(digits64[i])] = uint8_t(i);
    return values;
}();

std::string hex(std::string_view bytes, const char* digits) {
    std::string text;
    for (uint8_t byte : bytes) {
        text += digits[byte >> 4];
        text += digits[byte & 15];
    }
    return text;
}

std::string digest(const EVP_MD* kind, std::string_view bytes) {
    char buffer[EVP_MAX_MD_SIZE];
    unsigned size = 0;
    EVP_Digest(bytes.data(), bytes.size(), reinterpret_cast<unsigned char*>(buffer), &size, kind, nullptr);
    return hex({buffer, size}, "0123456789abcdef");
}
}  // namespace

std::string toBase64(std::string_view bytes) {
    std::string text((bytes.size() + 2) / 3 * 4, '=');
    char* out = text.data();
    // Bytes past the end read as zero. The cast to uint8_t keeps bytes from 0x80 up from being
    // sign-extended into the rest of the group.
    auto bits = [&bytes](size_t at) { return uint32_t(uint8_t(at < bytes.size() ? bytes[at] : 0)); };
    for (size_t i = 0; i < bytes.size(); i += 3, out += 4) {
        uint32_t group = bits(i) << 16 | bits(i + 1) << 8 | bits(i + 2);
        // One byte needs two digits, two need three and three need four; the other places keep the
        // '=' from the fill. "A" becomes "QQ==".
        size_t digits = std::min<size_t>(bytes.size() - i, 3) + 1;
        for (size_t k = 0; k < digits; ++k) out[k] = digits64[group >> (18 - 6 * k) & 63];
    }
    return text;
}

std::optional<std::string> fromBase64(std::string_view text) {
    std::string bytes(text.size() / 4 * 3 + 3, '\0');
    char* out = bytes.data();
    auto put = [&out](uint32_t group) {
        for (int shift = 16; shift >= 0; shift -= 8) *out++ = char(group >> shift);
    };
    uint32_t group = 0;
    int count = 0, padding = 0;
    for (size_t i = 0; i < text.size(); ++i) {
        // Long texts are nearly all whole groups of digits.
        for (; count == 0 && padding == 0 && i + 4 <= text.size(); i += 4) {
            uint32_t a = values64[uint8_t(text[i])], b = values64[uint8_t(text[i + 1])];
            uint32_t c = values64[uint8_t(text[i + 2])], d = values64[uint8_t(text[i + 3])];
            if ((a | b | c | d) >= blank) break;
            put(a << 18 | b << 12 | c << 6 | d);
        }
        // The loop above may have used up the text, in which case text[i] would lie past its end.
        if (i == text.size()) break;
        uint8_t value = text[i] == '=' ? 0 : values64[uint8_t(text[i])];
        if (value == blank) continue;
        // Padding counts as a zero digit, so that it completes its group. After it, only blanks
        // and more padding may follow.
        if (value == bad || (padding && text[i] != '=')) return {};
        padding += text[i] == '=';
        group = group << 6 | value;
        count = (count + 1) % 4;
        if (count == 0) put(std::exchange(group, 0));
    }
    if (count || padding > 2) return {};
    // Drops the zero bytes that padding stood for: "QQ==" writes three bytes and keeps one.
    bytes.resize(out - bytes.data() - padding);
    return bytes;
}

std::string md5(std::string_view bytes) { return digest(EVP_md5(), bytes); }
std::string sha1(std::string_view bytes) { return digest(EVP_sha1(), bytes); }

std::string percentEncoded(std::string_view text) {
    constexpr std::string_view plain = "-_.~";
    std::string out;
    // Goes byte by byte, so a letter of several UTF-8 bytes gives several escapes: "é" becomes
    // "%C3%A9".
    for (char c : text) {
        bool kept = (c >= '0' && c <= '9') || (c >= 'A' && c <= 'Z') || (c >= 'a' && c <= 'z') || plain.find(c) != plain.npos;
        out += kept ? std::string(1, c) : "%" + hex({&c, 1}, "0123456789ABCDEF");
    }
    return out;
}
