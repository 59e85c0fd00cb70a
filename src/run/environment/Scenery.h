#pragma once
#include "core/Engine.h"
#include "engine/graphics/assets/Material.h"
#include "engine/graphics/assets/Mesh.h"
#include "engine/scene/WorldSettings.h"

// One kind of distant decoration, such as clouds: a square grid of meshes around the runner. Drawn by BuildScenery.
struct Scenery {
    struct Placement {
        int meshIndex;
        Vector3 position;
        Quaternion rotation;
        float opacity;
    };

    int ObjectCount() const { return m_numObjectsSide * m_numObjectsSide; }
    int SceneLayer() const { return std::countr_zero(m_layerMask.bits); }
    // Returns the mesh, position, rotation and opacity of one object in the grid around `centre`.
    Placement Place(int index, Vector3 centre) const;

    std::vector<Ref<Mesh>> m_meshes; // up to three variants of the same decoration; their up axis is +z
    Ref<Material> m_material;
    LayerMask m_layerMask = LayerMask::Of(0); // must contain only one layer
    int m_numObjectsSide = 7;
    float m_distanceApart = 60;
    float m_scaleLocalOffset = 0.06f; // multiplies the random distance of each object from its place in the grid
    Vector3 m_objectScale{0.8f}, m_positionOffset;
    bool m_doRandomRotation = true, m_underWater = true;
    bool m_hasFogEffect = true; // if true, objects are more transparent the farther they are from the runner

    DESCRIBE(Scenery, void, m_meshes, m_material, m_layerMask, m_numObjectsSide, m_distanceApart, m_scaleLocalOffset,
             m_objectScale, m_positionOffset, m_doRandomRotation, m_underWater, m_hasFogEffect)
};
