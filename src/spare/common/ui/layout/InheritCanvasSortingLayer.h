#pragma once
#include "core/Engine.h"

// Copies the sorting layer of the parent canvas to the canvas of this object.
class InheritCanvasSortingLayer : public Component {
protected:
    void OnStart() override;

    DESCRIBE(InheritCanvasSortingLayer, Component)
};
