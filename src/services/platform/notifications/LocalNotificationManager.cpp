#include "services/platform/notifications/LocalNotificationManager.h"
#include "common/bundles/AssetManager.h"
#include "common/events/LoadEvent.h"
#include "common/localisation/StringTable.h"
#include "common/saves/ActiveProperties.h"
#include "common/saves/PropertyStore.h"
#include "common/time/TimeValidation.h"
#include "core/systems/ProcessManager.h"
#include "engine/text/Strings.h"
#include "services/analytics/GameAnalyticsCollector.h"
#include "services/consent/AgeRestriction.h"
#include "services/platform/notifications/QVNotifications.h"

namespace {

const LogCategory<LocalNotificationManager> logCategory;

using Self = LocalNotificationManager;

constexpr std::string_view countProperty = "ActiveLocalNotificationCount";

bool AreUtc(DateTime requested, DateTime latest) {
    return requested.Kind() == DateKind::Utc && (!latest.IsSet() || latest.Kind() == DateKind::Utc);
}

bool IsTooYoung() { return AgeRestriction::IsRestricted(AgeRestriction::RestrictedFeature::PushNotif); }

QVNotifications& Library() { return *ProcessManager::GetSystem<QVNotifications>(); }

}

LocalNotificationManager::LocalNotificationManager() {
    ProcessManager::SubscribeToAction(this, SystemAction::Initialise, Bind<&Self::InitialiseSystem>(this));
    ProcessManager::SubscribeToAction(this, SystemAction::Shutdown, Bind<&Self::ShutdownSystem>(this));
}

void LocalNotificationManager::InitialiseSystem() {
    EventDispatch::RegisterInterest("OnApplicationFocus", this, &Self::Event_OnApplicationFocus);
    EventDispatch::RegisterInterest("OnGameDataSaveRequest", this, &Self::Event_OnGameDataSaveRequest);
    LoadEvent::RegisterInterest(this, &Self::Event_OnGameDataLoaded);
    StringTable::StringsTableHandlers() += Bind<&Self::StringTableHandler>(this);

    m_notificationSetup =
        AssetManager::Instance()->LoadAsset<LocalNotificationSetup>(AssetName, BundleName, /*okIfMissing=*/true);
    if (!m_notificationSetup)
        return QVOutput::LogError("Unable to load file: {} from the Asset Bundle {}", AssetName, BundleName);
    for (const LocalNotificationData& kind : m_notificationSetup->ClientGameNotifications())
        if (!m_clientGameNotificationLibrary.emplace(kind.m_type, kind).second)
            QVOutput::LogError("Attempting to add client notification to library with existing key: {}",
                               NameOf(kind.m_type));
}

void LocalNotificationManager::ShutdownSystem() {
    EventDispatch::UnregisterAllInterest(this);
    LoadEvent::UnregisterInterest(this);
}

void LocalNotificationManager::InitialiseFromAgeGate() {
    if (IsTooYoung()) return;
    Library().RegisterForNotifications();
    Library().CancelAllNotifications();
    m_initialisedFromAgeGate = true;
    // StringTableHandler() passes localised texts to QVNotifications. Call it here because QVNotifications may not have
    // existed when the texts were loaded.
    StringTableHandler();
}

bool LocalNotificationManager::CanScheduleNotification() const {
    return m_notificationSetup && m_initialisedFromAgeGate && !IsTooYoung();
}

void LocalNotificationManager::StringTableHandler() const {
    if (const Ref<QVNotifications> library = ProcessManager::GetSystemSafe<QVNotifications>())
        library->LocaliseNotificationChannels(StringTable::GetString("NOTIFICATION_CHANNEL_NAME"_text),
                                              StringTable::GetString("NOTIFICATION_CHANNEL_DESCRIPTION"_text));
}

const LocalNotificationData* LocalNotificationManager::FindTemplate(LocalNotificationType type,
                                                                    std::string_view id) const {
    const auto find = [](const auto& library, const auto& key) {
        const auto found = library.find(key);
        return found == library.end() ? nullptr : &found->second;
    };
    return type == LocalNotificationType::External ? find(m_externalGameNotificationLibrary, id)
                                                   : find(m_clientGameNotificationLibrary, type);
}

bool LocalNotificationManager::RequestClientDataNotification(LocalNotificationType type, DateTime requestedTime,
                                                             DateTime latestScheduledDate,
                                                             ExistingNotificationReplacement replacementType,
                                                             std::string_view notificationID,
                                                             std::string_view formatText) {
    if (!AreUtc(requestedTime, latestScheduledDate) || !m_clientGameNotificationLibrary.contains(type)) return false;
    m_scheduledTimesNeedRefresh = true;
    const ActiveLocalNotification wanted{.m_notificationData = m_clientGameNotificationLibrary.at(type),
                                         .m_externalNotificationID = std::string(notificationID),
                                         .m_formatStringOverride = std::string(formatText),
                                         .m_requestedDate = requestedTime,
                                         .m_latestScheduledDate = latestScheduledDate};

    const auto existing =
        std::ranges::find(m_activeGameNotifications, type, &ActiveLocalNotification::NotificationType);
    if (existing == m_activeGameNotifications.end()) {
        m_activeGameNotifications.push_back(wanted);
        return true;
    }
    using enum ExistingNotificationReplacement;
    const bool replaces = (IsBlank(notificationID) && notificationID == existing->m_externalNotificationID) ||
                          replacementType == Always ||
                          (replacementType == IfExistingIsLater && existing->m_requestedDate > requestedTime);
    if (replaces) *existing = wanted;
    return replaces;
}

void LocalNotificationManager::RemoveNotification(LocalNotificationType type, std::string_view notificationID) {
    const auto isMeant = [&](const ActiveLocalNotification& it) {
        return it.NotificationType() == type && it.m_externalNotificationID == notificationID;
    };
    if (std::erase_if(m_activeGameNotifications, isMeant) > 0) m_scheduledTimesNeedRefresh = true;
}

void LocalNotificationManager::AddExternalGameNotification(std::string identifier, int priority,
                                                           std::string localisationId, std::string formatString,
                                                           bool localiseFormatString) {
    const LocalNotificationData kind{.m_priority = priority,
                                     .m_localisationID = std::move(localisationId),
                                     .m_formatString = std::move(formatString),
                                     .m_localiseFormatString = localiseFormatString};
    if (!m_externalGameNotificationLibrary.emplace(identifier, kind).second)
        QVOutput::LogError("Attempting to add a new external notification with existing key: {} ", identifier);
}

void LocalNotificationManager::RequestExternalDataNotification(std::string_view uniqueNotificationId,
                                                               DateTime requestedTime, DateTime latestScheduledDate,
                                                               bool canReplaceExistingNotification) {
    if (!AreUtc(requestedTime, latestScheduledDate)) return;
    m_scheduledTimesNeedRefresh = true;
    const auto existing = std::ranges::find(m_activeGameNotifications, uniqueNotificationId,
                                            &ActiveLocalNotification::m_externalNotificationID);
    if (existing != m_activeGameNotifications.end()) {
        if (canReplaceExistingNotification) existing->UpdateRequestedDate(requestedTime, latestScheduledDate);
    } else if (const LocalNotificationData* kind =
                   FindTemplate(LocalNotificationType::External, uniqueNotificationId)) {
        m_activeGameNotifications.push_back({*kind, std::string(uniqueNotificationId)});
        m_activeGameNotifications.back().UpdateRequestedDate(requestedTime, latestScheduledDate);
    }
}

void LocalNotificationManager::Event_OnApplicationFocus(bool focus) {
    if (!CanScheduleNotification()) return;
    if (!focus) return ScheduleNotificationsOnDevice();
    Library().CancelAllNotifications();
    Library().ClearNotificationBadge();
}

void LocalNotificationManager::ScheduleNotificationsOnDevice() {
    ScheduleActiveNotifications();
    if (PropertyStore::IsSaveGameLoaded()) PropertyStore::SaveDelayed();
    Library().CancelAllNotifications();
    ConditionalLog("{} reminders are on the device", m_activeGameNotifications.size());
    for (const ActiveLocalNotification& it : m_activeGameNotifications)
        Library().ScheduleLocalNotification(it.GetLocalisedNotificationText(), it.m_scheduledDate,
                                            {ToText(it.NotificationType()), int(it.NotificationType())},
                                            std::string(it.GetCategory()));
}

void LocalNotificationManager::ScheduleActiveNotifications() {
    std::vector<ActiveLocalNotification>& active = m_activeGameNotifications;
    if (std::erase_if(active, std::mem_fn(&ActiveLocalNotification::HasExpired)) > 0)
        m_scheduledTimesNeedRefresh = true;
    if (!std::exchange(m_scheduledTimesNeedRefresh, false)) return;

    for (ActiveLocalNotification& it : active) it.m_scheduledDate = {};
    std::ranges::stable_sort(active, {}, &ActiveLocalNotification::Priority);
    for (ActiveLocalNotification& it : active)
        it.m_scheduledDate = FindNextAvailableTimeToScheduleNotification(it).value_or(DateTime());
    std::erase_if(active, std::not_fn(&ActiveLocalNotification::HasScheduledDate));
}

// Returns the earliest time for a reminder that is not at night and not too close to another reminder. Returns nothing
// if there is no such time.
std::optional<DateTime>
LocalNotificationManager::FindNextAvailableTimeToScheduleNotification(const ActiveLocalNotification& wanted) const {
    DateTime time = wanted.m_requestedDate.AddMinutes(wanted.m_notificationData.m_scheduleOffset);
    // Reminders with priority 0 keep their time, even at night or close to another reminder.
    if (wanted.Priority() == 0) return time;

    const TimeSpan spacing = m_notificationSetup->NotificationWindowLength();
    // Delay the reminder until `time` is neither at night nor too close to another reminder. Give up if `time` is in
    // the past, or too late for the reminder.
    while (time >= TimeValidation::GetCurrentTimeUtc() && !wanted.IsTooLate(time)) {
        const DateTime tried = time;
        for (const ActiveLocalNotification& other : m_activeGameNotifications) {
            const DateTime taken = other.m_scheduledDate;
            if (other.HasScheduledDate() && time >= taken - spacing && time < taken + spacing) time = taken + spacing;
        }
        time = m_notificationSetup->FirstWakingTime(time);
        if (time == tried) return time;
    }
    return {};
}

void LocalNotificationManager::Event_OnGameDataSaveRequest() {
    if (!CanScheduleNotification()) return;
    ClearAllNotificationsFromSaveData();
    for (const ActiveLocalNotification& it : m_activeGameNotifications)
        it.SaveToPropertyStore(m_lastSavedNotificationCount++);
    PropertyStore::Store(countProperty, m_lastSavedNotificationCount);
}

void LocalNotificationManager::Event_OnGameDataLoaded(const ActiveProperties& properties) {
    m_lastSavedNotificationCount = std::clamp(properties.GetInt(countProperty), 0, properties.GetPropertyCount());
    for (int index = 0; index < m_lastSavedNotificationCount; ++index) {
        const std::optional<LocalNotificationType> type = ActiveLocalNotification::SavedType(properties, index);
        if (!type) continue;
        ActiveLocalNotification loaded;
        loaded.LoadFromPropertyStore(properties, index);
        const LocalNotificationData* kind = FindTemplate(*type, loaded.m_externalNotificationID);
        if (!kind) continue;
        loaded.m_notificationData = *kind;

        // Avoid duplicates: if the cloud save is loaded after the local save, both may contain the same reminder.
        std::erase_if(m_activeGameNotifications, [&](const ActiveLocalNotification& it) {
            return FindTemplate(it.NotificationType(), it.m_externalNotificationID) == kind;
        });
        m_activeGameNotifications.push_back(std::move(loaded));
        m_scheduledTimesNeedRefresh = true;
    }
    ClearAllNotificationsFromSaveData();

    for (const ActiveLocalNotification& it : m_activeGameNotifications)
        if (it.HasExpired())
            GameAnalyticsCollector::NotificationSentEvent(it.Priority(), NameOf(it.NotificationType()),
                                                          it.m_scheduledDate, it.GetCategory(),
                                                          it.GetAnalyticsServerClientType());
}

void LocalNotificationManager::ClearAllNotificationsFromSaveData() {
    PropertyStore::Remove(countProperty);
    while (m_lastSavedNotificationCount > 0)
        ActiveLocalNotification::RemoveFromPropertyStore(--m_lastSavedNotificationCount);
}
