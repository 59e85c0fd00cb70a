/*
 * Answers a banner's questions from the live event that owns the effect, going through Parent each
 * time.
 */
#include "online/liveevents/EventBehaviours.h"
#include "common/localisation/StringTable.h"
#include "online/liveevents/Event.h"

// The interface is a separate base beside EventEffect, as in EventEffectTrackCards, so the cast
// has to cross over through the whole object. A class that carries the interface without being an
// EventEffect makes it throw std::bad_cast.
const Event& IEventBannerProvider::Parent() const { return *dynamic_cast<const EventEffect&>(*this).ParentEvent(); }

std::string IEventBannerProvider::GetTextTitle() const {
    // The event id "spring" asks for the text "spring_EVENT_TITLE".
    return StringTable::GetString(Parent().EventId() + "_EVENT_TITLE");
}

const std::string& IEventBannerProvider::GetParentEventUniqueID() const { return Parent().UniqueId(); }
const std::string& IEventBannerProvider::GetParentEventID() const { return Parent().EventId(); }
EventStatus IEventBannerProvider::GetParentEventStatus() const { return Parent().Status(); }
DateTime IEventBannerProvider::GetParentEventStartTimeUTC() const { return Parent().StartUtc(); }
DateTime IEventBannerProvider::GetParentEventEndTimeUTC() const { return Parent().EndUtc(); }
