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

// The parsed command line. Options that change a Setting take effect during Parse.
struct Options {
    // If the command line is wrong, returns an error text of one line. It says what is wrong and what would be right.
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
    std::string scene; // a single scene or template to show; empty for the whole game
    TouchScript touches;
    std::vector<Pictures> pictures; // screenshots to save: each has the number of its frame and the path of its file
    std::optional<Pictures> series; // saves every n-th frame: Pictures::frame is n, and Pictures::path is the folder
};

// An option of the command line. The game adds its own options as variables in source files:
//   const OptionRow eventsOption({"--events", "FILE", "writes all events into a file", &TakeEventsFile});
class OptionRow {
public:
    struct Text {
        std::string_view name;
        std::string_view value; // the value's name in the help text; empty if the option takes no value
        std::string_view help;
        // Called before the World exists. If the value is wrong, returns an error text that says how to write the
        // option correctly.
        Result<> (*take)(std::string_view value, Options& options);
    };

    explicit OptionRow(const Text& text);
};

}
