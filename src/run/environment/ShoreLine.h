#pragma once
#include "core/Engine.h"

// Marks the foam around something that stands in the water. Devices that cannot afford it lose the object.
class ShoreLine : public Component {
protected:
    void OnStart() override;

    DESCRIBE(ShoreLine, Component)
};
