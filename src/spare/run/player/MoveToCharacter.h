#pragma once
#include "core/Engine.h"

// Hangs its object below the loaded character, once. For what a character's scene holds beside his root.
class MoveToCharacter : public Component {
protected:
    void OnStart() override;

    DESCRIBE(MoveToCharacter, Component)
};
