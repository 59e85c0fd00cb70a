#pragma once
#include "services/platform/notifications/LocalNotificationSetup.h"

class ActiveProperties;

// A reminder that a system of the game has requested. Owned by the LocalNotificationManager. All dates are in UTC.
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

    // Stores the reminder in the save. The names of its properties contain the index, as in
    // "ActiveNotification_0_NotificationID".
    void SaveToPropertyStore(int index) const;
    void LoadFromPropertyStore(const ActiveProperties& properties, int index); // doesn't set m_notificationData
    static std::optional<LocalNotificationType> SavedType(const ActiveProperties& properties, int index);
    static void RemoveFromPropertyStore(int index);

    LocalNotificationData m_notificationData;
    std::string m_externalNotificationID, m_formatStringOverride;
    DateTime m_requestedDate, m_latestScheduledDate;
    DateTime m_scheduledDate; // when the device will show the reminder; unset until a time has been chosen
};
