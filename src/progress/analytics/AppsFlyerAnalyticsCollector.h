#pragma once
#include <string_view>

#include "common/PaymentMethod.h"

struct StoreEntry;
struct StoreQuote;

// The few reports from which the AttributionSdk learns what players are worth, wherever they came from. Each is handed
// over at once; nothing is queued or stored. None of them throws: a failure is logged and costs that report.
class AppsFlyerAnalyticsCollector {
public:
    using Text = std::string_view;

    ENUMERATION(AdPosition, MainMenu, WheelOfFortune, DailyReward, Revive, GameOver, MapPreRun, MapPostRun, Tickets,
                FreeRings, Store, CharacterUpgrades)

    // These two wait until the player's age and id are known.
    static void AfLoginEvent();
    static void ZqPlayerStateEvent(int loadingSeconds);
    static void ZqSessionEndEvent(int totalSeconds);

    static void AfTutorialCompletionEvent(Text step, Text order);
    static void ZqPveRunEndEvent(Text runStatus, Text deathReason); // "completed", "cancelled" or "retry"
    static void AfAchievementUnlockedEvent(Text achievementID, Text rewards);
    static void AfLevelAchievedEvent(Text level, int percentage);
    static void ZqDailySpinEvent(const StoreEntry& prize, int cost);
    static void AfSpentCreditsEvent(const StoreEntry& entry, const StoreQuote& paid);

    // Where the player is, for the next adverts.
    static void SetAdPosition(AdPosition position);
    // The names are in lower case.
    static void AdStartedEvent(Text providerName, Text adTypeName);
    static void AdEndEvent(Text providerName, Text adTypeName, Text success);
};
