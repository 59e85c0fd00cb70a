#include "run/track/zones/TrackDatabaseAccessor.h"
#include "common/events/EventDispatch.h"
#include "common/localisation/StringTable.h"
#include "common/saves/PropertyStore.h"
#include "core/logging/QVOutput.h"
#include "progress/levels/ProgressionManager.h"
#include "progress/store/StoreContent.h"
#include "run/track/generation/TrackGenerationParameters.h"
#include "run/track/zones/ZoneInfo.h"
#include "services/tuning/ZoneSections.h"

REGISTER_TYPE(TrackDatabaseAccessor);

void TrackDatabaseAccessor::OnStart() {
    EventDispatch::RegisterInterest("GameDataUpdated", this, &TrackDatabaseAccessor::Event_GameDataUpdated);
    for (const std::string_view name : {"OnStoreUpdateFinished", "OnStoreInitialised"})
        EventDispatch::RegisterInterest(name, this, &TrackDatabaseAccessor::CheckTrackAvailability);
    EventDispatch::RegisterInterest("OnXpLevelIncreased", this, &TrackDatabaseAccessor::Event_OnXpLevelIncreased);
    PropertyStore::OnReplaced().Add(Bind<&TrackDatabaseAccessor::OnSaveReplaced>(this));
}

// Replaces the track that was generated for the old save. Does nothing before the first track.
void TrackDatabaseAccessor::OnSaveReplaced() {
    if (m_originalTrackIndex >= 0) EventDispatch::GenerateEventGuarded("ResetTrackState");
}

void TrackDatabaseAccessor::Event_GameDataUpdated(GameData& gameData, GameData::GameDataTypes type) {
    if (type != GameData::GameDataTypes::Server) return;
    m_gameData = gameData;
    CheckTrackAvailability();
}

std::string TrackDatabaseAccessor::GetZoneName(TrackZone id) {
    const TrackDatabase::ZoneInfo* zone = Instance()->Database().GetZoneInfo(id);
    return zone ? StringTable::GetString(zone->localisedNameID) : std::string();
}

const GameData_Zone* TrackDatabaseAccessor::GetGameDataZone(TrackZone id) const {
    if (!m_gameData) return nullptr;
    const auto found = std::ranges::find(m_gameData->Zones(), id, &GameData_Zone::uniqueId);
    return found == m_gameData->Zones().end() ? nullptr : &*found;
}

TrackDatabaseAccessor::Availability TrackDatabaseAccessor::IsZoneAvailable(int zoneIndex) const {
    if (zoneIndex < 0 || zoneIndex >= std::ssize(Database().Zones())) return Availability::Unavailable;
    TrackDatabase::ZoneInfo& zone = Database().Zones()[zoneIndex];
    const GameData_Zone* record = GetGameDataZone(zone.id);
    if (!record) return Availability::Unavailable;

    ZoneState::Of(zone.id).trackAvailable = record->enabled;
    const bool available =
        ZoneState::Of(zone.id).trackAvailable && zone.IsUnlocked() && ProgressionManager::IsZoneAvailable(zoneIndex);
    return available ? Availability::Available : Availability::Unavailable;
}

bool TrackDatabaseAccessor::IsZoneInAvailableList(int zoneIndex) const {
    return zoneIndex >= 0 && zoneIndex < std::ssize(m_trackAvailability) &&
           m_trackAvailability[zoneIndex] == Availability::Available;
}

void TrackDatabaseAccessor::CheckTrackAvailability() {
    m_initialised = false;
    m_previousTrackAvailability = std::exchange(m_trackAvailability, {});
    PopulateTrackAvailability();
}

void TrackDatabaseAccessor::PopulateTrackAvailability() {
    if (m_trackAvailability.empty() && m_gameData && StoreContent::StoreInitialised()) {
        for (int zone = 0; zone < std::ssize(Database().Zones()); ++zone)
            m_trackAvailability.push_back(IsZoneAvailable(zone));
        m_initialised = true;
    }
    if (m_previousTrackAvailability.empty() || m_trackAvailability.empty()) return;
    m_requireTrackReload |= std::exchange(m_previousTrackAvailability, {}) != m_trackAvailability;
}

void TrackDatabaseAccessor::SetStartZone(int zoneIndex) {
    CheckTrackAvailability();
    m_originalTrackIndex = IsZonePlayable(zoneIndex) ? zoneIndex : 0;
    if (!IsZonePlayable(zoneIndex))
        QVOutput::LogError("Attempting to change to zone: {0} which is not available. Defaulting to: {1}",
                           engine::ToText(TrackZone(zoneIndex)), engine::ToText(TrackZone(0)));
}

void TrackDatabaseAccessor::UpdateFirstZoneIndex(TrackGenerationParameters& parameters) {
    if (m_originalTrackIndex < 0) m_originalTrackIndex = parameters.FirstZoneIndex();
    parameters.SetFirstZoneIndex(m_originalTrackIndex);
}

void TrackDatabaseAccessor::CalculateFirstTrackZoneIndex(TrackGenerationParameters& parameters) {
    CheckTrackAvailability();
    m_requireTrackReload = false;
    UpdateFirstZoneIndex(parameters);
    parameters.SetTrackZoneIndex(parameters.FirstZoneIndex());
}

int TrackDatabaseAccessor::PickNewDestination(int currentZoneIndex, Ref<TrackGenerationParameters> parameters,
                                              std::span<const int> excluded) {
    PopulateTrackAvailability();
    if (parameters) UpdateFirstZoneIndex(*parameters);

    PooledList<int> candidates;
    for (int zone = 0; zone < std::ssize(m_trackAvailability); ++zone)
        if (IsZoneInAvailableList(zone) && !std::ranges::count(excluded, zone)) candidates.push_back(zone);
    if (candidates.empty()) return currentZoneIndex;
    if (candidates.size() <= 2) return candidates.front() == currentZoneIndex ? candidates.back() : candidates.front();

    // Repeat until the chosen zone isn't the current one.
    for (;;) {
        // Because of RoundToInt, the first and the last zone are only half as likely as the others.
        const int zone = candidates[RoundToInt(Random::Value() * float(candidates.size() - 1))];
        if (zone != currentZoneIndex) return zone;
    }
}
