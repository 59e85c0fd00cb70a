#include "play/SavedPlayer.h"
#include "engine/io/Files.h"
#include "engine/io/Folders.h"
#include "engine/io/Paths.h"
#include "support/Sources.h"

using namespace engine;

std::vector<std::string> SavedPlayer(int day) {
    const std::string name = fmt::format("day-{}", day), folder = Folders::Data() + "/" + name;
    Files::Write(folder + "/save.txt", Sources::Read("tests/play/saves/" + name + ".txt")).value();
    return {"--data", folder, "--set", day == 12 ? "now=2027-01-16T09:00Z" : "now=2027-02-03T09:00Z"};
}

void SavePlayer(std::string_view dataFolder, int day) {
    const std::string save = Files::Read(fmt::format("{}/save.txt", dataFolder)).value();
    Files::Write(Paths::Join(Paths::Folder(Folders::Package()), fmt::format("saves/day-{}.txt", day)), save).value();
}
