#pragma once
#include "run/track/objects/SpawnedCollectibleObject.h"

// A token of a live event on the track. It raises "EventCollectibleCollected" with itself.
class EventCollectable : public SpawnedCollectibleObject {
public:
    // The runner's sparkle for all that live events put on the track, and this sound or else the usual one.
    static void Celebrate(Ref<SoundClip> sound = {});

    void NotifyCollection() override;

protected:
    void OnCreate() override;

    DESCRIBE(EventCollectable, SpawnedCollectibleObject)
};
