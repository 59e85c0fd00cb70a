/*
 * Feeds command lines to the option parser and checks three things: where each value ends up, what
 * a refused line is told, and what the help lists. Values come out of the returned object, or out
 * of settings that parsing changes on the way. An option declared here goes through the same route
 * as the engine's own.
 */
#include "engine/device/Options.h"
#include "engine/device/Device.h"
#include "engine/io/Folders.h"
#include "engine/text/Strings.h"
#include <gmock/gmock.h>

using namespace engine;
using testing::AllOf;
using testing::HasSubstr;
using testing::Not;

namespace {

Result<Options> Parse(std::string_view line) { return Options::Parse(Split(line, ' ')); }

Setting<std::string> motto("test-motto", "", "what the test's own option was given");
// Constructing the row is enough: Parse and Help find it with no further call. Its handler ignores
// the Options object and writes to the setting above.
const OptionRow mottoOption({"--motto", "TEXT", "an option from outside the engine",
                             [](std::string_view value, Options&) {
                                 motto.Set(std::string(value));
                                 return Result<>();
                             }});

TEST(Options, TakeTheirValues) {
    // A pair is split at its first equals sign, so "model=a=b" gives the model "a=b" and
    // "9=b=c.png" the path "b=c.png".
    const Options options =
        Parse("--headless --size 300x400 --seed -5 --data here --frame-time 0.02 --frames 9 --scene ring "
              "--set model=a=b --picture 1=a.png --picture 9=b=c.png --pictures 3=run --motto go")
            .value();
    EXPECT_TRUE(options.headless);
    EXPECT_EQ(std::pair(options.size->width, options.size->height), std::pair(300, 400));
    EXPECT_EQ(options.seed, -5);
    EXPECT_EQ(options.frameTime, 0.02f);
    EXPECT_EQ(options.frames, 9);
    EXPECT_EQ(options.scene, "ring");
    EXPECT_EQ(options.pictures.at(1).path, "b=c.png");
    EXPECT_EQ(options.series->frame, 3);
    EXPECT_EQ(Folders::Data(), "here");
    EXPECT_EQ(Device::model(), "a=b");
    EXPECT_EQ(motto(), "go");
}

TEST(Options, SayInOneLineWhatWouldBeRight) {
    // Each hint needs to be only a part of the message. 4294967296 is 2 to the power of 32, one
    // more than 32 bits can hold. In "--data --headless", the second word must not be taken for
    // the folder.
    const std::pair<const char*, const char*> cases[] = {
        {"--hedless", "did you mean --headless?"},
        {"go", "--help"},
        {"--size", "--size WIDTHxHEIGHT"},
        {"--data --headless", "--data FOLDER"},
        {"--size 720", "720x1280"},
        {"--size 99999x1", "from 1 to"},
        {"--seed 4294967296", "32 bits"},
        {"--frame-time NaN", "above 0"},
        {"--frames 0", "from 1 up"},
        {"--frames many", "from 1 up"},
        {"--set memory", "NAME=VALUE"},
        {"--set memmory=1", "memory"},
        {"--set memory=much", "much"},
        {"--picture a.png", "60=title.png"},
        {"--picture 10=a.png --frames 9", "beyond the last frame"},
        {"--pictures 0=run", "from 1 up"},
        {"--touches missing.txt", "missing.txt"},
    };
    for (const auto& [line, hint] : cases) {
        const Result<Options> options = Parse(line);
        ASSERT_FALSE(options) << line;
        EXPECT_THAT(options.error(), AllOf(HasSubstr(hint), Not(HasSubstr("\n")))) << line;
    }
}

TEST(Options, HelpListsAddedRowsAndSettings) {
    EXPECT_THAT(Options::Help(), AllOf(HasSubstr("--frames N"), HasSubstr("--motto TEXT"), HasSubstr("test-motto")));
}

}
