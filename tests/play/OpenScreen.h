#pragma once

#include "shell/stacks/KanvuRoot.h"

// Every registered page, overlay and dialog, in this order.
std::vector<Ref<KanvuRoot>> AllScreens();

// Shows any page, overlay or dialog, with something to tell.
void OpenScreen(Ref<KanvuRoot> screen);
