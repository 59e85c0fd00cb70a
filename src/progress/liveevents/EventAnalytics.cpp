/*
 * Translates game events into analytics reports: an event starts, an effect is completed, a whole
 * event is completed, or a run adds to a goal. It stores nothing itself and asks the EventManager
 * for the current effects when it needs them.
 */
#include "progress/liveevents/EventAnalytics.h"
#include "common/events/EventDispatch.h"
#include "progress/liveevents/EventBehaviours.h"
#include "progress/liveevents/EventManager.h"
#include "progress/liveevents/effects/EventEffectCompletedEventRewards.h"
#include "services/analytics/GameAnalyticsCollector.h"

namespace ZoltVrisk::Server {

EventAnalytics::EventAnalytics() {
    EventDispatch::RegisterInterest("EventAction", this, &EventAnalytics::Event_EventAction);
    EventDispatch::RegisterInterest("EventEffectAction", this, &EventAnalytics::Event_EventEffectAction);
    // Priority::Lowest: report the progress in live events only after the events have counted this run.
    EventDispatch::RegisterInterest("OnGameFinished", this, &EventAnalytics::Event_OnGameFinished,
                                    EventDispatch::Priority::Lowest);
}

void EventAnalytics::Event_EventAction(const Event& event, EventActions action) {
    // An event restored as Ongoing raises Initialised rather than ChangedStatus, so loading it
    // doesn't report the start again.
    if (action != EventActions::ChangedStatus || event.Status() != EventStatus::Ongoing) return;
    GameAnalyticsCollector::VriskServerEventEntered(event.EventId(), event.UniqueId(),
                                                    event.StartUtc().MillisecondsSinceYearOne());
}

void EventAnalytics::Event_EventEffectAction(const EventEffect& effect, EventEffect::EffectActions action) {
    using Prize = EventEffectCompletedEventRewards;
    if (action != EventEffect::EffectActions::Completed) return;
    const Event* event = EventManager::GetEvent(effect.EventUniqueId(), /*includeUninitialised=*/true);
    if (!event) return;
    GameAnalyticsCollector::VriskServerEventEffectComplete(event->EventId(), event->UniqueId(), effect.FullClassName(),
                                                           effect.InstanceId());
    // The query doesn't ask for completed prizes, so an empty result means that none is left to
    // win. Inactive ones are included, because a prize that isn't active yet still keeps the event
    // open.
    if (dynamic_cast<const Prize*>(&effect) &&
        EventManager::GetEffectsOfType<Prize>({.eventUniqueId = event->UniqueId(), .includeInactive = true}).empty())
        GameAnalyticsCollector::VriskServerEventComplete(event->EventId(), event->UniqueId());
}

void EventAnalytics::Event_OnGameFinished() {
    // Completed goals are included, because the run that has just finished may be the one that
    // completed them.
    for (const IEventEffectProgress* goal : EventManager::GetEffectBehavioursOfType<IEventEffectProgress>(
             {.includeInactive = true, .includeCompleted = true})) {
        if (!goal->EffectActiveDuringLastRace()) continue;
        // The interface isn't derived from EventEffect, so this casts across to the other base of
        // the same object. It throws std::bad_cast if there is none.
        const auto& effect = dynamic_cast<const EventEffect&>(*goal);
        GameAnalyticsCollector::VriskServerEventEffectProgressRace(
            goal->Total(), goal->RaceSessionProgress(), goal->Steps(), goal->Progress(), effect.EventID(),
            effect.EventUniqueId(), effect.FullClassName(), effect.InstanceId());
    }
}

}
