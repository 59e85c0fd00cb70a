#pragma once
#include "core/Engine.h"
#include "engine/scene/SpawnPool.h"

// Marks the track segment of a loop, corkscrew or bend, through which the runner is carried.
class SetPiece : public Component, public Pooled {
protected:
    void OnSpawned() override;

    DESCRIBE(SetPiece, Component)
};
