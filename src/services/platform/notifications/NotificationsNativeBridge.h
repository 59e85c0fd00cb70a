#pragma once
#include "core/Engine.h"
#include "core/QVCRC32.h"
#include "engine/text/Date.h"

struct NotificationIdentifier {
    std::string Type;
    int Identifier = 0; // a new notification replaces an earlier one with the same number
};

ENUMERATION(ReceivedNotificationType, Local = QVCRC32::GenerateInt("Local"), Remote = QVCRC32::GenerateInt("Remote"))

struct ReceivedNotificationData {
    std::string Title, Message;
    ReceivedNotificationType Type = ReceivedNotificationType::Local;
};

// Simulates the device's notification service: keeps a list of the scheduled notifications, but never shows any. Owned
// by QVNotifications.
class NotificationsNativeBridge {
public:
    static constexpr std::string_view NotificationChannelId = "game_notifications";

    struct Notification {
        std::string title, message;
        DateTime fireDate; // UTC
        NotificationIdentifier identifier;
        std::string category;
    };
    // Name and description under which the device's settings list the game's notifications.
    struct Channel {
        std::string name, description;
    };

    // Returns the notifications in the order of the ScheduleLocalNotification calls.
    std::span<const Notification> Planned() const { return m_planned; }
    const Channel& GetChannel() const { return m_channel; }

    void UpdateNotificationChannelLocalisation(Channel channel) { m_channel = std::move(channel); }
    void RegisterForNotifications(); // asks for the permission at the first call only
    bool IsPermissionGranted() const { return true; }

    void ScheduleLocalNotification(Notification notification);
    bool CancelNotification(const NotificationIdentifier& identifier);
    bool CancelAllNotifications();

    void ClearNotificationBadge() const;
    void ClearAllReceived() const;
    std::optional<std::map<std::string, std::string>> GetReceivedNotificationData() const { return {}; }

private:
    std::vector<Notification> m_planned;
    Channel m_channel;
    bool m_isRegistered = false;
};
