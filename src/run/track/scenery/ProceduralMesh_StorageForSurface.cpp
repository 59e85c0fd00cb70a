#include "run/track/scenery/ProceduralMesh_StorageForSurface.h"
#include "core/splines/curves/BoundsUtilities.h"
#include "run/track/scenery/ProceduralMesh_Placement.h"

namespace {

using enum ProceduralMesh_StorageForSubSurface::StorageState;

// Measures distances from the camera to parts of a surface. The results are in world units, even if the surface is
// scaled.
class Viewpoint {
public:
    Viewpoint(const Object& surface, Vector3 cameraPosition) {
        const Matrix& matrix = surface.LocalToWorld();
        for (int axis = 0; axis < 3; ++axis) {
            m_scale[axis] = Length(Vector3(matrix[axis]));
            if (m_scale[axis] > 0)
                m_position[axis] = Dot(cameraPosition - Vector3(matrix[3]), Vector3(matrix[axis])) / m_scale[axis];
        }
    }

    float SquareDistanceTo(const Bounds& box) const {
        return SquaredLength(glm::max(glm::abs(m_position - box.centre * m_scale) - box.extents * m_scale, 0.0f));
    }

private:
    Vector3 m_position, m_scale;
};

}

ProceduralMesh_StorageForSurface::ProceduralMesh_StorageForSurface(const ProceduralMesh_Placement& owner,
                                                                   Component& surface, const Bounds& bounds,
                                                                   int knotCount, LocationGenerator::Section section)
    : m_surface(surface), m_bounds(bounds), m_segmentCount(knotCount - 1) {
    const int start = std::max(section.start, 0);
    const int end =
        section.end == LocationGenerator::WholeSurface ? m_segmentCount : std::min(section.end, m_segmentCount);
    m_sectionLength = end - start;
    const int step = owner.Profile().m_populatePerKnot ? 1 : m_sectionLength;
    for (int knot = start; knot < end; knot += step) {
        const LocationGenerator::Section stretch{knot, knot + step};
        m_meshStorage.emplace_back(stretch, owner.CalculateBounds(surface, stretch),
                                   owner.Profile().m_useRuntimeCallback);
    }
}

Bounds ProceduralMesh_StorageForSurface::CalculateTotalWorldSpaceBounds() const {
    return Quovell::BoundsUtilities::LocalToWorld(m_bounds, m_surface->GetObject());
}

void ProceduralMesh_StorageForSurface::GenerateLocations(const ProceduralMesh_Placement& owner) {
    for (SubSurface& stretch : m_meshStorage) owner.GenerateLocations(stretch, *this);
}

int ProceduralMesh_StorageForSurface::CheckForSpawnAndDespawn(const ProceduralMesh_Placement& owner,
                                                              Vector3 cameraPosition) {
    const ProceduralMesh_SystemConfig& config = owner.SystemConfig();
    const bool reset = config.ResetMeshStorage();
    const Viewpoint camera(m_surface->GetObject(), cameraPosition);
    if (const float distance = camera.SquareDistanceTo(m_bounds); distance > owner.DespawnDistanceSquare())
        return DespawnSurfaceMeshes(/*onDestroy=*/false, reset, distance < owner.FadeOutDistanceSquare());

    const bool inSight = owner.TestAgainstCameraFrustum(m_surface->GetObject(), m_bounds);
    bool mayPopulate = inSight, mayUnpopulate = true;
    for (SubSurface& stretch : m_meshStorage) {
        const float distance = camera.SquareDistanceTo(stretch.GetBounds());
        const bool isTooFar = distance > owner.DespawnDistanceSquare();
        if (stretch.State() == Unpopulated) {
            if (!mayPopulate || distance > owner.SpawnDistanceSquare()) continue;
            mayPopulate = !config.LoadBalancePopulate();
            if (!stretch.HasLocations()) owner.GenerateLocations(stretch, *this);
            stretch.SpawnFromLocations(distance > owner.FadeInDistanceSquare());
        } else if (stretch.State() == FadeOut) {
            stretch.FadeOut(reset); // fading props must disappear completely, even if the camera comes near again
        } else if (mayUnpopulate && (isTooFar || !inSight)) {
            mayUnpopulate = !config.LoadBalanceUnpopulate();
            if (isTooFar && distance <= owner.FadeOutDistanceSquare()) stretch.StartFadeOut(reset);
            else stretch.DespawnMeshes(/*onDestroy=*/false, reset);
        } else {
            stretch.FadeIn();
        }
    }
    return PopulatedCount();
}

int ProceduralMesh_StorageForSurface::DespawnSurfaceMeshes(bool onDestroy, bool resetStorage, bool canFade) {
    for (SubSurface& stretch : m_meshStorage) {
        if (stretch.State() == Unpopulated) continue;
        if (!canFade) stretch.DespawnMeshes(onDestroy, resetStorage);
        else if (stretch.State() == FadeOut) stretch.FadeOut(resetStorage);
        else stretch.StartFadeOut(resetStorage);
    }
    return PopulatedCount();
}

void ProceduralMesh_StorageForSurface::MovementDetected() {
    for (SubSurface& stretch : m_meshStorage) stretch.DespawnMeshes(/*onDestroy=*/false, /*resetStorage=*/true);
}

int ProceduralMesh_StorageForSurface::PopulatedCount() const {
    return int(std::ssize(m_meshStorage) - std::ranges::count(m_meshStorage, Unpopulated, &SubSurface::State));
}
