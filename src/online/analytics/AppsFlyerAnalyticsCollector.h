#pragma once

#include <string_view>

#include "common/PaymentMethod.h"

struct StoreEntry;

// Builds the events that tell where players came from.
// Stand-in: nothing is sent.
class AppsFlyerAnalyticsCollector {
public:
    ENUMERATION(AdPosition, MainMenu, WheelOfFortune, DailyReward, Revive, GameOver, MapPreRun, MapPostRun, Tickets,
                FreeRings, Store, CharacterUpgrades)

    // Where the player is, for the next adverts.
    static void SetAdPosition(AdPosition) {}
    static void AfTutorialCompletionEvent(std::string_view /*step*/, std::string_view /*code*/) {}
    static void AfAchievementUnlockedEvent(std::string_view /*achievement*/, std::string_view /*rewards*/) {}
    static void AfLevelAchievedEvent(std::string_view /*level*/, int /*percent*/) {}
    static void ZqDailySpinEvent(std::string_view /*prize*/, int /*quantity*/, int /*cost*/) {}
    static void AfSpentCreditsEvent(const StoreEntry&, PaymentMethod) {}
    static void ZqPveRunEndEvent(std::string_view /*endState*/) {}
};
