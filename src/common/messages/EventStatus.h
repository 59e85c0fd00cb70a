#pragma once
#include "engine/base/Enumeration.h"

namespace GameServerAPI {

// Never change names or values: the server uses the values, and saves contain the names.
ENUMERATION(EventStatus, Scheduled = 165001305, AboutToStart = -1605643722, Ongoing = 892306120, Ended = 1495919360,
            Closed = 197162397)

}
