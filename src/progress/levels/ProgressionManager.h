#pragma once
#include "core/systems/MonoSingleton.h"
#include "progress/levels/ProgressionData.h"

class ActiveProperties;

// Knows which zones the menus show, and unlocks each zone at the player level that is set for it. Raises
// "AvailableZonesUpdated". Lives in the global scene, where it must come after the XpSystem.
class ProgressionManager : public MonoSingleton<ProgressionManager> {
public:
    // Number of zones that are shown in the menus, including locked zones.
    static int GetAvailableZonesCount();
    // `index` is the position of the zone in the menus, starting with 0.
    static TrackZone GetAvailableZoneByIndex(int index);
    static bool IsZoneAvailable(TrackZone zone); // always true if there is no ProgressionManager
    static bool IsZoneAvailable(int zoneIndex) { return IsZoneAvailable(TrackZone(zoneIndex)); }
    static bool ProgressionDataExistsForZone(TrackZone zone);

    // Returns null and logs an error if the zone isn't available. The pointer is valid until the available zones
    // change.
    static const ProgressionData* GetAvailableProgressionDataByZone(TrackZone zone);
    static const ProgressionData* GetProgressionDataByZoneIncludingUnavailable(TrackZone zone);
    static const ProgressionData* GetAvailableProgressionDataFromLevel(int level);
    static ProgressionData* GetUnlockableProgression(int index);

    // Number of animal friends in the zones that the menus show, including locked animal friends. An animal friend of
    // several zones is counted and listed once for each zone.
    static int GetAvailableUnlockedAnimalFriendTypesCount();
    static AnimalFriendType GetAvailableUnlockedAnimalFriendTypeByIndex(int index);

    // Makes the zone of a live event the first zone in the menus, or removes it from the menus.
    void SetEventZoneAvailable(TrackZone zone, bool available);
    void ResetProgress();

    std::span<const ProgressionData> AuthoredEntries() const { return m_progressionData; }

protected:
    void OnCreate() override;

private:
    static std::span<ProgressionData> Entries();
    void RefreshAvailableZones();
    void RefreshUnlockedZones();

    void Event_OnGameDataLoaded(const ActiveProperties&);
    void Event_OnXpLevelIncreased(int /*newLevel*/) { RefreshUnlockedZones(); }

    std::vector<ProgressionData> m_progressionData;

    std::vector<TrackZone> m_availableZones;
    std::vector<AnimalFriendType> m_availableUnlockedAnimalFriendType;

    DESCRIBE(ProgressionManager, MonoSingleton<ProgressionManager>, m_progressionData)
};
