#include "run/powerups/Powerpill.h"
#include "app/EventDispatch.h"

REGISTER_TYPE(Powerpill);

void Powerpill::NotifyCollection() {
    SpawnedCollectibleObject::NotifyCollection();
    EventDispatch::GenerateEvent("OnPowerpillCollected");
}
