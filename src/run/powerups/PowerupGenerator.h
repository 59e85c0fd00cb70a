#pragma once
#include "run/track/obstacles/HazardGenerator.h"

// Places pick-ups from the pool on its object, in which live events and daily collectibles keep templates of their own
// for a while. One for the whole game; lives in the game scene.
class PowerupGenerator : public HazardGenerator {
public:
    bool IsObjectPooledByName(std::string_view name) const { return bool(Pool()->FindTemplate(name)); }
    bool IsObjectPooledByName(const Object& object) const { return IsObjectPooledByName(object.Name()); }
    // Sees to it that one instance is ready.
    void AddToSpawnPool(Object& source);
    // Both do nothing for none.
    void CreateSpawnPool(Ref<Object> source);
    void DestroySpawnPool(Ref<Object> source);

    DESCRIBE(PowerupGenerator, HazardGenerator)
};
