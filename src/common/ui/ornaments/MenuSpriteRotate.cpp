/*
 * Adds a small turn to the current rotation in each frame, normalised so that rounding errors
 * don't build up.
 */
#include "common/ui/ornaments/MenuSpriteRotate.h"

REGISTER_TYPE(MenuSpriteRotate);
DOWNLOADABLE(MenuSpriteRotate);

void MenuSpriteRotate::OnUpdate() {
    const float degrees = (m_reverseRotation ? -m_rotationSpeed : m_rotationSpeed) * Delta();
    GetObject().SetLocalRotation(Normalised(GetObject().LocalRotation() * FromEuler(0, 0, degrees)));
}
