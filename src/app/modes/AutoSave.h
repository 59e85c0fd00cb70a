#pragma once
#include "core/Engine.h"

// Saves the game at important moments, such as the death of the runner or the end of a run.
class AutoSave : public Tracked {
public:
    AutoSave();

private:
    void Save();
    void Event_OnZoltDeath(std::string_view /*reason*/) { Save(); }
};
