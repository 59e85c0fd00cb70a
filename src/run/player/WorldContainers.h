#pragma once
#include "core/Engine.h"

// Two parent objects for the scenery. "World" moves only up and down. "YOnlyWorld" follows the runner but, despite its
// name, never moves up or down.
class WorldContainers {
public:
    static constexpr std::string_view rootObjectName = "World", yOnlyRootObjectName = "YOnlyWorld";

    Ref<Object> WorldTransform() const { return m_world; }

    // Puts the object "World" at height 0, and makes all movable objects of the scene its children.
    void CreateWorldTransform();
    void EnsureYOnlyWorld();
    // Makes the objects marked with WorldCollector::MarkAsMovable() children of the object "World".
    void AdoptNewObjects();
    void SetHeight(float height);
    // Sets the direction of the next track, in degrees. 0 is the direction of the game's first track.
    void TurnTrack(float heading);
    void Follow(Vector3 runnerPosition);

private:
    Ref<Object> m_world, m_yOnlyWorld;
    std::optional<Quaternion> m_gameStartTrackRotation;
};
