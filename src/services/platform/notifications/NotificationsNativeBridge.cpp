/*
 * Keeps the planned notifications in a list, and passes registration and clearing requests to
 * ServiceCalls.
 */
#include "services/platform/notifications/NotificationsNativeBridge.h"
#include "services/platform/ServiceCalls.h"

void NotificationsNativeBridge::RegisterForNotifications() {
    // The exchange sets the flag and returns its old value, so a second call leaves before it
    // records anything.
    if (std::exchange(m_isRegistered, true)) return;
    ServiceCalls::Record("Notifications.Register", {{"channel", NotificationChannelId}});
}

void NotificationsNativeBridge::ScheduleLocalNotification(Notification notification) {
    // Cancelling first keeps at most one entry per number. A rescheduled notification therefore
    // moves to the end of the list.
    CancelNotification(notification.identifier);
    m_planned.push_back(std::move(notification));
}

bool NotificationsNativeBridge::CancelNotification(const NotificationIdentifier& identifier) {
    // Only the number counts, not Type. The result is true even if nothing matched.
    std::erase_if(m_planned, [&](const Notification& it) { return it.identifier.Identifier == identifier.Identifier; });
    return true;
}

bool NotificationsNativeBridge::CancelAllNotifications() {
    m_planned.clear();
    return true;
}

void NotificationsNativeBridge::ClearNotificationBadge() const { ServiceCalls::Record("Notifications.ClearBadge"); }

void NotificationsNativeBridge::ClearAllReceived() const { ServiceCalls::Record("Notifications.ClearReceived"); }
