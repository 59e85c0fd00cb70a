#pragma once
#include <string_view>

class IEventEffectProgress;

// Finds the player's goals in a live event, and tells whether they are completed. The event needn't be running.
namespace ZoltVrisk::Server::EffectProgressUtils {

bool EventHasCompletedEffectProgress(std::string_view eventUniqueId, bool resultIfNoProgressEffects);
// Returns the event's IEventEffectProgress if there is exactly one and the player hasn't completed it yet. Otherwise
// returns null.
IEventEffectProgress* TryGetEffectProgress(std::string_view eventUniqueId);

}
