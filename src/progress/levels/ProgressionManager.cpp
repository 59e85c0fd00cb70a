#include "progress/levels/ProgressionManager.h"
#include "common/events/LoadEvent.h"
#include "common/saves/ActiveProperties.h"
#include "core/logging/QVOutput.h"
#include "progress/levels/XpSystem.h"

REGISTER_TYPE(ProgressionManager);

namespace {
template <class Value> Value AtOrInvalid(const std::vector<Value>& list, int index) {
    if (index >= 0 && index < std::ssize(list)) return list[index];
    QVOutput::LogError("ProgressionManager - Provided index is invalid: {0} Allowed Values: (0-{1})", index,
                       std::ssize(list) - 1);
    return Value::Invalid;
}

ProgressionData* FirstThat(std::span<ProgressionData> entries, const auto& fits) {
    const auto found = std::ranges::find_if(entries, fits);
    return found == entries.end() ? nullptr : &*found;
}

ProgressionData* OfZone(std::span<ProgressionData> entries, TrackZone zone) {
    return FirstThat(entries, [zone](const ProgressionData& entry) { return entry.UnlockedZone() == zone; });
}

const ProgressionData* LoggedIfMissing(const ProgressionData* entry, TrackZone zone) {
    if (!entry && zone != TrackZone::Invalid)
        QVOutput::LogError("ProgressionManager - Can't find progression data {0}!", ToText(zone));
    return entry;
}
}

void ProgressionManager::OnCreate() {
    MonoSingleton::OnCreate();
    std::ranges::stable_sort(m_progressionData, {}, [](const ProgressionData& entry) {
        return std::pair(entry.UnlockingLevel(), !entry.IsEventZone());
    });
    for (ProgressionData& entry : m_progressionData) {
        entry.Validate();
        entry.SetIsAvailable(!entry.IsEventZone());
    }
    RefreshAvailableZones();
    LoadEvent::RegisterInterest(this, &ProgressionManager::Event_OnGameDataLoaded);
    EventDispatch::RegisterInterest("OnXpLevelIncreased", this, &ProgressionManager::Event_OnXpLevelIncreased,
                                    EventDispatch::Priority::Highest);
}

std::span<ProgressionData> ProgressionManager::Entries() {
    return NotNull() ? Instance()->m_progressionData : std::span<ProgressionData>();
}

int ProgressionManager::GetAvailableZonesCount() { return NotNull() ? int(Instance()->m_availableZones.size()) : 0; }

TrackZone ProgressionManager::GetAvailableZoneByIndex(int index) {
    return AtOrInvalid(Instance()->m_availableZones, index);
}

bool ProgressionManager::IsZoneAvailable(TrackZone zone) {
    const ProgressionData* entry = OfZone(Entries(), zone);
    return IsNull() || (entry && entry->IsAvailable());
}

bool ProgressionManager::ProgressionDataExistsForZone(TrackZone zone) { return OfZone(Entries(), zone); }

const ProgressionData* ProgressionManager::GetAvailableProgressionDataByZone(TrackZone zone) {
    return LoggedIfMissing(IsZoneAvailable(zone) ? OfZone(Entries(), zone) : nullptr, zone);
}

const ProgressionData* ProgressionManager::GetProgressionDataByZoneIncludingUnavailable(TrackZone zone) {
    return LoggedIfMissing(OfZone(Entries(), zone), zone);
}

const ProgressionData* ProgressionManager::GetAvailableProgressionDataFromLevel(int level) {
    return FirstThat(Entries(), [level](const ProgressionData& entry) {
        return entry.IsAvailable() && entry.UnlockingLevel() == level;
    });
}

ProgressionData* ProgressionManager::GetUnlockableProgression(int index) {
    return index >= 0 && index < std::ssize(Entries()) ? &Entries()[index] : nullptr;
}

int ProgressionManager::GetAvailableUnlockedAnimalFriendTypesCount() {
    return NotNull() ? int(Instance()->m_availableUnlockedAnimalFriendType.size()) : 0;
}

AnimalFriendType ProgressionManager::GetAvailableUnlockedAnimalFriendTypeByIndex(int index) {
    return AtOrInvalid(Instance()->m_availableUnlockedAnimalFriendType, index);
}

void ProgressionManager::SetEventZoneAvailable(TrackZone zone, bool available) {
    ProgressionData* entry = OfZone(m_progressionData, zone);
    if (!entry || !entry->IsEventZone()) return;
    entry->SetIsAvailable(available);
    std::swap(*entry, m_progressionData.front());
    RefreshAvailableZones();
}

void ProgressionManager::ResetProgress() {
    for (ProgressionData& entry : m_progressionData) entry.Lock();
}

void ProgressionManager::RefreshAvailableZones() {
    m_availableZones.clear();
    m_availableUnlockedAnimalFriendType.clear();
    for (const ProgressionData& entry : m_progressionData) {
        if (!entry.IsAvailable()) continue;
        m_availableZones.push_back(entry.UnlockedZone());
        if (entry.HasAnimalFriend()) m_availableUnlockedAnimalFriendType.push_back(entry.UnlockedAnimalFriend());
    }
    RefreshUnlockedZones();
    EventDispatch::GenerateEvent("AvailableZonesUpdated");
}

void ProgressionManager::RefreshUnlockedZones() {
    const int level = XpSystem::GetCurrentLevel();
    for (ProgressionData& entry : m_progressionData) {
        if (!entry.IsUnlocked() && entry.UnlockingLevel() > level) return;
        entry.Unlock();
    }
}

// Locks all zones and animal friends. Then unlocks those for which the player's level is high enough.
void ProgressionManager::Event_OnGameDataLoaded(const ActiveProperties&) {
    ResetProgress();
    RefreshUnlockedZones();
}
