#pragma once
#include "core/Engine.h"

class ActiveProperties;

namespace ZoltVrisk::Server {

class Event;

// Saves the live events, so that they continue after the next start of the game, even without a network. Owned by the
// EventManager.
class EventStorage : public Tracked {
public:
    static constexpr std::string_view property = "SerialisedEvents", fileName = "VriskEvents_NetworkData.txt";

    // A live event in the player's save. The names of the fields are JSON keys.
    struct ActiveEvent {
        std::string m_eventUniqueId, m_eventJson;

        DESCRIBE(ActiveEvent, void, m_eventUniqueId, m_eventJson)
    };
    struct ProgressData {
        std::vector<ActiveEvent> m_serialisedEvents;

        DESCRIBE(ProgressData, void, m_serialisedEvents)
    };
    struct NetworkDataEvent {
        std::string m_eventUniqueId;
        std::vector<std::uint8_t> m_networkData;

        DESCRIBE(NetworkDataEvent, void, m_eventUniqueId, m_networkData)
    };
    struct NetworkData {
        std::vector<NetworkDataEvent> m_events;

        DESCRIBE(NetworkData, void, m_events)
    };

    // Reads the events' progress from the save. Returns false if the progress hasn't changed since the last load or
    // save.
    bool LoadProgress(const ActiveProperties& save);
    void LoadCachedNetworkData();
    const std::vector<ActiveEvent>& Progress() const { return m_progress.m_serialisedEvents; }
    bool Knows(std::string_view uniqueId) const { return !SavedText(uniqueId).empty(); }
    std::string CachedMessage(std::string_view uniqueId) const; // empty if there is none

    // Keeps the last saved progress of an event that couldn't be loaded, because the event may continue later.
    void Park(const std::string& uniqueId);
    // Keeps the current progress of a closed event, because the event may continue later.
    void Park(Event& event);
    std::optional<std::string> TakeParked(const std::string& uniqueId);
    void ForgetParked() { m_parked.clear(); }
    void PayWhatParkedOwe();
    void ForgetLongParked(std::span<const std::string> but);

    // Saves all events that aren't closed.
    void Store(std::span<const std::unique_ptr<Event>> events);

private:
    using Texts = PooledList<std::pair<std::string_view, std::string_view>>; // unique id and JSON text of each event

    void Park(const std::string& uniqueId, std::string_view text);
    std::string_view SavedText(std::string_view uniqueId) const; // valid until the next save
    std::string_view TextOf(Event& event) const;
    void StoreEventProgress(const Texts& texts);
    void StoreEventNetworkData(std::span<const Event* const> events);
    void OnFailedWrite(const std::string& error);

    ProgressData m_progress;
    std::vector<ActiveEvent> m_formerEvents; // spare list, reused so that saving allocates no memory
    std::optional<std::string> m_progressJson;
    // Progress of events that aren't running, but may continue later. Keyed by the event's unique id.
    std::map<std::string, std::string> m_parked;
    // Each event's description from the server, as saved in the file `fileName`
    NetworkData m_serialisedNetworkData;
    bool m_hasFailedToWrite = false;
};

}
