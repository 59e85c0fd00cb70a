#include "progress/liveevents/EventStorage.h"
#include "common/saves/PropertyStore.h"
#include "common/saves/SaveText.h"
#include "common/time/TimeValidation.h"
#include "core/json/JSONRecord.h"
#include "core/logging/QVOutput.h"
#include "core/time/TimeUtils.h"
#include "engine/io/BackgroundWriter.h"
#include "engine/io/Files.h"
#include "engine/io/Folders.h"
#include "engine/io/Paths.h"
#include "progress/liveevents/EffectLoader.h"
#include "progress/liveevents/Event.h"
#include "progress/liveevents/EventSerialisation.h"

namespace ZoltVrisk::Server {
namespace {

constexpr double daysParked = 7;
constexpr std::size_t mostBytes = 1 << 20, growthOfTheRest = 32 << 10;
// Older versions of the game saved some of the events in this property.
constexpr std::string_view olderProperty = "SeenEvents";

std::string NetworkDataStoragePath() { return Paths::Join(Folders::Data(), EventStorage::fileName); }

// True if the saved event in `text` closed less than a week ago.
bool HasClosedLately(std::string_view text) {
    const std::optional<EventSerialisation> record = EventSerialisation::Read(text);
    const auto closed = record ? TimeUtils::DateTimeFromString(record->m_lastStatusChangeUtc) : std::nullopt;
    // Use the absolute difference: if the clock has been set back, the event's closing time lies in the future.
    return closed && std::abs((TimeValidation::GetCurrentTimeUtc() - *closed).TotalDays()) < daysParked;
}

// Returns how many bytes of the save the events may use. Leaves some bytes free, because other systems may still need
// more room.
std::size_t RoomInSave() {
    std::size_t rest = growthOfTheRest;
    for (const PropertyStore::Property& property : PropertyStore::GetActiveProperties().properties)
        if (property.name != EventStorage::property) rest += property.name.size() + property.value.size();
    return std::min(mostBytes, SaveText::largestSize - std::min(rest, SaveText::largestSize));
}

}

bool EventStorage::LoadProgress(const ActiveProperties& save) {
    const std::string json = save.GetString(property), olderJson = save.GetString(olderProperty);
    if (json == m_progressJson && olderJson.empty()) return false;
    m_progressJson = json;
    m_progress = JSONRecord::Read<ProgressData>(json).value_or(ProgressData());
    const ProgressData older = JSONRecord::Read<ProgressData>(olderJson).value_or(ProgressData());
    for (const ActiveEvent& event : older.m_serialisedEvents) m_progress.m_serialisedEvents.push_back(event);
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

// Saves the closing time too, because the event's progress is deleted after a week.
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

void EventStorage::PayWhatParkedOwe() {
    for (std::string& text : std::views::values(m_parked)) {
        EventSerialisation event = EventSerialisation::Read(text).value_or(EventSerialisation());
        bool hasPaid = false;
        for (auto& [kindId, instanceId, progress, isComplete] : event.m_serialised)
            if (const auto* kind = EffectLoader::GetCachedEffectData(kindId))
                hasPaid |= std::unique_ptr<EventEffect>(kind->create())->PayFromSave(progress);
        if (hasPaid) text = JSONRecord::Write(event);
    }
}

void EventStorage::Store(std::span<const std::unique_ptr<Event>> events) {
    Texts progress;
    PooledList<const Event*> stored;
    for (const auto& event : events) {
        const std::string_view text = event->Status() == EventStatus::Closed ? "" : TextOf(*event);
        if (text.empty()) continue;
        progress.push_back({event->UniqueId(), text});
        stored.push_back(event.get());
    }
    for (const auto& [uniqueId, text] : m_parked) progress.push_back({uniqueId, text});

    PropertyStore::Remove(olderProperty);
    std::size_t room = RoomInSave(); // bytes that are left for events in the save
    std::erase_if(progress, [&room](const auto& event) {
        const std::size_t size = 2 * event.second.size(); // escaping for JSON can at most double the text
        const bool fits = size <= room;
        if (fits) room -= size;
        return !fits;
    });
    StoreEventProgress(progress);
    StoreEventNetworkData(stored);
}

// Replaces the saved list of events. Builds the new list separately, because `texts` may point into the old list.
void EventStorage::StoreEventProgress(const Texts& texts) {
    m_formerEvents.resize(texts.size());
    for (std::size_t i = 0; i < texts.size(); ++i)
        std::tie(m_formerEvents[i].m_eventUniqueId, m_formerEvents[i].m_eventJson) = texts[i];
    m_formerEvents.swap(m_progress.m_serialisedEvents);
    if (!m_progressJson) m_progressJson.emplace();
    JSONRecord::WriteInto(*m_progressJson, m_progress);
    PropertyStore::Store(property, *m_progressJson);
}

std::string_view EventStorage::SavedText(std::string_view uniqueId) const {
    const auto saved = std::ranges::find(Progress(), uniqueId, &ActiveEvent::m_eventUniqueId);
    return saved == Progress().end() ? std::string_view() : saved->m_eventJson;
}

// Returns the event as text. If the event is still loading or can't be written, returns its last saved text.
std::string_view EventStorage::TextOf(Event& event) const {
    try {
        if (event.Initialised()) return event.SerialiseEvent();
    } catch (const std::exception& error) {
        QVOutput::LogError("Failed to serialise event {} with unique Id {}. {}", event.EventId(), event.UniqueId(),
                           error.what());
    }
    return SavedText(event.UniqueId());
}

// Saves the events' data from the server in a file. Does nothing if the file is up to date.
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
