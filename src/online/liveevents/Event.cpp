/*
 * Stores a live event's new status before announcing it, so listeners read the new one; setting
 * the same status again raises nothing.
 */
#include "online/liveevents/Event.h"
#include "common/events/EventDispatch.h"

void Event::SetStatus(EventStatus status) {
    if (status == m_status) return;
    m_status = status;
    EventDispatch::GenerateEvent("EventAction", *this, EventActions::ChangedStatus);
}
