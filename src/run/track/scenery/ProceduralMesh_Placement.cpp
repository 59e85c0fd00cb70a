#include "run/track/scenery/ProceduralMesh_Placement.h"
#include "core/collections/ListExtensions.h"
#include "core/config/SystemConfiguration.h"
#include "core/logging/QVOutput.h"
#include "core/splines/curves/BoundsUtilities.h"
#include "core/systems/ProcessManager.h"
#include "engine/graphics/Camera.h"
#include "engine/text/PooledText.h"
#include "engine/text/Strings.h"
#include "run/track/scenery/ProceduralMesh_PlacementManager.h"

REGISTER_TYPE(ProceduralMesh_Placement);

namespace {

// The planes of the camera's view. Calculated once per frame, and shared by all ProceduralMesh_Placements.
struct CameraPlanes {
    std::span<const Plane> Get() {
        if (frame != Clock::Frame()) planes = Camera::Main()->FrustumPlanes();
        frame = Clock::Frame();
        return planes;
    }

    int frame = -1;
    std::array<Plane, 6> planes;
};

// Returns the seed for the random numbers of a placement. The seed depends only on the name and the position, so that
// the same track always has the same scenery.
int SeedOf(std::string_view name, Vector3 place) {
    return int(StableHash(FormatPooled("{} {:.0f} {:.0f}", name, place.x, place.z)));
}

}

void ProceduralMesh_Placement::OnStart() {
    m_hasStarted = true;
    JoinManager();
}

void ProceduralMesh_Placement::OnEnable() {
    if (m_hasStarted) JoinManager();
}

// Registers this placement for updates. If the zone has already been unloaded, there is no manager, and the placement
// stays empty.
void ProceduralMesh_Placement::JoinManager() {
    m_manager = ProcessManager::GetSystemSafe<ProceduralMesh_PlacementManager>();
    if (m_manager) m_manager->RegisterInstance(*this);
}

void ProceduralMesh_Placement::OnDisable() {
    DespawnAllMeshes(GetObject().MarkedToGo(), /*resetStorage=*/true, /*canFade=*/false);
    m_storages.clear();
    m_isSetUp = false;
    m_idleRadiusSquare = 0;
    if (m_manager) m_manager->UnregisterInstance(*this);
}

void ProceduralMesh_Placement::InitialiseSetup() {
    m_isSetUp = true;
    m_systemConfig = Quovell::SystemConfiguration::GetConfig<ProceduralMesh_SystemConfig>();
    m_profile = (m_setup ? *m_setup : DefaultSceneryAsset<ProceduralMesh_PlacementSetup>()).GetSetup();
    m_validSetup = HasValidSetup();
    if (!m_validSetup) return;

    CreateStorages();
    m_totalBounds = m_storages.front().CalculateTotalWorldSpaceBounds();
    m_seedOfPlace = SeedOf(Name(), m_totalBounds.centre);
    for (Storage& storage : m_storages) {
        m_totalBounds.Include(storage.CalculateTotalWorldSpaceBounds());
        if (m_systemConfig->PrecomputeMeshLocations()) storage.GenerateLocations(*this);
    }
}

void ProceduralMesh_Placement::AddStorage(Component& surface, const Bounds& bounds, int knotCount,
                                          LocationGenerator::Section section) {
    m_storages.emplace_back(*this, surface, bounds, knotCount, section);
}

bool ProceduralMesh_Placement::HasValidSetup() const {
    const std::vector<std::string> errors = GetErrorMessages(/*needsPools=*/true);
    if (errors.empty()) return true;
    QVOutput::LogError("'/{}' game object has invalid procedural mesh setup:\n- {}", GetObject().Path(),
                       fmt::to_string(fmt::join(errors, "\n- ")));
    return false;
}

std::vector<std::string> ProceduralMesh_Placement::GetErrorMessages(bool needsPools) const {
    std::vector<std::string> errors;
    if (!(MaxRatio() > 0))
        errors.push_back(fmt::format(
            "'{}' has no mesh types with a valid ratio. Set at least one to have a value greater than zero", Name()));
    const MeshTypes types = GetMeshTypes();
    for (std::size_t i = 0; i < types.size(); ++i)
        if (needsPools ? !types[i]->HasValidSetup() : !types[i]->m_meshPoolType)
            errors.push_back(fmt::format("'{0}' has mesh type with invalid setup (Element {1}). {2}", Name(), i,
                                         types[i]->GetErrorMessage()));
    return errors;
}

void ProceduralMesh_Placement::DoUpdate(Vector3 cameraPosition) {
    m_idleRadiusSquare = 0;
    if (!m_isSetUp) InitialiseSetup();
    if (!m_validSetup) return DespawnAllMeshes(/*onDestroy=*/false, /*resetStorage=*/true, /*canFade=*/false);

    const float distance = m_totalBounds.SquaredDistance(cameraPosition);
    if (distance > DespawnDistanceSquare()) {
        if (m_populatedCount > 0)
            DespawnAllMeshes(/*onDestroy=*/false, m_systemConfig->ResetMeshStorage(),
                             distance < FadeOutDistanceSquare());
        if (m_populatedCount == 0) {
            m_idleAround = cameraPosition;
            m_idleRadiusSquare = Square(std::sqrt(distance) - DespawnDistance());
        }
        return;
    }
    m_populatedCount = 0;
    for (Storage& storage : m_storages) m_populatedCount += storage.CheckForSpawnAndDespawn(*this, cameraPosition);
}

void ProceduralMesh_Placement::DespawnAllMeshes(bool onDestroy, bool resetStorage, bool canFade) {
    m_populatedCount = 0;
    for (Storage& storage : m_storages)
        m_populatedCount += storage.DespawnSurfaceMeshes(onDestroy, resetStorage, canFade);
}

bool ProceduralMesh_Placement::TestAgainstCameraFrustum(const Object& surface, const Bounds& bounds) const {
    return !m_systemConfig->UseCameraFrustum() ||
           Quovell::BoundsUtilities::LocalToWorld(bounds, surface).InsideOrTouching(Shared<CameraPlanes>().Get());
}

float ProceduralMesh_Placement::MaxRatio() const {
    float sum = 0;
    for (const ProceduralMesh_Type* type : GetMeshTypes()) sum += type->m_ratio;
    return sum;
}

RandomGenerator ProceduralMesh_Placement::ChanceOf(const ProceduralMesh_Type& type, int offset) const {
    return RandomGenerator(WrappingAdd(type.m_seed != 0 ? type.m_seed : m_seedOfPlace, offset));
}

void ProceduralMesh_Placement::GenerateGridLocations(Storage::SubSurface& stretch, const Storage& storage,
                                                     LocationGenerator::Positions places, float gapsRatio) const {
    const MeshTypes types = GetMeshTypes();
    if (gapsRatio > 0 || types.size() > 1) {
        RandomGenerator random = ChanceOf(*types.front(), stretch.Knots().start);
        ListExtensions::Shuffle(places, random);
    }
    places.resize(FloorToInt((1 - Clamp01(gapsRatio)) * places.size()));

    std::span<const LightweightTransform> rest = places;
    for (int i = 0; i < std::ssize(types); ++i) {
        const int count = Clamp(FloorToInt(types[i]->m_ratio / MaxRatio() * places.size()), 0, int(rest.size()));
        RandomGenerator random = ChanceOf(*types[i], i + stretch.Knots().start);
        stretch.CreateMeshStorage(*types[i], rest.first(count), storage.Surface().GetObject(), random);
        rest = rest.subspan(count);
    }
}

void ProceduralMesh_Placement::GenerateRandomLocations(Storage::SubSurface& stretch, const Storage& storage,
                                                       float count, bool scaleCount,
                                                       const ScatterFunction& scatter) const {
    const Object& surface = storage.Surface().GetObject();
    const float areaScale = scaleCount ? surface.LocalScale().x * surface.LocalScale().z : 1;
    const MeshTypes types = GetMeshTypes();
    for (int i = 0; i < std::ssize(types); ++i) {
        const float share = count * (types[i]->m_ratio / MaxRatio());
        RandomGenerator random = ChanceOf(*types[i], i + stretch.Knots().start);
        const LocationGenerator::Positions places =
            scatter(random, RoundToInt(m_profile.m_numMeshesMultiplier * (areaScale * share)), i);
        stretch.CreateMeshStorage(*types[i], places, surface, random);
    }
}
