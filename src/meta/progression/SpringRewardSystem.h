#pragma once
#include "core/systems/ISystem.h"

// Chooses the rewards of spring jumps. A system of the application.
// Stand-in: there are none.
class SpringRewardSystem : public PlainSystem {};
