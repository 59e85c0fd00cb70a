/*
 * Turns the object by a fixed speed times the frame's time step, starting from whatever rotation
 * it has.
 */
#include "common/ui/ornaments/MenuSpriteRotateNegative.h"

REGISTER_TYPE(MenuSpriteRotateNegative);
DOWNLOADABLE(MenuSpriteRotateNegative);

void MenuSpriteRotateNegative::OnUpdate() {
    constexpr float degreesPerSecond = -60;
    GetObject().SetLocalRotation(Normalised(GetObject().LocalRotation() * FromEuler(0, 0, degreesPerSecond * Delta())));
}
