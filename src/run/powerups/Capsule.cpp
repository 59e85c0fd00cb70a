#include "run/powerups/Capsule.h"

REGISTER_TYPE(Capsule);

void Capsule::Place(OnEvent onDestroy, Ref<Track> track, Ref<Spline> spline) {
    GetObject().SetPosition(GetObject().Position() + GetObject().Up());
    Powerup::Place(onDestroy, track, spline);
}

void Capsule::SetPowerupType(TrackEntity::Kind kind) {
    Powerup::SetPowerupType(kind);
    for (const Look& look : m_looks) look.object->SetActive(look.kind == kind);
}
