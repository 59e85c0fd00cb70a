#pragma once
#include "common/Edition.h"
#include "shell/stacks/DialogRoot.h"

class Dialog_RateMe : public DialogRoot {
public:
    bool Display();
    bool CanShow() override { return Edition::asksForRating; }
    void YesRateMe();

    DESCRIBE(Dialog_RateMe, DialogRoot, Display, YesRateMe)
};
