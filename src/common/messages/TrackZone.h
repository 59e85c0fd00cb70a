#pragma once
#include "engine/base/Enumeration.h"

namespace GameServerAPI {

// Never change names or values: the server uses the values, and saves contain the names.
ENUMERATION(TrackZone, Invalid = -1, Saltmere, Temple, Beach, Verdmoor, Cloudspire, Rimeholt, Fungmoor, Deprecated1,
            Deprecated2)

}

using GameServerAPI::TrackZone;
