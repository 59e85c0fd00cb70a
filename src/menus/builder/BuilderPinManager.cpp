#include "menus/builder/BuilderPinManager.h"
#include "common/events/LoadEvent.h"
#include "common/saves/StoreRecord.h"
#include "core/logging/QVOutput.h"
#include "menus/builder/BuilderCommonData.h"
#include "menus/builder/BuilderLocation.h"
#include "menus/builder/BuilderPin.h"
#include "menus/builder/animals/AnimalFriendBuilder.h"
#include "progress/animals/AnimalFriendManager.h"
#include "progress/animals/AnimalFriendStorage.h"
#include "progress/levels/ProgressionManager.h"
#include "progress/tutorial/FTUEManager.h"
#include "progress/wallets/GemStorage.h"
#include "progress/zones/HappinessSystem.h"
#include "run/track/zones/TrackDatabaseAccessor.h"
#include "services/adverts/RewardedVideoStatus.h"
#include "services/analytics/GameAnalyticsCollector.h"

REGISTER_TYPE(BuilderPinManager);

namespace {

constexpr Vector3 heartsAboveAnimal{0, 0.6f, 0};

const TrackDatabase::ZoneInfo* FindZone(TrackZone zone) {
    const std::span<const TrackDatabase::ZoneInfo> zones = TrackDatabaseAccessor::Instance()->Database().Zones();
    return std::size_t(zone) < zones.size() ? &zones[int(zone)] : nullptr;
}

}

// Any zone, by its record

std::string BuilderPinManager::GeneratePropertyStoreID(TrackZone zone) {
    const TrackDatabase::ZoneInfo* info = FindZone(zone);
    return "BuilderSaveData_" + (info ? info->name : "");
}

BuilderSaveData BuilderPinManager::RetrieveSaveData(std::string_view propertyStoreID) {
    const std::string json = PropertyStore::GetActiveProperties().GetString(propertyStoreID);
    if (json.empty()) return {};
    Result<BuilderSaveData> record = JSONRecord::Read<BuilderSaveData>(json);
    if (record) return std::move(*record);
    QVOutput::LogError("BuilderPinManager - {} cannot be read: {}", propertyStoreID, record.error());
    return {};
}

int BuilderPinManager::GetBuildablePinCountForZone(TrackZone zone, bool affordableOnly) {
    const TrackDatabase::ZoneInfo* info = FindZone(zone);
    if (!info || !info->IsUnlocked()) return 0;
    const auto buildable = [&](const ActivePinData& pin) {
        if (AnimalFriendManager::Instance()->Storage().TotalCount(pin.AnimalType) < pin.AnimalCount) return false;
        return !affordableOnly || GemStorage::TotalCount() >= pin.GemCost ||
               (pin.VideoPurchase && RewardedVideoStatus::RewardedVideoWatchAllowed(/*checkAdvertisement=*/true));
    };
    return int(std::ranges::count_if(RetrieveSaveData(GeneratePropertyStoreID(zone)).m_activePinData, buildable));
}

bool BuilderPinManager::GetBuildAvailable() {
    for (int zone = 0; zone < ProgressionManager::GetAvailableZonesCount(); ++zone)
        if (GetBuildablePinCountForZone(zone, /*affordableOnly=*/true) > 0) return true;
    return false;
}

// This site

void BuilderPinManager::OnStart() {
    m_propertyStoreID = GeneratePropertyStoreID(m_zone);
    for (const Ref<BuilderPin>& pin : m_builderPins)
        if (std::ranges::find(m_builderLocations, pin->GetBuilderLocation()) == m_builderLocations.end())
            m_builderLocations.push_back(pin->GetBuilderLocation());
    LoadGameData();

    const auto listen = [this](EventName name, auto handler) { EventDispatch::RegisterInterest(name, this, handler); };
    listen("OnGameDataSaveRequest", &BuilderPinManager::Event_OnGameDataSaveRequest);
    listen("OnBuilderPreviewStarted", &BuilderPinManager::Event_OnBuilderPreviewStarted);
    listen("OnBuilderPreviewEnded", &BuilderPinManager::Event_OnBuilderPreviewEnded);
    LoadEvent::RegisterInterest(this, &BuilderPinManager::Event_OnGameDataLoaded);
}

int BuilderPinManager::ManagerIndex(Ref<BuilderPin> pin) const {
    return int(std::ranges::find(m_builderPins, pin) - m_builderPins.begin());
}

// Offers

int BuilderPinManager::GetMaxActivePins() {
    return FTUEManager::IsPhaseComplete(FTUEPhase::FirstBuild) ? BuilderCommonData::MaxActivePins() : 1;
}

void BuilderPinManager::ActivateAllowedFuturePins() {
    while (std::ssize(m_activePins) < GetMaxActivePins()) {
        const Ref<BuilderPin> next = GetBestNextPin();
        if (!next) return;
        ActivatePin(next);
    }
}

Ref<BuilderPin> BuilderPinManager::GetBestNextPin() const {
    for (const Ref<BuilderPin>& pin : m_futurePins)
        if (!IsLocationOccupied(pin->GetBuilderLocation())) return pin;
    return {};
}

bool BuilderPinManager::IsLocationOccupied(Ref<BuilderLocation> location) const {
    return std::ranges::any_of(m_activePins, [&](const auto& pin) { return pin->GetBuilderLocation() == location; });
}

void BuilderPinManager::ActivatePin(Ref<BuilderPin> pin) {
    m_activePins.push_back(pin);
    std::erase(m_futurePins, pin);
    EventDispatch::GenerateEvent("BuilderPinActivated", pin);
}

// A build

void BuilderPinManager::MarkPinCompleted(BuilderPin& pin) {
    const Ref<BuilderPin> completed = pin;
    std::erase(m_activePins, completed);
    m_completedPins.push_back(completed);
    EventDispatch::GenerateEvent("BuilderPinCompleted", completed);
    ActivateAllowedFuturePins();

    const float buildCheerDelay = AwardHappiness(pin);
    for (const Ref<AnimalFriendBuilder>& animal : Residents()) animal->PlayBuildCheerAnimation(buildCheerDelay);
    PropertyStore::SaveDelayed();

    GameAnalyticsCollector::BuilderPinCompletedEvent(
        fmt::format("{0}_{1}_{2}", m_propertyStoreID, ManagerIndex(completed), pin.Name()), m_zone);
    GameAnalyticsCollector::FtueEvent("Build", "260", "First build");
}

// The pin's share of the zone's happiness comes from its animals as they appear. Answers when the last is there.
float BuilderPinManager::AwardHappiness(const BuilderPin& pin) const {
    HappinessSystem& happiness = *HappinessSystem::Instance();
    const PooledList<Ref<AnimalFriendBuilder>> animals = pin.ActiveAnimalFriends();
    const int share = happiness.GetMaxHappiness() / int(m_builderPins.size());

    float longestDelay = 0;
    int awarded = 0;
    for (int seen = 0; const Ref<AnimalFriendBuilder>& animal : animals) {
        const float delay = animal->PlaySpawnAnimation();
        animal->EnableAdditionalAnimations();
        longestDelay = std::max(longestDelay, delay);

        const int award = share * ++seen / int(animals.size()) - awarded;
        happiness.AwardHappiness(award, animal->GetObject().Position() + heartsAboveAnimal, delay);
        awarded += award;
    }
    return longestDelay;
}

PooledList<Ref<AnimalFriendBuilder>> BuilderPinManager::Residents() const {
    PooledList<Ref<AnimalFriendBuilder>> residents;
    for (const Ref<BuilderLocation>& location : m_builderLocations)
        if (const Ref<BuilderPin> pin = location->CurrentBuildStage().As<BuilderPin>())
            std::ranges::copy(pin->ActiveAnimalFriends(), std::back_inserter(residents));
    return residents;
}

void BuilderPinManager::EnableAdditionalAnimationsForActiveAnimalFriends() {
    for (const Ref<AnimalFriendBuilder>& animal : Residents()) animal->EnableAdditionalAnimations();
}

void BuilderPinManager::DisableAdditionalAnimationsForActiveAnimalFriends() {
    for (const Ref<AnimalFriendBuilder>& animal : Residents()) animal->DisableAdditionalAnimations();
}

// A preview

void BuilderPinManager::Event_OnBuilderPreviewStarted() {
    if (!m_previewing) m_previewing = StartRoutine(PulsePreview());
}

Routine BuilderPinManager::PulsePreview() {
    const PropertyId alpha("_Alpha");
    for (;;) {
        const float pulse = float(std::sin(Clock::UnscaledTime() * BuilderCommonData::PreviewPulseSpeed()) + 1) / 2;
        m_previewMaterial->SetFloat(
            alpha, Lerp(BuilderCommonData::PreviewAlphaMin(), BuilderCommonData::PreviewAlphaMax(), pulse));
        co_await NextFrame();
    }
}

// The save

void BuilderPinManager::LoadGameData() {
    const BuilderSaveData record = RetrieveSaveData(m_propertyStoreID);
    for (const Ref<BuilderLocation>& location : m_builderLocations) location->Reset();
    for (const Ref<BuilderPin>& pin : m_builderPins) pin->SetPurchasedVariants({});

    m_hasLoadedData = LoadPinLists(record);
    for (const LocationBuilderStageSaveData& place : record.m_builderLocations) LoadLocation(place);
    for (const Ref<BuilderLocation>& location : m_builderLocations)
        if (!location->CurrentBuildStage()) location->ShowInitialObject();

    // What could not be saved is not offered either: the player would pay for it again and again.
    if (m_hasLoadedData) ActivateAllowedFuturePins();
    else m_activePins.clear();
}

bool BuilderPinManager::LoadPinLists(const BuilderSaveData& record) {
    m_futurePins = m_builderPins;
    m_activePins.clear();
    m_completedPins.clear();
    const auto take = [this](int index, std::vector<Ref<BuilderPin>>& list, std::string_view purpose) {
        if (!IsPinIndex(index)) {
            QVOutput::LogError("Save data pin to {1} (Index {0}) is out of bounds", index, purpose);
            return false;
        }
        if (std::erase(m_futurePins, m_builderPins[index]) > 0) list.push_back(m_builderPins[index]);
        return true;
    };
    for (const ActivePinData& pin : record.m_activePinData)
        if (!take(pin.m_pinIndex, m_activePins, "activate")) return false;
    for (const int index : record.m_completePinIndices)
        if (!take(index, m_completedPins, "complete")) return false;
    return true;
}

void BuilderPinManager::LoadLocation(const LocationBuilderStageSaveData& place) {
    if (!IsPinIndex(place.m_pinIndex)) return;
    BuilderPin& pin = *m_builderPins[place.m_pinIndex];
    if (place.m_chosenVariantIndex < 0 || place.m_chosenVariantIndex >= pin.VariantCount()) return;
    pin.SetPurchasedVariants(place.m_purchasedVariants);
    pin.BuildInstant(place.m_chosenVariantIndex);
}

void BuilderPinManager::Event_OnGameDataSaveRequest() {
    if (!m_hasLoadedData) return;
    BuilderSaveData record;
    for (const Ref<BuilderPin>& pin : m_activePins)
        record.m_activePinData.push_back({ManagerIndex(pin), pin->UnlockAnimalCount(), pin->UnlockAnimalType(),
                                          pin->Variants().front().gemCost,
                                          std::ranges::any_of(pin->Variants(), &BuildVariant::allowVideoPurchase)});
    for (const Ref<BuilderPin>& pin : m_completedPins) record.m_completePinIndices.push_back(ManagerIndex(pin));
    for (const Ref<BuilderLocation>& location : m_builderLocations) {
        LocationBuilderStageSaveData& place = record.m_builderLocations.emplace_back();
        if (const Ref<BuilderPin> pin = location->CurrentBuildStage().As<BuilderPin>())
            place = {ManagerIndex(pin), pin->CurrentVariant(), pin->PurchasedVariants()};
    }
    StoreRecord(m_propertyStoreID, record);
}
