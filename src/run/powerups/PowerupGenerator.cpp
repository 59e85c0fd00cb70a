#include "run/powerups/PowerupGenerator.h"

REGISTER_TYPE(PowerupGenerator);

void PowerupGenerator::AddToSpawnPool(Object& source) {
    if (!Pool()->Owns(source)) Pool()->Return(Pool()->Spawn(source));
}

void PowerupGenerator::CreateSpawnPool(Ref<Object> source) {
    if (source) Pool()->AddSubPool({.source = source});
}

void PowerupGenerator::DestroySpawnPool(Ref<Object> source) {
    if (source) Pool()->RemoveSubPool(source->Name());
}
