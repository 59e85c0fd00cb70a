#pragma once
#include "engine/base/Enumeration.h"

// How the player pays for a store entry or an upgrade.
ENUMERATION(PaymentMethod, None = -1, Rings, StarRings, Money, Web, Free, External, Mixed, EventLinked, Unpurchasable,
            Gems, CharacterCards)
