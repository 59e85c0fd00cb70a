#pragma once
#include "engine/base/Enumeration.h"

namespace GameServerAPI {

// Never change names or values: the server uses the values, and saves contain the names.
ENUMERATION(CharacterCardRarity, Common = -353679320, Rare = 1088195316, Epic = -794607046, Legendary = -2034032688)

}

using GameServerAPI::CharacterCardRarity;
