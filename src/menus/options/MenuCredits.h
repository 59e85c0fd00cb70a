#pragma once

#include "shell/stacks/MenuRoot.h"

// The page of thanks.
class MenuCredits : public MenuRoot {
    DESCRIBE(MenuCredits, MenuRoot)
};
