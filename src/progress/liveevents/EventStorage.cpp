#include "progress/liveevents/EventStorage.h"
#include "common/saves/PropertyStore.h"
#include "common/time/TimeValidation.h"
#include "core/json/JSONRecord.h"
#include "core/logging/QVOutput.h"
#include "core/time/TimeUtils.h"
#include "engine/io/BackgroundWriter.h"
#include "engine/io/Files.h"
#include "engine/io/Folders.h"
#include "engine/io/Paths.h"
#include "progress/liveevents/Event.h"
#include "progress/liveevents/EventSerialisation.h"

namespace ZoltVrisk::Server {
namespace {

constexpr double daysParked = 7;

std::string NetworkDataStoragePath() { return Paths::Join(Folders::Data(), EventStorage::fileName); }

// Or as little ahead, by a clock that has gone back since.
bool HasClosedLately(std::string_view text) {
    const std::optional<EventSerialisation> record = EventSerialisation::Read(text);
    const auto closed = record ? TimeUtils::DateTimeFromString(record->m_lastStatusChangeUtc) : std::nullopt;
    return closed && std::abs((TimeValidation::GetCurrentTimeUtc() - *closed).TotalDays()) < daysParked;
}

}

bool EventStorage::LoadProgress(const ActiveProperties& save) {
    const std::string json = save.GetString(property);
    if (json == m_progressDataJson) return false;
    m_progressDataJson = json;
    m_serialisedProgressData = JSONRecord::Read<ProgressData>(json).value_or(ProgressData());
    return true;
}

void EventStorage::LoadCachedNetworkData() {
    const std::string json = Files::ReadText(NetworkDataStoragePath()).value_or("");
    m_serialisedNetworkData = JSONRecord::Read<NetworkData>(json).value_or(NetworkData());
}

std::string EventStorage::CachedMessage(std::string_view uniqueId) const {
    for (const auto& [id, bytes] : m_serialisedNetworkData.m_events)
        if (id == uniqueId) return {bytes.begin(), bytes.end()};
    return {};
}

void EventStorage::Park(const std::string& uniqueId) { Park(uniqueId, SavedText(uniqueId)); }
void EventStorage::Park(Event& event) { Park(event.UniqueId(), TextOf(event)); }

// The time at which it closed is the time since which it has been parked.
void EventStorage::Park(const std::string& uniqueId, std::string_view text) {
    std::optional<EventSerialisation> record = EventSerialisation::Read(text);
    if (!record) return;
    if (std::exchange(record->m_status, EventStatus::Closed) != EventStatus::Closed)
        record->m_lastStatusChangeUtc = TimeUtils::DateTimeToString(TimeValidation::GetCurrentTimeUtc());
    m_parked[uniqueId] = JSONRecord::Write(*record);
}

std::optional<std::string> EventStorage::TakeParked(const std::string& uniqueId) {
    const auto parked = m_parked.extract(uniqueId);
    return parked ? std::optional(parked.mapped()) : std::nullopt;
}

void EventStorage::ForgetLongParked(std::span<const std::string> but) {
    std::erase_if(m_parked, [&](const auto& parked) {
        return !std::ranges::count(but, parked.first) && !HasClosedLately(parked.second);
    });
}

void EventStorage::Store(std::span<const std::unique_ptr<Event>> events) {
    PooledList<std::pair<std::string_view, std::string_view>> progress;
    PooledList<const Event*> stored;
    for (const auto& event : events) {
        const std::string_view text = event->Status() == EventStatus::Closed ? "" : TextOf(*event);
        if (text.empty()) continue;
        progress.push_back({event->UniqueId(), text});
        stored.push_back(event.get());
    }
    for (const auto& [uniqueId, text] : m_parked) progress.push_back({uniqueId, text});
    StoreEventProgress(progress);
    StoreEventNetworkData(stored);
}

std::string_view EventStorage::SavedText(std::string_view uniqueId) const {
    const auto saved = std::ranges::find(Progress(), uniqueId, &ActiveEvent::m_eventUniqueId);
    return saved == Progress().end() ? std::string_view() : saved->m_eventJson;
}

// One that still loads, or fails, keeps what it had.
std::string_view EventStorage::TextOf(Event& event) const {
    try {
        if (event.Initialised()) return event.SerialiseEvent();
    } catch (const std::exception& error) {
        QVOutput::LogError("Failed to serialise event {} with unique Id {}. {}", event.EventId(), event.UniqueId(),
                           error.what());
    }
    return SavedText(event.UniqueId());
}

// Some of the texts lie in the list that this replaces.
void EventStorage::StoreEventProgress(std::span<const std::pair<std::string_view, std::string_view>> textsById) {
    m_formerProgress.resize(textsById.size());
    for (std::size_t i = 0; i < textsById.size(); ++i)
        std::tie(m_formerProgress[i].m_eventUniqueId, m_formerProgress[i].m_eventJson) = textsById[i];
    m_formerProgress.swap(m_serialisedProgressData.m_serialisedEvents);
    if (!m_progressDataJson) m_progressDataJson.emplace();
    JSONRecord::WriteInto(*m_progressDataJson, m_serialisedProgressData);
    PropertyStore::Store(property, *m_progressDataJson);
}

// After a failure the next save tries again.
void EventStorage::StoreEventNetworkData(std::span<const Event* const> events) {
    const auto isKept = [](const Event* event, const NetworkDataEvent& kept) {
        return event->UniqueId() == kept.m_eventUniqueId &&
               std::ranges::equal(event->GetNetworkMessageBuffer(), kept.m_networkData, {},
                                  [](char byte) { return std::uint8_t(byte); });
    };
    if (std::ranges::equal(events, m_serialisedNetworkData.m_events, isKept) && !m_hasFailedToWrite) return;
    m_hasFailedToWrite = false;
    m_serialisedNetworkData.m_events.clear();
    for (const Event* event : events) {
        const std::string& bytes = event->GetNetworkMessageBuffer();
        m_serialisedNetworkData.m_events.push_back({event->UniqueId(), {bytes.begin(), bytes.end()}});
    }
    BackgroundWriter::Write(NetworkDataStoragePath(), JSONRecord::Write(m_serialisedNetworkData),
                            Bind<&EventStorage::OnFailedWrite>(this));
}

void EventStorage::OnFailedWrite(const std::string& error) {
    m_hasFailedToWrite = true;
    QVOutput::LogWarning(error);
}

}
