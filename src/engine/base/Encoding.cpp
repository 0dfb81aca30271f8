#include "engine/base/Encoding.h"

#include <openssl/evp.h>

#include <array>

namespace {
constexpr std::string_view digits64 = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";
constexpr std::string_view blanks = " \t\r\n\v\f";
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
    std::string text;
    text.reserve((bytes.size() + 2) / 3 * 4);
    for (size_t i = 0; i < bytes.size(); i += 3) {
        auto part = bytes.substr(i, 3);
        uint32_t bits = 0;
        for (size_t k = 0; k < 3; ++k) bits = bits << 8 | (k < part.size() ? uint8_t(part[k]) : 0);
        for (size_t k = 0; k < 4; ++k) text += k <= part.size() ? digits64[bits >> (18 - 6 * k) & 63] : '=';
    }
    return text;
}

std::optional<std::string> fromBase64(std::string_view text) {
    std::string bytes;
    bytes.reserve(text.size() / 4 * 3);
    uint32_t bits = 0;
    int count = 0, padding = 0;
    for (char c : text) {
        uint8_t value = c == '=' ? 0 : values64[uint8_t(c)];
        if (value == blank) continue;
        if (value == bad || (padding && c != '=')) return {};
        padding += c == '=';
        bits = bits << 6 | value;
        if (++count % 4) continue;
        for (int shift = 16; shift >= 0; shift -= 8) bytes += char(bits >> shift);
    }
    if (count % 4 || padding > 2) return {};
    bytes.resize(bytes.size() - padding);
    return bytes;
}

std::string md5(std::string_view bytes) { return digest(EVP_md5(), bytes); }
std::string sha1(std::string_view bytes) { return digest(EVP_sha1(), bytes); }

std::string percentEncoded(std::string_view text) {
    constexpr std::string_view plain = "-_.~";
    std::string out;
    for (char c : text) {
        bool kept = (c >= '0' && c <= '9') || (c >= 'A' && c <= 'Z') || (c >= 'a' && c <= 'z') || plain.find(c) != plain.npos;
        out += kept ? std::string(1, c) : "%" + hex({&c, 1}, "0123456789ABCDEF");
    }
    return out;
}
