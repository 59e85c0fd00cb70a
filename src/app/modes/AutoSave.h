#pragma once
#include "core/Engine.h"

// Saves the game at the moments after which a player would miss most. One for the world.
class AutoSave : public Tracked {
public:
    AutoSave();

private:
    void Save();
    void Event_OnZoltDeath(std::string_view /*reason*/) { Save(); }
};
