#pragma once
#include "core/Engine.h"
#include "core/QVCRC32.h"
#include "engine/text/Date.h"

struct NotificationIdentifier {
    std::string Type;
    int Identifier = 0; // a later notification of the same number takes the place of an earlier one
};

ENUMERATION(ReceivedNotificationType, Local = QVCRC32::GenerateInt("Local"), Remote = QVCRC32::GenerateInt("Remote"))

struct ReceivedNotificationData {
    std::string Title, Message;
    ReceivedNotificationType Type = ReceivedNotificationType::Local;
};

// The device's notification service. It keeps the list of what is planned, and delivers nothing. The QVNotifications
// own it.
class NotificationsNativeBridge {
public:
    static constexpr std::string_view NotificationChannelId = "game_notifications";

    struct Notification {
        std::string title, message;
        DateTime fireDate; // UTC
        NotificationIdentifier identifier;
        std::string category;
    };
    // Under which the device's settings list the game's notifications.
    struct Channel {
        std::string name, description;
    };

    std::span<const Notification> Planned() const { return m_planned; } // in the order of planning
    const Channel& GetChannel() const { return m_channel; }

    void UpdateNotificationChannelLocalisation(Channel channel) { m_channel = std::move(channel); }
    void RegisterForNotifications(); // asks for the permission, once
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
