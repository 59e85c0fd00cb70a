/*
 * Turns a place on a surface into a prop's location in the world, with random changes. Deviate()
 * draws the rotation first, then the offset from the derived class, then the scale.
 */
#include "run/track/scenery/ProceduralMesh_SetupType.h"

REGISTER_TYPE(ProceduralMesh_SetupType);
REGISTER_TYPE(ProceduralMesh_SetupTypeGrid);
REGISTER_TYPE(ProceduralMesh_SetupTypeRandom);

namespace {

float Between(float from, float to, RandomGenerator& random) { return Lerp(from, to, float(random.NextDouble())); }

Vector3 DrawDeviation(Vector3 from, Vector3 to, RandomGenerator& random) {
    // Draws no random numbers here, so a switched-off deviation does not advance the generator.
    if (from == to) return {};
    // The braces guarantee the order x, y, z, so the same seed gives the same deviation.
    return {Between(from.x, to.x, random), Between(from.y, to.y, random), Between(from.z, to.z, random)};
}

}

MeshLocation ProceduralMesh_SetupType::Deviate(const LightweightTransform& place, const Object& surface,
                                               RandomGenerator& random) const {
    const Quaternion rotation =
        place.Orientation() * FromEuler(DrawDeviation(m_minRotationDeviation, m_maxRotationDeviation, random));
    // The position of the prop in the local space of `surface`, on which the prop stands.
    const Vector3 position = place.Location() + rotation * DrawOffset(random);

    // The height of the surface's scale is ignored. A scale of (2, 5, 3) gives 2, so a range from
    // 1 to 1.5 becomes 2 to 3.
    const float parentScale = m_useParentScale ? std::min(surface.LocalScale().x, surface.LocalScale().z) : 1;
    const bool scaleVaries = m_maxScale > m_minScale || parentScale != 1;
    const float scale = scaleVaries ? parentScale * Between(m_minScale, m_maxScale, random) : m_minScale;
    return {surface.ToWorld(position), surface.Rotation() * rotation, scale};
}

Vector3 ProceduralMesh_SetupTypeGrid::DrawOffset(RandomGenerator& random) const {
    return DrawDeviation(m_minPositionDeviation, m_maxPositionDeviation, random);
}

Vector3 ProceduralMesh_SetupTypeRandom::DrawOffset(RandomGenerator& random) const {
    if (m_maxHeightDeviation <= m_minHeightDeviation) return {};
    // Deviate() rotates this offset, so it follows the prop's own up axis, not that of the world.
    return Direction::up * Between(m_minHeightDeviation, m_maxHeightDeviation, random);
}
