#pragma once
#include "common/messages/Enumerations.h"
#include "core/Engine.h"

// A point in a scene at which an animal friend will stand: the base of all placements.
class AnimalFriendGizmo : public Component {
public:
    // The kind that stands for it in a view of the scene without the game; may be Invalid.
    virtual AnimalFriendType GizmoDrawMeshAnimalFriendType() const { return AnimalFriendType::Invalid; }

    DESCRIBE(AnimalFriendGizmo, Component)
};
