#pragma once

#include <string_view>

#include "engine/base/Enumeration.h"

// Builds the events that tell where players came from.
// Stand-in: nothing is sent.
class AppsFlyerAnalyticsCollector {
public:
    ENUMERATION(AdPosition, MainMenu, WheelOfFortune, DailyReward, Revive, GameOver, MapPreRun, MapPostRun, Tickets,
                FreeRings, Store, CharacterUpgrades)

    // Where the player is, for the next adverts.
    static void SetAdPosition(AdPosition) {}
    static void ZqPveRunEndEvent(std::string_view /*endState*/) {}
};
