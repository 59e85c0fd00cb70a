#pragma once
#include "engine/base/Enumeration.h"

// Tells which plug-ins can be used now.
// Stand-in: only videos are ever missing, and it is no component that shows or removes objects.
class ObjectMonitor {
public:
    FLAG_ENUMERATION(PlugIns, MoreGames = 1, Social = 2, Offers = 4, Videos = 8, NuvaroNetwork = 16)

    static bool CheckPlugInsAvailable(PlugIns needed);
};
