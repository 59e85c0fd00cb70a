#pragma once
#include "core/Engine.h"

// The two objects that the runner keeps the scene in: "World", which takes the height of the zone's track, and
// "YOnlyWorld", which stays below him. They outlast a change of character: Shared<WorldContainers>().
class WorldContainers {
public:
    static constexpr std::string_view rootObjectName = "World", yOnlyRootObjectName = "YOnlyWorld";

    Ref<Object> WorldTransform() const { return m_world; }

    // Gathers all that belongs below "World" anew, at height 0.
    void CreateWorldTransform();
    void EnsureYOnlyWorld();
    // Takes in what has been marked as movable since the last look.
    void AdoptNewObjects();
    void SetHeight(float height);
    // The next track starts in this direction: degrees from the one that it was authored with.
    void TurnTrack(float heading);
    void Follow(Vector3 runnerPosition);

private:
    Ref<Object> m_world, m_yOnlyWorld;
    std::optional<Quaternion> m_gameStartTrackRotation;
};
