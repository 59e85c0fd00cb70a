#pragma once
#include "core/Engine.h"

// A place in a zone where the player can build.
// Stand-in: no zone has any.
class BuilderPin : public Component {
public:
    Vector3 UIPinWorldPos() const { return GetObject().Position(); }

    DESCRIBE(BuilderPin, Component)
};
