/*
 * Keeps the list of live events in one shared EventManager and raises "EventAction" as they come
 * and go. Adding goes through RemoveEvent first, so a unique id occurs once at most. The effect
 * searches in the header walk the same list and leave it to Fits to decide what counts.
 */
#include "online/liveevents/EventManager.h"
#include "common/events/EventDispatch.h"
#include "core/logging/QVOutput.h"

Event* EventManager::GetEvent(std::string_view uniqueId) {
    const auto found = std::ranges::find(GetEvents(), uniqueId, &Event::UniqueId);
    return found == GetEvents().end() ? nullptr : found->get();
}

Event& EventManager::AddEvent(std::unique_ptr<Event> event) {
    // Done before the new event goes in, so listeners hear the old one destroyed before its
    // successor is initialised. Afterwards the lookup by id would find two.
    RemoveEvent(event->UniqueId());
    // The list holds pointers, so this reference stays good when the list grows, until the event
    // is removed.
    Event& added = *Shared<EventManager>().m_events.emplace_back(std::move(event));
    EventDispatch::GenerateEvent("EventAction", added, Event::EventActions::Initialised);
    return added;
}

void EventManager::RemoveEvent(std::string_view uniqueId) {
    Event* event = GetEvent(uniqueId);
    if (!event) return;
    // Listeners hear of the closing first, unless the event was closed already, and then of the
    // destruction.
    event->SetStatus(EventStatus::Closed);
    EventDispatch::GenerateEvent("EventAction", *event, Event::EventActions::Destroyed);
    // Erased last, because this deletes the event, and the listeners above are handed the event
    // itself. Pointers kept to it or its effects are invalid from here on.
    std::erase_if(Shared<EventManager>().m_events, [event](const auto& kept) { return kept.get() == event; });
}

// The three tests are independent: an effect that is completed while its event is Ongoing still
// fails a default query, and includeInactive alone does not bring it back. An empty id stands for
// every event.
bool EventManager::Fits(const EventEffect& effect, const Query& query) {
    if (!query.eventUniqueId.empty() && effect.EventUniqueId() != query.eventUniqueId) return false;
    if (!query.includeInactive && !effect.IsActive(effect.ParentEvent()->Status())) return false;
    return query.includeCompleted || !effect.IsCompleted();
}

void EventManager::LogMoreThanOne(std::string_view type) {
    QVOutput::LogError("More than one effect of type {} found.", type);
}
