#include "play/SavedPlayer.h"
#include "engine/io/Files.h"
#include "engine/io/Folders.h"
#include "engine/io/Paths.h"
#include "support/Sources.h"
#include <fmt/chrono.h>

using namespace engine;

std::vector<std::string> SavedPlayer(int day) {
    const std::string name = fmt::format("day-{}", day), folder = Folders::Data() + "/" + name;
    Files::Write(folder + "/save.txt", Sources::Read("tests/play/saves/" + name + ".txt")).value();
    const std::time_t morning = 1'799'053'200 + day * 86'400; // day 0 is 2027-01-04
    return {"--data", folder, "--set", fmt::format("now={:%FT%H:%M}Z", fmt::gmtime(morning))};
}

void SavePlayer(std::string_view dataFolder, int day) {
    const std::string save = Files::Read(fmt::format("{}/save.txt", dataFolder)).value();
    Files::Write(Paths::Join(Paths::Folder(Folders::Package()), fmt::format("saves/day-{}.txt", day)), save).value();
}
