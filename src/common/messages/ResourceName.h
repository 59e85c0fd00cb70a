#pragma once
#include "engine/base/Enumeration.h"

namespace GameServerAPI {

// Never change names or values: the server uses the values, and saves contain the names.
ENUMERATION(ResourceName, Any = 229329601, Booster = 801939016, Card = -545355112, Gems = 429669962,
            GoldRings = -682888973, PowerUp = 1513015392, Prismors = -834909552, XP = -1490064472)

}

using GameServerAPI::ResourceName;
