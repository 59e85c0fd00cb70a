#pragma once
#include "run/track/obstacles/HazardGenerator.h"

// Places pick-ups on the track, from the SpawnPool on the same object. Live events and daily collectibles add their own
// templates for a while.
class PowerupGenerator : public HazardGenerator {
public:
    bool IsObjectPooledByName(std::string_view name) const { return bool(Pool()->FindTemplate(name)); }
    bool IsObjectPooledByName(const Object& object) const { return IsObjectPooledByName(object.Name()); }
    // Makes sure that the pool contains at least one copy of `source`.
    void AddToSpawnPool(Object& source);
    void CreateSpawnPool(Ref<Object> source);
    void DestroySpawnPool(Ref<Object> source);

    DESCRIBE(PowerupGenerator, HazardGenerator)
};
