/*
 * Disables the object's own collider, if it has one, on spawning.
 */
#include "run/track/objects/SetPiece.h"
#include "engine/physics/Collider.h"

REGISTER_TYPE(SetPiece);

void SetPiece::OnSpawned() {
    if (const Ref<Collider> collider = GetObject().Find<Collider>()) collider->SetEnabled(false);
}
