#pragma once
#include "engine/base/Enumeration.h"

namespace GameServerAPI {

// Never change names or values: the server uses the values, and saves contain the names.
ENUMERATION(AnimalFriendType, Invalid = -1, Clukka, Tweelo, Waddo, Snoof, Pomba, Hopsa, Sealo, None = 1000)

}

using GameServerAPI::AnimalFriendType;
