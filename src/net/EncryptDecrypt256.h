#pragma once
#include <array>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

/// The one cipher of the game, for requests, replies and table files: Rijndael with a key and blocks of 256 bits (AES has
/// blocks of 128), chained (CBC), the last block filled with zeros, written as Base64.
class EncryptDecrypt256 {
public:
    EncryptDecrypt256();  // with key and vector of the settings
    EncryptDecrypt256(std::string_view key, std::string_view vector);  // 32 bytes each

    std::string EncryptRJ256(std::string_view text) const;
    /// The text comes with the zeros that filled its last block. Nothing for what is no Base64 or no whole number of blocks.
    std::optional<std::string> DecryptRJ256(std::string_view text) const;
    /// A test of itself: logs a sample, its cipher and what comes back.
    void Action() const;

private:
    static constexpr int columns = 8, rounds = 14;
    using Block = std::array<uint32_t, columns>;
    using Keys = std::array<Block, rounds + 1>;

    Block encipher(Block block) const;
    Block decipher(Block block) const;

    Keys keys_;         // for enciphering, a block a round
    Keys inverseKeys_;  // for deciphering, in the order of their use
    Block vector_;
};
