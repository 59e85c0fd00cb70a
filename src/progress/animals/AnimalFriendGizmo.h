#pragma once
#include "common/messages/AnimalFriendType.h"
#include "core/Engine.h"

// Marks a point in a scene where an animal friend will stand. Base class of all such markers.
class AnimalFriendGizmo : public Component {
public:
    // The kind of animal that a scene editor should draw at this point. May be Invalid.
    virtual AnimalFriendType GizmoDrawMeshAnimalFriendType() const { return AnimalFriendType::Invalid; }

    DESCRIBE(AnimalFriendGizmo, Component)
};
