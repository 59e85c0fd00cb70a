#pragma once

// Leads a new player through the menus.
// Stand-in: everybody may do everything.
class FTUEManager {
public:
    static bool AllowNormalGameplay() { return true; }
};
