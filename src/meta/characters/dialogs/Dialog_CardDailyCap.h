#pragma once

// Tells the player before a run that today's cards have all been found.
// Stand-in: there is no dialog, and no cap is ever reached.
class Dialog_CardDailyCap {
public:
    static void Display() {}
};
