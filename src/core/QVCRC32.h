/*
 * Computes a table-driven CRC, which for ASCII text and bytes can run at compile time. Generate
 * changes the case of each letter as it goes and feeds the result to Step. Text with any other
 * character goes to GenerateBeyondAscii instead.
 */
#pragma once
#include <array>
#include <cstdint>
#include <span>
#include <string_view>

// Hashes a name to the 32-bit number that identifies it in tables and files. Saved games contain these numbers, so the
// results must never change.
class QVCRC32 {
public:
    enum class Case : int { Upper, Lower, AsIs };

    // This is the reflected CRC-32 polynomial. The usual final inversion is left out, so results
    // are the complement of a standard CRC-32.
    static constexpr std::uint32_t Polynomial = 0xEDB88320, CRCSeed = 0xFFFFFFFF;
    static constexpr int TableSize = 256;

    // Returns the hash of `text`, or 0 if `text` is empty.
    static constexpr std::uint32_t Generate(std::string_view text, Case stringCase = Case::Upper) {
        std::uint32_t hash = CRCSeed;
        for (const char letter : text) {
            // Drops the hash so far, because the other function starts again from the first
            // character.
            if (letter & 0x80) return GenerateBeyondAscii(text, stringCase);
            hash = Step(hash, InCase(letter, stringCase));
        }
        // Without this check, empty text would return CRCSeed.
        return text.empty() ? 0 : hash;
    }
    static constexpr std::uint32_t Generate(std::span<const std::uint8_t> bytes) {
        std::uint32_t hash = CRCSeed;
        for (const std::uint8_t byte : bytes) hash = Step(hash, byte);
        return bytes.empty() ? 0 : hash;
    }
    static constexpr std::int32_t GenerateInt(std::string_view text, Case stringCase = Case::Upper) {
        // Keeps the same 32 bits, so hashes from 0x80000000 up become negative.
        return std::int32_t(Generate(text, stringCase));
    }

private:
    static constexpr std::uint32_t Step(std::uint32_t hash, std::uint32_t unit) {
        return s_table[(hash ^ unit) & 0xFF] ^ hash >> 8;
    }
    static constexpr char InCase(char letter, Case stringCase) {
        if (stringCase == Case::Upper && letter >= 'a' && letter <= 'z') return letter - 'a' + 'A';
        if (stringCase == Case::Lower && letter >= 'A' && letter <= 'Z') return letter - 'A' + 'a';
        return letter;
    }
    static std::uint32_t GenerateBeyondAscii(std::string_view text, Case stringCase);

    static constexpr std::array<std::uint32_t, TableSize> s_table = [] {
        std::array<std::uint32_t, TableSize> table{};
        for (std::uint32_t index = 0; index < TableSize; ++index) {
            std::uint32_t entry = index;
            // For example, index 128 is shifted down to 1 in seven rounds, and the eighth makes it
            // Polynomial.
            for (int bit = 0; bit < 8; ++bit) entry = entry & 1 ? entry >> 1 ^ Polynomial : entry >> 1;
            table[index] = entry;
        }
        return table;
    }();
};
