#pragma once
#include "core/maths/LightweightTransform.h"

class Spline;

// Decides where the tokens of a live event and character cards stand on the track.
// Stand-in: nowhere.
class EventCollectableDistanceGenerator {
public:
    static bool CalculateNextCollectableDistance(float /*trackDistance*/, bool /*forceSpawn*/) { return false; }
    // A random token of the event, or else the next card.
    static Ref<Object> CreateCurrentCollectible(Ref<Spline>, const LightweightTransform&) { return {}; }
    static void OnCollectibleSpawned(float /*trackDistance*/) {}
};
