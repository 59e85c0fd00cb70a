/*
 * Advances one phase per axis and applies its sine as an angle on top of the stored rotation.
 */
#include "common/ui/ornaments/MenuObjectBobble.h"

REGISTER_TYPE(MenuObjectBobble);
DOWNLOADABLE(MenuObjectBobble);

void MenuObjectBobble::OnUpdate() {
    m_bobbleStart += m_bobbleSpeed * Delta();
    GetObject().SetLocalRotation(m_baseRotation * FromEuler(glm::sin(m_bobbleStart) * m_bobbleAmount));
}
