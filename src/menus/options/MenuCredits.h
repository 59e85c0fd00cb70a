#pragma once

#include "shell/stacks/MenuRoot.h"

class MenuCredits : public MenuRoot {
    DESCRIBE(MenuCredits, MenuRoot)
};
