/*
 * Judges an event's goals by asking the EventManager for them with and without the completed ones,
 * then comparing the two answers. Nothing is stored between calls.
 */
#include "progress/liveevents/EffectProgressUtils.h"
#include "progress/liveevents/EventBehaviours.h"
#include "progress/liveevents/EventManager.h"

namespace ZoltVrisk::Server {
namespace {

std::vector<IEventEffectProgress*> GoalsOf(std::string_view eventUniqueId, bool includeCompleted) {
    return EventManager::GetEffectBehavioursOfType<IEventEffectProgress>(
        {.eventUniqueId = eventUniqueId, .includeInactive = true, .includeCompleted = includeCompleted});
}

}

bool EffectProgressUtils::EventHasCompletedEffectProgress(std::string_view eventUniqueId,
                                                          bool resultIfNoProgressEffects) {
    // Without this check, an event with no goals would look the same as one whose goals are all
    // completed.
    if (GoalsOf(eventUniqueId, /*includeCompleted=*/true).empty()) return resultIfNoProgressEffects;
    return GoalsOf(eventUniqueId, /*includeCompleted=*/false).empty();
}

IEventEffectProgress* EffectProgressUtils::TryGetEffectProgress(std::string_view eventUniqueId) {
    const auto open = GoalsOf(eventUniqueId, /*includeCompleted=*/false);
    // With two goals, one of them completed, `open` has one entry but the full list has two, so
    // the result is null.
    return open.size() == 1 && GoalsOf(eventUniqueId, /*includeCompleted=*/true).size() == 1 ? open[0] : nullptr;
}

}
