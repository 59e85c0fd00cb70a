#pragma once
#include "core/maths/LightweightTransform.h"

// Position, rotation and scale of a prop in the world.
struct MeshLocation {
    Vector3 m_position;
    Quaternion m_rotation;
    float m_scale = 1;
    bool m_active = true;
};

// Random differences between props of the same type: rotation, offset and scale. A rotation or an offset is ignored if
// its minimum is equal to its maximum.
class ProceduralMesh_SetupType : public Asset {
public:
    // Converts a position on the surface to a prop's location in the world, and varies its position, rotation and scale
    // at random.
    MeshLocation Deviate(const LightweightTransform& place, const Object& surface, RandomGenerator& random) const;

protected:
    // Returns a random offset along the prop's own axes.
    virtual Vector3 DrawOffset(RandomGenerator& random) const = 0;

private:
    Vector3 m_minRotationDeviation, m_maxRotationDeviation; // degrees
    float m_minScale = 1, m_maxScale = 1;
    bool m_useParentScale = false;

    DESCRIBE(ProceduralMesh_SetupType, Asset, m_minRotationDeviation, m_maxRotationDeviation, m_minScale, m_maxScale,
             m_useParentScale)
};

class ProceduralMesh_SetupTypeGrid : public ProceduralMesh_SetupType {
    Vector3 DrawOffset(RandomGenerator& random) const override;

    Vector3 m_minPositionDeviation, m_maxPositionDeviation;

    DESCRIBE(ProceduralMesh_SetupTypeGrid, ProceduralMesh_SetupType, m_minPositionDeviation, m_maxPositionDeviation)
};

class ProceduralMesh_SetupTypeRandom : public ProceduralMesh_SetupType {
    Vector3 DrawOffset(RandomGenerator& random) const override;

    float m_minHeightDeviation = 0, m_maxHeightDeviation = 0;

    DESCRIBE(ProceduralMesh_SetupTypeRandom, ProceduralMesh_SetupType, m_minHeightDeviation, m_maxHeightDeviation)
};

// Returns the default asset of the class T, for components without an asset of their own.
template <class T> T& DefaultSceneryAsset() {
    struct Kept {
        Ref<T> asset = Asset::Make<T>();
    };
    return *Shared<Kept>().asset;
}
