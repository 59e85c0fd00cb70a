#pragma once

#include "shell/stacks/MenuRoot.h"

// The page for when none is to be seen.
class MenuEmpty : public MenuRoot {
public:
    bool IsBackButtonAllowed() override { return false; }

    DESCRIBE(MenuEmpty, MenuRoot)
};
