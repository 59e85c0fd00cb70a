#pragma once

#include "shell/stacks/MenuRoot.h"

// An empty page, for moments when no other page should be visible.
class MenuEmpty : public MenuRoot {
public:
    bool IsBackButtonAllowed() override { return false; }

    DESCRIBE(MenuEmpty, MenuRoot)
};
