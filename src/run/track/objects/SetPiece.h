#pragma once
#include "core/Engine.h"
#include "engine/scene/SpawnPool.h"

// Marks the track segment of a loop, corkscrew or bend. There, the runner rolls automatically, and the player can only
// change lanes.
class SetPiece : public Component, public Pooled {
protected:
    void OnSpawned() override;

    DESCRIBE(SetPiece, Component)
};
