#pragma once
#include "services/server/cloudsave/CloudSave.h"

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
    // The first property has the events in which the player has earned something. Of the others the second knows which
    // dialogs and articles he has seen; it stays on the device.
    static constexpr std::string_view property = "SerialisedEvents", seenProperty = CloudSave::PropertySeenEventsKey;
    static constexpr std::string_view fileName = "VriskEvents_NetworkData.txt";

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
    std::vector<ActiveEvent> Progress() const;
    bool Knows(std::string_view uniqueId) const { return !SavedText(uniqueId).empty(); }
    std::string CachedMessage(std::string_view uniqueId) const; // empty without one

    // Each does nothing if the player has earned nothing in the event.
    void Park(const std::string& uniqueId); // as it was last saved
    void Park(Event& event);
    std::optional<std::string> TakeParked(const std::string& uniqueId);
    void ForgetParked() { m_parked.clear(); }
    void PayWhatParkedOwe();
    void ForgetLongParked(std::span<const std::string> but);

    // Closed events are left out.
    void Store(std::span<const std::unique_ptr<Event>> events);

private:
    using Texts = PooledList<std::pair<std::string_view, std::string_view>>; // by unique id

    // What one property of the save holds.
    class Record {
    public:
        explicit Record(std::string_view name) : m_name(name) {}
        bool Load(const ActiveProperties& save);
        void Store(const Texts& texts);
        const std::vector<ActiveEvent>& Events() const { return m_data.m_serialisedEvents; }
        std::string_view TextOf(std::string_view uniqueId) const; // lasts until the next save

    private:
        const std::string_view m_name;
        ProgressData m_data;
        std::vector<ActiveEvent> m_former; // kept for its memory, so that a save allocates nothing
        std::optional<std::string> m_json;
    };

    void Park(const std::string& uniqueId, std::string_view text);
    std::string_view SavedText(std::string_view uniqueId) const;
    std::string_view TextOf(Event& event) const;
    bool HasEarnings(const Event& event) const;
    void StoreEventNetworkData(std::span<const Event* const> events);
    void OnFailedWrite(const std::string& error);

    Record m_earned{property}, m_seen{seenProperty};
    std::map<std::string, std::string> m_parked; // texts by unique id
    NetworkData m_serialisedNetworkData;         // what the file holds,
    bool m_hasFailedToWrite = false;             // unless this is set
};

}
