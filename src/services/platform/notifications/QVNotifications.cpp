/*
 * Passes the game's notification requests to a single NotificationsNativeBridge, which is created
 * when first needed. Push tokens come the other way: Native_ReceivedPushToken stores them and
 * tells the listeners.
 */
#include "services/platform/notifications/QVNotifications.h"
#include "core/config/SystemConfiguration.h"
#include "services/platform/notifications/QVNotificationsConfiguration.h"

REGISTER_TYPE(QVNotifications);

NotificationsNativeBridge& QVNotifications::Bridge() {
    if (m_notificationsNativeBridge) return *m_notificationsNativeBridge;
    NotificationsNativeBridge& bridge = m_notificationsNativeBridge.emplace();
    // Gives the new bridge a channel name before its first use. Without an Android asset, the name
    // and description stay empty until LocaliseNotificationChannels sets them.
    if (const auto android =
            SystemConfiguration::GetConfig<QVNotificationsConfiguration>()->AndroidConfigurationAsset())
        bridge.UpdateNotificationChannelLocalisation(android->DefaultChannel());
    return bridge;
}

void QVNotifications::LocaliseNotificationChannels(std::string channelName, std::string channelDescription) {
    Bridge().UpdateNotificationChannelLocalisation({std::move(channelName), std::move(channelDescription)});
}

void QVNotifications::ScheduleLocalNotification(std::string message, DateTime fireDate,
                                                NotificationIdentifier notificationId, std::string category,
                                                std::string title) {
    // The bridge ignores repeated registrations, so this can run before each notification.
    RegisterForNotifications();
    Bridge().ScheduleLocalNotification(
        {std::move(title), std::move(message), fireDate, std::move(notificationId), std::move(category)});
}

const std::string& QVNotifications::GetPushToken() {
    if (m_cachedPushToken.empty()) RegisterForNotifications();
    return m_cachedPushToken;
}

void QVNotifications::Native_ReceivedPushToken(const std::string& token) {
    // Stored before the event is raised, so a listener that calls GetPushToken already gets the
    // new token.
    m_cachedPushToken = token;
    OnReceivedPushToken.Invoke(token);
}
