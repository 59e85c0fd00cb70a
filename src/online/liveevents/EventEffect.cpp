/*
 * Takes an effect's ids from its live event, and tells listeners when the effect has changed or is
 * completed.
 */
#include "online/liveevents/EventEffect.h"
#include "common/events/EventDispatch.h"
#include "online/liveevents/Event.h"

// Event::AddEffect sets the parent just after construction, so an effect's own constructor must
// not ask for either id.
const std::string& EventEffect::EventUniqueId() const { return m_parentEvent->UniqueId(); }
const std::string& EventEffect::EventID() const { return m_parentEvent->EventId(); }

void EventEffect::NotifyEffectUpdate() {
    EventDispatch::GenerateEvent("EventEffectAction", *this, EffectActions::Updated);
}

void EventEffect::NotifyEffectCompleted() {
    // Set before the event is raised: listeners already find the effect completed, and a default
    // EventManager query leaves it out.
    m_isCompleted = true;
    EventDispatch::GenerateEvent("EventEffectAction", *this, EffectActions::Completed);
}
