/*
 * Enciphers and deciphers texts block by block, with tables that join substitution and mixing. The
 * constructor expands the key into one block for each round, and derives from these a second set
 * for the way back. encipher and decipher turn a single block; EncryptRJ256 and DecryptRJ256 chain
 * the blocks and handle filling and Base64. A block is eight columns of four bytes, row 0 in the
 * lowest byte of each word, and all helpers rely on that order.
 */
#include "net/EncryptDecrypt256.h"

#include <bit>

#include "engine/app/Settings.h"
#include "engine/base/Encoding.h"

namespace {
constexpr size_t blockSize = 32;
// Blocks of eight columns need these steps; the 0, 1, 2, 3 of AES would give another cipher.
constexpr int shifts[] = {0, 1, 3, 4};  // by which the rows of a block move in each round

// Doubling in the field of 256 elements: the bit pushed out at the top comes back as 0x1b, so 0x80
// becomes 0x1b.
constexpr uint8_t doubled(uint8_t a) { return uint8_t(a << 1 ^ (a >> 7) * 0x1b); }

// Adds up the doublings of a that the bits of b select: for b = 9 these are a and 8a.
constexpr uint8_t product(uint8_t a, uint8_t b) {
    uint8_t sum = 0;
    for (; b; b >>= 1, a = doubled(a))
        if (b & 1) sum ^= a;
    return sum;
}

constexpr uint32_t word(uint8_t a, uint8_t b, uint8_t c, uint8_t d) {
    return a | uint32_t(b) << 8 | uint32_t(c) << 16 | uint32_t(d) << 24;
}
constexpr uint8_t byte(uint32_t word, int row) { return uint8_t(word >> 8 * row); }

/// What a byte of each row adds to the columns of the next round: substitution and mixing in one look-up.
struct Tables {
    std::array<uint8_t, 256> box{}, inverseBox{};
    std::array<std::array<uint32_t, 256>, 4> mix{}, unmix{};

    constexpr Tables() {
        // Each pass multiplies p by 3 and divides q by 3, so their product stays 1. The first pass
        // gives p = 3, q = 0xf6 and box[3] = 0x7b. As the powers of 3 reach all 255 values but 0,
        // the loop ends when p is 1 again.
        uint8_t p = 1, q = 1;  // 3^n and its inverse, over all n
        do {
            p ^= doubled(p);
            q ^= q << 1;
            q ^= q << 2;
            q ^= q << 4;
            if (q & 0x80) q ^= 0x09;
            box[p] = q ^ std::rotl(q, 1) ^ std::rotl(q, 2) ^ std::rotl(q, 3) ^ std::rotl(q, 4) ^ 0x63;
        } while (p != 1);
        // 0 has no inverse and is never reached by the loop.
        box[0] = 0x63;
        for (int i = 0; i < 256; ++i) inverseBox[box[i]] = uint8_t(i);

        for (int i = 0; i < 256; ++i) {
            uint8_t s = box[i], t = inverseBox[i];
            uint32_t mixed = word(doubled(s), s, s, doubled(s) ^ s);
            uint32_t unmixed = word(product(t, 14), product(t, 9), product(t, 13), product(t, 11));
            // A byte one row further down adds the same four products one row further down, hence
            // the rotation.
            for (int row = 0; row < 4; ++row) {
                mix[row][i] = std::rotl(mixed, 8 * row);
                unmix[row][i] = std::rotl(unmixed, 8 * row);
            }
        }
    }
};
constexpr Tables tables;

uint32_t substituted(uint32_t word) {
    return ::word(tables.box[byte(word, 0)], tables.box[byte(word, 1)], tables.box[byte(word, 2)], tables.box[byte(word, 3)]);
}

/// Undoes the mixing of a column.
uint32_t unmixed(uint32_t word) {
    uint32_t result = 0;
    // The unmix tables undo the substitution as well; looking the byte up in box first cancels
    // that and leaves the unmixing alone.
    for (int row = 0; row < 4; ++row) result ^= tables.unmix[row][tables.box[byte(word, row)]];
    return result;
}

template <class Block>
Block load(const char* bytes) {
    Block block;
    for (uint32_t& column : block) {
        // The parameters of word are unsigned bytes, so a negative char does not spill into the
        // other rows.
        column = word(bytes[0], bytes[1], bytes[2], bytes[3]);
        bytes += 4;
    }
    return block;
}

template <class Block>
void store(const Block& block, char* bytes) {
    for (uint32_t column : block)
        for (int row = 0; row < 4; ++row) *bytes++ = char(byte(column, row));
}

template <class Block>
Block operator^(Block a, const Block& b) {
    for (size_t i = 0; i < a.size(); ++i) a[i] ^= b[i];
    return a;
}
}  // namespace

EncryptDecrypt256::EncryptDecrypt256() : EncryptDecrypt256(Settings::text("cipher-key"), Settings::text("cipher-vector")) {}

EncryptDecrypt256::EncryptDecrypt256(std::string_view key, std::string_view vector) {
    // Shorter texts are filled with zeros and longer ones cut, as load reads exactly 32 bytes.
    auto whole = [](std::string_view text) {
        std::string bytes(text);
        bytes.resize(blockSize);
        return load<Block>(bytes.data());
    };
    vector_ = whole(vector);

    keys_[0] = whole(key);
    uint8_t constant = 1;
    for (int round = 1; round <= rounds; ++round) {
        const Block& last = keys_[round - 1];
        Block& next = keys_[round];
        // The rotation moves row 1 to row 0, and the constant touches row 0 only. It doubles with
        // each round: 1, 2, 4 up to 0x80, then 0x1b in the ninth.
        next[0] = last[0] ^ substituted(std::rotr(last[7], 8)) ^ constant;
        // Keys of eight columns have a second substitution at column 4, without rotation.
        for (int i = 1; i < columns; ++i) next[i] = last[i] ^ (i == 4 ? substituted(next[3]) : next[i - 1]);
        constant = doubled(constant);
    }

    for (int round = 0; round <= rounds; ++round) {
        inverseKeys_[round] = keys_[rounds - round];
        if (round == 0 || round == rounds) continue;
        // decipher unmixes before it adds the key, so the key must be unmixed too. The first and
        // last rounds have no mixing beside them and keep theirs.
        for (uint32_t& column : inverseKeys_[round]) column = unmixed(column);
    }
}

EncryptDecrypt256::Block EncryptDecrypt256::encipher(Block block) const {
    block = block ^ keys_[0];
    for (int round = 1; round < rounds; ++round) {
        // Starting from the round's key adds it. The result needs a block of its own, since each
        // column draws on four columns of the old one: column 6 takes its row 3 from (6 + 4) % 8 =
        // 2.
        Block next = keys_[round];
#pragma GCC unroll 8
        for (int i = 0; i < columns; ++i)
#pragma GCC unroll 4
            for (int row = 0; row < 4; ++row) next[i] ^= tables.mix[row][byte(block[(i + shifts[row]) % columns], row)];
        block = next;
    }
    // The last round has no mixing, so it uses the plain box.
    Block last = keys_[rounds];
    for (int i = 0; i < columns; ++i)
        for (int row = 0; row < 4; ++row)
            last[i] ^= uint32_t(tables.box[byte(block[(i + shifts[row]) % columns], row)]) << 8 * row;
    return last;
}

EncryptDecrypt256::Block EncryptDecrypt256::decipher(Block block) const {
    block = block ^ inverseKeys_[0];
    for (int round = 1; round < rounds; ++round) {
        Block next = inverseKeys_[round];
#pragma GCC unroll 8
        for (int i = 0; i < columns; ++i)
#pragma GCC unroll 4
            for (int row = 0; row < 4; ++row)
                next[i] ^= tables.unmix[row][byte(block[(i + columns - shifts[row]) % columns], row)];
        block = next;
    }
    Block last = inverseKeys_[rounds];
    for (int i = 0; i < columns; ++i)
        for (int row = 0; row < 4; ++row)
            last[i] ^= uint32_t(tables.inverseBox[byte(block[(i + columns - shifts[row]) % columns], row)]) << 8 * row;
    return last;
}

std::string EncryptDecrypt256::EncryptRJ256(std::string_view text) const {
    std::string bytes(text);
    // Rounds up to whole blocks: 33 bytes become 64, 32 stay 32, and an empty text stays empty.
    bytes.resize((text.size() + blockSize - 1) / blockSize * blockSize);
    // Each call starts from the vector again, so every text can be deciphered by itself.
    Block chained = vector_;
    for (size_t at = 0; at < bytes.size(); at += blockSize) {
        chained = encipher(load<Block>(&bytes[at]) ^ chained);
        store(chained, &bytes[at]);
    }
    return toBase64(bytes);
}

std::optional<std::string> EncryptDecrypt256::DecryptRJ256(std::string_view text) const {
    auto bytes = fromBase64(text);
    if (!bytes || bytes->size() % blockSize) return {};
    Block chained = vector_;
    for (size_t at = 0; at < bytes->size(); at += blockSize) {
        // Copied before store overwrites it, because the next block is chained to the enciphered
        // bytes.
        Block block = load<Block>(&(*bytes)[at]);
        store(decipher(block) ^ chained, &(*bytes)[at]);
        chained = block;
    }
    return bytes;
}
