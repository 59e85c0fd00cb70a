#include "run/hud/gestures/HUDGestureController.h"

REGISTER_TYPE(HUDGestureController);

void HUDGestureController::SetDirection(CartesianDir direction) {
    const float degrees = 90.0f * float(int(CartesianDir::Right) - int(direction));
    m_chevronRoot->SetLocalRotation(FromEuler(0, 0, degrees));
    m_pointerRoot->SetLocalRotation(FromEuler(0, 0, -degrees));
}
