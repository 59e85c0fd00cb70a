#pragma once
#include "core/maths/LightweightTransform.h"

// Where a prop is to stand in the world.
struct MeshLocation {
    Vector3 m_position;
    Quaternion m_rotation;
    float m_scale = 1;
    bool m_active = true;
};

// How the props of one type differ from each other. A turn, offset or height whose minimum and maximum are equal is
// left out altogether; an equal scale counts.
class ProceduralMesh_SetupType : public Asset {
public:
    // From a place in the surface's space.
    MeshLocation Deviate(const LightweightTransform& place, const Object& surface, RandomGenerator& random) const;

protected:
    // Seen from the prop.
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

// The one asset of a class that stands in wherever none is named.
template <class T> T& DefaultSceneryAsset() {
    struct Kept {
        Ref<T> asset = Asset::Make<T>();
    };
    return *Shared<Kept>().asset;
}
