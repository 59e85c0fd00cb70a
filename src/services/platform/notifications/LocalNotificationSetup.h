#pragma once
#include "core/Engine.h"
#include "engine/text/Date.h"

// The numbers of these types are stored in saves, and identify the notifications on the device.
ENUMERATION(LocalNotificationType, External, WheelOfFortuneFreeSpinAvailable, MissionCooldownEnded,
            CharacterEventStarted = 4, CharacterEventEndsSoon = 8)

// Settings for all reminders of one type.
struct LocalNotificationData {
    LocalNotificationType m_type = LocalNotificationType::External;
    // Reminders with a low number are scheduled first. With 0, a reminder keeps its time even if that is at night or
    // close to another reminder.
    int m_priority = 0;
    std::string m_localisationID;
    // Delay of the reminder in minutes. If negative, the reminder comes earlier than requested.
    int m_scheduleOffset = 0;
    std::string m_formatString;
    bool m_localiseFormatString = false; // true if m_formatString is the id of a text

    DESCRIBE(LocalNotificationData, void, m_type, m_priority, m_localisationID, m_scheduleOffset, m_formatString,
             m_localiseFormatString)
};

// The game's types of reminder, the shortest time between two reminders, and the night hours without reminders.
class LocalNotificationSetup : public Asset {
public:
    std::span<const LocalNotificationData> ClientGameNotifications() const { return m_localGameNotifications; }
    TimeSpan NotificationWindowLength() const { return TimeSpan::FromMinutes(std::max(m_notificationWindowLength, 0)); }

    // Returns the given time, or the next morning if it is night in the device's time zone. Both times are in UTC.
    DateTime FirstWakingTime(DateTime utc) const;

private:
    std::vector<LocalNotificationData> m_localGameNotifications;
    // Night hours in local time, during which most reminders are postponed. The hours must include midnight. Otherwise,
    // both times are ignored.
    std::string m_sleepTimeStart = "20:00", m_sleepTimeEnd = "08:00";
    int m_notificationWindowLength = 0; // minimum time between two reminders, in minutes

    DESCRIBE(LocalNotificationSetup, Asset, m_localGameNotifications, m_sleepTimeStart, m_sleepTimeEnd,
             m_notificationWindowLength)
};
