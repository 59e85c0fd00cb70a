#include "progress/zones/SiteProgress.h"
#include "common/saves/StoreRecord.h"
#include "core/logging/QVOutput.h"
#include "progress/levels/ProgressionManager.h"
#include "progress/tutorial/FTUEManager.h"
#include "progress/zones/ZoneState.h"

std::string SiteProgress::GeneratePropertyStoreID(TrackZone zone) {
    return fmt::format("BuilderSaveData_{}", NameOf(zone));
}

BuilderSaveData SiteProgress::RetrieveSaveData(TrackZone zone) {
    const std::string json = PropertyStore::GetActiveProperties().GetString(GeneratePropertyStoreID(zone));
    if (json.empty()) return {};
    Result<BuilderSaveData> record = JSONRecord::Read<BuilderSaveData>(json);
    if (record) return std::move(*record);
    QVOutput::LogError("{} cannot be read: {}", GeneratePropertyStoreID(zone), record.error());
    return {};
}

int SiteProgress::GetBuildablePinCountForZone(TrackZone zone, bool affordableOnly) {
    if (!ZoneState::IsUnlocked(zone)) return 0;
    return int(std::ranges::count_if(RetrieveSaveData(zone).m_activePinData, [&](const ActivePinData& pin) {
        return pin.IsUnlocked() && (!affordableOnly || pin.IsAffordable());
    }));
}

int SiteProgress::GetBuildablePinCount(bool affordableOnly) {
    int count = 0;
    for (int zone = 0; zone < ProgressionManager::GetAvailableZonesCount(); ++zone)
        count += GetBuildablePinCountForZone(ProgressionManager::GetAvailableZoneByIndex(zone), affordableOnly);
    return count;
}

SiteProgress::SiteProgress(TrackZone zone, std::vector<Pin> pins) : m_zone(zone), m_pins(std::move(pins)) {
    for (int pin = 0; pin < std::ssize(m_pins); ++pin) m_pins[pin].terms.m_pinIndex = pin;
    Load();
}

void SiteProgress::Load() {
    const BuilderSaveData saved = RetrieveSaveData(m_zone);
    m_record = {};
    for (const Pin& pin : m_pins)
        if (pin.location >= std::ssize(m_record.m_builderLocations))
            m_record.m_builderLocations.resize(pin.location + 1);
    for (const LocationBuilderStageSaveData& built : saved.m_builderLocations)
        if (IsPin(built.m_pinIndex) && m_pins[built.m_pinIndex].HasVariant(built.m_chosenVariantIndex))
            m_record.m_builderLocations[m_pins[built.m_pinIndex].location] = built;

    m_fits = Fits(saved);
    if (!m_fits) return;
    for (const ActivePinData& pin : saved.m_activePinData)
        if (IsToCome(pin.m_pinIndex)) m_record.m_activePinData.push_back(m_pins[pin.m_pinIndex].terms);
    for (const int pin : saved.m_completePinIndices)
        if (IsToCome(pin)) m_record.m_completePinIndices.push_back(pin);
}

bool SiteProgress::Fits(const BuilderSaveData& saved) const {
    const auto fits = [this](int pin, std::string_view purpose) {
        if (!IsPin(pin)) QVOutput::LogError("Save data pin to {1} (Index {0}) is out of bounds", pin, purpose);
        return IsPin(pin);
    };
    return std::ranges::all_of(saved.m_activePinData,
                               [&](const auto& pin) { return fits(pin.m_pinIndex, "activate"); }) &&
           std::ranges::all_of(saved.m_completePinIndices, [&](int pin) { return fits(pin, "complete"); });
}

void SiteProgress::Save() const {
    if (m_fits) StoreRecord(GeneratePropertyStoreID(m_zone), m_record);
}

bool SiteProgress::IsToCome(int pin) const {
    return std::ranges::count(m_record.m_activePinData, pin, &ActivePinData::m_pinIndex) == 0 &&
           std::ranges::count(m_record.m_completePinIndices, pin) == 0;
}

bool SiteProgress::IsLocationOccupied(int location) const {
    return std::ranges::any_of(m_record.m_activePinData,
                               [&](const ActivePinData& pin) { return m_pins[pin.m_pinIndex].location == location; });
}

std::optional<int> SiteProgress::OfferNext() {
    const int most = FTUEManager::IsPhaseComplete(FTUEPhase::FirstBuild) ? maxOffers : 1;
    // Offer nothing new if a building couldn't be saved (`m_fits` is false), or if enough buildings are on offer.
    if (!m_fits || std::ssize(m_record.m_activePinData) >= most) return {};
    for (int pin = 0; pin < std::ssize(m_pins); ++pin) {
        if (!IsToCome(pin) || IsLocationOccupied(m_pins[pin].location)) continue;
        m_record.m_activePinData.push_back(m_pins[pin].terms);
        return pin;
    }
    return {};
}

void SiteProgress::Build(int pin, int variant) {
    std::erase_if(m_record.m_activePinData, [pin](const ActivePinData& offer) { return offer.m_pinIndex == pin; });
    m_record.m_completePinIndices.push_back(pin);
    m_record.m_builderLocations[m_pins[pin].location] = {pin, variant, {variant}};
}
