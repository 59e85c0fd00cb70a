#pragma once
#include "common/messages/Enumerations.h"
#include "core/Engine.h"

class Event;
using GameServerAPI::EventStatus;

// One thing that a live event does to the game. It raises "EventEffectAction" with itself and one of the EffectActions.
// Its event owns it.
// Stand-in: each kind holds, in plain fields, what the game reads of it; none is made from a message or saves progress.
class EventEffect : public Tracked {
public:
    ENUMERATION(EffectActions, Updated, Completed)

    Ref<Event> ParentEvent() const { return m_parentEvent; }
    const std::string& EventUniqueId() const;
    const std::string& EventID() const;

    virtual bool IsActive(EventStatus status) const { return status == EventStatus::Ongoing; }
    virtual bool CanEventProgressToNextState(EventStatus /*current*/, EventStatus /*next*/) const { return true; }
    bool IsCompleted() const { return m_isCompleted; }

    void NotifyEffectUpdate();
    void NotifyEffectCompleted();

private:
    friend class Event;

    Ref<Event> m_parentEvent;
    bool m_isCompleted = false;
};
