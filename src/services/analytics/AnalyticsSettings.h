#pragma once
#include "services/analytics/library/IAnalyticsSettings.h"
#include <vector>

// This game's settings for the analytics library. Events go to the address in the setting "analytics", and only after
// the player's consent.
class AnalyticsSettings final : public IAnalyticsSettings {
public:
    // The default address. The program itself answers it, and drops the events.
    static constexpr std::string_view localReceiver = "https://analytics.zoltvrisk.invalid/prod/analytics-receiver";

    // Frequent events, such as button presses, are collected only in the periods that GameData sets. `alwaysCollected`
    // lists categories of events that are collected at any time.
    explicit AnalyticsSettings(std::vector<int> alwaysCollected = {}) : m_alwaysCollected(std::move(alwaysCollected)) {}

    std::string_view GameID() const override { return "0000000001"; }
    std::string_view Environment() const override { return "prod"; }
    std::string_view ServerBaseURL() const override;
    bool SendData() const override;
    int MaxQueueLength() const override { return 3; }
    int MaxSendAttempts() const override { return 3; }
    bool PersistentEventIndex() const override { return false; }

    bool IsAnalyticsEventsSendingAllowed() const override;
    bool IsAnalyticsEventsCollectionAllowed() const override { return true; }
    bool IsAnalyticsEventToManualQueueCollectionEnabled(int category) const override;
    bool IsApplicationQuitting() const override;

private:
    std::vector<int> m_alwaysCollected;
};
