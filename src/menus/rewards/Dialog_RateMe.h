#pragma once
#include "shell/stacks/DialogRoot.h"

// Asks the player to rate the game. This edition has no place for ratings, so it never shows.
class Dialog_RateMe : public DialogRoot {
public:
    bool Display();
    bool CanShow() override { return false; }
    void YesRateMe();

    DESCRIBE(Dialog_RateMe, DialogRoot, Display, YesRateMe)
};
