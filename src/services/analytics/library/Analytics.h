#pragma once
#include "services/analytics/library/AnalyticsSystem.h"

// Static access to the one AnalyticsSystem.
//   Analytics::Initialise(std::make_unique<AnalyticsSettings>());
class Analytics {
public:
    static bool IsSupported() { return true; }
    static void Initialise(std::unique_ptr<IAnalyticsSettings> settings) { System().Initialise(std::move(settings)); }
    static IAnalyticsSettings* GetAnalyticsSettings() { return System().GetAnalyticsSettings(); }
    static void ApplicationPause(bool paused) { System().ApplicationPause(paused); }
    static void Shutdown() { System().Shutdown(); }

    static int GetEventIndex() { return System().GetEventIndex(); }
    static void ResetEventIndex() { System().ResetEventIndex(); }

    static void PushAnalyticsEventToAutomaticQueue(AnalyticsEventPtr event) {
        System().PushAnalyticsEventToAutomaticQueue(std::move(event));
    }
    static void PushAnalyticsEventToManualQueue(AnalyticsEventPtr event, int category) {
        System().PushAnalyticsEventToManualQueue(std::move(event), category);
    }
    static void ProcessAnalyticsEventImmediately(AnalyticsEventPtr event) {
        System().ProcessAnalyticsEventImmediately(std::move(event));
    }
    static void ProcessManualQueue(int category) { System().ProcessManualQueue(category); }

    static AnalyticsSystem& System() { return Shared<AnalyticsSystem>(); }
};
