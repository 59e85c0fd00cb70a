#include "services/tuning/conditions/ConditionalSerialisation.h"
#include "common/events/LoadEvent.h"
#include "common/saves/PropertyStore.h"
#include "common/time/TimeValidation.h"
#include "core/json/JSONRecord.h"
#include "core/logging/QVOutput.h"
#include "core/time/TimeUtils.h"
#include "engine/text/PooledText.h"
#include "services/tuning/conditions/ConditionalHandler.h"

namespace {

// Maximum size in bytes of all counters in the save. There must be a limit, because each live event from the server can
// add its own counters.
constexpr std::size_t mostRoom = 64 << 10;

PooledText GetPropertyStoreIdentifierHandler(int index) { return FormatPooled("ConditionalHandler_{}", index); }

}

ConditionalSerialisation::ConditionalSerialisation() {
    LoadEvent::RegisterInterest(this, &ConditionalSerialisation::Event_OnGameDataLoaded);
    EventDispatch::RegisterInterest("OnGameDataSaveRequest", this,
                                    &ConditionalSerialisation::Event_OnGameDataSaveRequest);
    if (PropertyStore::IsSaveGameLoaded()) Event_OnGameDataLoaded(PropertyStore::GetActiveProperties());
}

void ConditionalSerialisation::RegisterConditionalHandler(ConditionalHandler& handler) {
    if (IsBlank(handler.SaveIdentifier())) return;
    Entry& entry = GetConditionalHandlerData(handler.SaveIdentifier());
    if (entry.handler)
        return QVOutput::LogError(
            R"(Conditional handlers "{}" and "{}" have overlapping save file identifier "{}". Progress will be lost.)",
            handler.UniqueId(), entry.handler->UniqueId(), handler.SaveIdentifier());
    entry.handler = &handler;
    handler.LoadProgress(entry.saveData);
}

void ConditionalSerialisation::UnregisterConditionalHandler(ConditionalHandler& handler) {
    const auto entry = std::ranges::find(m_entries, &handler, &Entry::handler);
    if (entry == m_entries.end()) return;
    entry->SerialiseConditionalHandler();
    entry->handler = nullptr;
}

ConditionalSerialisation::Entry& ConditionalSerialisation::GetConditionalHandlerData(const std::string& identifier) {
    for (Entry& entry : m_entries)
        if (entry.saveData.m_id == identifier) return entry;
    return m_entries.emplace_back(Entry{.saveData = {.m_id = identifier}});
}

void ConditionalSerialisation::Event_OnGameDataLoaded(const ActiveProperties& save) {
    std::erase_if(m_entries, [](const Entry& entry) { return !entry.handler; });
    for (Entry& entry : m_entries) entry = {entry.handler, {.m_id = entry.saveData.m_id}};

    const int count = std::min(save.GetInt(PropertyStoreKeyHandlerCount), save.GetPropertyCount());
    for (int index = 0; index < count; ++index) {
        const std::string json = save.GetString(GetPropertyStoreIdentifierHandler(index));
        if (IsBlank(json)) continue;
        const auto record = JSONRecord::Read<ConditionalHandlerSaveData>(json);
        if (!record) {
            QVOutput::LogError(R"(Failed to deserialise JSON for conditional handler due to exception: "{}".)",
                               record.error());
            continue;
        }
        Entry& entry = GetConditionalHandlerData(record->m_id);
        entry = {entry.handler, *record, json};
    }
    for (const Entry& entry : m_entries)
        if (entry.handler) entry.handler->LoadProgress(entry.saveData);
}

void ConditionalSerialisation::Event_OnGameDataSaveRequest() {
    const std::int64_t now = TimeValidation::GetCurrentTimeUtc().MillisecondsSinceYearOne();
    int count = 0;
    std::size_t room = mostRoom;
    for (Entry& entry : m_entries) {
        if (entry.handler) entry.SerialiseConditionalHandler();
        else entry.SerialiseInactiveData(now);
        if (entry.json.size() > room) entry.json.clear();
        room -= entry.json.size();
        if (!entry.json.empty()) PropertyStore::Store(GetPropertyStoreIdentifierHandler(count++), entry.json);
    }
    PropertyStore::Store(PropertyStoreKeyHandlerCount, count);
    std::erase_if(m_entries, [](const Entry& entry) { return !entry.handler && entry.json.empty(); });
}

void ConditionalSerialisation::Entry::SerialiseConditionalHandler() {
    if (handler->SaveProgress(saveData)) json = JSONRecord::Write(saveData);
}

// Called at each save while this entry has no handler. Adds 1 to m_inactiveDays at most once every 24 hours. Deletes
// the saved counters when m_inactiveDays reaches ConditionalHandlerMissingMaxDays.
void ConditionalSerialisation::Entry::SerialiseInactiveData(std::int64_t now) {
    const std::int64_t stamp = saveData.m_inactiveTimeStamp;
    if (stamp != 0 && stamp <= now && stamp > now - TimeUtils::millisecondsPerDay) return;
    if (stamp == 0) saveData.m_inactiveDays = 0;
    else if (stamp <= now) saveData.m_inactiveDays = std::clamp(saveData.m_inactiveDays, 0, INT_MAX - 1) + 1;
    saveData.m_inactiveTimeStamp = now;
    json = saveData.m_inactiveDays < ConditionalHandlerMissingMaxDays ? JSONRecord::Write(saveData) : "";
}
