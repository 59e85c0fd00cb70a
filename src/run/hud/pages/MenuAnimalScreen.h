#pragma once
#include "app/stacks/MenuRoot.h"

// The first page after a run, for the animal friends that it has set free.
// Stand-in: there are no animals to show, so it leads straight on to the results.
class MenuAnimalScreen : public MenuRoot {
public:
    void ShowComplete() override;
    bool IsBackButtonAllowed() override { return false; }
    void Action_GoHome();

private:
    Routine MoveOn();

    DESCRIBE(MenuAnimalScreen, MenuRoot, Action_GoHome)
};
