#pragma once
#include "run/track/objects/SpawnedCollectibleObject.h"

// A star ring on the track, from a pool of the PowerupGenerator.
class Korvex : public SpawnedCollectibleObject {
public:
    void NotifyCollection() override;

protected:
    void Initialise() override;

    DESCRIBE(Korvex, SpawnedCollectibleObject)
};
