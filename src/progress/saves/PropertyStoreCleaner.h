#pragma once
#include "core/Engine.h"

// Removes properties from the save that only older versions of the game used. Runs when a new version of the game saves
// for the first time.
class PropertyStoreCleaner : public Tracked {
public:
    PropertyStoreCleaner();
    static bool IsPropertyDeprecated(std::string_view name);

private:
    void CleanUnusedProperties();
};
