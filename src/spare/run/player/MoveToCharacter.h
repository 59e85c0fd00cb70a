#pragma once
#include "core/Engine.h"

// Makes its object a child of the loaded character when the object starts.
class MoveToCharacter : public Component {
protected:
    void OnStart() override;

    DESCRIBE(MoveToCharacter, Component)
};
