#pragma once

// The page on which the player chooses boosters for the next run.
// Stand-in: there is no page, and so there are no slots to fill.
class MenuBoosters {
public:
    static void RequestFillBoosters() {}
};
