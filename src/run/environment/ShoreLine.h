#pragma once
#include "core/Engine.h"

// Marks an object as foam around something in the water. Destroys the object on slow devices.
class ShoreLine : public Component {
protected:
    void OnStart() override;

    DESCRIBE(ShoreLine, Component)
};
