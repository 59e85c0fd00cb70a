#pragma once
#include "engine/base/Enumeration.h"

namespace GameServerAPI {

// Never change names or values: the server uses the values.
ENUMERATION(OfferwallPlacementLocation, MainMenu = 1870216400, StoreSection = -627393259, StoreBackout = -1055240029,
            KorvexCurrencyShortfall = -814651842)
ENUMERATION(KorvexShortfallOfferwallLocation, None = -1225125244, LeftButton = 1336080953, RightButton = 975746742)

}
