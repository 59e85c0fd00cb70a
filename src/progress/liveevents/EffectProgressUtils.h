#pragma once
#include <string_view>

class IEventEffectProgress;

// How far the player is with the goals of one event, whether it runs or not.
namespace ZoltVrisk::Server::EffectProgressUtils {

bool EventHasCompletedEffectProgress(std::string_view eventUniqueId, bool resultIfNoProgressEffects);
// None unless the event has exactly one goal, and that is still open.
IEventEffectProgress* TryGetEffectProgress(std::string_view eventUniqueId);

}
