#include "run/track/zones/ZoneAssets.h"
#include "common/bundles/AssetBundleLoadingUtilities.h"
#include "core/logging/QVOutput.h"
#include "core/systems/ProcessManager.h"
#include "engine/io/Paths.h"
#include "run/track/pacing/SpawnPoolDynamic.h"
#include "run/track/scenery/ProceduralMesh_PlacementManager.h"
#include "run/track/scenery/ProceduralMesh_Pool.h"
#include "run/track/zones/ZoneInfo.h"

ZoneAssets::ZoneAssets() = default;
ZoneAssets::~ZoneAssets() = default;

void ZoneAssets::FindOn(const Object& generator) {
    m_database = generator.Get<TrackDatabase>();
    generator.FindAll(m_scenicPools);
}

RoutineOf<int> ZoneAssets::LoadZoneOrAnother(int zoneIndex) {
    if (co_await LoadZone(zoneIndex)) co_return zoneIndex;
    const auto zones = m_database->Zones();
    QVOutput::LogError("ZoneAssets - {0} has no pieces; the track is made of another zone's.",
                       zones[zoneIndex].IDName());
    for (int other = 0; other < std::ssize(zones); ++other)
        if (other != zoneIndex && co_await LoadZone(other)) co_return other;
    co_return zoneIndex;
}

RoutineOf<bool> ZoneAssets::LoadZone(int zoneIndex) {
    const TrackDatabase::ZoneInfo& zone = m_database->Zones()[zoneIndex];
    if (!m_database->HasPiecesOf(zoneIndex)) co_return false;
    if (!co_await LoadBundle(zone.isBundle ? zone.BundleName() : "")) co_return false;
    SetupProceduralMesh(zone);
    co_return true;
}

RoutineOf<bool> ZoneAssets::LoadBundle(std::string bundle) {
    if (bundle == m_bundle) co_return true;
    ReleaseBundle();
    if (bundle.empty()) co_return true;

    m_bundle = bundle;
    AssetBundleLoadingUtilities::LoadRefCountedBundle(bundle);
    const Ref<AssetManager> assets = AssetManager::Instance();
    co_await Until([&] { return assets->IsBundleLoaded(bundle) || assets->HasBundleFailedToLoad(bundle); });
    if (assets->IsBundleLoaded(bundle)) co_return true;
    QVOutput::LogError("Failed to load asset bundle: {0}", bundle);
    m_bundle.clear(); // so that the next track tries to load the bundle again
    co_return false;
}

void ZoneAssets::ReleaseBundle() {
    // Stop the procedural scenery first. Otherwise, old track pieces would try to show props from the unloaded bundle.
    RemoveProceduralMesh();
    if (!m_bundle.empty()) AssetBundleLoadingUtilities::UnloadRefCountedBundle(std::exchange(m_bundle, {}));
}

void ZoneAssets::SetupProceduralMesh(const TrackDatabase::ZoneInfo& zone) {
    if (!zone.hasProceduralMeshPlacements || m_bundle.empty()) return RemoveProceduralMesh();
    if (m_proceduralMeshPools) return;
    const auto pool =
        AssetManager::Instance()->LoadAsset<ProceduralMesh_Pool>(Paths::Stem(zone.proceduralMeshPoolsPath));
    if (!pool) return; // continue without procedural scenery; LoadAsset has logged the error
    m_proceduralMeshPools = pool->GetObject().Copy();
    m_placementManager = std::make_unique<ProceduralMesh_PlacementManager>();
    ProcessManager::RegisterSystem(m_placementManager.get());
}

void ZoneAssets::RemoveProceduralMesh() {
    if (m_placementManager) ProcessManager::UnregisterSystem(m_placementManager.get());
    m_placementManager.reset();
    if (m_proceduralMeshPools) m_proceduralMeshPools->Destroy();
    m_proceduralMeshPools = nullptr;
}

Routine ZoneAssets::LoadScenicSheets(int zoneIndex) {
    if (m_scenicSheets || zoneIndex >= std::ssize(m_scenicPools)) co_return;
    m_scenicSheets = m_scenicPools[zoneIndex];
    co_await m_scenicSheets->Load();
}

Routine ZoneAssets::UnloadScenicSheets() {
    if (!m_scenicSheets) co_return;
    co_await m_scenicSheets->Unload();
    m_scenicSheets = nullptr;
}
