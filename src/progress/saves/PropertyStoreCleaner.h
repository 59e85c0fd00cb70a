#pragma once
#include "core/Engine.h"

// Removes what older versions of the game saved and nobody reads any more, when a build saves for the first time.
// One for the world.
class PropertyStoreCleaner : public Tracked {
public:
    PropertyStoreCleaner();
    static bool IsPropertyDeprecated(std::string_view name);

private:
    void CleanUnusedProperties();
};
