#pragma once
#include "core/systems/ISystem.h"

// Sets the player tasks and pays for them. A system of the application.
// Stand-in: there are no missions.
class MissionSystem : public PlainSystem {};
