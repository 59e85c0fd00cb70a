#include "services/platform/notifications/ActiveLocalNotification.h"
#include "common/localisation/StringTable.h"
#include "common/saves/ActiveProperties.h"
#include "common/saves/PropertyStore.h"
#include "common/time/TimeValidation.h"
#include "common/time/Utilities.h"
#include "engine/text/PooledText.h"
#include "engine/text/Strings.h"

namespace {

constexpr std::string_view typeProperty = "NotificationType", idProperty = "NotificationID",
                           overrideProperty = "FormatStringOverride";

constexpr std::pair<std::string_view, DateTime ActiveLocalNotification::*> dateProperties[] = {
    {"ScheduledDate", &ActiveLocalNotification::m_scheduledDate},
    {"LatestScheduledDate", &ActiveLocalNotification::m_latestScheduledDate},
    {"RequestedDate", &ActiveLocalNotification::m_requestedDate},
};

PooledText Name(int index, std::string_view property) {
    return FormatPooled("ActiveNotification_{}_{}", index, property);
}

}

bool ActiveLocalNotification::HasExpired() const {
    return HasScheduledDate() && (TimeValidation::GetCurrentTimeUtc() > m_scheduledDate || IsTooLate(m_scheduledDate));
}

std::string ActiveLocalNotification::GetLocalisedNotificationText() const {
    const LocalNotificationData& kind = m_notificationData;
    const Strings message = StringTable::GetStringID(kind.m_localisationID);
    if (!IsBlank(m_formatStringOverride)) return StringTable::Format(message, m_formatStringOverride);
    if (IsBlank(kind.m_formatString)) return StringTable::GetString(message);
    return StringTable::Format(message, kind.m_localiseFormatString ? StringTable::GetString(kind.m_formatString)
                                                                    : kind.m_formatString);
}

std::string_view ActiveLocalNotification::GetCategory() const {
    switch (NotificationType()) {
        using enum LocalNotificationType;
    case WheelOfFortuneFreeSpinAvailable: return "Wheel";
    case MissionCooldownEnded: return "Mission";
    case CharacterEventStarted:
    case CharacterEventEndsSoon: return "CharacterToken";
    default: return "Unknown";
    }
}

std::string_view ActiveLocalNotification::GetAnalyticsServerClientType() const {
    return NotificationType() == LocalNotificationType::External ? "server" : "client";
}

void ActiveLocalNotification::UpdateRequestedDate(DateTime newDate, DateTime newLatestScheduleDate) {
    m_requestedDate = newDate;
    m_latestScheduledDate = newLatestScheduleDate;
    m_scheduledDate = {};
}

void ActiveLocalNotification::SaveToPropertyStore(int index) const {
    PropertyStore::Store(Name(index, typeProperty), int(NotificationType()));
    PropertyStore::Store(Name(index, idProperty), m_externalNotificationID);
    for (const auto& [property, date] : dateProperties)
        PropertyStore::Store(Name(index, property), Utilities::DateTimeToString(this->*date));
    PropertyStore::Store(Name(index, overrideProperty), m_formatStringOverride);
}

std::optional<LocalNotificationType> ActiveLocalNotification::SavedType(const ActiveProperties& properties, int index) {
    if (!properties.DoesPropertyExist(Name(index, idProperty))) return {};
    return LocalNotificationType(properties.GetInt(Name(index, typeProperty)));
}

void ActiveLocalNotification::LoadFromPropertyStore(const ActiveProperties& properties, int index) {
    m_externalNotificationID = properties.GetString(Name(index, idProperty));
    for (const auto& [property, date] : dateProperties) this->*date = properties.GetDateTime(Name(index, property));
    m_formatStringOverride = properties.GetString(Name(index, overrideProperty));
}

void ActiveLocalNotification::RemoveFromPropertyStore(int index) {
    for (const std::string_view property : {typeProperty, idProperty, overrideProperty})
        PropertyStore::Remove(Name(index, property));
    for (const auto& [property, date] : dateProperties) PropertyStore::Remove(Name(index, property));
}
