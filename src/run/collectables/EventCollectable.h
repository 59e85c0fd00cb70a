#pragma once
#include "run/track/objects/SpawnedCollectibleObject.h"

// A token of a live event on the track. When it is collected, it raises "EventCollectibleCollected" with itself as the
// argument.
class EventCollectable : public SpawnedCollectibleObject {
public:
    // Shows the runner's particle effect for collected items, and plays `sound`. If `sound` is null, plays the default
    // sound.
    static void Celebrate(Ref<SoundClip> sound = {});

    void NotifyCollection() override;

protected:
    void OnCreate() override;

    DESCRIBE(EventCollectable, SpawnedCollectibleObject)
};
