#pragma once
#include "app/stacks/MenuRoot.h"

// The page of a paused run. It resumes through the count-down, also on the back key, or gives the run up.
// Stand-in: it shows neither missions nor the cards of the run.
class PauseScreen : public MenuRoot {
public:
    bool OnBackButton() override;
    void Action_Quit();

    DESCRIBE(PauseScreen, MenuRoot, Action_Quit)
};
