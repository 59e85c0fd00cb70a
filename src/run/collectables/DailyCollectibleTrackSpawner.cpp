#include "run/collectables/DailyCollectibleTrackSpawner.h"
#include "common/AppModes.h"
#include "common/events/EventDispatch.h"
#include "core/logging/QVOutput.h"
#include "progress/collectables/DailyCollectibleProgression.h"
#include "progress/collectables/DailyCollectibleSystem.h"
#include "run/player/Zolt.h"
#include "run/powerups/PowerupGenerator.h"
#include "run/track/generation/TrackGenerator.h"
#include "run/track/templates/GameplayTemplateGenerator.h"

namespace {

Ref<PowerupGenerator> Generator() {
    const Ref<TrackGenerator> track = TrackGenerator::Instance();
    return track ? track->TemplateGenerator().GetPowerupGenerator() : nullptr;
}

}

DailyCollectibleTrackSpawner::DailyCollectibleTrackSpawner() {
    using Self = DailyCollectibleTrackSpawner;
    ProcessManager::SubscribeToAction(this, SystemAction::Initialise, Bind<&Self::Initialise>(this));
    ProcessManager::SubscribeToAction(this, SystemAction::Update, Bind<&Self::Update>(this));
    ProcessManager::SubscribeToAction(this, SystemAction::Shutdown, Bind<&Self::Shutdown>(this));
}

void DailyCollectibleTrackSpawner::Initialise() {
    using Self = DailyCollectibleTrackSpawner;
    ProcessManager::GetSystem<DailyCollectibleSystem>()->OnItemsChanged().Add(Bind<&Self::TakeItems>(this));
    EventDispatch::RegisterInterest("DailyCollectibleTrackItemCollected", this,
                                    &Self::Event_DailyCollectibleTrackItemCollected);
    EventDispatch::RegisterInterest("ResetTrackState", this, &Self::SetupItemSpawnParameters);
}

void DailyCollectibleTrackSpawner::Shutdown() { EventDispatch::UnregisterAllInterest(this); }

void DailyCollectibleTrackSpawner::TakeItems() {
    if (const DailyCollectibleData* items = ProcessManager::GetSystem<DailyCollectibleSystem>()->Items())
        SetupFromNewData(*items);
    else CleanUp();
}

void DailyCollectibleTrackSpawner::Event_DailyCollectibleTrackItemCollected(const DailyCollectibleTrackItem& item) {
    const ItemData data = item.GetParentItemData();
    OnTrackItemCollected(item);
    if (data) ProcessManager::GetSystem<DailyCollectibleSystem>()->ItemPickedUp(data->identifier);
}

std::span<const DailyCollectibleItemData> DailyCollectibleTrackSpawner::Items() const {
    if (!m_collectibleData.assetData || !m_collectibleData.progression) return {};
    return m_collectibleData.assetData->trackItems;
}

int DailyCollectibleTrackSpawner::IndexOf(const DailyCollectibleItemData* item) const {
    for (int index = 0; index < std::ssize(Items()); ++index)
        if (&Items()[index] == item) return index;
    return -1;
}

void DailyCollectibleTrackSpawner::SetupFromNewData(const DailyCollectibleData& data) {
    CleanUp();
    if (!data.assetData) return QVOutput::LogError("Initialised DailyCollectibleTrackSpawner with null data.");
    m_collectibleData = data;
    CreateAllTrackSpawnPools();
    SetupItemSpawnParameters();
}

void DailyCollectibleTrackSpawner::CleanUp() {
    m_spawnedTrackItems.clear();
    m_itemSpawnOrder.clear();
    DestroyAllTrackSpawnPools();
    m_collectibleData = {};
}

void DailyCollectibleTrackSpawner::CreateAllTrackSpawnPools() {
    if (Items().empty()) QVOutput::LogError("No track items set up for the Daily Collectible event.");
    for (const DailyCollectibleItemData& item : Items())
        m_poolTrackItems.push_back(CreateTrackSpawnPool(item.collectibleItem));
}

// Creates the pool from a copy of the template, because the event's bundle may be unloaded before the run ends.
Ref<Object> DailyCollectibleTrackSpawner::CreateTrackSpawnPool(Ref<Object> source) {
    if (!source) return {};
    Object& copy = source->Copy();
    copy.SetActive(false);
    copy.SetName(fmt::format("{}_{}", copy.Name(), copy.InstanceId()));
    try {
        Generator()->CreateSpawnPool(copy);
        return copy;
    } catch (const std::exception& error) {
        QVOutput::LogError("Failed to create a track spawn pool for daily collectible item. Exception message: {0}.",
                           error.what());
        copy.Destroy();
        return {};
    }
}

void DailyCollectibleTrackSpawner::DestroyAllTrackSpawnPools() {
    for (const Ref<Object>& copy : std::exchange(m_poolTrackItems, {})) {
        if (!copy) continue;
        if (const Ref<PowerupGenerator> generator = Generator()) generator->DestroySpawnPool(copy);
        copy->Destroy();
    }
}

Ref<Object> DailyCollectibleTrackSpawner::PoolTemplateOf(const DailyCollectibleItemData& item) const {
    const int index = IndexOf(&item);
    return index < 0 ? nullptr : m_poolTrackItems[index];
}

void DailyCollectibleTrackSpawner::SetupItemSpawnParameters() {
    m_spawnedTrackItems.clear();
    ResetMagnetValues();
    m_itemSpawnOrder.clear();
    for (const int index : GenerateItemSpawnOrder())
        m_itemSpawnOrder.push_back({index, Random::Range(Items()[index].minSpawnRange, Items()[index].maxSpawnRange)});
    m_spawnIndex = 0;
    m_lastSpawnDistance = 0;
}

std::vector<int> DailyCollectibleTrackSpawner::GenerateItemSpawnOrder() const {
    std::vector<int> ordered, loose;
    for (int index = 0; index < std::ssize(Items()); ++index) {
        if (Items()[index].order >= 0) ordered.push_back(index);
        else loose.insert(loose.begin() + Random::Range(0, int(loose.size()) + 1), index);
    }
    std::ranges::sort(ordered, {}, [this](int index) { return std::pair(Items()[index].order, index); });
    ordered.insert(ordered.end(), loose.begin(), loose.end());
    return ordered;
}

std::optional<int> DailyCollectibleTrackSpawner::GetNextValidSpawnIndex() const {
    for (int turn = m_spawnIndex; turn < std::ssize(m_itemSpawnOrder); ++turn) {
        const int item = m_itemSpawnOrder[turn].item;
        if (m_poolTrackItems[item] && !m_collectibleData.progression->HasBeenCollected(item)) return turn;
    }
    return {};
}

std::optional<float> DailyCollectibleTrackSpawner::GetNextApproximateSpawnDistance() const {
    const std::optional<int> turn = GetNextValidSpawnIndex();
    if (!turn) return {};
    return m_lastSpawnDistance + m_itemSpawnOrder[*turn].gap;
}

bool DailyCollectibleTrackSpawner::CanSpawnTrackItem(float trackDistance) {
    if (trackDistance < GetNextApproximateSpawnDistance().value_or(infinity)) return false;
    m_spawnIndex = *GetNextValidSpawnIndex();
    m_lastSpawnDistance = trackDistance;
    return true;
}

DailyCollectibleTrackSpawner::ItemData DailyCollectibleTrackSpawner::GetNextItemToSpawn() const {
    if (m_spawnIndex >= std::ssize(m_itemSpawnOrder)) return {};
    return {m_collectibleData.assetData, &Items()[m_itemSpawnOrder[m_spawnIndex].item]};
}

void DailyCollectibleTrackSpawner::OnTrackItemSpawned(Ref<DailyCollectibleTrackItem> item, ItemData data) {
    if (!item) return QVOutput::LogError("Attempted to spawn null DailyCollectibleTrackItem on the track.");
    item->SetParentItemData(std::move(data));
    m_spawnedTrackItems.push_back(item);
    ++m_spawnIndex;
}

void DailyCollectibleTrackSpawner::Update() {
    if (m_spawnedTrackItems.empty() || !(AppModes::InGame() || AppModes::ResettingForGame())) return;
    // Remove items that have disappeared with their track piece. Otherwise, they would block the next items in the
    // list.
    std::erase_if(m_spawnedTrackItems, [](const auto& item) { return !item || !item->GetObject().SwitchedOn(); });
    if (m_spawnedTrackItems.empty() || !m_spawnedTrackItems.front()->Active()) return;
    if (const Ref<Object> bone = Zolt::FindBone(m_collectibleData.assetData->motionParameters.attractionBone))
        Attract(*m_spawnedTrackItems.front(), bone->Position(), Clock::FrameTime());
}

void DailyCollectibleTrackSpawner::Attract(DailyCollectibleTrackItem& item, Vector3 bone, float frameTime) {
    const DailyCollectibleMotionParameters& motion = m_collectibleData.assetData->motionParameters;
    Object& object = item.GetObject();
    const auto lift = [&](float speed) { object.SetPosition(object.Position() + Direction::up * speed * frameTime); };
    if (motion.enableBounce) lift(float(std::cos(Clock::UnscaledTime() * motion.bounceSpeed)));

    const float squaredDistance = SquaredLength(bone - object.Position());
    if (squaredDistance >= motion.magnetRange * motion.magnetRange) return;
    if (motion.moveUpOnAttraction) lift(motion.moveUpSpeed);

    const float pull = 1 / std::max(squaredDistance, 1.0f) + m_itemAttractionTimeSeconds * motion.magnetSpeed;
    m_itemAttractionTimeSeconds += frameTime;
    object.SetPosition(Lerp(object.Position(), bone, pull));
    const bool hasPassed = squaredDistance > m_previousSquaredDistanceToPlayer;
    m_previousSquaredDistanceToPlayer = squaredDistance;
    if (pull >= 1 || hasPassed) item.NotifyCollection();
}

void DailyCollectibleTrackSpawner::OnTrackItemCollected(const DailyCollectibleTrackItem& item) {
    if (const int index = IndexOf(item.GetParentItemData().get()); index >= 0)
        m_collectibleData.progression->SetCollected(index);
    std::erase_if(m_spawnedTrackItems, [&](const auto& placed) { return placed.Get() == &item; });
    ResetMagnetValues();
}

void DailyCollectibleTrackSpawner::ResetMagnetValues() {
    m_itemAttractionTimeSeconds = 0;
    m_previousSquaredDistanceToPlayer = largestFloat;
}
