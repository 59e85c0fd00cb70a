/*
 * Feeds input to the readers of live events: messages in bytes or JSON, saved progress, and the
 * cache of events. Each accepted event is written and read again, and must keep what identifies
 * it. Saved counters are also loaded into handlers that go on counting from them, because odd
 * values may only do harm later.
 */
#include "common/messages/MessageJson.h"
#include "common/time/TimeValidation.h"
#include "core/json/JSONRecord.h"
#include "core/json/JSONSerializer.h"
#include "fuzz/Fuzz.h"
#include "progress/liveevents/EventSerialisation.h"
#include "progress/liveevents/EventStorage.h"
#include "services/server/home/EventMessage.h"
#include "services/tuning/conditions/ConditionalHandler.h"
#include "services/tuning/conditions/ConditionalSerialisation.h"

using namespace ZoltVrisk::Server;

namespace {

// Requires that an accepted event stays the same when it is written to the cache and read back.
void RequireCachable(const EventMessage::Checked& checked) {
    // A rejected event passes, because only accepted ones reach the cache.
    if (!checked) return;
    const EventMessage& message = **checked;
    const EventMessage::Checked again = EventMessage::Decode(message.Bytes());
    Require(again && (*again)->UniqueId() == message.UniqueId() && (*again)->EndUtc() == message.EndUtc());
}

void RequireSavable(std::string_view json) {
    const std::optional<EventSerialisation> record = EventSerialisation::Read(json);
    if (!record) return;
    const std::optional<EventSerialisation> again = EventSerialisation::Read(JSONRecord::Write(*record));
    // Compares the status and the length of the serialised data, not its content.
    Require(again && again->m_status == record->m_status && again->m_serialised.size() == record->m_serialised.size());
}

void GoOnCounting(const ConditionalHandlerSaveData& record) {
    using enum ConditionalHandler::Option;
    TimeValidation::SetTrustedTime(true);
    // The same record is loaded into a handler of each kind, so it often doesn't match the
    // selected option.
    for (const auto option : {EvaluationCounter, SessionCounter, Runs, BinaryStateSequence}) {
        // All settings are filled in, so that only the selected option differs between rounds.
        ConditionalHandler handler({.selectedOptions = {{option}},
                                    .evaluationCounter = {{3, 2}},
                                    .sessionCounter = {{2, 60}},
                                    .runs = {{0, 1}},
                                    .binaryStateSequence = {{std::vector<std::uint8_t>{1, 0}}}},
                                   "");
        handler.LoadProgress(record);
        handler.Evaluate();
        ConditionalHandlerSaveData saved;
        // The handler has one condition, so it must save one, however many the loaded record
        // holds.
        Require(handler.SaveProgress(saved) && saved.m_conditionals.size() == 1);
    }
}

}

FUZZ_TARGET(event_message) { RequireCachable(EventMessage::Decode(input)); }

FUZZ_TARGET(event_json) {
    if (const auto object = Quovell::JSONSerializer::DecodeObject(input))
        RequireCachable(EventMessage::Check(MessageJson::DecodeJson<GameServerAPI::Event>(*object).value()));
}

// Reads the input in each format in which the game stores live events, in the save and in the cache file.
FUZZ_TARGET(event_progress) {
    RequireSavable(input);
    // A save has events as JSON text inside JSON, so each is read as a record of its own.
    if (const auto progress = JSONRecord::Read<EventStorage::ProgressData>(input))
        for (const auto& event : progress->m_serialisedEvents) RequireSavable(event.m_eventJson);
    if (const auto cache = JSONRecord::Read<EventStorage::NetworkData>(input))
        for (const auto& [id, bytes] : cache->m_events)
            RequireCachable(EventMessage::Decode(std::string(bytes.begin(), bytes.end())));
    if (const auto conditions = JSONRecord::Read<ConditionalHandlerSaveData>(input)) GoOnCounting(*conditions);
}
