#pragma once
#include "core/logging/ConditionalOutput.h"
#include "core/systems/ISystem.h"
#include "services/platform/notifications/ActiveLocalNotification.h"

// Schedules the reminders that the device shows while the game is closed. The device gets them when the game loses the
// focus. They are cancelled when the game gets the focus back.
class LocalNotificationManager : public PlainSystem, public IConditionalLogger {
public:
    using LocalNotificationType = ::LocalNotificationType;
    ENUMERATION(ExistingNotificationReplacement, Never, IfExistingIsLater, Always)

    static constexpr std::string_view BundleName = "localnotifications", AssetName = "LocalGameNotificationConfig";

    LocalNotificationManager();

    void InitialiseFromAgeGate();
    bool CanScheduleNotification() const;

    // Requests a reminder. Times are in UTC. `formatText` replaces {0} in the message. Returns false if the request is
    // ignored, for example because an earlier reminder is kept.
    bool RequestClientDataNotification(LocalNotificationType type, DateTime requestedTime, DateTime latestScheduledDate,
                                       ExistingNotificationReplacement replacementType,
                                       std::string_view notificationID = {}, std::string_view formatText = {});
    void RemoveNotification(LocalNotificationType type, std::string_view notificationID = {});

    // Defines a reminder that is not in the content files. RequestExternalDataNotification can then request it by its
    // identifier.
    void AddExternalGameNotification(std::string identifier, int priority, std::string localisationId,
                                     std::string formatString = {}, bool localiseFormatString = false);
    void RequestExternalDataNotification(std::string_view uniqueNotificationId, DateTime requestedTime,
                                         DateTime latestScheduledDate, bool canReplaceExistingNotification);

    std::span<const ActiveLocalNotification> ActiveNotifications() const { return m_activeGameNotifications; }

private:
    void InitialiseSystem();
    void ShutdownSystem();
    void StringTableHandler() const;
    const LocalNotificationData* FindTemplate(LocalNotificationType type, std::string_view id) const;

    void Event_OnApplicationFocus(bool focus);
    void ScheduleNotificationsOnDevice();
    void ScheduleActiveNotifications();
    std::optional<DateTime> FindNextAvailableTimeToScheduleNotification(const ActiveLocalNotification& wanted) const;

    void Event_OnGameDataSaveRequest();
    void Event_OnGameDataLoaded(const ActiveProperties& properties);
    void ClearAllNotificationsFromSaveData();

    Ref<LocalNotificationSetup> m_notificationSetup;
    std::map<LocalNotificationType, LocalNotificationData> m_clientGameNotificationLibrary;
    std::map<std::string, LocalNotificationData, std::less<>> m_externalGameNotificationLibrary;

    std::vector<ActiveLocalNotification> m_activeGameNotifications;
    bool m_scheduledTimesNeedRefresh = true, m_initialisedFromAgeGate = false;
    int m_lastSavedNotificationCount = 0;
};
