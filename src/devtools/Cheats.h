#pragma once

// The developers' switches.
// Stand-in: all are off.
class Cheats {
public:
    static bool AutoWinDanceGames() { return false; }
};
