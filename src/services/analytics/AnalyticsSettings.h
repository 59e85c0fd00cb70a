#pragma once
#include <vector>

#include "services/analytics/library/IAnalyticsSettings.h"

// How this game uses the analytics library: the receiver of the setting `analytics`, and nothing sent without consent.
class AnalyticsSettings final : public IAnalyticsSettings {
public:
    // A manual queue collects while the tuning holds its window open; these do so at all times.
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
