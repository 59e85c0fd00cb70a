#pragma once
#include "core/systems/MonoSingleton.h"
#include "run/track/zones/TrackDatabase.h"
#include "services/tuning/GameData.h"

class TrackGenerationParameters;

// Knows which zones can be played, in which one a run starts, and where a spring leads. Lives in the game scene.
class TrackDatabaseAccessor : public MonoSingleton<TrackDatabaseAccessor> {
public:
    ENUMERATION(Availability, Unavailable, Available)

    TrackDatabase& Database() const { return *m_trackDatabase; }
    static std::string GetZoneName(TrackZone id); // in the player's language
    static std::string GetZoneName(int zoneIndex) { return GetZoneName(TrackZone(zoneIndex)); }
    const GameData_Zone* GetGameDataZone(TrackZone id) const; // null if the tuning data doesn't contain this zone

    // Checks whether the server has enabled the zone, and whether the player has unlocked and reached it.
    Availability IsZoneAvailable(int zoneIndex) const;
    bool IsZonePlayable(int zoneIndex) const { return IsZoneAvailable(zoneIndex) == Availability::Available; }
    // Returns the result that CheckTrackAvailability has stored for this zone. Before the tuning data and the store are
    // loaded, no zone is available.
    bool IsZoneInAvailableList(int zoneIndex) const;
    void CheckTrackAvailability();
    bool Initialised() const { return m_initialised; }
    // True if the track should be generated again, because the list of available zones has changed.
    bool ShouldResetTrack() const { return m_requireTrackReload; }

    int OriginalTrackIndex() const { return m_originalTrackIndex; } // index of the start zone; -1 until it is set
    void SetStartZone(int zoneIndex);
    // Writes the start zone into `parameters`. If no start zone has been set yet, the zone in `parameters` becomes the
    // start zone.
    void UpdateFirstZoneIndex(TrackGenerationParameters& parameters);
    // Writes the zone of a run's first track into `parameters`. Call this before that track is generated.
    void CalculateFirstTrackZoneIndex(TrackGenerationParameters& parameters);
    // Returns a random available zone. Returns the current zone only if there is no other. Also writes the start zone
    // into `parameters`, if they are given.
    int PickNewDestination(int currentZoneIndex, Ref<TrackGenerationParameters> parameters = {},
                           std::span<const int> excluded = {});

protected:
    void OnStart() override;

private:
    void Event_GameDataUpdated(GameData& gameData, GameData::GameDataTypes type);
    void Event_OnXpLevelIncreased(int /*level*/) { CheckTrackAvailability(); }
    void OnSaveReplaced();
    void PopulateTrackAvailability();

    Ref<TrackDatabase> m_trackDatabase;

    Ref<GameData> m_gameData;
    std::vector<Availability> m_trackAvailability, m_previousTrackAvailability; // one entry for each zone
    bool m_initialised = false, m_requireTrackReload = false;
    int m_originalTrackIndex = -1;

    DESCRIBE(TrackDatabaseAccessor, MonoSingleton<TrackDatabaseAccessor>, m_trackDatabase)
};
