#pragma once
#include "core/systems/ISystem.h"
#include "engine/text/Date.h"

// Plans the reminders that the device shows. A system of the application.
// Stand-in: it keeps the time of one reminder of each type, and tells the device of none.
class LocalNotificationManager : public PlainSystem {
public:
    ENUMERATION(LocalNotificationType, External, WheelOfFortuneFreeSpinAvailable, MissionCooldownEnded,
                CharacterEventStarted = 4, CharacterEventEndsSoon = 8)
    ENUMERATION(ExistingNotificationReplacement, Never, IfExistingIsLater, Always)

    void RequestClientDataNotification(LocalNotificationType type, DateTime timeUtc, DateTime /*latestUtc*/,
                                       ExistingNotificationReplacement replacement) {
        DateTime& planned = m_planned.try_emplace(type, timeUtc).first->second;
        if (replacement == ExistingNotificationReplacement::Always) planned = timeUtc;
        if (replacement == ExistingNotificationReplacement::IfExistingIsLater) planned = std::min(planned, timeUtc);
    }
    void RemoveNotification(LocalNotificationType type) { m_planned.erase(type); }
    const std::map<LocalNotificationType, DateTime>& Planned() const { return m_planned; }

private:
    std::map<LocalNotificationType, DateTime> m_planned;
};
