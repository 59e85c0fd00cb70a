/*
 * Pins the hashes that QVCRC32 gives for fixed texts and case modes, at compile time and at run
 * time, because changed numbers would no longer match those already stored.
 */
#include "core/QVCRC32.h"
#include <gmock/gmock.h>

using enum QVCRC32::Case;

static_assert(QVCRC32::Generate("abc", AsIs) == 0xCADBBE3D);

TEST(NameHash, GivesTheNumbersThatStoredFilesHold) {
    const struct {
        const char* text;
        QVCRC32::Case mode;
        std::uint32_t hash;
    } cases[] = {
        {"", Upper, 0},
        {"a", AsIs, 0x174841BC},
        {"abc", Upper, 0x5C7CFCB7},
        {"ABC", AsIs, 0x5C7CFCB7},
        {"AbC", Lower, 0xCADBBE3D},
        {"Łbc", Upper, 0x5C7CFCB7}, // only the low byte of U+0141 is hashed, which is an A
    };
    for (const auto& [text, mode, hash] : cases) EXPECT_EQ(QVCRC32::Generate(text, mode), hash) << text;
    // The signed form has the same bits: 0xCADBBE3D minus 2^32 is -891568579.
    EXPECT_EQ(QVCRC32::GenerateInt("abc", AsIs), -891568579);
}

TEST(NameHash, GoesOverUtf16UnitsAfterMappingTheCase) {
    // U+1F600 is the pair D83D DE00, whose low bytes are 3D and 00.
    const std::uint8_t upperAcute[] = {0xC9}, surrogates[] = {0x3D, 0x00};
    EXPECT_EQ(QVCRC32::Generate("é"), QVCRC32::Generate(upperAcute));
    EXPECT_EQ(QVCRC32::Generate("\U0001F600"), QVCRC32::Generate(surrogates));
}
