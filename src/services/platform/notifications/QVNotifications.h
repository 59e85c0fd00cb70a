#pragma once
#include "core/events/FastAction.h"
#include "core/systems/MonoSingleton.h"
#include "services/platform/notifications/NotificationsNativeBridge.h"

// The game's interface to the device's notifications. Lives in the global scene.
class QVNotifications : public MonoSingleton<QVNotifications> {
public:
    NotificationsNativeBridge& Bridge(); // created at the first call

    void LocaliseNotificationChannels(std::string channelName, std::string channelDescription);
    void RegisterForNotifications() { Bridge().RegisterForNotifications(); }
    bool IsPermissionGranted() { return Bridge().IsPermissionGranted(); }

    void ScheduleLocalNotification(std::string message, DateTime fireDate, NotificationIdentifier notificationId,
                                   std::string category, std::string title = {});
    bool CancelNotification(const NotificationIdentifier& identifier) {
        return Bridge().CancelNotification(identifier);
    }
    bool CancelAllNotifications() { return Bridge().CancelAllNotifications(); }

    void ClearNotificationBadge() { Bridge().ClearNotificationBadge(); }
    void ClearAllReceived() { Bridge().ClearAllReceived(); }
    auto GetReceivedNotificationData() { return Bridge().GetReceivedNotificationData(); }

    // Returns the token that a server needs to send push notifications to this device. Empty until the operating system
    // has provided a token.
    const std::string& GetPushToken();
    const std::string& CachedPushToken() const { return m_cachedPushToken; }
    void Native_ReceivedPushToken(const std::string& token);

    FastAction<const ReceivedNotificationData&> OnReceivedNotification;
    FastAction<std::string_view> OnReceivedPushToken;

private:
    std::optional<NotificationsNativeBridge> m_notificationsNativeBridge;
    std::string m_cachedPushToken;

    DESCRIBE(QVNotifications, MonoSingleton<QVNotifications>, Native_ReceivedPushToken)
};
