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
    const GameData_Zone* GetGameDataZone(TrackZone id) const; // may be none

    // As things are now: enabled by the server, unlocked, and reached by the player.
    Availability IsZoneAvailable(int zoneIndex) const;
    bool IsZonePlayable(int zoneIndex) const { return IsZoneAvailable(zoneIndex) == Availability::Available; }
    // As they were at the last check. Before the tuning and the store are there, no zone is.
    bool IsZoneInAvailableList(int zoneIndex) const;
    bool HasSeveralZones() const { return std::ranges::count(m_trackAvailability, Availability::Available) > 1; }
    void CheckTrackAvailability();
    bool Initialised() const { return m_initialised; }
    // The choice of zones has changed since the track was laid.
    bool ShouldResetTrack() const { return m_requireTrackReload; }

    int OriginalTrackIndex() const { return m_originalTrackIndex; } // the start zone; -1 until there is one
    void SetStartZone(int zoneIndex);
    void UpdateFirstZoneIndex(TrackGenerationParameters& parameters); // theirs is the start zone, until one is set
    // Writes the zone of a new run's first track into the parameters.
    void CalculateFirstTrackZoneIndex(TrackGenerationParameters& parameters);
    // Another zone than the current one, if there is any.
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
    std::vector<Availability> m_trackAvailability, m_previousTrackAvailability; // by zone index
    bool m_initialised = false, m_requireTrackReload = false;
    int m_originalTrackIndex = -1;

    DESCRIBE(TrackDatabaseAccessor, MonoSingleton<TrackDatabaseAccessor>, m_trackDatabase)
};
