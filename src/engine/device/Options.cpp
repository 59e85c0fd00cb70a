#include "engine/device/Options.h"
#include "engine/base/Loader.h"
#include "engine/base/Setting.h"
#include "engine/io/Files.h"
#include "engine/io/Folders.h"
#include "engine/text/Numbers.h"
#include <algorithm>
#include <fmt/format.h>

namespace engine {
namespace {

using Row = OptionRow::Text;
using Text = std::string_view;

constexpr int largestSide = 8192;

std::pair<Text, Text> CutAt(Text text, char mark) {
    const std::size_t at = text.find(mark);
    return {text.substr(0, at), at == Text::npos ? Text() : text.substr(at + 1)};
}

template <bool Options::* flag> Result<> TakeSwitch(Text, Options& options) {
    options.*flag = true;
    return {};
}

Result<> TakeScene(Text value, Options& options) {
    options.scene = value;
    return {};
}

Result<> TakeTouches(Text value, Options& options) {
    const Result<std::string> text = Files::ReadText(value);
    if (!text) return Failure(text.error());
    Result<TouchScript> script = TouchScript::Parse(*text, value);
    if (!script) return Failure(script.error());
    options.touches = std::move(*script);
    return {};
}

Result<> TakeSize(Text value, Options& options) {
    const auto [left, right] = CutAt(value, 'x');
    const int width = ParseNumber<int>(left).value_or(0), height = ParseNumber<int>(right).value_or(0);
    if (std::min(width, height) < 1 || std::max(width, height) > largestSide)
        return Failure(fmt::format("it takes width and height from 1 to {}, such as 720x1280", largestSide));
    options.size = {width, height};
    return {};
}

Result<> TakeSeed(Text value, Options& options) {
    options.seed = ParseNumber<std::int32_t>(value);
    if (!options.seed) return Failure("it takes a whole number of 32 bits");
    return {};
}

Result<> TakeData(Text value, Options&) {
    Folders::SetData(std::string(value));
    return {};
}

Result<> TakeFrameTime(Text value, Options& options) {
    options.frameTime = ParseNumber<float>(value);
    if (!(options.frameTime > 0.0f && options.frameTime <= 60.0f))
        return Failure("it takes seconds above 0, up to 60, such as 0.02");
    return {};
}

Result<> TakeFrames(Text value, Options& options) {
    options.frames = ParseNumber<int>(value);
    if (options.frames < 1) return Failure("it takes a whole number from 1 up");
    return {};
}

Result<> TakeSetting(Text value, Options&) {
    if (!value.contains('=')) return Failure("it takes NAME=VALUE; --help lists the names");
    const auto [name, text] = CutAt(value, '=');
    return SettingBase::SetByName(name, text);
}

std::optional<Options::Pictures> ParsePictures(Text value) {
    const auto [number, path] = CutAt(value, '=');
    const int frame = ParseNumber<int>(number).value_or(0);
    if (frame < 1 || path.empty()) return {};
    return Options::Pictures{frame, std::string(path)};
}

Result<> TakePicture(Text value, Options& options) {
    const auto picture = ParsePictures(value);
    if (!picture) return Failure("it takes a frame from 1 up and a file, such as 60=title.png");
    options.pictures.push_back(*picture);
    return {};
}

Result<> TakeSeries(Text value, Options& options) {
    options.series = ParsePictures(value);
    if (!options.series) return Failure("it takes a count of frames from 1 up and a folder, such as 30=run");
    return {};
}

std::vector<Row>& Table() {
    static std::vector<Row> table = {
        {"--help", "", "shows this", &TakeSwitch<&Options::help>},
        {"--headless", "", "runs without a window and sound, as fast as possible", &TakeSwitch<&Options::headless>},
        {"--size", "WIDTHxHEIGHT", "size of the window; by default 720x1280 at 96 dots per inch, or less to fit",
         &TakeSize},
        {"--seed", "N", "seed of the random numbers", &TakeSeed},
        {"--data", "FOLDER", "folder for saves and caches; by default, in the user's data folder", &TakeData},
        {"--frame-time", "SECONDS", "game time for each frame; by default real time, or 1/60 with --headless",
         &TakeFrameTime},
        {"--frames", "N", "quits after N frames, with exit code 1 if an error was logged", &TakeFrames},
        {"--set", "NAME=VALUE", "changes one of the settings below", &TakeSetting},
        {"--scene", "NAME", "shows a scene or a template alone", &TakeScene},
        {"--touches", "FILE", "plays a script with lines like \"3.5 tap PlayButton\" or \"5 swipe left\"",
         &TakeTouches},
        {"--picture", "N=FILE", "saves frame N as PNG; may be given several times", &TakePicture},
        {"--pictures", "EVERY=FOLDER", "saves a picture every so many frames", &TakeSeries},
    };
    return table;
}

Failure UnknownOption(Text name) {
    std::vector<Text> names;
    for (const Row& row : Table()) names.push_back(row.name);
    const Text nearest = NearestName(name, names);
    if (nearest.empty()) return Failure(fmt::format("no option \"{}\"; --help lists them", name));
    return Failure(fmt::format("no option \"{}\"; did you mean {}?", name, nearest));
}

}

OptionRow::OptionRow(const Text& text) { Table().push_back(text); }

Result<Options> Options::Parse(std::span<const std::string> arguments) {
    Options options;
    for (auto next = arguments.begin(); next != arguments.end();) {
        const Text name = *next++;
        const auto row = std::ranges::find(Table(), name, &Row::name);
        if (row == Table().end()) return UnknownOption(name);

        Text value;
        if (!row->value.empty()) {
            if (next != arguments.end()) value = *next++;
            if (value.empty() || value.starts_with("--"))
                return Failure(fmt::format("{0} lacks its value: {0} {1}", name, row->value));
        }
        if (const Result<> taken = row->take(value, options); !taken)
            return Failure(fmt::format("{} {} is wrong: {}", name, value, taken.error()));
    }
    for (const Pictures& picture : options.pictures)
        if (options.frames && picture.frame > *options.frames)
            return Failure(fmt::format("--picture {} lies beyond the last frame, {}", picture.frame, *options.frames));
    return options;
}

std::string Options::Help() {
    std::string help = "Options:\n";
    for (const Row& row : Table())
        help += fmt::format("  {:26}{}\n", fmt::format("{} {}", row.name, row.value), row.help);
    help += "\nSettings:\n";
    for (const SettingBase* setting : SettingBase::All())
        help += fmt::format("  {:26}{}\n", setting->Name(), setting->Help());
    return help;
}

}
