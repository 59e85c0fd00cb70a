#pragma once

// Knows the bosses of the active content set.
// Stand-in: there are none.
class BossContentManager {
public:
    static bool IsAnyActiveBosses() { return false; }
    static int GetTVType() { return -1; } // the next boss's picture on the screens of springs
};
