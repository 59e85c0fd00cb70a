#pragma once
#include "common/messages/Enumerations.h"
#include "engine/text/Date.h"
#include "online/liveevents/EventEffect.h"

// A live event and what it does to the game. It raises "EventAction" with itself and one of the EventActions. The
// EventManager owns it.
// Stand-in: whoever makes one fills it and sets its status; it follows no clock, has no bundle and is not saved.
class Event : public Tracked {
public:
    ENUMERATION(EventActions, Initialised, Destroyed, ChangedStatus)

    explicit Event(std::string uniqueId, std::string eventId = {})
        : m_uniqueId(std::move(uniqueId)), m_eventId(std::move(eventId)) {}

    const std::string& UniqueId() const { return m_uniqueId; }
    const std::string& EventId() const { return m_eventId; }
    EventStatus Status() const { return m_status; }
    void SetStatus(EventStatus status);
    DateTime StartUtc() const { return m_startUtc; }
    DateTime EndUtc() const { return m_endUtc; }
    void SetDates(DateTime startUtc, DateTime endUtc) { m_startUtc = startUtc, m_endUtc = endUtc; }

    template <class Effect> Effect& AddEffect() {
        auto effect = std::make_unique<Effect>();
        effect->m_parentEvent = this;
        return static_cast<Effect&>(*m_effects.emplace_back(std::move(effect)));
    }
    const std::vector<std::unique_ptr<EventEffect>>& GetAllEffects() const { return m_effects; }

private:
    std::string m_uniqueId, m_eventId;
    EventStatus m_status = EventStatus::Ongoing;
    DateTime m_startUtc = DateTime::UnixEpoch(), m_endUtc = DateTime::Max();
    std::vector<std::unique_ptr<EventEffect>> m_effects;
};
