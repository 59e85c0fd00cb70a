#pragma once
#include "core/systems/MonoSingleton.h"
#include "progress/levels/ProgressionData.h"

class ActiveProperties;

// Knows which zones are listed for the player, and unlocks them and their animal friends as the level rises. Nothing of
// it is saved. It raises "AvailableZonesUpdated". Lives in the global scene, after the XpSystem.
class ProgressionManager : public MonoSingleton<ProgressionManager> {
public:
    // Available zones, locked or not, in the order in which the menus show them.
    static int GetAvailableZonesCount();
    static TrackZone GetAvailableZoneByIndex(int index);
    static bool IsZoneAvailable(TrackZone zone); // each is, in a scene without the manager
    static bool IsZoneAvailable(int zoneIndex) { return IsZoneAvailable(TrackZone(zoneIndex)); }
    static bool ProgressionDataExistsForZone(TrackZone zone);

    // Each may be none, and lasts until the available zones change. A zone without an entry is logged.
    static const ProgressionData* GetAvailableProgressionDataByZone(TrackZone zone);
    static const ProgressionData* GetProgressionDataByZoneIncludingUnavailable(TrackZone zone);
    static const ProgressionData* GetAvailableProgressionDataFromLevel(int level);
    static ProgressionData* GetUnlockableProgression(int index);

    // The friends of the available zones, also of those that are still locked.
    static int GetAvailableUnlockedAnimalFriendTypesCount();
    static AnimalFriendType GetAvailableUnlockedAnimalFriendTypeByIndex(int index);

    // The event's zone comes first from then on.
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

    std::vector<ProgressionData> m_progressionData; // authored

    std::vector<TrackZone> m_availableZones;
    std::vector<AnimalFriendType> m_availableUnlockedAnimalFriendType;

    DESCRIBE(ProgressionManager, MonoSingleton<ProgressionManager>, m_progressionData)
};
