#pragma once
#include "app/stacks/MenuEnums.h"
#include "core/systems/ISystem.h"

// Queues the announcements of live events between pages. A system of the application.
// Stand-in: none is ever due.
class InterstitialManager : public PlainSystem {
public:
    void ShowAllInterstitials(MenuEnums) {}
};
