/*
 * Switches off the pad's own collider, if it has one, on spawning.
 */
#include "run/track/objects/VriskPad.h"

REGISTER_TYPE(VriskPad);

void VriskPad::OnSpawned() {
    if (m_collider) m_collider->SetEnabled(false);
}
