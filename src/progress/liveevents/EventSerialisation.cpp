/*
 * Reads the JSON text of a stored event into a record and updates or queries that record. Read
 * builds the current list of effects from the older list if the current one is empty. In the older
 * list each effect is JSON text that holds a further JSON text with its progress. Read clears the
 * older list afterwards, so its callers find effects only in m_serialised.
 */
#include "progress/liveevents/EventSerialisation.h"
#include "core/json/JSONRecord.h"
#include "core/time/TimeUtils.h"
#include "engine/text/Strings.h"
#include "services/server/home/EventMessage.h"

namespace ZoltVrisk::Server {
namespace {

struct DeprecatedEffectSerialisation {
    int m_effectId = 0;
    std::string m_effect, m_uniqueInstanceId;

    DESCRIBE(DeprecatedEffectSerialisation, void, m_effectId, m_effect, m_uniqueInstanceId)
};

struct DeprecatedEffectProgressSerialisation {
    std::string m_effectProgressJson;
    bool m_completed = false;

    DESCRIBE(DeprecatedEffectProgressSerialisation, void, m_effectProgressJson, m_completed)
};

// Converts the effects in an older save. Returns an empty list if one of them can't be read.
std::vector<EventEffectSerialisationData> MigrateDeprecatedSerialisation(std::span<const std::string> texts) {
    std::vector<EventEffectSerialisationData> records;
    for (const std::string& text : texts) {
        const auto effect = JSONRecord::Read<DeprecatedEffectSerialisation>(text);
        // An id of 0 is the field's default and counts as unreadable. Returning {} also drops the
        // effects converted so far: if the second of three texts is bad, the result has no
        // records, not one.
        if (!effect || effect->m_effectId == 0 || IsBlank(effect->m_uniqueInstanceId)) return {};
        const auto progress = JSONRecord::Read<DeprecatedEffectProgressSerialisation>(effect->m_effect);
        if (!progress) return {};
        records.push_back(
            {effect->m_effectId, effect->m_uniqueInstanceId, progress->m_effectProgressJson, progress->m_completed});
    }
    return records;
}

}

std::optional<EventSerialisation> EventSerialisation::Read(std::string_view json) {
    Result<EventSerialisation> record = JSONRecord::Read<EventSerialisation>(json);
    if (!record) return {};
    // A failed conversion leaves m_serialised empty, and the event is still returned with its
    // status and date.
    if (record->m_serialised.empty()) record->m_serialised = MigrateDeprecatedSerialisation(record->m_effects);
    record->m_effects.clear();
    return *std::move(record);
}

bool EventSerialisation::SetStatus(GameServerAPI::EventStatus status, DateTime lastChange) {
    const PooledText date = TimeUtils::DateTimeToString(lastChange);
    // Dates are compared in their saved text form, so two moments that give the same text count as
    // unchanged.
    if (m_status == status && m_lastStatusChangeUtc == std::string_view(date)) return false;
    m_status = status;
    m_lastStatusChangeUtc = date;
    return true;
}

std::string_view EventSerialisation::MinimumRequiredClientVersion() const {
    // The other result points into this record, so it must not outlive the record or a change of
    // the field.
    if (m_minimumRequiredClientVersion.empty()) return EventMessage::EventSystemIntroductionVersion;
    return m_minimumRequiredClientVersion;
}

}
