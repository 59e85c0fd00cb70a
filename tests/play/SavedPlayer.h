#pragma once
#include <string>
#include <string_view>
#include <vector>

// Makes a data folder with the save of a player after the 12th, 30th or 75th day. Returns the options that start the
// game on the next morning: Boot(SavedPlayer(12)). The saves come from `./test --month` and are in tests/play/saves.
std::vector<std::string> SavedPlayer(int day);

// Copies the game's save to saves/day-N.txt beside the test program. To renew the saves for SavedPlayer, run `./test
// --month` and copy them from there.
void SavePlayer(std::string_view dataFolder, int day);
