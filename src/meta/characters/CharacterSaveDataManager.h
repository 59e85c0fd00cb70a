#pragma once
#include "common/events/LoadEvent.h"
#include "common/saves/ActiveProperties.h"
#include "core/systems/ISystem.h"
#include "run/powerups/PowerUpValues.h"

// Keeps what the player has of each character. A system of the application.
// Stand-in: it keeps power-ups until the game ends, without bounds to their levels, and saves nothing.
class CharacterSaveDataManager : public PlainSystem {
public:
    CharacterSaveDataManager() { LoadEvent::RegisterInterest(this, &CharacterSaveDataManager::Event_OnGameDataLoaded); }

    int GetPowerUpCount(std::string_view id, PowerUpType type) { return RecordOf(id).counts.GetPowerUpValue(type); }
    void SetPowerUpCount(std::string_view id, PowerUpType type, int count) {
        RecordOf(id).counts.SetPowerUpValue(type, count);
    }
    int GetPowerUpLevel(std::string_view id, PowerUpType type) { return RecordOf(id).levels.GetPowerUpValue(type); }
    void IncreasePowerUpLevel(std::string_view id, PowerUpType type, int increase) {
        RecordOf(id).levels.SetPowerUpValue(type, GetPowerUpLevel(id, type) + increase);
    }

private:
    struct Record {
        PowerUpValues counts, levels;
    };
    Record& RecordOf(std::string_view id) { return m_records[std::string(id)]; }
    void Event_OnGameDataLoaded(const ActiveProperties&) {}

    std::map<std::string, Record> m_records;
};
