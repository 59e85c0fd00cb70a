#pragma once
#include "engine/base/Result.h"
#include "engine/device/TouchScript.h"
#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

// What the command line asks of one run of the program. Options that stand for settings change those at once.
struct Options {
    // The failure is one line that says what is wrong and what would be right.
    static Result<Options> Parse(std::span<const std::string> arguments);
    static std::string Help(); // all options and settings

    struct Size {
        int width = 0, height = 0;
    };
    struct Pictures {
        int frame = 0;
        std::string path;
    };

    bool help = false, headless = false;
    std::optional<Size> size;
    std::optional<std::int32_t> seed;
    std::optional<float> frameTime;
    std::optional<int> frames;
    std::string scene; // empty for the whole game
    TouchScript touches;
    std::vector<Pictures> pictures; // one frame into one file
    std::optional<Pictures> series; // one every so many frames into a folder
};

// A row of the option table. The game adds one of its own as a variable of a source file:
//   const OptionRow eventsOption({"--events", "FILE", "writes all events into a file", &TakeEventsFile});
class OptionRow {
public:
    struct Text {
        std::string_view name;
        std::string_view value; // how the help calls it; empty for a switch
        std::string_view help;
        // Runs before there is a world. The failure says what would be right.
        Result<> (*take)(std::string_view value, Options& options);
    };

    explicit OptionRow(const Text& text);
};

}
