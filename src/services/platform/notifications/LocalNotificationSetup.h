#pragma once
#include "core/Engine.h"
#include "engine/text/Date.h"

// The numbers are saved, and tell the device's notifications apart.
ENUMERATION(LocalNotificationType, External, WheelOfFortuneFreeSpinAvailable, MissionCooldownEnded,
            CharacterEventStarted = 4, CharacterEventEndsSoon = 8)

// What all reminders of one kind share.
struct LocalNotificationData {
    LocalNotificationType m_type = LocalNotificationType::External;
    int m_priority = 0; // the lowest gets its time first; 0 minds neither the night nor the others
    std::string m_localisationID;
    int m_scheduleOffset = 0; // minutes after the requested time
    std::string m_formatString;
    bool m_localiseFormatString = false; // it is the id of a text

    DESCRIBE(LocalNotificationData, void, m_type, m_priority, m_localisationID, m_scheduleOffset, m_formatString,
             m_localiseFormatString)
};

// The game's kinds of reminder, how far apart they must be, and the night in which none may ring.
class LocalNotificationSetup : public Asset {
public:
    std::span<const LocalNotificationData> ClientGameNotifications() const { return m_localGameNotifications; }
    TimeSpan NotificationWindowLength() const { return TimeSpan::FromMinutes(std::max(m_notificationWindowLength, 0)); }

    // The moment itself, or if the device's zone has night then, the morning after it. Both are in UTC.
    DateTime FirstWakingTime(DateTime utc) const;

private:
    std::vector<LocalNotificationData> m_localGameNotifications;
    std::string m_sleepTimeStart = "20:00", m_sleepTimeEnd = "08:00"; // off unless it spans midnight
    int m_notificationWindowLength = 0;                               // minutes

    DESCRIBE(LocalNotificationSetup, Asset, m_localGameNotifications, m_sleepTimeStart, m_sleepTimeEnd,
             m_notificationWindowLength)
};
