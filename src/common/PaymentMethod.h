#pragma once
#include "engine/base/Enumeration.h"

// How an entry of the store, or an upgrade, is paid.
ENUMERATION(PaymentMethod, None = -1, Rings, StarRings, Money, Web, Free, External, Mixed, EventLinked, Unpurchasable,
            Gems, CharacterCards)
