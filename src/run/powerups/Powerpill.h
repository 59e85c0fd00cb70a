#pragma once
#include "run/track/objects/SpawnedCollectibleObject.h"

// The pick-up of the Munchor content, which fills a part of the boost meter. The PowerupGenerator pools them.
class Powerpill : public SpawnedCollectibleObject {
public:
    void NotifyCollection() override;

    DESCRIBE(Powerpill, SpawnedCollectibleObject)
};
