#pragma once
#include "core/systems/ISystem.h"
#include "ui/stacks/MenuEnums.h"

// Queues the announcements of live events between pages. A system of the application.
// Stand-in: none is ever due.
class InterstitialManager : public PlainSystem {
public:
    void ShowAllInterstitials(MenuEnums) {}
};
