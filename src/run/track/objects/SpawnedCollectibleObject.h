#pragma once
#include "run/track/objects/SpawnableObject.h"

// A collectible that floats above the position where it is placed.
class SpawnedCollectibleObject : public SpawnableObject {
public:
    void Place(OnEvent onDestroy, Ref<Track> track, Ref<Spline> spline) override;

protected:
    float m_collectibleHeight = 1;

    DESCRIBE(SpawnedCollectibleObject, SpawnableObject, m_collectibleHeight)
};
