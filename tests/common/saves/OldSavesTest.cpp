/*
 * Checks which replaced, damaged or cloud saves are kept in the old-saves folder. Each kept save
 * gets the next number in its file name, so the listed names tell both which saves remain and in
 * what order they were stored.
 */
#include "common/saves/OldSaves.h"
#include "engine/io/Files.h"
#include "engine/io/Paths.h"
#include "support/TemporaryFolder.h"
#include "support/WorldTest.h"

namespace {

using testing::ElementsAre, testing::SizeIs;
using KeptSaves = WorldTest;

TEST_F(KeptSaves, AreTheNewestWithinTheirBoundsAndNeverOneTwice) {
    const TemporaryFolder data;
    const OldSaves saves(data.Path());
    const auto names = [&] {
        std::vector<std::string> names;
        for (const std::string& path : Files::List(data / "old-saves").value())
            names.emplace_back(Paths::FileName(path));
        return names;
    };
    for (const char* text : {"a", "b", "a"}) saves.Keep("replaced", text).value();
    // The second "a" pushes out the first one and takes a new number.
    EXPECT_THAT(names(), ElementsAre("00002-replaced.txt", "00003-replaced.txt"));

    // A save that is larger than the limit for all saves is kept until the next one is stored. It must not replace
    // other saves.
    Files::Write(data / "save.txt", std::string(OldSaves::largestTotal + 1, 'x')).value();
    saves.Take("damaged", data / "save.txt").value();
    EXPECT_THAT(names(), ElementsAre("00002-replaced.txt", "00003-replaced.txt", "00004-damaged.txt"));
    // The oversized save 4 now counts towards the total and goes, while the smaller, older ones
    // stay.
    saves.Keep("cloud", "c").value();
    EXPECT_THAT(names(), ElementsAre("00002-replaced.txt", "00003-replaced.txt", "00005-cloud.txt"));

    saves.DeleteAll().value();
    for (char letter = 'a'; letter < 'f'; ++letter)
        saves.Keep("cloud", std::string(OldSaves::largestTotal / 2, letter)).value();
    // The newest save does not count, so two older halves just fit beside it.
    EXPECT_THAT(names(), ElementsAre("00003-cloud.txt", "00004-cloud.txt", "00005-cloud.txt"));
    for (int i = 0; i < 2 * OldSaves::most; ++i) saves.Keep("cloud", std::to_string(i)).value();
    EXPECT_THAT(names(), SizeIs(OldSaves::most));
    // Five saves and another 2 * 30 make 65.
    EXPECT_EQ(names().back(), "00065-cloud.txt");
}

}
