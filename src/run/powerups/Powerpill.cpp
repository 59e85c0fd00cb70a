#include "run/powerups/Powerpill.h"
#include "common/events/EventDispatch.h"

REGISTER_TYPE(Powerpill);

void Powerpill::NotifyCollection() {
    SpawnedCollectibleObject::NotifyCollection();
    EventDispatch::GenerateEvent("OnPowerpillCollected");
}
