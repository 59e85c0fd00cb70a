#pragma once
#include <string>
#include <string_view>
#include <vector>

// Progress to start with: that of the player of `./test --month` after his 12th, 30th or 75th day, from
// tests/play/saves. It gets a folder of its own below the present data folder. The answer is the options with which the
// game starts on the morning after: Boot(SavedPlayer(12)).
std::vector<std::string> SavedPlayer(int day);

// Writes saves/day-N.txt beside the test program, from the game in that folder. To make them anew, copy them from
// there after `./test --month`.
void SavePlayer(std::string_view dataFolder, int day);
