#pragma once
#include "services/platform/notifications/LocalNotificationSetup.h"

class ActiveProperties;

// One reminder that somebody has asked for. The LocalNotificationManager owns it. All its dates are in UTC.
struct ActiveLocalNotification {
    LocalNotificationType NotificationType() const { return m_notificationData.m_type; }
    int Priority() const { return m_notificationData.m_priority; }
    bool HasScheduledDate() const { return m_scheduledDate.IsSet(); }
    bool IsTooLate(DateTime date) const { return m_latestScheduledDate.IsSet() && date > m_latestScheduledDate; }
    bool HasExpired() const;

    std::string GetLocalisedNotificationText() const;
    std::string_view GetCategory() const;
    std::string_view GetAnalyticsServerClientType() const;

    void UpdateRequestedDate(DateTime newDate, DateTime newLatestScheduleDate);

    // Under the names that begin with "ActiveNotification_" and the index.
    void SaveToPropertyStore(int index) const;
    void LoadFromPropertyStore(const ActiveProperties& properties, int index); // all but its kind
    static std::optional<LocalNotificationType> SavedType(const ActiveProperties& properties, int index);
    static void RemoveFromPropertyStore(int index);

    LocalNotificationData m_notificationData;
    std::string m_externalNotificationID, m_formatStringOverride;
    DateTime m_requestedDate, m_latestScheduledDate;
    DateTime m_scheduledDate; // what the last search has found
};
