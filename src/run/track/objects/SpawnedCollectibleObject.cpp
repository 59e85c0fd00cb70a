/*
 * Places the object like its base class does, then lifts it along its own up axis by
 * m_collectibleHeight.
 */
#include "run/track/objects/SpawnedCollectibleObject.h"

REGISTER_TYPE(SpawnedCollectibleObject);

void SpawnedCollectibleObject::Place(OnEvent onDestroy, Ref<Track> track, Ref<Spline> spline) {
    if (!m_initialised) Initialise();
    SpawnableObject::Place(onDestroy, track, spline);
    GetObject().SetPosition(GetObject().Position() + GetObject().Up() * m_collectibleHeight);
}
