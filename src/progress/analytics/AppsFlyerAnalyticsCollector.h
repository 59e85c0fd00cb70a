#pragma once
#include "common/PaymentMethod.h"
#include <optional>
#include <string_view>

struct StoreEntry;
struct StoreQuote;

// Sends analytics reports to the AttributionSdk. No function throws: if a report can't be sent, the failure is logged,
// and the report is lost.
class AppsFlyerAnalyticsCollector {
public:
    using Text = std::string_view;

    ENUMERATION(AdPosition, MainMenu, WheelOfFortune, DailyReward, Revive, GameOver, MapPreRun, MapPostRun, Tickets,
                FreeRings, Store, CharacterUpgrades)

    // The event is sent once the player's age and id are known.
    static void AfLoginEvent();
    // Reports the player's balances and statistics. The event is sent once the save is loaded and the player's age and
    // id are known.
    static void ZqPlayerStateEvent(int loadingSeconds);
    static void ZqSessionEndEvent(int totalSeconds);

    static void AfTutorialCompletionEvent(Text step, Text order);
    // `runStatus` is "completed", "cancelled" or "retry". It is ignored if there is a `deathReason`.
    static void ZqPveRunEndEvent(Text runStatus, std::optional<Text> deathReason);
    static void AfAchievementUnlockedEvent(Text achievementID, Text rewards);
    static void AfLevelAchievedEvent(Text level, int percentage);
    static void ZqDailySpinEvent(const StoreEntry& prize, int cost);
    static void AfSpentCreditsEvent(const StoreEntry& entry, const StoreQuote& paid);

    // Tells analytics in which part of the game the next adverts are shown, for example AdPosition::Store.
    static void SetAdPosition(AdPosition position);
    // Reports to analytics that an advert has started, and counts the advert. Both names must be in lower case.
    static void AdStartedEvent(Text providerName, Text adTypeName);
    static void AdEndEvent(Text providerName, Text adTypeName, Text success);
};
