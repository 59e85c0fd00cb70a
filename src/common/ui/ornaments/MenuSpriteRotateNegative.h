#pragma once
#include "common/ui/ornaments/Ornament.h"

// Spins its object clockwise, once in six seconds.
class MenuSpriteRotateNegative : public Ornament {
protected:
    void OnUpdate() override;

    DESCRIBE(MenuSpriteRotateNegative, Ornament)
};
