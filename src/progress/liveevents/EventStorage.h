#pragma once
#include "core/Engine.h"

class ActiveProperties;

namespace ZoltVrisk::Server {

class Event;

// Keeps the live events from one start of the game to the next: their progress in the save, and their messages in a
// file beside it, by which they go on without a network. The EventManager owns it.
//
// Progress that cannot go on now, for want of its message or because a clock has ended it, may be parked: it stays in
// the save, as closed, until a login lists its event again, or a week later still does not.
class EventStorage : public Tracked {
public:
    static constexpr std::string_view property = "SerialisedEvents", fileName = "VriskEvents_NetworkData.txt";

    // The names of the fields are the keys of the JSON.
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

    // False if the save holds just what was last read or stored. What cannot be read counts as empty, in the file too.
    bool LoadProgress(const ActiveProperties& save);
    void LoadCachedNetworkData();
    const std::vector<ActiveEvent>& Progress() const { return m_serialisedProgressData.m_serialisedEvents; }
    bool Knows(std::string_view uniqueId) const { return !SavedText(uniqueId).empty(); }
    std::string CachedMessage(std::string_view uniqueId) const; // empty without one

    void Park(const std::string& uniqueId); // as it was last saved
    void Park(Event& event);
    std::optional<std::string> TakeParked(const std::string& uniqueId);
    void ForgetParked() { m_parked.clear(); }
    void ForgetLongParked(std::span<const std::string> but);

    // Closed events are left out.
    void Store(std::span<const std::unique_ptr<Event>> events);

private:
    void Park(const std::string& uniqueId, std::string_view text);
    // These last until the next save.
    std::string_view SavedText(std::string_view uniqueId) const;
    std::string_view TextOf(Event& event) const;
    void StoreEventProgress(std::span<const std::pair<std::string_view, std::string_view>> textsById);
    void StoreEventNetworkData(std::span<const Event* const> events);
    void OnFailedWrite(const std::string& error);

    ProgressData m_serialisedProgressData;
    std::vector<ActiveEvent> m_formerProgress; // for its memory
    std::optional<std::string> m_progressDataJson;
    std::map<std::string, std::string> m_parked; // texts by unique id
    NetworkData m_serialisedNetworkData;         // what the file holds,
    bool m_hasFailedToWrite = false;             // unless this is set
};

}
