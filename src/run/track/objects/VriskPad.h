#pragma once
#include "engine/scene/SpawnPool.h"
#include "run/track/objects/SpawnableObject.h"

// The boost pad at the start of a set piece.
class VriskPad : public SpawnableObject, public Pooled {
protected:
    void OnSpawned() override;

    DESCRIBE(VriskPad, SpawnableObject)
};
