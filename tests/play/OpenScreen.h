#pragma once

#include "app/stacks/KanvuRoot.h"

// Shows any page, overlay or dialog, with something to tell.
void OpenScreen(Ref<KanvuRoot> screen);
