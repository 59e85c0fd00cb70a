#pragma once
#include "run/track/objects/SpawnedCollectibleObject.h"

// A pick-up that fills part of the boost meter. Placed only while the Munchor content is active (see
// MunchorParameters). Pooled by the PowerupGenerator.
class Powerpill : public SpawnedCollectibleObject {
public:
    void NotifyCollection() override;

    DESCRIBE(Powerpill, SpawnedCollectibleObject)
};
