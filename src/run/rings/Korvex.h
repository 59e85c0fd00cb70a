#pragma once
#include "run/track/objects/SpawnedCollectibleObject.h"

// A star ring on the track. The PowerupGenerator pools them.
class Korvex : public SpawnedCollectibleObject {
public:
    void NotifyCollection() override;

protected:
    void Initialise() override;

    DESCRIBE(Korvex, SpawnedCollectibleObject)
};
