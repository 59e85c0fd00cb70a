#pragma once

#include "shell/stacks/KanvuRoot.h"

// Returns every registered page, overlay and dialog, in this order.
std::vector<Ref<KanvuRoot>> AllScreens();

// Shows a page, an overlay or a dialog, with sample content if it needs some.
void OpenScreen(Ref<KanvuRoot> screen);
