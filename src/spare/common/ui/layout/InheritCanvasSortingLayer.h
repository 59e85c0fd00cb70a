#pragma once
#include "core/Engine.h"

// Puts a nested canvas that sorts itself on the sorting layer of the canvas around it.
class InheritCanvasSortingLayer : public Component {
protected:
    void OnStart() override;

    DESCRIBE(InheritCanvasSortingLayer, Component)
};
