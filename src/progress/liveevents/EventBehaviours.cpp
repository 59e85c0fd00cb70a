/*
 * Answers the interfaces' questions about their event by casting from the interface to the
 * EventEffect of the same object, then reading its parent event.
 */
#include "progress/liveevents/EventBehaviours.h"
#include "progress/liveevents/Event.h"

namespace {

// The implementing class must also derive from EventEffect, or the cast throws std::bad_cast. The
// effect must already have its parent event.
template <class Behaviour> const Event& ParentOf(const Behaviour& behaviour) {
    return *dynamic_cast<const EventEffect&>(behaviour).ParentEvent();
}

}

const std::string& IEventBannerProvider::GetParentEventUniqueID() const { return ParentOf(*this).UniqueId(); }
const std::string& IEventBannerProvider::GetParentEventID() const { return ParentOf(*this).EventId(); }
EventStatus IEventBannerProvider::GetParentEventStatus() const { return ParentOf(*this).Status(); }
DateTime IEventBannerProvider::GetParentEventStartTimeUTC() const { return ParentOf(*this).StartUtc(); }
DateTime IEventBannerProvider::GetParentEventEndTimeUTC() const { return ParentOf(*this).EndUtc(); }

std::string IEventEffectNewsfeedArticle::ArticleAnalyticsName() const {
    return ToText(ParentOf(*this).StartUtc(), DateForms::yearFirst) + " " + ParentOf(*this).EventId();
}
